import { dayOf } from '../../src/domain/hotel/stay'
import { store } from '../store'
import type { RatePlan, RoomType } from './records'

/** Factor in the id of a night: room type id × 100,000 + day number. */
const NIGHT_FACTOR = 1e5

export const nightIdOf = ({ id }: RoomType, day: number) => id * NIGHT_FACTOR + day

const splitNightId = (night: number): [room: RoomType, day: number] => [
  store.roomTypes.get(Math.floor(night / NIGHT_FACTOR))!,
  night % NIGHT_FACTOR,
]

/**
 * Simulated number of rooms that were booked elsewhere. On a full day, these are all rooms except those that users of
 * this app have booked.
 */
function roomsBookedElsewhere(room: RoomType, day: number, held: number) {
  if (day <= room.fullUntil) return room.rooms - held
  const isBusy = [5, 6].includes(weekdayOf(day))
  return ((day * 7 + room.id) % Math.ceil(room.rooms / 3)) + (isBusy ? 2 : 0)
}

export function roomsLeft(night: number): number {
  const [room, day] = splitNightId(night)
  const { held = 0, others = roomsBookedElsewhere(room, day, held) } = store.roomNights.get(night) ?? {}
  return room.rooms - others - held
}

export function reserveRooms(night: number, rooms: number) {
  const known = store.roomNights.get(night)
  store.roomNights.set(night, { ...known, held: (known?.held ?? 0) + rooms })
}

const weekdayOf = (day: number) => new Date(day * 86_400_000).getUTCDay()

/** Added to the price of the cheapest night, by day of the week from Sunday. */
const WEEKDAY_SURCHARGES = [2000, 0, 1000, 2000, 4000, 12000, 16000]
/** Public holidays, which cost even more. */
const HOLIDAYS = /-(01-0[1-3]|05-0[1-5]|10-0[1-7])$/
const HOLIDAY_SURCHARGE = 20000

export function nightPrice(room: RoomType, { extra }: RatePlan, day: number) {
  const normalPrice =
    room.price + WEEKDAY_SURCHARGES[weekdayOf(day)]! + (HOLIDAYS.test(dayOf(day)) ? HOLIDAY_SURCHARGE : 0)
  return (store.roomNights.get(nightIdOf(room, day))?.price ?? normalPrice) + extra
}
