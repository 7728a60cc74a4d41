import type { NightPrice } from '@/contract/hotel'
import type { HotelQuote, PricedNight } from '@/contract/hotelorder'
import { sum, toCents, type Cents } from '../money'

/** What a stay costs, night by night. */
export interface StayFees {
  roomName: string
  rooms: number
  nights: { day: string; cents: Cents }[]
}

/** Prices travel for one room; a stay has all of its rooms every night. */
export function stayFees(roomName: string, rooms: number, nights: NightPrice[]): StayFees {
  const priced = nights.map(({ BizDay, TotalPrice }) => ({
    day: BizDay.slice(0, 10),
    cents: toCents(TotalPrice) * rooms,
  }))
  return { roomName, rooms, nights: priced }
}

export const feeTotal = ({ nights }: StayFees) => sum(nights.map(({ cents }) => cents))

/** All rooms together, for a night. */
export const feePerNight = (fees: StayFees) => Math.round(feeTotal(fees) / fees.nights.length) || 0

/** None where the hotel has named no prices. */
export const nightsIn = ({ rate_code_price }: HotelQuote): PricedNight[] =>
  (rate_code_price?.status && rate_code_price.data) || []

/** Rooms that are free all nights, as far as the hotel says. */
export const roomsLeft = (nights: readonly PricedNight[]) =>
  nights.length ? Math.max(0, Math.min(...nights.map((night) => Number(night.UseableResRoomCnt)))) : 0
