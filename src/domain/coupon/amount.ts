import type { CodedParam } from '@/contract/coupon'
import type { CouponAmount } from '@/contract/v2coupon'
import { toShortYuan, toYuan, type Cents } from '../money'

/** What a coupon takes off, and how that is written. Nothing else knows: another kind of discount begins here. */

/** What it takes off goods in its scope that cost so much together. */
export const discountOn = ({ discount_num }: CouponAmount, _spent: Cents): Cents => Number(discount_num)

/** The most that it can take off. */
export const mostOff = (coupon: CouponAmount): Cents => discountOn(coupon, Infinity)

/** Each field of an amount, also those that a coupon may lack: the compiler names one that is left out. */
type WholeAmount = { [F in keyof Required<CouponAmount>]: CouponAmount[F] }

/** The amount alone, to be told with other things. */
export const amountOf = ({ discount_num }: CouponAmount): WholeAmount => ({ discount_num })

/** The same as coupons of the first generation tell it. */
export const codedAmount = ({ discount_num }: CouponAmount): CodedParam => ({
  code: 'ORDER_REDUCE',
  param: { money: toYuan(discount_num) },
})

/** What a card writes large: "¥10.5", or "10.5元" where the unit comes last. */
export const worthText = ({ discount_num }: CouponAmount, isUnitLast = false) =>
  isUnitLast ? `${toShortYuan(discount_num)}元` : `¥${toShortYuan(discount_num)}`

/** In a sentence: "减10.5". */
export const discountText = ({ discount_num }: CouponAmount) => `减${toShortYuan(discount_num)}`

/** The same where there is room: "减 10.5元", or "立减 10.5元" without a threshold before it. */
export const longDiscountText = ({ discount_num }: CouponAmount, hasThreshold: boolean) =>
  `${hasThreshold ? '' : '立'}减 ${toShortYuan(discount_num)}元`
