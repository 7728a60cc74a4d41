import { post } from './method'
import type { FoodStore } from './v2foods'
import type { Numbered } from './v2order'

export interface OrderedDish {
  /** Missing for a dish that comes out of no cart. */
  cart_id?: number
  is_markup_sku: 0
  nums: number
  product_id: number
  /** The way that was chosen. */
  ship_method: number
  spec_ids: string
  cook_ids: string
  feed_ids?: string
}

/** Where and how the meal of one restaurant is had. What says how far it is, is worked out by the server. */
interface MealPlace {
  store_id: number
  table_no: string
  uship_id?: number
  distance?: number
  /** Unix seconds until which it is expected. */
  pre_time?: number | null
  rider_map_time?: number
  /** Who waits at a fixed point. */
  verify_name?: string
  verify_mobile?: string
}

export interface OrderedMeal {
  merchant_id: number | string
  coupon_ids: string
  memo: string
  products: Numbered<OrderedDish>
  food: MealPlace
}

export interface FoodOrderRequest {
  order_type: 15
  ship_method: number
  is_use_red_pck: 0 | 1
  platform_coupon_ids: string
  goodsinfo: Numbered<OrderedMeal>
  /** The address that it is brought to, or the fixed point. */
  uship_id?: number
  /** 6: the app was opened by the code on a table. */
  source?: 6
  cart_ids?: string
  /** Unix seconds at which the purchase began: a request that is repeated leads to one order. */
  init_ts?: number
}

/** The fixed point that a meal is brought to. */
export interface MealPoint {
  id: number
  name: string
  address: string
  image_url: string
  /** "latitude,longitude" */
  location: string
}

export interface FoodPreOrder {
  store?: FoodStore
  goods_info?: { merchant_id: number; store?: FoodStore }[]
  /** What the table has ordered so far; empty where that is nothing. */
  food_table_order?: { order_id?: string } | null
  /** At a fixed point: who waited there last. */
  verify_name?: string
  verify_mobile?: string
  position?: MealPoint | null
}

/** Food checkout: pre-computation, creation, adding dishes to a dine-in table order. */
export const foodsorder = {
  'foodsorder.pre': post<FoodOrderRequest, FoodPreOrder>({ asks: true }),
  'foodsorder.create': post<FoodOrderRequest, { order_id: string }>(),
  'foodsorder.add': post<FoodOrderRequest & { order_id: string }>(),
}
