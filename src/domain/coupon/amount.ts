import type { CodedParam } from '@/contract/coupon'
import type { CouponAmount } from '@/contract/v2coupon'
import { toShortYuan, toYuan, type Cents } from '../money'

/** Discount of a coupon, and its texts. */

/** Discount on goods in the coupon's scope that cost `_spent` together. */
export const discountOn = ({ discount_num }: CouponAmount, _spent: Cents): Cents => Number(discount_num)

/** Value of a coupon when coupons are sorted, and in the total of a pack. */
export const maxDiscount = (coupon: CouponAmount): Cents => discountOn(coupon, Infinity)

/** Requires all fields, also the optional ones, so that the compiler reports a missing one. */
type AllAmountFields = { [F in keyof Required<CouponAmount>]: CouponAmount[F] }

/** Only the fields of the amount, to copy them into another record. */
export const amountOf = ({ discount_num }: CouponAmount): AllAmountFields => ({ discount_num })

/** The discount in the format of first-generation coupons. */
export const codedAmount = ({ discount_num }: CouponAmount): CodedParam => ({
  code: 'ORDER_REDUCE',
  param: { money: toYuan(discount_num) },
})

/** Discount as a text: "¥10.5", or "10.5元" with the unit last. */
export const amountText = ({ discount_num }: CouponAmount, isUnitLast = false) =>
  isUnitLast ? `${toShortYuan(discount_num)}元` : `¥${toShortYuan(discount_num)}`

/** Short text: "减10.5". */
export const discountText = ({ discount_num }: CouponAmount) => `减${toShortYuan(discount_num)}`

/** Long text: "减 10.5元", or "立减 10.5元" without a threshold. */
export const longDiscountText = ({ discount_num }: CouponAmount, hasThreshold: boolean) =>
  `${hasThreshold ? '' : '立'}减 ${toShortYuan(discount_num)}元`
