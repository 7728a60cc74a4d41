import type { UserCoupon } from '@/contract/v2coupon'
import { maxDiscount } from './amount'

export interface WalletGroup {
  merchant_id: number
  name: string
  coupons: UserCoupon[]
}

const sortKeys = [
  ({ coupon }: UserCoupon) => coupon.merchant_type,
  ({ coupon }: UserCoupon) => coupon.discount_condition,
  ({ coupon }: UserCoupon) => maxDiscount(coupon),
  ({ coupon }: UserCoupon) => coupon.id,
]

function compareCoupons(one: UserCoupon, other: UserCoupon) {
  const key = sortKeys.find((of) => Number(of(one)) !== Number(of(other)))
  return key ? Number(key(one)) - Number(key(other)) : 0
}

/**
 * The platform's coupons, then those of each shop. In a group, coupons for goods come before those for meals; both are
 * sorted by threshold.
 */
export function walletGroups(coupons: readonly UserCoupon[]): WalletGroup[] {
  const issuers = new Set(coupons.map(({ merchant_id }) => Number(merchant_id)))
  return [...issuers]
    .sort((one, other) => one - other)
    .map((merchant_id) => {
      const own = coupons.filter((coupon) => Number(coupon.merchant_id) === merchant_id)
      return {
        merchant_id,
        name: merchant_id ? own.at(-1)!.merchant.name : '澜禾汇平台券',
        coupons: own.toSorted(compareCoupons),
      }
    })
}
