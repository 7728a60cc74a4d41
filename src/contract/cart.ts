import { del, get, post } from './method'
import type { Yuan } from './yuan'

/** The SKU of a line in the cart or at the checkout. */
export interface CartProduct {
  id: number
  goods_id: number
  merchant_id: number
  merchant_name: string
  name: string
  image_path: string
  price: Yuan
  stock: number
  /** 2: hidden. */
  is_show: number
  /** The chosen specification; empty without one. */
  spes_desc: string
  ship_method: number
  /** The shop's own category, and the platform's. */
  goods_cat_id: number
  admin_goods_cat_id: number
  /** An activity outside the cart that sells this SKU; `activity` is missing or empty without one. */
  activity_info?: { activity?: string; activity_price?: Yuan }
}

export interface LineStore {
  id: number
  store_name: string
  address: string
}

export interface CartItem {
  id: number
  product_id: number
  nums: number
  is_select: number
  /** 1: on sale. */
  marketable: number
  /** 1: an add-on SKU, bought at a special price beside the goods of the activity `markup_id`. */
  is_markup_sku?: number
  markup_id?: number
  /** 1: an add-on that can be bought now. */
  can_buy?: number
  /** "YYYY-MM-DD HH:MM:SS" */
  ctime: string
  /** If missing, the delivery method of the SKU. */
  ship_method?: number
  /** Store where the goods are collected. */
  store_id?: number
  store?: LineStore | null
  /** 2: the red packet cannot be used. */
  can_use_red_packet?: number
  /** Amount above which the shop ships free; 0 for none. */
  free_goods_money?: Yuan
  products: CartProduct
}

export interface MarkupProgress {
  rule_result: string
  action_name: string
  /** 1: more goods are needed for an add-on. 2: the condition is met. */
  action: number
}

export interface CartContents {
  list: CartItem[]
  markupbuy_acts?: Record<string, MarkupProgress>
}

interface CartAddition {
  product_id: number
  nums: number
  ship_method?: number
  store_id?: number
  markup_id?: number
  is_markup_sku?: number
  is_original?: number
  /** 1: a dish, with its extras in `feed_ids`, joined by commas. It goes into a food cart. */
  is_food?: 1
  merchant_id?: number | string
  feed_ids?: string
  /** Id of the tap, by which the server recognises a repeated request. */
  tap_id?: string
}

export const cart = {
  'cart.getlistselectall': get<{ is_select?: string }, CartContents>(),
  'cart.add': post<CartAddition>(),
  'cart.setnums': post<{ id: number; nums: number }>(),
  /** `ids` joined by commas, `value` 1 to select. */
  'cart.setselect': post<{ ids: string; value: number }>(),
  'cart.del': del<{ ids: string | number }>(),
}
