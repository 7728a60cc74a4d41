import { lastingOf, spend } from '../lasting'
import { store, type User } from '../store'
import type { RedPacketEntry } from './records'

const lastingEntries = () => lastingOf(store.redPacketEntries)

/**
 * Changes what a user's red packet holds. What runs out first is spent first; what an order gives back keeps, for its
 * own time may be over by then.
 */
export function moveRedPacket(user: User, amount: number, remark: string, now: number, until?: number) {
  if (!amount) return
  if (amount < 0) spend(store.redPacketEntries, user.id, -amount)
  user.redPacket += amount
  const entry: RedPacketEntry = { userId: user.id, at: now, amount, remark }
  store.redPacketEntries.push(until ? { ...entry, lasting: { until, left: amount } } : entry)
}

/** What a user loses unless it is spent by then. */
export const runningOut = ({ id }: User, by: number) =>
  lastingEntries()
    .filter(({ userId, lasting }) => userId === id && lasting.until <= by)
    .reduce((sum, { lasting }) => sum + lasting.left, 0)

export function endRedPackets(now: number) {
  for (const { userId, lasting } of lastingEntries()) {
    if (lasting.until > now) return
    const user = store.users.find(({ id }) => id === userId)
    if (user) moveRedPacket(user, -lasting.left, '红包到期', lasting.until)
  }
}
