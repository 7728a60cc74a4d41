import type { OfferedCoupon } from '@/contract/v2coupon'
import { mostOff } from '../coupon/amount'

/** Which coupons the pages of restaurants ask for, as lists of coupons take it. */
export const OF_MEALS = JSON.stringify({ merchant_type: 1 })

/** In one row: the easiest of the platform, those of the restaurant, then the rest of the platform's. */
export function stripOrder(coupons: readonly OfferedCoupon[]) {
  const easiest = [...coupons].sort(
    (one, other) =>
      one.discount_condition - other.discount_condition || mostOff(one) - mostOff(other) || one.id - other.id,
  )
  const [first, ...rest] = easiest.filter(({ merchant_id }) => !merchant_id)
  return [...(first ? [first] : []), ...easiest.filter(({ merchant_id }) => merchant_id), ...rest]
}
