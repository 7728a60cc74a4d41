import type { ChatKind, ChatRow } from '@/contract/chat'
import type { Yuan } from '../money'
import { timeToDate } from '../time'

/** A goods that a shopper asks about, as pages leave it under `goodsMsg`. */
export interface GoodsCard {
  id: number | string
  image: string | string[]
  name: string
  /** An amount, or a text such as "9.9元+100积分". */
  price: Yuan
}

/** An order that a shopper asks about, as pages leave it under `orderMsg`. */
export interface OrderCard {
  order_sn: string
  num: number
  price: Yuan
  imgs?: string[]
}

export interface Voice {
  /** Seconds. */
  duration: number
  url: string
}

/** What a message holds: a text or an address, or the record of its kind. */
type Body = string | Partial<GoodsCard & OrderCard & Voice>

/** A message as the phone keeps it. */
export interface ChatMessage extends Omit<Partial<ChatRow>, 'msg' | 'role' | 'merchant_id'> {
  msg: Body
  /** "reply": where the usual questions stand. */
  role: 'consumer' | 'service' | 'reply'
  merchant_id?: number | string
  merchant_name?: string
  from_name?: string
  from_avatar?: string
  kefu_nickname?: string
  /** Its place and its time, in ms. */
  date: number
  /** By the agent. */
  isRead: boolean
  /** Of messages sent from this phone: 0 on their way, -1 without a receipt, 1 received. */
  $sendState?: -1 | 0 | 1
  /** A usual question, which no agent has to read. */
  reply?: true
}

const isRecord = (kind: ChatKind | undefined) => kind === 'audio' || kind === 'goods' || kind === 'order'

/** Records travel as JSON text. One that cannot be read is shown empty. */
export function readBody(kind: ChatKind | undefined, msg: unknown): Body {
  if (!isRecord(kind)) return String(msg ?? '')
  try {
    const record: unknown = typeof msg === 'string' ? JSON.parse(msg) : msg
    return Object(record) === record ? (record as Body) : {}
  } catch {
    return {}
  }
}

export const writeBody = (body: Body) => (typeof body === 'string' ? body : JSON.stringify(body))

/** Who wrote what when is all that some messages are known by. */
export function isSame(a: Partial<ChatMessage>, b: Partial<ChatMessage>) {
  if (a.random_string || b.random_string) return a.random_string === b.random_string
  if (a.msg_id || b.msg_id) return a.msg_id === b.msg_id
  return a.role === b.role && a.date === b.date && writeBody(a.msg ?? '') === writeBody(b.msg ?? '')
}

const SMALLEST = 10 ** 8

export function newIdentity(merchant: number | string, to: number, from: number) {
  return [merchant, to, from, Math.round(SMALLEST * Math.random()) + SMALLEST].join('_')
}

/** Such as 2024年3月05日 09:07. */
export function chatTime(ms: number) {
  const [year, month, day, clock] = timeToDate(ms / 1000).split(/[- ]/)
  return `${year}年${Number(month)}月${day}日 ${clock!.slice(0, 5)}`
}
