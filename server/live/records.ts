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
  views: number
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
