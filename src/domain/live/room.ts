import { AuthorType } from '@/contract/codes'
import type { ListedRoom, LiveDraw, LiveRoomNow } from '@/contract/live'

/** The platform has ended it. */
const STOPPED = -2

/** A live room as pages draw it. It plays what is on air (`tlive`), or again what was (`record_url`). */
export type LiveRoom = Required<Omit<ListedRoom, 'image_id'>>

/** A room of a list. */
export const listedRoom = ({ image_id = '', ...room }: ListedRoom): LiveRoom => ({
  ...room,
  image: room.image || image_id,
  tlive: room.tlive ?? '',
  record_url: room.record_url ?? '',
  is_screen: room.is_screen ?? 0,
})

/** What changes in a room while one watches it. */
export const roomNews = ({ tlive = '', record_url = '', views, live_status, is_stop }: LiveRoomNow) => ({
  tlive,
  record_url,
  views,
  live_status: is_stop ? STOPPED : live_status,
})

/** The room that was asked for by this id. A page knows it as text. */
export function openedRoom(id: number | string, now: LiveRoomNow): LiveRoom {
  const { title, logo, image, share_image, user_type, merchant_id, is_collection, is_screen = 0 } = now
  const seen = { title, logo, image, share_image, user_type, merchant_id, is_collection, is_screen }
  return { id: Number(id), name: now.merchant_name, ...seen, ...roomNews(now) }
}

/** A room that was tapped, as far as its card told of it. Whose it is comes with the first answer. */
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

/** When joining a draw ends, in Unix seconds. */
export const joiningEnds = ({ start_at, time_interval }: LiveDraw) => start_at + time_interval * 60
