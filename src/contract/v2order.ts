import { post, type Listed } from './method'
import type { FoodStore } from './v2foods'

/** Lists travel as objects with the keys "0", "1", …: the backend reads no arrays here. */
export type Numbered<Entry> = Record<string, Entry>

export interface OrderedProduct {
  product_id: number
  nums: number
  ship_method: number
  store_id?: number
  verify_mobile?: string
  is_markup_sku?: number
  /** Of a dish: its extras, joined by commas. */
  feed_ids?: string
  markup_id?: number
  cart_id?: number
}

export interface OrderedShop {
  merchant_id: number
  /** 2 personal, 3 company; with the three below, only for who wants an invoice. */
  tax_type?: number | ''
  tax_name?: string
  tax_code?: string
  tax_email?: string
  /** User coupons joined by commas. */
  coupon_ids?: string
  memo: string
  products: Numbered<OrderedProduct>
}

/** What only some kinds of order ask for. A new kind adds its own fields here. */
interface KindFields {
  award_id?: number
  is_use_point?: 1
  is_original?: 1
  /** The package, for an order of coupons. */
  pay_coupons_id?: number
  /** JSON text, of a group buy. */
  params?: string
  /** Of a meal: where it is had, and how far it is brought. */
  table_no?: string
  distance?: number
  pre_time?: number | null
  rider_map_time?: number
  /** 6: the app was opened by the code on a table. */
  source?: 6
}

export interface OrderRequest extends KindFields {
  is_use_red_pck: boolean | 0 | 1
  receipt_type?: 1
  /** The address; 0 where nothing is shipped. */
  uship_id: number
  goodsinfo: Numbered<OrderedShop>
  /** Unix seconds at which this purchase began. A retry repeats it, and the backend finds the order it made. */
  init_ts: number
  /** One of `OrderType`, as far as the page knows it. */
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
  /** By merchant, the SKUs that cannot be delivered to the address. */
  jd_api_check?: Record<string, Listed<number | string>> | null
  /** 1: a flash sale, for which the three below tell what may be used. */
  is_seckill: number
  platform_coupon?: number
  redpacket?: number
  store_coupon?: number
  /** The restaurant, as it takes orders now. */
  store?: FoodStore
}

/** Beside a refusal. */
interface WayOn {
  /** The order that already holds these goods out of the cart. */
  placed_order_id?: string
  /** The same request will never be accepted. */
  is_final?: 1
}

/** Order pre-computation and creation. */
export const v2order = {
  'v2order.create': post<
    OrderRequest,
    { order_id: string } | ({ status: 0; msg: string } & Pick<WayOn, 'placed_order_id'>)
  >(),
  'v2order.pre': post<OrderRequest, PreOrder, WayOn>({ asks: true, refusable: true }),
}
