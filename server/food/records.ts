import type { FoodAdvert } from '../../src/contract/v2foods'
import type { OpeningHours } from '../records'

/** Records of restaurants. As everywhere in the backend money is in whole cents. */

/** A restaurant as a place. Its name, logo and banner are with its merchant. */
export interface Restaurant {
  /** The merchant's. */
  id: number
  /** Its own as a place. */
  storeId: number
  address: string
  /** "latitude,longitude" */
  location: string
  mobile: string
  hours: OpeningHours[]
  /** False: it takes no orders for a while. */
  isTaking: boolean
  /** Who eats there pays at the end. */
  isPaidLater: boolean
  /** What it offers, and when; undefined where it brings nothing. */
  brings?: { from: string; until: string; least: number; freeFrom: number; reach: [number, number][] }
  fee: { kilometres: number; base: number; further: number }
  /** Minutes in the kitchen, and how wide the window of arrival is. */
  cooksFor: number
  window: number
  /** Charges for packing what is taken along, and what is brought. */
  packs: { pickup: boolean; waimai: boolean }
  adverts: FoodAdvert[]
  /** Whether it is a place for a meal, or for a drink. */
  kind: 'rice' | 'drink'
}

export interface Serving {
  id: number
  name: string
  price: number
  /** Infinity where it is not counted. */
  stock: number
}

/** A choice in how a dish is made. */
export interface CookGroup {
  id: number
  name: string
  least: number
  most: number
  options: { id: number; name: string; price: number; isDefault?: boolean; isOut?: boolean }[]
}

export interface MenuDish {
  id: number
  merchantId: number
  category: { id: number; name: string }
  name: string
  brief: string
  image: string
  album: string[]
  intro: string
  madeOf: string
  /** The ways in which it can be had, as one code: see `src/domain/food/ways`. */
  ways: number
  state: 'offered' | 'off' | 'stopped'
  /** The least of one line, and the step by which it grows. */
  least: number
  step: number
  /** For packing one piece. */
  packing: number
  hasNoRedPacket?: boolean
  servings: Serving[]
  cooks: CookGroup[]
}

export interface Point {
  id: number
  name: string
  address: string
  location: string
  image: string
  isClosed?: boolean
  merchantIds: number[]
}

/** Three carts: what is had at a restaurant or taken along, what it brings, and what goes to a fixed point. */
export type FoodCart = 'here' | 'brought' | 'point'

export interface FoodLine {
  id: number
  userId: number
  cart: FoodCart
  merchantId: number
  dishId: number
  servingId: number
  /** In the order of the dish. */
  cookIds: number[]
  nums: number
}

/** Such lines are one: a cart adds them up. */
export const isSameChoice = (one: FoodLine, other: FoodLine) =>
  one.userId === other.userId &&
  one.cart === other.cart &&
  one.servingId === other.servingId &&
  one.cookIds.join() === other.cookIds.join()

/** What an order keeps of a meal, in each restaurant's part. */
export interface Meal {
  storeId: number
  /** Called out when it is ready. */
  number: string
  /** What the code says that is read at the counter. */
  code: string
  table: string
  /** Unix seconds until which it is expected; 0 where nothing is brought. */
  until: number
  /** The fixed point that it is brought to. */
  pointId?: number
  /** It is too long ago to be complained of. */
  isSettled?: true
  /** What a table has ordered after the first time: when, and the purchase it came from. */
  batches: { at: number; startedAt: number }[]
}
