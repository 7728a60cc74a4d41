import { get, post } from './method'
import type { OpenedLive } from './userlive'
import type { Yuan } from './yuan'

interface SeenRoom {
  title: string
  logo: string
  image: string
  share_image: string
  /** 1 a shop, 2 a person. `merchant_id` is the id of either. */
  user_type: 1 | 2
  merchant_id: number
  /** Addresses of the live stream and of its recording; empty for none. */
  tlive?: string
  record_url?: string
  views: number
  is_collection: boolean
  /** Below 0: offline. */
  live_status: number
  /** 1: hidden in youth mode. */
  is_screen?: 0 | 1
}

export interface ListedRoom extends SeenRoom {
  id: number
  name: string
  /** Used if `image` is empty. */
  image_id?: string
}

/** A room that was requested by its id, which the reply does not repeat. */
export interface LiveRoomNow extends SeenRoom {
  merchant_name: string
  /** The platform has stopped the live stream. */
  is_stop: boolean
  /** Message of the platform for all viewers. */
  warnning?: string
}

export interface LiveGoods {
  /** Id of the item. */
  id: number
  name: string
  image: string
  price: Yuan
  /** 1: presented by the anchor. */
  is_explain: 0 | 1
}

/** A draw in a live room. Followers of the anchor or the shop take part by sending the given word in time. */
export interface LiveDraw {
  id: number
  state: 1
  start_at: number
  /** Duration in minutes. */
  time_interval: number
  auth_token: string
}

interface NoDraw {
  state: 0
}

export interface LiveDrawDetail {
  /** 2: closed. */
  status: number
  /** "0000-00-00 00:00:00" until the draw. */
  publish_time: string
  auth_token: string
  join?: { user_id: number; status?: number }
  join_numbers: number
  winnings: { nickname: string; mobile: string }[]
}

/** Target of a report. For a chat it has the id of the shop. */
export interface Complaint {
  target_type: 'live' | 'content' | 'topic' | 'person' | 'shop' | 'chat'
  target_id: number | string
}

type Room = { live_id: number | string }

/** Live rooms for viewers, and the room of a shop's own anchor. */
export const live = {
  'live.goods': get<Room, LiveGoods[]>(),
  'live.alive': get<Room, LiveRoomNow>({ silent: 'always' }),
  'live.list': get<{ page: number; limit: number }, ListedRoom[]>(),
  'live.click': get<Room & { goods_id: number }, null>({ acts: true, silent: 'always' }),
  'live.draw_state': get<Room, LiveDraw | NoDraw>({ silent: 'always' }),
  'live.draw': get<{ id: number }, LiveDrawDetail>({ silent: 'always' }),
  /** The id of the room is the user's `live_room_id`. */
  'live.start': post<object, Omit<OpenedLive, 'id'>>(),
  'live.likes': post<Room & { likes: number }, null>({ silent: 'always' }),
  /** `live_id` is the reported room. Only the trial backend accepts reports on anything else. */
  'live.complaint': post<Partial<Complaint> & { live_id?: number | string; content: string }, null>(),
  'live.view': post<Room & { user_id: number; cid: string }, null>({ silent: 'always' }),
  'live.draw_join': post<{ id: number }, null>(),
}
