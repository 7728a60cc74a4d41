import { get, post } from './method'
import type { Yuan } from './yuan'

/** A condition or a result, told by its code; which parameters it has depends on that. */
export interface CodedParam {
  code: string
  param: {
    money?: Yuan
    /** Tenths of the price that are left to pay. */
    discount?: number | string
    nums?: number | string
    /** Ids joined by commas, as in the two fields below it. */
    goods_id?: string | number
    cat_id?: string
    brand_id?: string
  }
}

/** A coupon of the first generation that the user has. */
export interface HeldFirstCoupon {
  name: string
  /** The shop that issued it; 0 for the platform. */
  merchant_id: number
  merchant: { name: string }
  /** 1: only in the app. */
  is_app: number
  /** Its first and last day, YYYY-MM-DD, and the same in Unix seconds. */
  stime: string
  etime: string
  start_time: number
  end_time: number
  /** Notes on its use. */
  remark: string
  /** What it gives: the first entry counts. */
  result_params: CodedParam[]
  /** One that is met is enough. */
  condition_params: CodedParam[]
}

/** One on offer. */
export interface FirstCoupon extends HeldFirstCoupon {
  id: number
  /** The user has claimed it. */
  is_get: boolean
}

interface Paged {
  page?: number
  limit?: number
}

/** First-generation coupons: a shop's coupons, the user's coupons, claiming. */
export const coupon = {
  'coupon.couponlist': get<Paged & { merchant_id: number | string }, { list: FirstCoupon[] }>(),
  /** `type` "shop" for those of shops, anything else for the platform's. */
  'coupon.usercoupon': get<Paged & { type: string; display: 'no_used' }, { list: HeldFirstCoupon[] }>(),
  'coupon.getcoupon': post<{ promotion_id: number }>({ acts: true }),
}
