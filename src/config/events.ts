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
}

/** Results that a page hands back to the one below it. */
export interface HubEvents {
  [event: string]: unknown
}

export const events = createBus<AppEvents>()
export const eventHub = createBus<HubEvents>()
