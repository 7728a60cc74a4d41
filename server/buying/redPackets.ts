import { sum } from '../../src/domain/money'
import { expiringEntries, refundExpiry, spend, type Spent } from '../expiry'
import { findUser, store, type User } from '../store'
import type { Order, RedPacketEntry } from './records'

/**
 * Adds an amount to a user's red packet, or spends a negative one. Spends first what expires first, and returns what
 * was spent.
 */
export function changeRedPacket(
  user: User,
  amount: number,
  remark: string,
  now: number,
  until?: number,
  isReturned?: true,
): Spent[] {
  if (!amount) return []
  user.redPacket += amount
  const entry: RedPacketEntry = { userId: user.id, at: now, amount, remark, isReturned }
  const spent = amount < 0 ? spend(store.redPacketEntries, user.id, -amount) : []
  store.redPacketEntries.push(until ? { ...entry, lasting: { until, left: amount } } : entry)
  return spent
}

export function returnRedPacket(order: Order, amount: number, remark: string, now: number) {
  const user = findUser(order.userId)
  if (!user) return
  let rest = amount
  for (const portion of order.redPacketFrom?.toReversed() ?? []) {
    const part = Math.min(rest, portion.left)
    portion.left -= part
    rest -= part
    changeRedPacket(user, part, remark, now, refundExpiry(portion, now), true)
  }
}

export function amountExpiringBy({ id }: User, by: number) {
  const expiring = expiringEntries(
    store.redPacketEntries,
    (one) => one.userId === id && one.lasting.until <= by,
  )
  return sum(expiring.map(({ lasting }) => lasting.left))
}

export function expireRedPackets(now: number) {
  for (const { userId, lasting } of expiringEntries(
    store.redPacketEntries,
    (one) => one.lasting.until <= now,
  )) {
    const user = findUser(userId)
    if (user) changeRedPacket(user, -lasting.left, '红包到期', lasting.until)
  }
}
