import type { GoodsRow } from './goods'
import { get } from './method'
import type { FoodStore } from './v2foods'

/** Discount of a coupon. Only `domain/coupon/amount` reads it. */
export interface CouponAmount {
  /** In cents. */
  discount_num: number
}

/** Discount and conditions of a coupon. Amounts are whole cents. */
export interface CouponDefinition extends CouponAmount {
  id: number
  /** The shop that issued it; 0 for the platform. */
  merchant_id: number
  /** 1 for meals, 0 for goods. */
  merchant_type: number
  /** One of `CouponScope`. */
  scope_limit_type: number
  /** Ids joined by commas, as in the next two fields. */
  scope_limit_cates_id: string
  scope_limit_goods_id: string
  scope_limit_merchant_id: string
  /** JSON text of an object whose keys are the excluded goods; empty for none. */
  reject_goods: string
  /** Minimum amount of the goods in its scope, without add-ons; 0 for none. */
  discount_condition: number
  /** 2: can be used only in the app. */
  client_type: number
  /** Daily hours "HH:MM:SS". An end that is empty or "00:00:00" means all day. */
  day_start_time?: string
  day_end_time?: string
  /** Allowed delivery methods, joined by commas; empty for all. */
  limit_ship_method: string
  use_merchants?: number[]
  coupon_name: string
  /** Terms of use. */
  coupon_content: string
  /** Days for which the coupon is valid after it is claimed. If missing or 0, the dates below apply. */
  relative_days?: number
  start_time?: string
  expired_time?: string
}

export interface OfferedCoupon extends CouponDefinition {
  start_time: string
  expired_time: string
  /** Lists of coupons to claim leave out the coupon unless this is true or 1. */
  is_display?: boolean | number
  /** False: the user has a copy that has not expired. */
  get_status: boolean
  /** 2: the user has a copy that has not expired. */
  txt_status: number
  /** Codes of distribution channels, joined by commas; "-1" for all. See `isForChannel`. */
  client_channel_type: string
  /** Dates of the copy that the user holds. */
  use_start_time?: string
  use_expired_time?: string
}

/** The user's copy of a coupon. Orders refer to it by `id`. */
export interface UserCoupon {
  id: number
  coupon_id: number
  merchant_id: number
  merchant: { name: string }
  start_time: string
  expired_time: string
  /** After-sales claim that blocks the coupon; empty for none. */
  aftersales_id?: string
  /** 1 valid now or later, 2 used, 3 expired, 4 to 6 withdrawn. Some replies have only one of these two fields. */
  status_val?: number
  use_coupon_status_val?: number
  /** The dish of a food coupon for one dish. */
  goods_info?: { is_food2?: number }
  coupon: CouponDefinition
}

/** A copy and its coupon in one object. `id` is the id of the copy, `coupon_id` that of the coupon. */
export type GivenCoupon = CouponDefinition & Omit<UserCoupon, 'coupon'>

/** Start and end are texts, "YYYY-MM-DD HH:MM:SS". */
export interface ShopActivity {
  id: number
  name: string
  start_ts: string
  end_ts: string
}

export interface MarkupActivity {
  id: number
  /** 1 a minimum number of pieces, 2 a minimum amount. */
  rule: number
  rule_value: number
  start_ts: string
  end_ts: string
}

export interface CouponOffers {
  seckill_activity?: ShopActivity[]
  markupbuy_activity?: MarkupActivity[]
}

export interface CouponInfo extends CouponDefinition {
  /** JSON text with the title, description and picture of the share card. */
  share_json?: string
  /** Action of the button: 2 claim the coupon, 3 use it. */
  end_status: number
  end_status_txt: string
  /** The shops in `use_merchants`. Restaurants include their name and opening hours. */
  merchants?: {
    id: number
    logo: string
    is_food2?: number
    store?: Pick<FoodStore, 'store_name' | 'work_info'>[]
  }[]
}

interface CouponFilter {
  /** 1: only coupons that are valid now, and one copy of each. */
  is_group_by?: number
  /** 0 for goods, 1 for meals, 2 for both. */
  merchant_type?: number
  show_freeze?: number
  /** 1 only those received lately, 2 only those that expire soon. */
  category_time?: number
}

interface CouponGoodsRequest {
  id: number | string
  page: number
  limit: number
  search_name?: string
  order?: 'price'
  order_type?: 'asc' | 'desc'
  cate_id?: number | string
}

export const v2coupon = {
  'v2coupon.couponlist': get<
    { merchant_id?: number | string; merchant_type?: number; ids?: string },
    OfferedCoupon[] | undefined,
    CouponOffers
  >({ none: [] }),
  'v2coupon.usercoupon': get<CouponFilter, UserCoupon[]>({ none: [] }),
  'v2coupon.userhistorycoupon': get<
    /** By `status`: 1 used, 2 expired or withdrawn. Or by ids of copies, joined by commas, with any status. */
    { page?: number; limit?: number; status?: number; coupon_ids?: string },
    UserCoupon[]
  >(),
  'v2coupon.getcoupon': get<{ coupon_id: number | string }>({ acts: true }),
  'v2coupon.getAvailableCatesRange': get<
    { id: number | string },
    { id: number; name: string; image: string; parent_id: number }[]
  >(),
  'v2coupon.getAvailableGoodsRange': get<CouponGoodsRequest, GoodsRow[]>(),
  'v2coupon.couponinfo': get<{ id: number | string }, CouponInfo>(),
}
