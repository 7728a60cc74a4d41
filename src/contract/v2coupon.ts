import { get } from './method'

/** Coupons: the offers for a goods or shop, the user's coupons, coupons by ids, claiming, the categories and goods that a coupon applies to, a coupon's detail. */
export const v2coupon = {
  'v2coupon.couponlist': get(),
  'v2coupon.usercoupon': get(),
  'v2coupon.userhistorycoupon': get(),
  'v2coupon.getcoupon': get(),
  'v2coupon.getAvailableCatesRange': get(),
  'v2coupon.getAvailableGoodsRange': get(),
  'v2coupon.couponinfo': get(),
}
