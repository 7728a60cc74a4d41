import { get, post } from './method'
import type { Yuan } from './yuan'

/** A condition or a discount. `code` decides which parameters it has. */
export interface CodedParam {
  code: string
  param: {
    money?: Yuan
    /** Tenths of the price that remain: 8 is 20% off. */
    discount?: number | string
    nums?: number | string
    /** Ids joined by commas, as in `cat_id` and `brand_id`. */
    goods_id?: string | number
    cat_id?: string
    brand_id?: string
  }
}

/** A first-generation coupon of the user. */
export interface HeldFirstCoupon {
  name: string
  /** The shop that issued it; 0 for the platform. */
  merchant_id: number
  merchant: { name: string }
  /** 1: can be used only in the app. */
  is_app: number
  /** First and last day, YYYY-MM-DD; below the same in Unix seconds. */
  stime: string
  etime: string
  start_time: number
  end_time: number
  /** Terms of use. */
  remark: string
  /** Discounts. Only the first entry counts. */
  result_params: CodedParam[]
  /** Conditions. For an order, one of them has to be met. */
  condition_params: CodedParam[]
}

/** An entry of `coupon.couponlist`. */
export interface FirstCoupon extends HeldFirstCoupon {
  id: number
  /** The user has claimed it. */
  is_get: boolean
}

interface Paged {
  page?: number
  limit?: number
}

/** First-generation coupons. */
export const coupon = {
  'coupon.couponlist': get<Paged & { merchant_id: number | string }, { list: FirstCoupon[] }>(),
  /** `type`: "shop" for coupons of shops, any other value for those of the platform. */
  'coupon.usercoupon': get<Paged & { type: string; display: 'no_used' }, { list: HeldFirstCoupon[] }>(),
  'coupon.getcoupon': post<{ promotion_id: number }>({ acts: true }),
}
