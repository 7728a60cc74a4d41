import type { GoodsRow } from './goods'
import { get } from './method'
import type { FoodStore } from './v2foods'

/** What a coupon takes off. Only `domain/coupon/amount` reads it. */
export interface CouponAmount {
  /** In cents. */
  discount_num: number
}

/** What a coupon takes off, from which spend, on which goods, where and when. Amounts are whole cents. */
export interface CouponDefinition extends CouponAmount {
  id: number
  /** The shop that issued it; 0 for the platform. */
  merchant_id: number
  /** 1 for meals, 0 for goods. */
  merchant_type: number
  /** One of `CouponScope`. */
  scope_limit_type: number
  /** Ids joined by commas, as in the two fields below it. */
  scope_limit_cates_id: string
  scope_limit_goods_id: string
  scope_limit_merchant_id: string
  /** JSON text of an object whose keys are the excluded goods; empty for none. */
  reject_goods: string
  /** The spend it starts from; 0 for any. */
  discount_condition: number
  /** 2: only in the app. */
  client_type: number
  /** Daily window "HH:MM:SS"; an end that is empty or "00:00:00" means all day. */
  day_start_time?: string
  day_end_time?: string
  /** Delivery methods it holds for, joined by commas; empty for all. */
  limit_ship_method: string
  use_merchants?: number[]
  coupon_name: string
  /** Notes on its use. */
  coupon_content: string
  /** Of an offer: the days it holds once claimed, or none for the fixed dates below. */
  relative_days?: number
  start_time?: string
  expired_time?: string
}

/** A coupon on offer. */
export interface OfferedCoupon extends CouponDefinition {
  start_time: string
  expired_time: string
  /** Listed in the claim sheets. */
  is_display?: boolean | number
  /** The user can still claim it. */
  get_status: boolean
  /** 1 to be claimed, 2 claimed. */
  txt_status: number
  /** Distribution channels it is offered in, joined by commas; "-1" for all. */
  client_channel_type: string
  /** Dates of the copy that the user holds. */
  use_start_time?: string
  use_expired_time?: string
}

/** A claimed copy of a coupon. Orders name it by `id`. */
export interface UserCoupon {
  id: number
  coupon_id: number
  merchant_id: number
  merchant: { name: string }
  start_time: string
  expired_time: string
  /** The after-sales case that froze it; none or empty where it is free. */
  aftersales_id?: string
  /** 1 usable, 2 used, 3 expired, 4 to 6 withdrawn: told under one of two names, where used ones are listed, too. */
  status_val?: number
  use_coupon_status_val?: number
  /** The dish of a food coupon for one dish. */
  goods_info?: { is_food2?: number }
  coupon: CouponDefinition
}

/** A copy in one record with what its coupon says: `id` is the copy's, `coupon_id` the coupon's. */
export type GivenCoupon = CouponDefinition & Omit<UserCoupon, 'coupon'>

/** Both times are texts: "YYYY-MM-DD HH:MM:SS". */
export interface ShopActivity {
  id: number
  name: string
  start_ts: string
  end_ts: string
}

export interface MarkupActivity {
  id: number
  /** 1 from a number of pieces, 2 from an amount. */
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
  /** JSON text: title, words and picture of the card that is shared. */
  share_json?: string
  /** 2: to be claimed, 3: to be used. */
  end_status: number
  end_status_txt: string
  /** Where it is accepted. A restaurant tells its places. */
  merchants?: {
    id: number
    logo: string
    is_food2?: number
    store?: Pick<FoodStore, 'store_name' | 'work_info'>[]
  }[]
}

/** Which of the user's coupons. */
interface CouponFilter {
  /** One row for each kind of coupon, and only those that an order could use right now. */
  is_group_by?: number
  /** 0 for goods, 1 for meals, 2 for both. */
  merchant_type?: number
  show_freeze?: number
  /** 1 the newest, 2 those that run out soon. */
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

/** Coupons: those on offer, the user's own, and the goods that they are good for. */
export const v2coupon = {
  'v2coupon.couponlist': get<
    { merchant_id?: number | string; merchant_type?: number; ids?: string },
    OfferedCoupon[] | undefined,
    CouponOffers
  >({ none: [] }),
  'v2coupon.usercoupon': get<CouponFilter, UserCoupon[]>({ none: [] }),
  'v2coupon.userhistorycoupon': get<
    /** By `status` 1 used, 2 over. Or those of the ids given, joined by commas, wherever they stand. */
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
