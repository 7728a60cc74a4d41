import { get } from './method'
import type { CouponDefinition, OfferedCoupon, UserCoupon } from './v2coupon'
import type { Yuan } from './yuan'

export interface CouponPack {
  id: number
  name: string
  img_url: string
  coupons_nums: number
  /** Price in yuan, and the maximum that the package saves. */
  price: number
  coupons_money: Yuan
}

/** A coupon of a package, with the status of the user's copy if they have bought one. */
type PackedCoupon = CouponDefinition &
  Pick<OfferedCoupon, 'use_start_time' | 'use_expired_time'> &
  Pick<UserCoupon, 'use_coupon_status_val' | 'aftersales_id'>

export interface CouponPackDetail extends CouponPack {
  /** 1: on sale. */
  status: number
  /** Start and end of the sale. */
  start_ts?: string
  end_ts?: string
  quota_tips?: string
  merchant_id: number
  product_id: number
  coupons: PackedCoupon[]
}

export const paycoupons = {
  'paycoupons.index': get<object, CouponPack[]>(),
  'paycoupons.detail': get<{ id: number | string }, CouponPackDetail>(),
}
