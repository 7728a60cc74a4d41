/** One draw of a lottery. Its prize stands among all others. */
export interface LotteryDraw {
  userId: number
  lotteryId: number
  /** When the app began it, to know a repeated request by; 0 where that is not told. */
  startedAt: number
  at: number
  /** Of the award, from 1. */
  place: number
  prizeId: number
}

/** A lottery was shown to friends, which brings a further draw. */
export interface LotteryShare {
  userId: number
  lotteryId: number
  at: number
}
