import { get, post } from './method'

export type ChatKind = 'text' | 'image' | 'audio' | 'goods' | 'order'

/** A message between a user and the agent of a shop. */
export interface ChatRow {
  /** A text, the address of a picture, or JSON text for the other kinds. */
  msg: string
  chat_type: ChatKind
  role: 'consumer' | 'service'
  from_id: number
  to_id: number
  merchant_id: number
  /** Id from the sender. It stays the same when the message is sent again. */
  random_string: string
  msg_id?: string
  /** 1: withdrawn. */
  is_cancel?: number
  ctime: string
}

/** A chat with a shop, as the message centre lists it. */
export interface ChatFriend {
  avatar?: string
  /** 0 away, 1 online, 2 busy. */
  kefu_status?: number
  kefu_nickname: string
  un_read_count: number
  last_msg: Pick<ChatRow, 'msg' | 'chat_type' | 'role' | 'from_id' | 'to_id' | 'merchant_id' | 'ctime'> & {
    is_cancel?: number
    /** Name of the shop. */
    name: string
  }
}

export interface QuickReply {
  keyword: string
  reply: string
}

interface OneChat {
  /** Id of the agent. */
  kf_id: number
  merchant_id: number | string
}

export const chat = {
  'chat.friends': get<{ page: number; limit: number; type: 2 }, { list: ChatFriend[] }>(),
  /** The user's messages that the agent has not read. */
  'chat.history': get<OneChat & { version: 2 }, { random_string: string }[]>({ silent: 'offline', none: [] }),
  /** Page 1 has the latest messages. Within a page the oldest comes first. */
  'chat.history_message': get<OneChat & { page: number; limit: number }, ChatRow[]>({ silent: 'offline' }),
  'chat.reply': get<{ merchant_id: number | string }, QuickReply[]>({ silent: 'offline', none: [] }),
  /** Returns a token for the older chat. */
  'chat.auth': post<{ merchant_id: number | string }, string>({ asks: true }),
}
