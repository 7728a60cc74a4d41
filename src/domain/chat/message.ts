import type { ChatKind, ChatRow } from '@/contract/chat'
import { parseRecord } from '../json'
import type { Yuan } from '../money'

/** An item that the user asks the agent about. Storage key: `goodsMsg`. */
export interface GoodsCard {
  id: number | string
  image: string | string[]
  name: string
  /** An amount, or a text such as "9.90元+100积分". */
  price: Yuan
}

/** An order that the user asks the agent about. Storage key: `orderMsg`. */
export interface OrderCard {
  order_sn: string
  num: number
  price: Yuan
  imgs?: string[]
}

export interface Voice {
  /** In seconds. */
  duration: number
  url: string
}

/** Content of a message: a text, the address of a file, or a record. */
type Body = string | Partial<GoodsCard & OrderCard & Voice>

/** A message as the phone saves it. */
export interface ChatMessage extends Omit<Partial<ChatRow>, 'msg' | 'role' | 'merchant_id'> {
  msg: Body
  /** "reply" marks where the list of frequent questions is shown. */
  role: 'consumer' | 'service' | 'reply'
  merchant_id?: number | string
  merchant_name?: string
  from_name?: string
  from_avatar?: string
  kefu_nickname?: string
  /** Time in ms. Messages are sorted by it. */
  date: number
  /** Whether the agent has read this message of the user. */
  isRead: boolean
  /** Only for messages from this phone: 0 being sent, -1 no receipt, 1 received. */
  $sendState?: -1 | 0 | 1
  /** Set for a question that was answered without an agent, and for its saved reply. */
  reply?: true
}

const isRecord = (kind: ChatKind | undefined) => kind === 'audio' || kind === 'goods' || kind === 'order'

/** Parses a record, which is sent as JSON. An unreadable one becomes empty. */
export const readBody = (kind: ChatKind | undefined, msg: unknown): Body =>
  isRecord(kind) ? parseRecord<GoodsCard & OrderCard & Voice>(msg) : String(msg ?? '')

export const writeBody = (body: Body) => (typeof body === 'string' ? body : JSON.stringify(body))

/** Messages without an id are compared by sender, time and content. */
export function isSame(a: Partial<ChatMessage>, b: Partial<ChatMessage>) {
  if (a.random_string || b.random_string) return a.random_string === b.random_string
  if (a.msg_id || b.msg_id) return a.msg_id === b.msg_id
  return a.role === b.role && a.date === b.date && writeBody(a.msg ?? '') === writeBody(b.msg ?? '')
}

const MIN_RANDOM = 10 ** 8

export function createMessageId(merchant: number | string, to: number, from: number) {
  return [merchant, to, from, Math.round(MIN_RANDOM * Math.random()) + MIN_RANDOM].join('_')
}
