import type { OfferedCoupon } from '@/contract/v2coupon'
import { maxDiscount } from '../coupon/amount'

export const MEALS_ONLY = JSON.stringify({ merchant_type: 1 })

/**
 * Sorts coupons for a row: first the platform's with the lowest threshold, then those of the restaurant, then the
 * others of the platform.
 */
export function sortForRow(coupons: readonly OfferedCoupon[]) {
  const easiest = [...coupons].sort(
    (one, other) =>
      one.discount_condition - other.discount_condition ||
      maxDiscount(one) - maxDiscount(other) ||
      one.id - other.id,
  )
  const [first, ...rest] = easiest.filter(({ merchant_id }) => !merchant_id)
  return [...(first ? [first] : []), ...easiest.filter(({ merchant_id }) => merchant_id), ...rest]
}
