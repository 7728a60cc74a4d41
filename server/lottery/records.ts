/** One draw of a lottery. Its prize is in `store.prizes`. */
export interface LotteryDraw {
  userId: number
  lotteryId: number
  /** When the app started the draw, to recognise a repeated request; 0 if the app has not sent it. */
  startedAt: number
  at: number
  /** Place of the award, from 1. */
  place: number
  prizeId: number
}

/** A user has shared a lottery, which brings an extra draw. */
export interface LotteryShare {
  userId: number
  lotteryId: number
  at: number
}
