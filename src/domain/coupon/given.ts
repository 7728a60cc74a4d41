import type { CouponAmount, CouponDefinition, GivenCoupon } from '@/contract/v2coupon'
import type { CouponRecord } from './card'

type Told = Partial<GivenCoupon & Pick<CouponRecord, 'use_start_time' | 'use_expired_time'>> &
  Pick<CouponDefinition, keyof CouponAmount | 'merchant_id' | 'discount_condition'>

/** What a list leaves out holds for all coupons: no limits, no notes. */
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

/** A coupon that was won, exchanged or given comes in one record with the user's copy of it. Its card wants them apart. */
export function givenCoupon(told: Told): CouponRecord {
  const start_time = told.use_start_time || told.start_time || ''
  const expired_time = told.use_expired_time || told.expired_time || ''
  const dates = { start_time, expired_time, use_start_time: start_time, use_expired_time: expired_time }
  const coupon = { ...UNSAID, ...told, ...dates, id: told.coupon_id ?? told.id ?? 0 }
  return { ...told, ...dates, coupon }
}
