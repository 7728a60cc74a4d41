import type { CouponDefinition, UserCoupon } from '@/contract/v2coupon'
import { toShortYuan } from '../money'
import { dotted } from '../time'

/** "满100减10.5", or "无门槛减5". */
export function couponText({
  discount_condition,
  discount_num,
}: Pick<CouponDefinition, 'discount_condition' | 'discount_num'>) {
  const from = discount_condition ? `满${toShortYuan(discount_condition)}` : '无门槛'
  return `${from}减${toShortYuan(discount_num)}`
}

/** When a coupon holds: for the copy that the user has, or for one yet to be claimed. */
export function replaceDate(coupon: CouponDefinition, held: UserCoupon[]) {
  const own = held.find((one) => one.coupon.id === coupon.id)
  if (!own && coupon.relative_days) return `领取后${coupon.relative_days}天内有效`
  const { start_time = '', expired_time = '' } = own ?? coupon
  return [start_time, expired_time].map((text) => dotted(text.slice(0, -3))).join('-')
}
