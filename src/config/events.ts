import type { HeldFirstCoupon } from '@/contract/coupon'
import type { ShipAddress } from '@/contract/user'
import type { Way } from '@/domain/food/ways'
import type { Writing } from '@/domain/content/writing'
import type { Invoice } from '@/domain/order/request'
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

export type SocketCommand =
  { type: 'sendMsg'; data: SocketRecord } | { type: 'websocket' } | { type: 'colseWs' }

/** App-wide events. A subsystem adds its own by declaring them on this interface. */
export interface AppEvents {
  app: SocketCommand
  msgReceiveChat: SocketRecord
  msgReceiveList: SocketRecord
  'kx-red-point': object
  /** The reply of the unread count, or false. */
  'kx-red-point-view': { data?: { count: number } } | false
  'kx-model-msg': { event_name: string; data?: unknown }
  index_stopover_time: StayRecord
  $login_page_back: object
  /** Somebody took a film or a story of his away. */
  personalHome: { type: 'del'; id: number }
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
  [way: `change_ship_method_${string}`]: Way
  /** The address that a meal is brought to; false: the chosen one was deleted. */
  $chooseAddress: ShipAddress | false
  $refreshAddressList: { from: 'add_address'; cmd: 'add' | 'edit'; address_id: number }
  /** A place on the map, as the map's own page tells it. */
  $chooseLocation: PickedPlace
  /** A hotel has no room left of what somebody wanted to book. */
  $hotel_refresh: 1
}

export interface PickedPlace {
  data?: {
    title: string
    location?: { lat: number; lng: number }
    ad_info?: { province: string; city: string; district: string }
  }
}

/** An address as its editor knows it: the region's id is with the server. */
export type NewAddress = Pick<ShipAddress, 'id' | 'area_name' | 'address' | 'name' | 'mobile'>

/** Results that a page hands back to the one below it. */
export interface HubEvents {
  /** The address chosen for an order. */
  firepl: ShipAddress
  add_address: NewAddress
  invoice: Invoice
  /** The first-generation coupon chosen for one shop's goods, or for the whole order; false for none. */
  coupon: HeldFirstCoupon | false
  platform: HeldFirstCoupon | false
  /** An order was cancelled or evaluated on a page that the order list had opened. */
  orderDetails: { type: 'cancel' | 'assess' }
  /** A topic, or all goods, for the film or story that is being published. */
  video_release:
    | { type: 'topic'; data: Writing['content_cat'][number] }
    | { type: 'goods'; data: number[]; selTab: Writing['selTab'] }
  /** The same for the checkouts that open these pages with the type "pintuan". */
  spell_edit_order: { type: 'address'; data: NewAddress } | { type: 'invoice'; data: Invoice }
}

export const events = createBus<AppEvents>()
export const eventHub = createBus<HubEvents>()
