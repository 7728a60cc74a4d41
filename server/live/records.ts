import type { ShowName } from '../seed/rooms'

interface RoomGoods {
  id: number
  goodsId: number
  /** Viewers see the item only if this is true. */
  isShelved: boolean
  /** The anchor has marked the item as being presented. */
  isExplained: boolean
}

/** A live room, also before and after its live stream. */
export interface LiveRoom {
  id: number
  /** The anchor; 0 for a shop's room. */
  userId: number
  merchantId?: number
  title: string
  image: string
  /** Secret that the anchor's app needs to send the film. */
  key: string
  at: number
  endedAt: number
  /** Address of the recording; empty if there is none. */
  film: string
  /** Id of the file for the recording, until the live stream ends. */
  growing?: string
  /** The live stream has not started yet. */
  isPrepared?: boolean
  views: number
  /** New followers of the anchor in this room. */
  fans?: number
  goods: RoomGoods[]
  /** Message from the platform to everybody in the room. */
  notice: string
  isStopped: boolean
  isForAdults?: boolean
  /** Only for simulated rooms: what they show. */
  show?: ShowName
}

/** A draw that followers join by sending its word to the chat. */
export interface LiveDraw {
  id: number
  roomId: number
  word: string
  at: number
  /** How long users can join. */
  minutes: number
  winners: number
  joined: { userId: number }[]
  /** Names of simulated viewers who take part. */
  others: string[]
  /** 0 before the winners are chosen. */
  drawnAt: number
  won: Winner[]
  isClosed: boolean
}

/** Simulated viewers have only a name. */
export type Winner = { userId: number } | { name: string }

/** The bank account for commission. */
export interface Payout {
  userId: number
  name: string
  idCard: string
  mobile: string
  bank: string
  account: string
  /** Pictures of both sides of the identity card. */
  front: string
  back: string
}

/** A ban from live streaming. */
export interface Ban {
  userId: number
  from: number
  until: number
  reason: string
}

/** An order line that was ordered because of a user, and the commission for it. */
export interface Earning {
  orderId: string
  lineId: number
  /** Origin of the order: one of `OrderType`. */
  type: number
  at: number
  name: string
  image: string
  price: number
  /** Ordered pieces, sometimes without those of after-sales claims. */
  nums: number
  paid: number
  /** Commission, in percent. */
  rate: number
}

/** A request for commission. Its lines stay as they were at that time. */
export interface Settlement {
  id: number
  sn: string
  userId: number
  at: number
  /** One of `SettlementStatus`, and the time when it changed. */
  status: number
  changedAt: number
  earnings: Earning[]
  amount: number
  tax: number
  /** Remarks of the platform on its review and on the payment. */
  remarks: { review: string; payment: string }
}

export interface AnchorGoods {
  userId: number
  goodsId: number
  /** Will be in the next room of their own that the anchor opens. */
  isReady?: boolean
}
