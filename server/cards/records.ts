import type { Order } from '../buying/records'
import type { Prize } from '../records'

/** Number and password of a card. Each card can be used only once. */
export interface Keys {
  code: string
  pwd: string
  isUsed?: boolean
}

/** Value of a code. A red packet is in cents. */
export type Award = { couponId: number } | { skuId: number; nums: number } | { redPacket: number }

/** A card that was given away, not sold. */
export interface GiftCode extends Keys {
  award: Award
  /** Belongs to the campaign of the bank. */
  isOfBank?: boolean
}

/** Award for a code that a user has entered. Goods are sent like a prize, once there is an address. */
export interface Redemption extends Omit<Prize, 'goods'> {
  code: string
  isOfBank: boolean
  goods?: NonNullable<Prize['goods']> & { spec: string; nums: number }
  redPacket?: number
  /** Identifies the redemption when the user enters an address. */
  sign: string
  memo: string
}

/** A card for monthly deliveries of goods. */
export interface SubscriptionCard extends Keys {
  goodsId: number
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
  /** Day of the first delivery, as YYYY-MM-DD. The others are on `roundDay` of later months. */
  firstDay: string
  roundDay: number
  address: NonNullable<Order['address']>
  orderIds: string[]
  isPaused?: boolean
}
