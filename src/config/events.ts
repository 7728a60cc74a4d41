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

/** App-wide events. A new one is declared on this interface. */
export interface AppEvents {
  app: SocketCommand
  msgReceiveChat: SocketRecord
  msgReceiveList: SocketRecord
  /** Messages may have been read or come: they are counted anew. */
  'kx-red-point': object
  'kx-model-msg': { event_name: string; data?: unknown }
  index_stopover_time: StayRecord
  $login_page_back: object
  /** Somebody took a film or a story of his away. */
  personalHome: { type: 'del'; id: number }
  /** The user's own live is over, and the server knows. */
  liveEnded: object
  /** The user likes a film or a story, or no longer: lists that show it learn of it. */
  contentLiked: { id: number; likes: number; is_like: boolean }
  /** 1 while the home feed is scrolled far down, 0 otherwise. */
  $goto_can_home_top: 0 | 1
  $goto_home_top: object
  /** A link has left `mineId` for the main tab page, which may be on top already. */
  $mineId: object
  /** The table where somebody sits in this merchant's restaurant; empty once he has ordered. */
  [table: `$change_row_no_${string}`]: string
  /** How he wants to have his meal from there. */
  [way: `change_ship_method_${string}`]: DiningOption
  $refreshAddressList: { from: 'add_address'; cmd: 'add' | 'edit'; address_id: number }
  /** An order was cancelled or evaluated on a page that the order list had opened. */
  orderDetails: { type: 'cancel' | 'assess' }
  /** A hotel has no room left of what somebody wanted to book. */
  $hotel_refresh: 1
}

export const events = createBus<AppEvents>()
