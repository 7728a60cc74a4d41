import { get } from './method'
import type { OfferedCoupon } from './v2coupon'

/** The coupons of one issuer: id 0 is the platform, `tp` 1 a restaurant. */
export interface CouponGroup {
  id: number
  tp: number
  name: string
  coupons?: OfferedCoupon[]
}

/** The coupon centre. */
export const couponcenter = {
  'couponcenter.index': get<
    { page: number; limit: number; merchant_type?: number },
    CouponGroup[] | undefined,
    /** How many there are of each kind. */
    { coupon_group?: { merchant_type: number; total: number }[] }
  >({ mayBeEmpty: true }),
}
