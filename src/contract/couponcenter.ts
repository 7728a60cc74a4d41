import { get } from './method'
import type { OfferedCoupon } from './v2coupon'

/** The coupons of one issuer: id 0 is the platform. `tp` 1: coupons for meals. */
export interface CouponGroup {
  id: number
  tp: number
  name: string
  coupons?: OfferedCoupon[]
}

export const couponcenter = {
  'couponcenter.index': get<
    { page: number; limit: number; merchant_type?: number },
    CouponGroup[] | undefined,
    /** Number of coupons of each type. */
    { coupon_group?: { merchant_type: number; total: number }[] }
  >({ mayBeEmpty: true }),
}
