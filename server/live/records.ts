import type { ShowName } from '../seed/rooms'

/** Goods that an anchor has with him. */
interface RoomGoods {
  id: number
  goodsId: number
  /** Viewers see it. */
  isShelved: boolean
  /** He is speaking of it. */
  isExplained: boolean
}

/** A live, while it is on air and afterwards. */
export interface LiveRoom {
  id: number
  /** The anchor; a shop's own room has none. */
  userId: number
  merchantId?: number
  title: string
  image: string
  /** Whoever knows it may film: a secret between the backend and the anchor. */
  key: string
  at: number
  endedAt: number
  /** Where it can be watched again; empty until then, and where nothing was filmed. */
  film: string
  /** The file that grows while he is on air. */
  growing?: string
  /** Nobody has seen anything of it yet. */
  isPrepared?: boolean
  views: number
  /** Who has begun to follow the anchor here. */
  fans?: number
  goods: RoomGoods[]
  /** What the platform has to say to everybody. */
  notice: string
  isStopped: boolean
  /** Not for young people. */
  isForAdults?: boolean
  /** It runs by itself. */
  show?: ShowName
}

/** Whoever follows the room and says its word in time may win. */
export interface LiveDraw {
  id: number
  roomId: number
  word: string
  at: number
  /** How long one can join. */
  minutes: number
  /** How many win. */
  winners: number
  joined: { userId: number }[]
  /** Names of the audience that a room brings along. */
  others: string[]
  /** 0 until then. */
  drawnAt: number
  won: Winner[]
  isClosed: boolean
}

/** Of the audience only the name is known. */
export type Winner = { userId: number } | { name: string }

/** Where an anchor's commission goes. */
export interface Payout {
  userId: number
  name: string
  idCard: string
  mobile: string
  bank: string
  account: string
  /** Both sides of the identity card. */
  front: string
  back: string
}

/** So long somebody may not go live. */
export interface Ban {
  userId: number
  from: number
  until: number
  reason: string
}

/** A goods that was bought because of an anchor, with what it earns him. */
export interface Earning {
  orderId: string
  lineId: number
  /** How it was found: one of `OrderType`. */
  type: number
  at: number
  name: string
  image: string
  price: number
  /** Pieces that the buyer keeps. */
  nums: number
  paid: number
  /** In percent. */
  rate: number
}

/** Commission that an anchor has asked for. What it covers stays as it was then. */
export interface Settlement {
  id: number
  sn: string
  userId: number
  at: number
  /** One of `SettlementStatus`, and since when. */
  status: number
  changedAt: number
  earnings: Earning[]
  amount: number
  tax: number
  /** What the platform says of it: after its review, and after the payment. */
  remarks: { review: string; payment: string }
}

/** What an anchor has chosen to sell. */
export interface AnchorGoods {
  userId: number
  goodsId: number
  /** It will be in the next room that he opens. */
  isReady?: boolean
}
