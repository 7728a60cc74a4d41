import type { Drawn, LotteryTask, ReelAward } from '../../src/contract/addonsturntable'
import { amountOf } from '../../src/domain/coupon/amount'
import { maskNumber } from '../../src/domain/text'
import { timeToDate } from '../../src/domain/time'
import { givenCoupon } from '../buying/coupons'
import { refuse, type Handlers } from '../call'
import { yuan } from '../prices'
import { findUser, store } from '../store'
import { datesOf, draw, drawsLeft, isRunning, tasksLeft } from './draws'
import { lotteries, type Lottery, type LotteryAward } from './lotteries'
import type { LotteryDraw } from './records'
import { rulesOf, tips } from './texts'

const MAX_WINNERS = 10

const findLottery = (id: unknown) => lotteries.find((one) => one.id === Number(id))

/** Short name of an award: after the first space, names of goods continue with details. */
function shortNameOf(award: LotteryAward) {
  if ('couponId' in award) return store.coupons.get(award.couponId)!.coupon_name
  return store.goods.get(award.goodsId)!.name.split(' ')[0]!
}

/** The latest first. */
function winnersOf({ id, awards, winners }: Lottery) {
  const drawn = store.lotteryDraws
    .filter(({ lotteryId }) => lotteryId === id)
    .slice(-MAX_WINNERS)
    .reverse()
    .map(({ userId, place }) => {
      const { mobile, nickname } = findUser(userId)!
      return { mobile, nickname, place }
    })
  const before = winners.map(([mobile, nickname, place]) => ({ mobile, nickname, place }))
  return [...drawn, ...before].slice(0, MAX_WINNERS).map(({ mobile, nickname, place }) => ({
    mobile: maskNumber(mobile),
    nickname,
    name: shortNameOf(awards[place - 1]!),
  }))
}

function tasksOf(lottery: Lottery, userId: number | undefined, now: number): LotteryTask[] {
  const left = tasksLeft(lottery, userId, now)
  const tasks: LotteryTask[] = []
  if (lottery.forOrders) tasks.push({ code: 1, name: '任意下一单，多抽一次', today_times: left.orders })
  if (lottery.forSharing) tasks.push({ code: 2, name: '分享给好友，多抽一次', today_times: left.sharing })
  return tasks
}

function reelAward(award: LotteryAward, at: number): ReelAward {
  const named = { id: at + 1, name: shortNameOf(award) }
  if ('goodsId' in award) return { ...named, type: 1, image: award.image }
  return { ...named, type: 2, result: amountOf(store.coupons.get(award.couponId)!) }
}

function drawnReply({ version }: Lottery, { place, prizeId }: LotteryDraw, now: number): Drawn {
  const prize = store.prizes.find(({ id }) => id === prizeId)!
  if (prize.goods) {
    const { name, image, price } = prize.goods
    if (version === 1) return { id: place, type: 1, name }
    return { find_grid_key: place, type: 1, name, award_info: { image, price: yuan(price) } }
  }
  const coupon = givenCoupon(
    store.heldCoupons.find(({ id }) => id === prize.heldCouponId)!,
    now,
  )
  const {
    coupon_name,
    merchant_id,
    merchant_type,
    scope_limit_type,
    scope_limit_goods_id,
    discount_condition,
    start_time: use_start_time,
    expired_time: use_expired_time,
  } = coupon
  if (version === 1) return { id: place, type: 2, name: coupon_name }
  return {
    find_grid_key: place,
    type: 2,
    name: coupon_name,
    award_info: {
      coupon_name,
      merchant_id,
      merchant_type,
      scope_limit_type,
      scope_limit_goods_id,
      ...amountOf(coupon),
      discount_condition,
      use_start_time,
      use_expired_time,
    },
  }
}

export const lotteryMethods: Handlers = {
  'addonsturntable.index'(fields, { user, now }) {
    const lottery = findLottery(fields.id)
    if (!lottery || !isRunning(lottery)) return { version: lottery?.version ?? 2 }
    const { from, until } = datesOf(lottery, now)
    const running = {
      id: lottery.id,
      name: lottery.name,
      start_date: timeToDate(from, true),
      end_date: timeToDate(until, true),
      turntable_times: drawsLeft(lottery, user?.id, now),
      rule_txt: rulesOf(lottery),
      winnings: winnersOf(lottery),
    }
    if (lottery.version === 1)
      return { ...running, version: 1, awards: lottery.awards.map(reelAward), tips: tips(lottery) }
    return {
      ...running,
      version: 2,
      grid: lottery.awards.map(({ image }) => ({ image_path: image })),
      task: tasksOf(lottery, user?.id, now),
    }
  },

  'addonsturntable.share'(fields, { user, now }) {
    const lottery = findLottery(fields.id)
    if (!lottery || !isRunning(lottery)) refuse('活动已结束')
    // Guests can share the lottery, but get no extra draw for it.
    if (!user || !tasksLeft(lottery, user.id, now).sharing) return { is_add: 0 }
    store.lotteryShares.push({ userId: user.id, lotteryId: lottery.id, at: now })
    return { is_add: 1 }
  },

  'addonsturntable.do'(fields, call) {
    const user = call.requireUser()
    const startedAt = Number(fields.init_ts) || 0
    const lottery = findLottery(fields.id) ?? refuse('活动已结束')
    const repeated = store.lotteryDraws.find(
      (one) =>
        startedAt && one.userId === user.id && one.lotteryId === lottery.id && one.startedAt === startedAt,
    )
    if (repeated) return drawnReply(lottery, repeated, call.now)
    if (!isRunning(lottery)) refuse('活动已结束')
    if (!drawsLeft(lottery, user.id, call.now)) {
      const { sharing, orders } = tasksLeft(lottery, user.id, call.now)
      const advice = (sharing && '分享活动可再抽一次') || (orders && '下单可再抽一次') || '明天再来'
      refuse(`抽奖次数已用完，${advice}`)
    }
    return drawnReply(lottery, draw(lottery, user, startedAt, call.now), call.now)
  },
}
