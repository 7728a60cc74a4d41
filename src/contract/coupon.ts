import { get, post } from './method'

/** First-generation coupons: a shop's coupons, the user's coupons, claiming. */
export const coupon = {
  'coupon.couponlist': get(),
  'coupon.usercoupon': get(),
  'coupon.getcoupon': post(),
}
