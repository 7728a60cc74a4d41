import { get, post } from './method'
import type { OpenedLive } from './userlive'
import type { Yuan } from './yuan'

interface SeenRoom {
  title: string
  logo: string
  image: string
  share_image: string
  /** 1 a shop, 2 a person; `merchant_id` is the one's or the other's. */
  user_type: 1 | 2
  merchant_id: number
  /** Where it is on air, or can be watched again. */
  tlive?: string
  record_url?: string
  views: number
  is_collection: boolean
  /** Below 0: offline. */
  live_status: number
  /** 1: not for young people. */
  is_screen?: 0 | 1
}

export interface ListedRoom extends SeenRoom {
  id: number
  name: string
  /** In the place of an empty `image`. */
  image_id?: string
}

/** A room that was asked for by its id, which the answer does not repeat. */
export interface LiveRoomNow extends SeenRoom {
  merchant_name: string
  /** The platform has ended it, or has something to say to everybody. */
  is_stop: boolean
  warnning?: string
}

export interface LiveGoods {
  /** The goods' id. */
  id: number
  name: string
  image: string
  price: Yuan
  /** 1: the anchor is speaking of it. */
  is_explain: 0 | 1
}

/** A draw in the room: whoever follows it and says its word in time takes part. */
export interface LiveDraw {
  id: number
  state: 1
  start_at: number
  /** Minutes. */
  time_interval: number
  auth_token: string
}

interface NoDraw {
  state: 0
}

export interface LiveDrawDetail {
  /** 2: closed. */
  status: number
  /** "0000-00-00 00:00:00" until it is drawn. */
  publish_time: string
  auth_token: string
  join?: { user_id: number; status?: number }
  join_numbers: number
  winnings: { nickname: string; mobile: string }[]
}

/** What somebody complains about, where it is no live room. A chat and a topic are told by the shop's and the topic's id. */
export interface Complaint {
  target_type: 'live' | 'content' | 'topic' | 'person' | 'shop' | 'chat'
  target_id: number | string
}

type Room = { live_id: number | string }

/** Live rooms as their viewers have them, and the room of a shop's own anchor. */
export const live = {
  'live.goods': get<Room, LiveGoods[]>(),
  /** Asked every two seconds; the page itself tells what it could not open. */
  'live.alive': get<Room, LiveRoomNow>({ silent: 'always' }),
  'live.list': get<{ page: number; limit: number }, ListedRoom[]>(),
  'live.click': get<Room & { goods_id: number }, null>({ acts: true, silent: 'always' }),
  'live.draw_state': get<Room, LiveDraw | NoDraw>({ silent: 'always' }),
  'live.draw': get<{ id: number }, LiveDrawDetail>({ silent: 'always' }),
  /** The room's id is known: it is the user's `live_room_id`. */
  'live.start': post<object, Omit<OpenedLive, 'id'>>(),
  'live.likes': post<Room & { likes: number }, null>({ silent: 'always' }),
  /** A room is told by `live_id`. Of anything else only our own backend takes reports. */
  'live.complaint': post<Partial<Complaint> & { live_id?: number | string; content: string }, null>(),
  'live.view': post<Room & { user_id: number; cid: string }, null>({ silent: 'always' }),
  'live.draw_join': post<{ id: number }, null>(),
}
