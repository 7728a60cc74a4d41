import { get, post } from './method'

export type ChatKind = 'text' | 'image' | 'audio' | 'goods' | 'order'

/** One message between a shopper and the agent of a shop. */
export interface ChatRow {
  /** A text or an address; JSON text for the other kinds. */
  msg: string
  chat_type: ChatKind
  role: 'consumer' | 'service'
  from_id: number
  to_id: number
  merchant_id: number
  /** Given by whoever wrote it; it stays the same however often the message is sent. */
  random_string: string
  msg_id?: string
  /** 1: withdrawn. */
  is_cancel?: number
  ctime: string
}

/** The state of a shop's conversation, as the message centre lists it. */
export interface ChatFriend {
  avatar?: string
  /** 0 away, 1 there, 2 busy. */
  kefu_status?: number
  kefu_nickname: string
  un_read_count: number
  last_msg: Pick<ChatRow, 'msg' | 'chat_type' | 'role' | 'from_id' | 'to_id' | 'merchant_id' | 'ctime'> & {
    is_cancel?: number
    /** The shop's. */
    name: string
  }
}

/** A question that shoppers often have, with its answer. */
export interface QuickReply {
  keyword: string
  reply: string
}

interface OneChat {
  /** The agent. */
  kf_id: number
  merchant_id: number | string
}

/** Customer-service chat: a chat token per merchant, conversations, history, quick replies. */
export const chat = {
  'chat.friends': get<{ page: number; limit: number; type: 2 }, { list: ChatFriend[] }>(),
  /** Those of the shopper's messages that the agent has not read. */
  'chat.history': get<OneChat & { version: 2 }, { random_string: string }[]>({ silent: 'offline', none: [] }),
  /** Page 1 holds the latest messages; within a page the oldest comes first. */
  'chat.history_message': get<OneChat & { page: number; limit: number }, ChatRow[]>({ silent: 'offline' }),
  'chat.reply': get<{ merchant_id: number | string }, QuickReply[]>({ silent: 'offline', none: [] }),
  /** Opens the older chat. */
  'chat.auth': post<{ merchant_id: number | string }, string>({ asks: true }),
}
