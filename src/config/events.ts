import type { DiningOption } from '@/domain/food/diningOptions'
import { createBus } from '@/kit/bus'

export interface SocketRecord {
  type: string
  msg?: string
  [field: string]: unknown
}

export interface StayRecord {
  path: string
  referrer: string
  is_entry: number
  stay_time: number
}

type SocketCommand = { type: 'sendMsg'; data: SocketRecord } | { type: 'websocket' } | { type: 'colseWs' }

/** App-wide events. Declare new ones here. */
export interface AppEvents {
  app: SocketCommand
  msgReceiveChat: SocketRecord
  msgReceiveList: SocketRecord
  /** The unread messages have to be counted again. */
  'kx-red-point': object
  'kx-model-msg': { event_name: string; data?: unknown }
  index_stopover_time: StayRecord
  $login_page_back: object
  /** The user has deleted one of their films or image posts. */
  personalHome: { type: 'del'; id: number }
  /** The app has ended the user's own live stream on the server. */
  liveEnded: object
  /** The user has liked a film, an image post or a recorded live stream, or removed the like. */
  contentLiked: { id: number; likes: number; is_like: boolean }
  /** The user has followed a user, a shop or a topic, or stopped that. `type` is one of `MarkType`. */
  followed: { type: number; id: number; wanted: boolean }
  /** 1 if the home feed is scrolled down, 0 near its top. */
  $goto_can_home_top: 0 | 1
  $goto_home_top: object
  /** A link has set `mineId` for the main tab page, which may already be on top. */
  $mineId: object
  /** Number of the user's table in the restaurant of this merchant; empty to clear it. */
  [table: `$change_row_no_${string}`]: string
  /** Dining option that was chosen there for a dish or at the checkout. */
  [way: `change_ship_method_${string}`]: DiningOption
  $refreshAddressList: { from: 'add_address'; cmd: 'add' | 'edit'; address_id: number }
  /** The user has evaluated an order, or requested its cancellation, on another page than the order list. */
  orderDetails: { type: 'cancel' | 'assess' }
  /** A hotel has no room left for the booking. */
  $hotel_refresh: 1
}

export const events = createBus<AppEvents>()
