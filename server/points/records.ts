import type { Portion } from '../expiry'
import { day } from '../time'

/** Reasons for a change of points, with the names that the user sees. */
export const reasons = {
  welcome: '新人礼',
  sign: '签到',
  order: '购物',
  comment: '评价',
  share: '分享',
  browse: '浏览',
  exchange: '兑换',
  refund: '退回',
  expiry: '过期',
} as const

export type PointReason = keyof typeof reasons

/** Points last two years, which can have 731 days. They expire at midnight, as the points center says. */
export const pointExpiry = (at: number) => day(at, 732)

export interface PointEntry extends Portion {
  at: number
  /** Negative when spent or expired. */
  amount: number
  reason: PointReason
  remark: string
}

export interface PointOffer {
  id: number
  skuId?: number
  couponId?: number
  name: string
  subtitle: string
  image: string
  label: string
  point: number
  /** Price in addition to the points, in cents. */
  pay: number
  stock: number
  /** Maximum number per user; 0 for no limit. */
  limit: number
}

/** A coupon that a user has exchanged points for. Goods are orders instead. */
export interface PointExchange {
  id: number
  userId: number
  offerId: number
  at: number
  point: number
  heldCouponId: number
}
