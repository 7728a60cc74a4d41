import type { Category, Goods, Merchant, Sku } from '../../records'
import { labelId } from '../labels'
import { merchantIds } from '../merchants'
import { day, daysAgo } from '../time'
import type { GoodsPlan, SpecValue } from './plan'

const cents = (yuan: number) => Math.round(yuan * 100)

type Combination = [name: string, value: SpecValue][]

/** Every combination of one value from each group. */
function combinations(groups: GoodsPlan['specs'] = {}): Combination[] {
  return Object.values(groups).reduce<Combination[]>(
    (found, values) => found.flatMap((start) => Object.entries(values).map((value) => [...start, value])),
    [[]],
  )
}

const joined = (...parts: (string | undefined)[]) => parts.filter(Boolean).join('.')
const picture = (...parts: (string | undefined)[]) => `/img/goods/${joined(...parts)}.svg`

function skusOf(plan: GoodsPlan): Sku[] {
  return combinations(plan.specs).map((combination, n) => {
    const specs = combination.map(([name]) => name)
    const extra = combination.reduce((sum, [, value]) => sum + (value.extra ?? 0), 0)
    const shown = Object.assign({}, ...combination.map(([, value]) => value)) as SpecValue
    return {
      id: plan.id * 100 + n + 1,
      goodsId: plan.id,
      specs,
      price: cents(plan.price + extra),
      marketPrice: plan.was ? cents(plan.was + extra) : 0,
      activityPrice: plan.activity ? cents(plan.activity + extra) : 0,
      stock: plan.soldOut?.includes(specs.join('/')) ? 0 : (plan.stock ?? 120),
      image: picture(shown.object ?? plan.object, shown.tone ?? plan.tone, plan.ground),
      kill: plan.kill && {
        price: cents(plan.kill.price + extra),
        stock: plan.kill.stock,
        limit: plan.kill.limit,
      },
    }
  })
}

function introOf({ object, tone, ground, beside, story: [heading, ...lines], facts }: GoodsPlan) {
  const rows = Object.entries(facts).map(([name, value]) => `<tr><th>${name}</th><td>${value}</td></tr>`)
  return [
    `<p><img src="${picture(object, tone, 'pine', 'moon', '702x504')}"></p>`,
    `<h3>${heading}</h3>`,
    ...lines.map((line) => `<p>${line}</p>`),
    `<p><img src="${picture(beside ?? joined(object, tone), ground, 'arch', '702x504')}"></p>`,
    `<table>${rows.join('')}</table>`,
  ].join('')
}

/** The goods record that a plan describes. */
export function stock(plan: GoodsPlan, now: number, categories: Category[], merchants: Merchant[]): Goods {
  const merchant = merchants.find(({ id }) => id === merchantIds[plan.merchant])!
  const category = categories.find(({ name, parentId }) => parentId && name === plan.category)!
  // A shop sorts its goods as the platform does.
  let own = merchant.categories.find(({ name }) => name === category.name)
  if (!own) {
    own = { id: merchant.id * 100 + merchant.categories.length + 1, name: category.name }
    merchant.categories.push(own)
  }
  const skus = skusOf(plan)
  const { object, tone, ground, beside } = plan
  return {
    id: plan.id,
    merchantId: merchant.id,
    categoryId: category.id,
    merchantCategoryId: own.id,
    name: plan.name,
    brief: plan.brief,
    intro: introOf(plan),
    image: picture(object, tone, ground),
    album: [
      picture(object, tone, beside, ground, 'arch', '750x750'),
      picture(object, tone, 'linen', 'moon', '750x750'),
      picture(object, tone, 'night', 'near', '750x750'),
    ],
    specNames: Object.keys(plan.specs ?? {}),
    skus,
    labelIds: (plan.labels ?? []).map(labelId),
    onSale: !plan.offShelf,
    shipMethod: plan.shipMethod ?? 1,
    storeIds: [],
    form: plan.form ?? 1,
    canGift: plan.canGift ?? false,
    sold: plan.sold,
    createdAt: daysAgo(now, plan.age),
    activity: plan.activity ? { from: day(now, -3), until: day(now, 12) - 1 } : undefined,
    seckillId: plan.kill?.seckill,
    presale: plan.presale && {
      ...plan.presale,
      deposit: cents(plan.presale.deposit ?? 0),
      depositCounts: cents(plan.presale.depositCounts ?? 0),
      from: day(now, -5, 10),
      until: day(now, 9, 22),
      balanceFrom: day(now, 10, 10),
      balanceUntil: day(now, 13, 22),
      shipsBy: day(now, 20, 18),
    },
    groupBuy: plan.groupBuy && {
      ...plan.groupBuy,
      id: plan.id,
      ladder: plan.groupBuy.ladder.map(([number, price]) => ({ number, price: cents(price) })),
      until: day(now, 8) - 1,
      teamTime: 86400,
      teams: [],
    },
    markupId: plan.markup,
  }
}
