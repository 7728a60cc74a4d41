import { get } from './method'

/** Hotels: home, room types, facilities, comments. */
export const hotel = {
  'hotel.index': get(),
  'hotel.room_type_detail': get(),
  'hotel.detail': get(),
  'hotel.comments': get(),
}
