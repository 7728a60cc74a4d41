import type { Portion } from '../expiry'

/** What points come from and go into, by the names that the user reads. */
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

export interface PointEntry extends Portion {
  at: number
  /** Negative when spent. */
  amount: number
  reason: PointReason
  remark: string
}

/** What points can be exchanged for: a goods of the shop or a coupon. */
export interface PointOffer {
  id: number
  skuId?: number
  couponId?: number
  name: string
  subtitle: string
  image: string
  label: string
  point: number
  /** To be paid beside the points, in cents. */
  pay: number
  stock: number
  /** Per person; 0 for no limit. */
  limit: number
}

/** A coupon that was had for points. Goods are orders. */
export interface PointExchange {
  id: number
  userId: number
  offerId: number
  at: number
  point: number
  heldCouponId: number
}
