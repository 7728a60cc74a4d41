import { store, type User } from '../store'
import type { RedPacketEntry } from './records'

type LastingEntry = RedPacketEntry & Required<Pick<RedPacketEntry, 'lasting'>>

/** Packets that will run out with something left in them, the next one first. */
const lastingEntries = () =>
  store.redPacketEntries
    .filter((entry): entry is LastingEntry => !!entry.lasting?.left)
    .sort((one, other) => one.lasting.until - other.lasting.until)

/**
 * Changes what a user's red packet holds. What runs out first is spent first; what an order gives back keeps, for its
 * own time may be over by then.
 */
export function moveRedPacket(user: User, amount: number, remark: string, now: number, until?: number) {
  if (!amount) return
  let spent = Math.max(0, -amount)
  for (const { userId, lasting } of spent ? lastingEntries() : []) {
    if (userId !== user.id) continue
    const part = Math.min(spent, lasting.left)
    lasting.left -= part
    spent -= part
  }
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
