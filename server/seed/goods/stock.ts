import type { Category, Goods, GroupBuy, Merchant, PickupStore, Presale, Sku } from '../../records'
import { seal, sized, stillLife } from '../../pictures/addresses'
import { labelId } from '../labels'
import { merchantIds } from '../merchants'
import { searchTextsOf } from '../everydayWords'
import { sortInto } from '../shops/categories'
import { day, daysAgo, daysBetween } from '../../time'
import { inUse } from './inUse'
import type { GoodsPlan, SpecValue } from './plan'

const cents = (yuan: number) => Math.round(yuan * 100)

type Combination = [name: string, value: SpecValue][]

function combinations(groups: GoodsPlan['specs'] = {}): Combination[] {
  return Object.values(groups).reduce<Combination[]>(
    (found, values) => found.flatMap((start) => Object.entries(values).map((value) => [...start, value])),
    [[]],
  )
}

/** The words for the goods alone, without the rest of the scene. */
const thingOf = ({ object, tone, print }: Pick<GoodsPlan, 'object' | 'tone' | 'print'>) =>
  [object, tone, print].filter(Boolean).join('.')

const picture = (...parts: (string | undefined)[]) => stillLife(parts.filter(Boolean).join('.'))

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
      activityPrice: plan.activityPrice ? cents(plan.activityPrice + extra) : 0,
      stock: plan.soldOut?.includes(specs.join('/')) ? 0 : (plan.stock ?? 120),
      image: picture(thingOf({ ...plan, ...shown }), plan.ground, plan.scene),
      kill: plan.kill && {
        price: cents(plan.kill.price + extra),
        stock: plan.kill.stock,
        limit: plan.kill.limit,
      },
    }
  })
}

const LIGHT = ['arch', 'moon', 'window']

/** The whole item, the item in use, a detail and, if it is sent as a parcel, the item in its box. */
function albumOf(plan: GoodsPlan) {
  const { id, ground, beside, scene } = plan
  const thing = thingOf(plan)
  const pictures = [
    picture(thing, beside, ground, scene ?? LIGHT[id % LIGHT.length]),
    picture(inUse(thing, plan.category), scene),
    picture(thing, 'detail', ground, scene),
    plan.form ? '' : picture(thing, 'packed', ground === 'linen' ? 'sand' : 'linen'),
  ]
  return pictures.filter(Boolean).map((address) => sized(address, 750, 750))
}

/** Cards cannot be returned: a buyer who has seen the number could still use it. */
export const NO_RETURNS = '卡号和卡密售出后不支持退换，未使用的也一样。'

function introOf(plan: GoodsPlan) {
  const { id, ground, beside, scene, facts, story, category } = plan
  const [heading, ...lines] = category === '礼品卡' ? [...story, NO_RETURNS] : story
  const thing = thingOf(plan)
  const wide = '702x504'
  const rows = Object.entries(facts).map(([name, value]) => `<tr><th>${name}</th><td>${value}</td></tr>`)
  const companion = beside?.split('.').slice(0, 2).join('.')
  const last = companion
    ? picture(companion, ground, 'arch', wide)
    : picture(inUse(thing, plan.category, id), wide)
  return [
    `<p><img src="${picture(thing, scene ? 'night' : 'pine', scene ?? 'moon', wide)}"></p>`,
    `<h2>${heading}</h2>`,
    ...lines.map((line) => `<p>${line}</p>`),
    `<p><img src="${last}"></p>`,
    `<table><tbody>${rows.join('')}</tbody></table>`,
  ].join('')
}

const TEAM_TIME = 86400

const STRANGERS = [seal('陆', 'haze'), seal('小', 'dusk'), seal('阿', 'plum'), seal('苏', 'mist')]

/**
 * Two teams of the smallest size, each of which needs one more member. The first ends with the day, because the
 * next day has new ones. Their ids differ each day, because users may have joined those of the day before.
 */
function teamsOf({ id, groupBuy }: GoodsPlan, now: number): GroupBuy['teams'] {
  const [number, price] = groupBuy!.ladder[0]!
  return [0, 1].map((n) => {
    const from = day(now, 0) - n * 5 * 3600
    const members = [...STRANGERS.slice(n), ...STRANGERS].slice(0, number - 1).map((avatar) => ({ avatar }))
    return {
      id: daysBetween(0, now) * 100_000 + id * 10 + n,
      goodsId: id,
      number,
      price: cents(price),
      from,
      until: from + TEAM_TIME,
      members,
      fullAt: 0,
    }
  })
}

function nextEndOfMonth(month: number, after: number) {
  const year = new Date(after * 1000).getFullYear()
  const ends = [year, year + 1].map((one) => new Date(one, month, 0, 18).getTime() / 1000)
  return ends.find((end) => end > after)!
}

function presaleOf({ month, ...plan }: NonNullable<GoodsPlan['presale']>, now: number): Presale {
  const balanceUntil = day(now, 13, 22)
  return {
    ...plan,
    deposit: cents(plan.deposit ?? 0),
    depositCounts: cents(plan.depositCounts ?? 0),
    from: day(now, -5, 10),
    until: day(now, 9, 22),
    balanceFrom: day(now, 10, 10),
    balanceUntil,
    shipsBy: month ? nextEndOfMonth(month, balanceUntil) : day(now, 20, 18),
  }
}

interface Surroundings {
  merchants: Merchant[]
  categories: Category[]
  stores: PickupStore[]
}

export function buildGoods(plan: GoodsPlan, now: number, shop: Surroundings): Goods {
  const { merchants, categories, stores } = shop
  const merchant = merchants.find(({ id }) => id === merchantIds[plan.merchant])!
  const category = categories.find(({ name, parentId }) => parentId && name === plan.category)!
  const shelf = sortInto(merchant, plan.merchant, plan.id, category.name)
  const skus = skusOf(plan)
  const shipMethod = plan.shipMethod ?? 1
  const isCollected = shipMethod === 3 || shipMethod === 4
  const storesOfShop = stores.filter(({ merchantId }) => merchantId === merchant.id)
  return {
    id: plan.id,
    merchantId: merchant.id,
    categoryId: category.id,
    merchantCategoryId: shelf.own,
    furtherCategoryIds: shelf.further,
    name: plan.name,
    brief: plan.brief,
    ...searchTextsOf(plan),
    intro: introOf(plan),
    facts: plan.facts,
    image: picture(thingOf(plan), plan.ground, plan.scene),
    album: albumOf(plan),
    video: plan.video,
    specNames: Object.keys(plan.specs ?? {}),
    skus,
    labelIds: (plan.labels ?? []).map(labelId),
    onSale: !plan.offShelf,
    shipMethod,
    storeIds: isCollected ? (plan.stores ?? storesOfShop.map(({ id }) => id)) : [],
    form: plan.form ?? 1,
    canGift: plan.canGift ?? false,
    sold: plan.sold,
    createdAt: daysAgo(now, plan.age),
    activity: plan.activityPrice ? { from: day(now, -3), until: day(now, 12) - 1 } : undefined,
    seckillId: plan.kill?.seckill,
    seckillBatch: plan.kill?.batch,
    presale: plan.presale && presaleOf(plan.presale, now),
    groupBuy: plan.groupBuy && {
      ...plan.groupBuy,
      id: plan.id,
      ladder: plan.groupBuy.ladder.map(([number, price]) => ({ number, price: cents(price) })),
      until: day(now, 8) - 1,
      teamTime: TEAM_TIME,
      teams: teamsOf(plan, now),
    },
    markupId: plan.markup,
    subscription: plan.subscription,
  }
}
