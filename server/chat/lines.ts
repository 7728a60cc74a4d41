import type { ChatRow } from '../../src/contract/chat'
import { timeToDate } from '../../src/domain/time'
import { store, type ChatLine, type Merchant } from '../store'
import { thisSecond } from '../time'

export const linesOf = (userId: number, merchantId?: number) =>
  store.chatLines.filter(
    (line) => line.userId === userId && (merchantId === undefined || line.merchantId === merchantId),
  )

export const unreadBy = (reader: ChatLine['from'], lines: ChatLine[]) =>
  lines.filter(({ from, isRead }) => from !== reader && !isRead)

export function markRead(userId: number, merchant: Merchant, reader: ChatLine['from']) {
  for (const line of unreadBy(reader, linesOf(userId, merchant.id))) line.isRead = true
}

/**
 * Maximum number of messages that are saved for one user. The oldest are deleted, so that users can always ask for
 * help.
 */
const MOST = 10_000

export function keep(line: Omit<ChatLine, 'at' | 'isRead'>): ChatLine {
  const kept = { ...line, at: thisSecond(), isRead: false }
  store.chatLines.push(kept)
  const gone = linesOf(line.userId).slice(0, -MOST)
  if (gone.length) store.chatLines = store.chatLines.filter((one) => !gone.includes(one))
  return kept
}

export function chatRow({ id, userId, merchantId, from, kind, msg, at }: ChatLine): ChatRow {
  const { agentId } = store.merchants.get(merchantId)!
  const [from_id, to_id] = from === 'consumer' ? [userId, agentId] : [agentId, userId]
  return {
    msg,
    chat_type: kind,
    role: from,
    from_id,
    to_id,
    merchant_id: merchantId,
    random_string: id,
    is_cancel: 0,
    ctime: timeToDate(at),
  }
}
