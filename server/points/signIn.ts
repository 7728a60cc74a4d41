import { NoticeGroup } from '../../src/contract/codes'
import { timeToDate } from '../../src/domain/time'
import { refuse } from '../call'
import { notify } from '../people/notify'
import { pushTo } from '../sockets/push'
import { store, type User } from '../store'
import { day } from '../time'
import { movePoints } from './points'

/** Points for each of the first days in a row. Every further day brings as much as the last one. */
export const REWARDS = [5, 5, 10, 10, 15, 20, 50]

/** Whether the user has signed in for points today, and for how many days in a row, up to today or yesterday. */
export function signInOf(user: User | null, now: number) {
  const last = store.signIns.get(user?.id ?? 0)
  const today = last?.day === timeToDate(now, true)
  const isUnbroken = today || last?.day === timeToDate(day(now, -1), true)
  return { today, days: isUnbroken ? last.days : 0 }
}

export function signIn(user: User, now: number) {
  const { today, days } = signInOf(user, now)
  if (today) refuse('今天已经签到过了')
  const points = REWARDS[Math.min(days, REWARDS.length - 1)]!
  store.signIns.set(user.id, { day: timeToDate(now, true), days: days + 1 })
  movePoints(user, points, 'sign', `连续签到第${days + 1}天`, now)
  notify(user.id, {
    group: NoticeGroup.points,
    code: 'point',
    title: '积分到账',
    content: `签到获得 ${points} 积分`,
    at: now,
    jump: '',
  })
  return points
}

export const signedDays = ({ id }: User) =>
  store.pointEntries
    .filter(({ userId, reason }) => userId === id && reason === 'sign')
    .map(({ at }) => timeToDate(at, true))

const REMINDER_HOUR = 9

/** Reminds users who have not signed in today, if they want that. */
export function remindOfSignIn(now: number) {
  const at = day(now, 0, REMINDER_HOUR)
  if (now < at) return
  const today = store.notices.filter((notice) => notice.code === 'sign_alert' && notice.at >= at)
  const reminded = new Set(today.map(({ userId }) => userId))
  for (const user of store.users) {
    if (!user.isSignAlert || reminded.has(user.id) || signInOf(user, now).today) continue
    const reminder = {
      title: '签到提醒',
      content: '今天还没有签到，别让连续签到断了',
      jump: '/pages-live/integral/integral',
    }
    notify(user.id, { ...reminder, group: NoticeGroup.points, code: 'sign_alert', at: now })
    pushTo(user.id, reminder)
  }
}
