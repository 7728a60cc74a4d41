import { randomInt } from 'node:crypto'
import { OrderStatus, OrderType } from '../../src/contract/codes'
import { sum } from '../../src/domain/money'
import type { OrderPart } from '../buying/records'
import { givePrize } from '../prizes/prizes'
import { store, type User } from '../store'
import { day } from '../time'
import type { Lottery, LotteryAward } from './lotteries'
import type { LotteryDraw } from './records'

export const datesOf = ({ from, until }: Lottery, now: number) => ({
  from: day(now, from),
  until: day(now, until + 1) - 1,
})

export const isRunning = ({ from, until }: Lottery) => from <= 0 && until >= 0

const isCancelled = ({ status }: OrderPart) =>
  status === OrderStatus.cancelled || status === OrderStatus.closed

const ofToday = <Row extends { at: number }>(rows: Row[], now: number) =>
  rows.filter(({ at }) => at >= day(now, 0))

const drawsOf = ({ id }: Lottery, now: number) =>
  ofToday(store.lotteryDraws, now).filter(({ lotteryId }) => lotteryId === id)

/** How many extra draws the user can still get today, by task. */
export function tasksLeft({ id, forOrders, forSharing }: Lottery, userId: number | undefined, now: number) {
  const paid = store.orders.filter(
    ({ userId: buyerId, type, exchangedFrom, paidAt, parts }) =>
      buyerId === userId &&
      paidAt >= day(now, 0) &&
      !parts.every(isCancelled) &&
      // The deliveries of a subscription, and exchanged goods, were paid earlier.
      type !== OrderType.bound &&
      !exchangedFrom,
  )
  const shared = ofToday(store.lotteryShares, now).filter(
    (one) => one.userId === userId && one.lotteryId === id,
  )
  return {
    orders: Math.max(0, forOrders - paid.length),
    sharing: Math.max(0, forSharing - shared.length),
  }
}

export function drawsLeft(lottery: Lottery, userId: number | undefined, now: number) {
  const { free, forOrders, forSharing } = lottery
  const { orders, sharing } = tasksLeft(lottery, userId, now)
  const drawn = drawsOf(lottery, now).filter((one) => one.userId === userId)
  return Math.max(0, free + forOrders - orders + forSharing - sharing - drawn.length)
}

/** Place of the award, from 1, that the random number `lot` selects. `lot` must be less than the sum of all odds. */
export function placeOfLot(awards: Pick<LotteryAward, 'odds'>[], lot: number) {
  let end = 0
  return awards.findIndex(({ odds }) => lot < (end += odds)) + 1
}

/** Odds of the awards today: 0 for those that have reached their maximum. */
function currentOdds(lottery: Lottery, now: number) {
  const drawn = drawsOf(lottery, now)
  return lottery.awards.map(({ odds, perDay = Infinity }, index) => ({
    odds: drawn.filter(({ place }) => place === index + 1).length < perDay ? odds : 0,
  }))
}

function drawPlace(lottery: Lottery, now: number) {
  const { lotteryPlace } = store.settings
  if (lottery.awards[lotteryPlace - 1]) return lotteryPlace
  const awards = currentOdds(lottery, now)
  return placeOfLot(awards, randomInt(sum(awards.map(({ odds }) => odds))))
}

/** The caller has to check that the user has a draw left. */
export function draw(lottery: Lottery, user: User, startedAt: number, now: number): LotteryDraw {
  const place = drawPlace(lottery, now)
  const award = lottery.awards[place - 1]!
  const won =
    'goodsId' in award
      ? { goods: store.goods.get(award.goodsId)! }
      : { coupon: store.coupons.get(award.couponId)! }
  const prizeId = givePrize(user, won, now).id
  const drawn = { userId: user.id, lotteryId: lottery.id, startedAt, at: now, place, prizeId }
  store.lotteryDraws.push(drawn)
  return drawn
}
