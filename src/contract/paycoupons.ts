import { get } from './method'

/** Paid coupon packages. */
export const paycoupons = {
  'paycoupons.index': get(),
  'paycoupons.detail': get(),
}
