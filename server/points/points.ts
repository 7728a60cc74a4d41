import { timeToDate } from '../../src/domain/time'
import { expiringEntries, spend, type Spent } from '../expiry'
import { findUser, store, type User } from '../store'
import { day } from '../time'
import { pointExpiry, type PointReason } from './records'

/** Changes the points of a user. Those that expire first are spent first; returns which ones were spent. */
export function movePoints(
  user: User,
  amount: number,
  reason: PointReason,
  remark: string,
  now: number,
  until = pointExpiry(now),
): Spent[] {
  if (!amount) return []
  const spent = amount < 0 ? spend(store.pointEntries, user.id, -amount) : []
  user.points += amount
  store.pointEntries.push({
    userId: user.id,
    at: now,
    amount,
    reason,
    remark,
    ...(amount > 0 && { lasting: { until, left: amount } }),
  })
  return spent
}

export const isSameDay = (one: number, other: number) => timeToDate(one, true) === timeToDate(other, true)

export const hasEarnedToday = ({ id }: User, reason: PointReason, now: number) =>
  store.pointEntries.some(
    (entry) => entry.userId === id && entry.reason === reason && isSameDay(entry.at, now),
  )

/** The points that expire next, if that is within 30 days. */
export function expiringNext({ id }: User, now: number) {
  const by = day(now, 30)
  const next = expiringEntries(store.pointEntries, (one) => one.userId === id && one.lasting.until <= by)
  const until = next[0]?.lasting.until
  if (!until) return []
  const total = next.reduce((sum, { lasting }) => sum + (lasting.until === until ? lasting.left : 0), 0)
  return [{ total, day: timeToDate(until, true) }]
}

export function expirePoints(now: number) {
  for (const { userId, lasting } of expiringEntries(store.pointEntries, (one) => one.lasting.until <= now)) {
    const user = findUser(userId)
    if (user) movePoints(user, -lasting.left, 'expiry', '积分到期', lasting.until)
  }
}
