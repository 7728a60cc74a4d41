import { post } from './method'
import type { FoodStore } from './v2foods'
import type { Numbered } from './v2order'

export interface OrderedDish {
  /** Missing if the dish is bought directly, without a cart. */
  cart_id?: number
  is_markup_sku: 0
  nums: number
  product_id: number
  /** The chosen dining option. */
  ship_method: number
  spec_ids: string
  cook_ids: string
  feed_ids?: string
}

/** Place where the user gets the meal of one restaurant. */
interface MealPlace {
  store_id: number
  table_no: string
  uship_id?: number
  distance?: number
  /** Expected time in Unix seconds. */
  pre_time?: number | null
  rider_map_time?: number
  /** Name of the recipient at a fixed point. */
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
  /** Id of the delivery address or of the fixed point. */
  uship_id?: number
  /** 6: a code was scanned to open the app or a food page. */
  source?: 6
  cart_ids?: string
  /**
   * Unix seconds at which the order was first submitted. The server recognises a repeated request by it. A pre-order
   * with it can cancel that order.
   */
  init_ts?: number
}

/** A fixed point to which restaurants deliver. */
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
  /** The user's unpaid order at a table that pays at the end; empty if there is none. */
  food_table_order?: { order_id?: string } | null
  /** Suggested recipient at a fixed point. */
  verify_name?: string
  verify_mobile?: string
  position?: MealPoint | null
}

export const foodsorder = {
  'foodsorder.pre': post<FoodOrderRequest, FoodPreOrder>({ asks: true }),
  'foodsorder.create': post<FoodOrderRequest, { order_id: string }>(),
  'foodsorder.add': post<FoodOrderRequest & { order_id: string }>(),
}
