import type { ChatFriend, ChatKind } from '@/contract/chat'
import { dateStrToTimestamp, timeToDate } from '../time'

export type InboxRow = Omit<ChatFriend, 'last_msg'> & {
  last_msg: Omit<ChatFriend['last_msg'], 'ctime'> & { /** In ms. */ date: number }
}

/** A message from the socket or from an open chat. */
export interface LiveMessage {
  merchant_id?: unknown
  chat_type?: ChatKind
  msg?: unknown
  date?: number
  from_id?: number
  to_id?: number
  role?: 'consumer' | 'service'
  is_cancel?: number
  merchant_name?: string
  from_avatar?: string
  /** Whether the user has seen or written the message. */
  isRead?: boolean
}

export const inboxRow = ({ last_msg, ...row }: ChatFriend): InboxRow => ({
  ...row,
  last_msg: { ...last_msg, date: dateStrToTimestamp(last_msg.ctime) },
})

export const newestFirst = (a: InboxRow, b: InboxRow) => b.last_msg.date - a.last_msg.date

/** Adds the conversation if there was none. The newest conversation comes first. */
export function withMessage(rows: InboxRow[], message: LiveMessage, now: number): InboxRow[] {
  const {
    merchant_id,
    chat_type = 'text',
    role = 'service',
    isRead,
    is_cancel,
    from_id = 0,
    to_id = 0,
  } = message
  const id = Number(merchant_id)
  const existing = rows.find((row) => row.last_msg.merchant_id === id)
  const last_msg = {
    name: message.merchant_name ?? '',
    from_id,
    to_id,
    role,
    merchant_id: id,
    ...existing?.last_msg,
    msg: typeof message.msg === 'string' ? message.msg : '',
    chat_type,
    is_cancel,
    date: message.date ?? now,
  }
  const row: InboxRow = {
    avatar: (role === 'service' && message.from_avatar) || '',
    kefu_status: 0,
    kefu_nickname: '',
    ...existing,
    un_read_count: (existing?.un_read_count ?? 0) + (isRead ? 0 : 1),
    last_msg,
  }
  return [row, ...rows.filter((one) => one !== existing)].sort(newestFirst)
}

const labels: Partial<Record<ChatKind, string>> = { goods: '商品', order: '订单', image: '图片' }

export function lastMessageText({ last_msg: { msg, chat_type, is_cancel } }: InboxRow) {
  if (is_cancel === 1) return '[该消息已被撤回]'
  return chat_type === 'text' ? msg : `[${labels[chat_type] ?? '语音'}]`
}

/** Date and time without seconds. */
export const inboxTime = (time: number | string) =>
  timeToDate((typeof time === 'string' ? dateStrToTimestamp(time) : time) / 1000).slice(0, 16)
