import type { ChatRow } from '../../src/contract/chat'
import { timeToDate } from '../../src/domain/time'
import { store, type ChatMessage, type Merchant } from '../store'
import { thisSecond } from '../time'

export const messagesOf = (userId: number, merchantId?: number) =>
  store.chatLines.filter(
    (line) => line.userId === userId && (merchantId === undefined || line.merchantId === merchantId),
  )

export const unreadBy = (reader: ChatMessage['from'], lines: ChatMessage[]) =>
  lines.filter(({ from, isRead }) => from !== reader && !isRead)

export function markRead(userId: number, merchant: Merchant, reader: ChatMessage['from']) {
  for (const line of unreadBy(reader, messagesOf(userId, merchant.id))) line.isRead = true
}

/**
 * Maximum number of messages that are saved for one user. The oldest are deleted, so that users can always ask for
 * help.
 */
const MAX_MESSAGES = 10_000

export function saveMessage(line: Omit<ChatMessage, 'at' | 'isRead'>): ChatMessage {
  const saved = { ...line, at: thisSecond(), isRead: false }
  store.chatLines.push(saved)
  const deleted = messagesOf(line.userId).slice(0, -MAX_MESSAGES)
  if (deleted.length) store.chatLines = store.chatLines.filter((one) => !deleted.includes(one))
  return saved
}

export function chatRow({ id, userId, merchantId, from, kind, msg, at }: ChatMessage): ChatRow {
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
