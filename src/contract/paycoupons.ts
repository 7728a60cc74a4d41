import { get } from './method'
import type { CouponDefinition, OfferedCoupon, UserCoupon } from './v2coupon'
import type { Yuan } from './yuan'

/** A pack of coupons that is sold. */
export interface CouponPack {
  id: number
  name: string
  img_url: string
  coupons_nums: number
  /** Yuan, as what it can save at most. */
  price: number
  coupons_money: Yuan
}

/** With how the user's copy is doing, once the pack is bought. */
type PackedCoupon = CouponDefinition &
  Pick<OfferedCoupon, 'use_start_time' | 'use_expired_time'> &
  Pick<UserCoupon, 'use_coupon_status_val' | 'aftersales_id'>

export interface CouponPackDetail extends CouponPack {
  /** 1: on sale. */
  status: number
  /** The first and the last day of its sale. */
  start_ts?: string
  end_ts?: string
  quota_tips?: string
  merchant_id: number
  product_id: number
  coupons: PackedCoupon[]
}

/** Coupon packs on offer, and one of them. */
export const paycoupons = {
  'paycoupons.index': get<object, CouponPack[]>(),
  'paycoupons.detail': get<{ id: number | string }, CouponPackDetail>(),
}
