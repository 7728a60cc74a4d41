import { ClaimType, OrderStatus } from '@/contract/codes'

/** Older form for a claim. The user cannot choose lines or quantities. */

export const refundTypes = [
  { title: '我要退款(无需退货)', text: '没收到货，或与卖家协商不用退货只退款', type: ClaimType.refund },
  { title: '我要退货退款', text: '已收到货，需要退还收到的货物', type: ClaimType.returnGoods },
  { title: '我要退券', text: '线下核销码未使用，需要退款', type: ClaimType.refund },
]

export const OTHER = '其他'
export const refundReasons = ['多拍，拍错，不想要', '与商品详情描述不符', '质量问题', '发货慢', OTHER]

/** Whether the claim is to return goods that have not been sent yet. */
export const isTooEarly = (orderStatus: number, { type }: { type: number }) =>
  type === ClaimType.returnGoods && orderStatus === OrderStatus.toShip
