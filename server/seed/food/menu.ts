import type { CookGroup, MenuDish } from '../../food/records'
import { stillLife } from '../../pictures/addresses'
import { dishWordsOf } from '../everydayWords'

/** A group of options. If at least one has to be chosen, the first ones are the default. */
type CookPlan = [
  name: string,
  least: number,
  most: number,
  options: [name: string, yuan: number, is?: 'out'][],
]

export interface DishPlan {
  name: string
  brief?: string
  /** In yuan; a list if there are several sizes. */
  price: number | [size: string, yuan: number, stock?: number][]
  /** Name of the only size; several sizes have their own names. */
  size?: string
  picture: string
  /** Dining options, see `MenuDish`. 12: all of them. */
  ways?: number
  stock?: number
  least?: number
  step?: number
  state?: MenuDish['state']
  cooks?: CookPlan[]
  packing?: number
  hasNoRedPacket?: boolean
  intro?: string
  madeOf?: string
}

export type Menu = [category: string, dishes: DishPlan[]][]

const GROUNDS = ['sand', 'mist', 'linen', 'haze', 'plum', 'snow']

const cents = (yuan: number) => Math.round(yuan * 100)

function groupsOf(id: number, plans: CookPlan[]): CookGroup[] {
  return plans.map(([name, least, most, options], index) => ({
    id: id * 10 + index + 1,
    name,
    least,
    most,
    options: options.map(([name, yuan, is], n) => ({
      id: id * 100 + index * 10 + n + 1,
      name,
      price: cents(yuan),
      ...(least > 0 && n < least && { isDefault: true }),
      ...(is && { isOut: true }),
    })),
  }))
}

/** The dishes of a restaurant. Their ids follow from the merchant id and the order of the menu. */
export function seedMenu(merchantId: number, menu: Menu): MenuDish[] {
  const rows = menu.flatMap(([category, dishes], index) =>
    dishes.map((plan) => ({ plan, category: { id: merchantId * 100 + index + 1, name: category } })),
  )
  return rows.map(({ plan, category }, index) => {
    const id = merchantId * 10000 + index + 1
    const { price, stock = Infinity, size = '一份', cooks = [] } = plan
    const sizes = typeof price === 'number' ? [[size, price, stock] as const] : price
    const scene = `${plan.picture}.${GROUNDS[index % GROUNDS.length]}`
    return {
      id,
      merchantId,
      category,
      name: plan.name,
      brief: plan.brief ?? '',
      searchWords: dishWordsOf(plan.name, category.name),
      image: stillLife(`${scene}.400x400`),
      album: [stillLife(`${scene}.750x488`), stillLife(`${plan.picture}.kitchen.750x488`)],
      intro:
        plan.intro ?? (plan.brief ? `<p>${plan.name}，${plan.brief}。</p><p>现点现做，请尽快享用。</p>` : ''),
      madeOf: plan.madeOf ?? '',
      ways: plan.ways ?? 12,
      state: plan.state ?? 'offered',
      least: plan.least ?? 1,
      step: plan.step ?? 1,
      packing: cents(plan.packing ?? 1),
      ...(plan.hasNoRedPacket && { hasNoRedPacket: true }),
      servings: sizes.map(([name, yuan, left = Infinity], n) => ({
        id: id * 10 + n + 1,
        name,
        price: cents(yuan),
        stock: left,
      })),
      cooks: groupsOf(id, cooks),
    }
  })
}
