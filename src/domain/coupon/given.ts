import type { CouponAmount, CouponDefinition, GivenCoupon } from '@/contract/v2coupon'
import type { CouponRecord } from './card'

type GivenReply = Partial<GivenCoupon & Pick<CouponRecord, 'use_start_time' | 'use_expired_time'>> &
  Pick<CouponDefinition, keyof CouponAmount | 'merchant_id' | 'discount_condition'>

/** Values for fields that a reply leaves out. */
const DEFAULTS = {
  merchant_type: 0,
  scope_limit_type: 0,
  scope_limit_cates_id: '',
  scope_limit_goods_id: '',
  scope_limit_merchant_id: '',
  reject_goods: '',
  client_type: 0,
  limit_ship_method: '',
  coupon_name: '',
  coupon_content: '',
}

/** Converts a record with the fields of a coupon, which a card needs under `coupon`. */
export function givenCoupon(reply: GivenReply): CouponRecord {
  const start_time = reply.use_start_time || reply.start_time || ''
  const expired_time = reply.use_expired_time || reply.expired_time || ''
  const dates = { start_time, expired_time, use_start_time: start_time, use_expired_time: expired_time }
  const coupon = { ...DEFAULTS, ...reply, ...dates, id: reply.coupon_id ?? reply.id ?? 0 }
  return { ...reply, ...dates, coupon }
}
