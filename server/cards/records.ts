import type { Order } from '../buying/records'
import type { Prize } from '../records'

/** What is printed on a card. Used once, it is worth nothing any more, whoever had it. */
export interface Keys {
  code: string
  pwd: string
  isUsed?: boolean
}

/** What a code is good for. A red packet is told in cents. */
export type Award = { couponId: number } | { skuId: number; nums: number } | { redPacket: number }

/** A card that was handed out rather than sold. */
export interface GiftCode extends Keys {
  award: Award
  /** Printed for the bank's campaign. */
  isOfBank?: boolean
}

/** What somebody has got for a code. Goods are sent like a prize, once he has told where to. */
export interface Redemption extends Omit<Prize, 'goods'> {
  code: string
  isOfBank: boolean
  goods?: NonNullable<Prize['goods']> & { spec: string; nums: number }
  redPacket?: number
  /** By which he names it when he tells his address. */
  sign: string
  memo: string
}

/** Buys deliveries of goods, month by month. */
export interface SubscriptionCard extends Keys {
  /** The goods as which it is sold. */
  goodsId: number
  /** The order that bought it. */
  orderId?: string
  sign: string
}

/** An activated card. */
export interface Subscription {
  id: number
  userId: number
  code: string
  goodsId: number
  at: number
  /** YYYY-MM-DD; all later deliveries are made on this day of their month. */
  firstDay: string
  roundDay: number
  address: NonNullable<Order['address']>
  /** The orders of the deliveries so far. */
  orderIds: string[]
  isPaused?: boolean
}
