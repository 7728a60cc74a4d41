import {
  BoostStatus,
  type BoostDetail,
  type BoostState,
  type BoostTimes,
  type RewardCoupon,
} from '@/contract/helpingactivities'
import { dateStrToTimestamp, timeToDate, withDots } from './time'

const HOUR = 3600 * 1000

/**
 * Time in ms at which a boost expires: after its `timeout`, or at the end of the activity's last day if that is
 * earlier.
 */
export const boostEnd = ({ create_time, timeout, end_time }: BoostTimes) =>
  Math.min(dateStrToTimestamp(create_time) + timeout * HOUR, dateStrToTimestamp(`${end_time} 23:59:59`))

/** Status of a boost at `now`. A running boost may have expired since the reply. */
export const boostStatus = (boost: BoostTimes & BoostState, now: number) =>
  boost.status === BoostStatus.running && boostEnd(boost) <= now ? BoostStatus.over : boost.status

/** Whether the sponsor can still cancel a boost with this status, or buy the goods. */
export const isOpenBoost = (status: number) =>
  status === BoostStatus.running || status === BoostStatus.complete

export type BoostAction = 'help' | 'mine' | 'stroll' | 'invite' | 'pay' | 'again'

interface View {
  headline: string
  /** Number that replaces the `#` in the headline. It is highlighted. */
  count?: number
  actions: { action: BoostAction; text: string; isDone?: boolean }[]
}

const MINE = { action: 'mine', text: '我也要 >>' } as const
const STROLL = { action: 'stroll', text: '去逛逛' } as const

const countMissingHelpers = ({ need_help_num, new_user, old_user }: BoostDetail) =>
  need_help_num - new_user - old_user

const fullBoost: (boost: BoostDetail) => View = () => ({
  headline: 'TA的助力人数已满，赶紧发起你的助力吧~',
  actions: [STROLL, MINE],
})

const VIEWS: Record<'friend' | 'sponsor', Record<number, (boost: BoostDetail) => View>> = {
  friend: {
    [BoostStatus.running]: ({ is_help }) => ({
      headline: '当前活动进度',
      actions: [{ action: 'help', text: is_help ? '已助力' : '为他助力', isDone: is_help }, MINE],
    }),
    [BoostStatus.complete]: fullBoost,
    [BoostStatus.bought]: fullBoost,
    [BoostStatus.over]: () => ({ headline: 'TA的助力已结束，赶快发起你的助力吧~', actions: [STROLL, MINE] }),
  },
  sponsor: {
    [BoostStatus.running]: (boost) => ({
      headline: '还差#位好友助力，好物就到手啦',
      count: countMissingHelpers(boost),
      actions: [{ action: 'invite', text: `${boost.helpers.length ? '继续' : ''}邀请好友助力` }],
    }),
    [BoostStatus.complete]: () => ({
      headline: '助力成功，您已获得购买资格',
      actions: [{ action: 'pay', text: '前往支付' }],
    }),
    [BoostStatus.bought]: () => ({ headline: '助力成功，您已完成购买', actions: [STROLL] }),
    [BoostStatus.over]: ({ is_cancel }) => ({
      headline: `助力失败，已${is_cancel ? '取消' : '超时'}，还差一点就成功啦`,
      actions: [{ action: 'again', text: '重新发起我的助力' }],
    }),
  },
}

export const isSponsor = ({ user_id, sponsors_user_id }: BoostDetail) => user_id === sponsors_user_id

/** A status that this app does not know has no headline. */
export const boostView = (boost: BoostDetail, now: number): View =>
  VIEWS[isSponsor(boost) ? 'sponsor' : 'friend'][boostStatus(boost, now)]?.(boost) ?? {
    headline: '',
    actions: [STROLL],
  }

const MAX_SEATS = 15

/** The helpers, then an empty seat for each one who is missing, up to `MAX_SEATS`. */
export function boostSeats({ helpers, need_help_num }: BoostDetail): BoostDetail['helpers'] {
  const room = Math.max(0, Math.min(need_help_num, MAX_SEATS) - helpers.length)
  return [...helpers, ...Array.from({ length: room }, () => ({ avatar: '', is_new: false }))].slice(
    0,
    MAX_SEATS,
  )
}

/** Validity of the coupon that a helper receives: "2026.12.25 - 2027.01.01". */
export function rewardDates(
  {
    relative_days: days = 0,
    start_time = '',
    expired_time = '',
  }: Pick<RewardCoupon, 'relative_days' | 'start_time' | 'expired_time'>,
  now: number,
) {
  const today = now / 1000
  const dates =
    days > 0 ? [today, today + days * 86400].map((time) => timeToDate(time)) : [start_time, expired_time]
  return dates.map((text) => withDots(text.slice(0, 10))).join(' - ')
}
