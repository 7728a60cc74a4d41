import { AuthorType } from '@/contract/codes'
import type { ListedRoom, LiveDraw, LiveRoomNow } from '@/contract/live'

/** The platform has stopped the live stream. */
const STOPPED = -2

export type LiveRoom = Required<Omit<ListedRoom, 'image_id'>>

export const listedRoom = ({ image_id = '', ...room }: ListedRoom): LiveRoom => ({
  ...room,
  image: room.image || image_id,
  tlive: room.tlive ?? '',
  record_url: room.record_url ?? '',
  is_screen: room.is_screen ?? 0,
})

/** Data of a room that change while users watch it. */
export const toRoomUpdate = ({ tlive = '', record_url = '', views, live_status, is_stop }: LiveRoomNow) => ({
  tlive,
  record_url,
  views,
  live_status: is_stop ? STOPPED : live_status,
})

/** Converts the details of a room, which do not contain its id. Pages hold the id as a text. */
export function openedRoom(id: number | string, now: LiveRoomNow): LiveRoom {
  const { title, logo, image, share_image, user_type, merchant_id, is_collection, is_screen = 0 } = now
  const seen = { title, logo, image, share_image, user_type, merchant_id, is_collection, is_screen }
  return { id: Number(id), name: now.merchant_name, ...seen, ...toRoomUpdate(now) }
}

/** A room before the first reply, with the data of the tapped card as far as they are known. */
export function tappedRoom(
  id: number | string,
  card: Pick<LiveRoomNow, 'merchant_name' | 'title' | 'logo' | 'image' | 'views'>,
): LiveRoom {
  const unknown = {
    share_image: '',
    user_type: AuthorType.person,
    merchant_id: 0,
    is_collection: true,
    is_stop: false,
  } as const
  return openedRoom(id, { ...unknown, ...card, live_status: 1 })
}

/** Time in Unix seconds until which users can join a draw, unless it is closed earlier. */
export const joinDeadline = ({ start_at, time_interval }: LiveDraw) => start_at + time_interval * 60
