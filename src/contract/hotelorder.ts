import type { NightPrice } from './hotel'
import { post } from './method'
import type { Numbered } from './v2order'

export interface StayRequest {
  store_id: number
  rate_code: string
  room_type_code: string
  /** "14:00" to "24:00", or "00:00" for an arrival after midnight; empty if not chosen yet. */
  pre_in_time: string
  room_nums: number
  room_night: number
  user_name: string
  user_mobile: string
  start: string
  end: string
}

export interface HotelOrderRequest {
  order_type: number
  is_use_red_pck: 0
  ship_method: number
  platform_coupon_ids: ''
  memo?: string
  goodsinfo: Numbered<{
    coupon_ids: ''
    memo: ''
    merchant_id: number
    products: Numbered<{ is_markup_sku: 0; nums: number; product_id: number }>
    hotel: StayRequest
  }>
  /** As in `FoodOrderRequest`. */
  init_ts?: number
}

export type PricedNight = NightPrice & { UseableResRoomCnt: number }

export interface HotelQuote {
  /** Whether the rate plan can be booked, and if not, why. */
  rate_code_check?: { status: boolean; msg: string }
  /** Price and free rooms of each night. */
  rate_code_price?: { status: boolean; data?: PricedNight[] }
}

export const hotelorder = {
  'hotelorder.pre': post<HotelOrderRequest, { goods_info?: HotelQuote[] } | undefined>({
    asks: true,
    mayBeEmpty: true,
  }),
  'hotelorder.create': post<HotelOrderRequest, { order_id: string }>(),
}
