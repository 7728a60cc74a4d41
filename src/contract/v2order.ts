import { post, type Listed } from './method'
import type { FoodStore } from './v2foods'

/** A list as an object with the keys "0", "1", … */
export type Numbered<Entry> = Record<string, Entry>

export interface OrderedProduct {
  product_id: number
  nums: number
  ship_method: number
  store_id?: number
  verify_mobile?: string
  is_markup_sku?: number
  /** Extras of a dish, joined by commas. */
  feed_ids?: string
  markup_id?: number
  cart_id?: number
}

export interface OrderedShop {
  merchant_id: number
  /** 2 personal, 3 company. Without an invoice, this and the next three fields are missing or empty. */
  tax_type?: number | ''
  tax_name?: string
  tax_code?: string
  tax_email?: string
  /** Ids of the user's coupons, joined by commas. */
  coupon_ids?: string
  memo: string
  products: Numbered<OrderedProduct>
}

/** Fields of single order types. Add the fields of a new type here. */
interface KindFields {
  award_id?: number
  is_use_point?: 1
  is_original?: 1
  /** Id of a coupon package. */
  pay_coupons_id?: number
  /** JSON text for a group buy. */
  params?: string
  /** For a meal: the table, and the distance of the delivery. */
  table_no?: string
  distance?: number
  pre_time?: number | null
  rider_map_time?: number
  /** 6: a scanned code has opened the app or a food page. */
  source?: 6
}

export interface OrderRequest extends KindFields {
  is_use_red_pck: boolean | 0 | 1
  receipt_type?: 1
  /** Id of the address; 0 for none. */
  uship_id: number
  goodsinfo: Numbered<OrderedShop>
  /** Unix seconds. The server finds the order of the same purchase by it. */
  init_ts: number
  /** One of `OrderType`. The server recognises some types by other fields or by the goods. */
  order_type: number
  platform_coupon_ids?: string
  source_type?: number
  source_type_id?: string
  cart_ids?: string
  store_id?: number
  verify_mobile?: string
  ship_method?: number
}

export interface PreOrder {
  /** Ids of the SKUs that cannot be delivered to the address, by shop. */
  jd_api_check?: Record<string, Listed<number | string>> | null
  /** 1: the next three fields say which discounts are allowed. Otherwise the app ignores them. */
  is_seckill: number
  platform_coupon?: number
  redpacket?: number
  store_coupon?: number
  /** The restaurant with its current opening hours. */
  store?: FoodStore
}

/** Further fields of a refusal. */
interface RefusalFields {
  /** Id of an order that already contains some of the goods. */
  placed_order_id?: string
  /** 1: the checkout for goods offers no retry. */
  is_final?: 1
}

export const v2order = {
  'v2order.create': post<
    OrderRequest,
    { order_id: string } | ({ status: 0; msg: string } & Pick<RefusalFields, 'placed_order_id'>)
  >(),
  'v2order.pre': post<OrderRequest, PreOrder, RefusalFields>({ asks: true, refusable: true }),
}
