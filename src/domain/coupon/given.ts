import type { CouponAmount, CouponDefinition, GivenCoupon } from '@/contract/v2coupon'
import type { CouponRecord } from './card'

type Told = Partial<GivenCoupon & Pick<CouponRecord, 'use_start_time' | 'use_expired_time'>> &
  Pick<CouponDefinition, keyof CouponAmount | 'merchant_id' | 'discount_condition'>

/** Values for fields that a reply leaves out: no limits, no notes. */
const UNSAID = {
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

/**
 * Converts a coupon that was won, exchanged or given. The reply mixes the coupon with the user's copy of it; a card
 * needs them separately.
 */
export function givenCoupon(told: Told): CouponRecord {
  const start_time = told.use_start_time || told.start_time || ''
  const expired_time = told.use_expired_time || told.expired_time || ''
  const dates = { start_time, expired_time, use_start_time: start_time, use_expired_time: expired_time }
  const coupon = { ...UNSAID, ...told, ...dates, id: told.coupon_id ?? told.id ?? 0 }
  return { ...told, ...dates, coupon }
}
