import type { NightPrice } from '@/contract/hotel'
import type { HotelQuote, PricedNight } from '@/contract/hotelorder'
import { sum, toCents, type Cents } from '../money'

/** Price of a stay for each night, for all rooms. */
export interface StayFees {
  roomName: string
  rooms: number
  nights: { day: string; cents: Cents }[]
}

/** Converts the prices of a stay. The server sends them for one room. */
export function stayFees(roomName: string, rooms: number, nights: NightPrice[]): StayFees {
  const priced = nights.map(({ BizDay, TotalPrice }) => ({
    day: BizDay.slice(0, 10),
    cents: toCents(TotalPrice) * rooms,
  }))
  return { roomName, rooms, nights: priced }
}

export const feeTotal = ({ nights }: StayFees) => sum(nights.map(({ cents }) => cents))

/** Average price per night, for all rooms. */
export const feePerNight = (fees: StayFees) => Math.round(feeTotal(fees) / fees.nights.length) || 0

/** Prices of the nights; empty if they are unknown. */
export const nightsIn = ({ rate_code_price }: HotelQuote): PricedNight[] =>
  (rate_code_price?.status && rate_code_price.data) || []

/** Number of rooms that are free on all nights; 0 if that is unknown. */
export const roomsLeft = (nights: readonly PricedNight[]) =>
  nights.length ? Math.max(0, Math.min(...nights.map((night) => Number(night.UseableResRoomCnt)))) : 0
