import { randomInt } from 'node:crypto'
import { OrderStatus } from '../../src/contract/codes'
import type { OrderPart } from '../buying/records'
import { givePrize } from '../prizes/prizes'
import { day } from '../seed/time'
import { store, type User } from '../store'
import type { Lottery, LotteryAward } from './lotteries'
import type { LotteryDraw } from './records'

export const datesOf = ({ from, until }: Lottery, now: number) => ({
  from: day(now, from),
  until: day(now, until + 1) - 1,
})

export const isRunning = ({ from, until }: Lottery) => from <= 0 && until >= 0

const CALLED_OFF: number[] = [OrderStatus.cancelled, OrderStatus.closed]
const isCalledOff = ({ status }: OrderPart) => CALLED_OFF.includes(status)

const ofToday = <Row extends { at: number }>(rows: Row[], now: number) =>
  rows.filter(({ at }) => at >= day(now, 0))

const drawsOf = ({ id }: Lottery, now: number) =>
  ofToday(store.lotteryDraws, now).filter(({ lotteryId }) => lotteryId === id)

/** How often each task still counts for the user today. */
export function tasksLeft({ id, forOrders, forSharing }: Lottery, userId: number | undefined, now: number) {
  const paid = store.orders.filter(
    (order) => order.userId === userId && order.paidAt >= day(now, 0) && !order.parts.every(isCalledOff),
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

/** The place of the award that a lot falls on, from 1. A lot is below the sum of all odds. */
export function placeOf(awards: Pick<LotteryAward, 'odds'>[], lot: number) {
  let end = 0
  return awards.findIndex(({ odds }) => lot < (end += odds)) + 1
}

/** What is used up for today is not drawn again: its chance goes to all others. */
function chances(lottery: Lottery, now: number) {
  const drawn = drawsOf(lottery, now)
  return lottery.awards.map(({ odds, perDay = Infinity }, at) => ({
    odds: drawn.filter(({ place }) => place === at + 1).length < perDay ? odds : 0,
  }))
}

function drawnPlace(lottery: Lottery, now: number) {
  const { lotteryPlace } = store.settings
  if (lottery.awards[lotteryPlace - 1]) return lotteryPlace
  const awards = chances(lottery, now)
  return placeOf(awards, randomInt(awards.reduce((sum, { odds }) => sum + odds, 0)))
}

/** One draw, with its prize. Whether the user has one left has been looked at. */
export function draw(lottery: Lottery, user: User, startedAt: number, now: number): LotteryDraw {
  const place = drawnPlace(lottery, now)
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
