import type { FoodAdvert } from '../../src/contract/v2foods'
import type { OpeningHours } from '../records'

/** Records of restaurants. Money is in cents. */

/** The name, logo and banner are in the record of the merchant. */
export interface Restaurant {
  /** The same as the id of its merchant. */
  id: number
  storeId: number
  address: string
  /** "latitude,longitude" */
  location: string
  mobile: string
  hours: OpeningHours[]
  /** False if the restaurant accepts no orders, not even during its opening hours. */
  isTaking: boolean
  /** Whether tables pay at the end. */
  isPaidLater: boolean
  /** Conditions for delivery; missing if the restaurant does not deliver. */
  brings?: { from: string; until: string; least: number; freeFrom: number; reach: [number, number][] }
  fee: { kilometres: number; base: number; further: number }
  /** Minutes to prepare a meal, and the length of the time window for its arrival. */
  cooksFor: number
  window: number
  /** Whether packing is charged for takeaway and for delivery. */
  packs: { pickup: boolean; waimai: boolean }
  adverts: FoodAdvert[]
  /** Whether it offers mainly meals or drinks. */
  kind: 'rice' | 'drink'
}

export interface Serving {
  id: number
  name: string
  price: number
  /** Infinity if the stock is not limited. */
  stock: number
}

/** A group of cooking options or extras of a dish. */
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
  /** Other words for it, under which people search. */
  searchWords: string[]
  image: string
  album: string[]
  intro: string
  madeOf: string
  /** Code for the dining options of the dish, see `src/domain/food/diningOptions`. */
  ways: number
  state: 'offered' | 'off' | 'stopped'
  /** Minimum number of pieces, and the step by which it can be increased. */
  least: number
  step: number
  /** Price for packing one piece. */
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

/** The three carts of a user: for dine-in and takeaway, for delivery, and for delivery to a fixed point. */
export type FoodCart = 'here' | 'brought' | 'point'

export interface FoodLine {
  id: number
  userId: number
  cart: FoodCart
  merchantId: number
  dishId: number
  servingId: number
  /** In the same order as in the dish. */
  cookIds: number[]
  nums: number
}

/** Whether two lines can be combined into one. */
export const isSameChoice = (one: FoodLine, other: FoodLine) =>
  one.userId === other.userId &&
  one.cart === other.cart &&
  one.servingId === other.servingId &&
  one.cookIds.join() === other.cookIds.join()

/** Details of a meal, in each restaurant's part of an order. */
export interface Meal {
  storeId: number
  /** Pickup number. */
  number: string
  /** Content of the code that is scanned at the counter. */
  code: string
  table: string
  /** Expected time of delivery; 0 without delivery. */
  until: number
  /** The fixed point that it is delivered to. */
  pointId?: number
  /** Too old for an after-sales claim. */
  isSettled?: true
  /** Later orders of a table: their time, and the purchase that they came from. */
  batches: { at: number; startedAt: number }[]
}
