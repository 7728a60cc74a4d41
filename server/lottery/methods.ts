import type { Drawn, LotteryTask } from '../../src/contract/addonsturntable'
import { maskNumber } from '../../src/domain/text'
import { timeToDate } from '../../src/domain/time'
import { refuse, type Handlers } from '../call'
import { prizeRow } from '../prizes/prizes'
import { store } from '../store'
import { datesOf, draw, drawsLeft, isRunning, tasksLeft } from './draws'
import { lotteries, type Lottery, type LotteryAward } from './lotteries'
import type { LotteryDraw } from './records'
import { rulesOf, tips } from './texts'

const WINNERS = 10

const find = (id: unknown) => lotteries.find((one) => one.id === Number(id))

/** Names of goods go on with what is in the box; a list of winners has no room for it. */
function nameOf(award: LotteryAward) {
  if ('couponId' in award) return store.coupons.get(award.couponId)!.coupon_name
  return store.goods.get(award.goodsId)!.name.split(' ')[0]!
}

/** The latest first. */
function winnersOf({ id, awards, winners }: Lottery) {
  const drawn = store.lotteryDraws
    .filter(({ lotteryId }) => lotteryId === id)
    .slice(-WINNERS)
    .reverse()
    .map(({ userId, place }) => {
      const { mobile, nickname } = store.users.find((one) => one.id === userId)!
      return { mobile, nickname, place }
    })
  const before = winners.map(([mobile, nickname, place]) => ({ mobile, nickname, place }))
  return [...drawn, ...before].slice(0, WINNERS).map(({ mobile, nickname, place }) => ({
    mobile: maskNumber(mobile),
    nickname,
    name: nameOf(awards[place - 1]!),
  }))
}

function tasksOf(lottery: Lottery, userId: number | undefined, now: number): LotteryTask[] {
  const left = tasksLeft(lottery, userId, now)
  const tasks: LotteryTask[] = []
  if (lottery.forOrders) tasks.push({ code: 1, name: '任意下一单，多抽一次', today_times: left.orders })
  if (lottery.forSharing) tasks.push({ code: 2, name: '分享给好友，多抽一次', today_times: left.sharing })
  return tasks
}

function reelAward(award: LotteryAward, at: number) {
  const named = { id: at + 1, name: nameOf(award), image: award.image }
  if ('goodsId' in award) return { ...named, type: 1 }
  const { discount_num } = store.coupons.get(award.couponId)!
  return { ...named, type: 2, result: { discount_num } }
}

function drawnReply({ place, prizeId }: LotteryDraw, now: number): Drawn {
  const prize = prizeRow(
    store.prizes.find(({ id }) => id === prizeId)!,
    now,
  )
  const drawn = { id: place, find_grid_key: place }
  if (prize.award_type === 1)
    return { ...drawn, type: 1, name: prize.award_info.name, award_info: prize.award_info }
  const { start_time, expired_time, coupon_name } = prize.award_info
  const dates = { use_start_time: start_time, use_expired_time: expired_time }
  return { ...drawn, type: 2, name: coupon_name, award_info: { ...prize.award_info, ...dates } }
}

export const lotteryMethods: Handlers = {
  'addonsturntable.index'(fields, { user, now }) {
    const lottery = find(fields.id)
    if (!lottery || !isRunning(lottery, now)) return { version: lottery?.version ?? 2 }
    const { from, until } = datesOf(lottery)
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
    const lottery = find(fields.id)
    if (!lottery || !isRunning(lottery, now)) refuse('活动已结束')
    // Guests may tell their friends, too: it just brings them nothing.
    if (!user || !tasksLeft(lottery, user.id, now).sharing) return { is_add: 0 }
    store.lotteryShares.push({ userId: user.id, lotteryId: lottery.id, at: now })
    return { is_add: 1 }
  },

  'addonsturntable.do'(fields, call) {
    const user = call.member()
    const startedAt = Number(fields.init_ts) || 0
    const lottery = find(fields.id) ?? refuse('活动已结束')
    const lost = store.lotteryDraws.find(
      (one) =>
        startedAt && one.userId === user.id && one.lotteryId === lottery.id && one.startedAt === startedAt,
    )
    if (lost) return drawnReply(lost, call.now)
    if (!isRunning(lottery, call.now)) refuse('活动已结束')
    if (!drawsLeft(lottery, user.id, call.now)) refuse('今天的抽奖次数已用完，明天再来')
    return drawnReply(draw(lottery, user, startedAt, call.now), call.now)
  },
}
