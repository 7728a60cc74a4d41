import type { DataOf } from '@/contract'

export type HotelHome = Required<DataOf<'hotel.index'>>

const NO_SCORE = { avg: 0, count: 0 }

/** Keeps the known score if the reply has none. */
export const readHotel = (
  { merchant_score, ...hotel }: DataOf<'hotel.index'>,
  known: HotelHome | null,
): HotelHome => ({
  ...hotel,
  merchant_score: merchant_score ?? known?.merchant_score ?? NO_SCORE,
})

/** Returns false if the reply lacks its record. */
export const withRecord = <Data extends object>(
  reply: { data: Data } | false,
  record: keyof Data,
): { data: Data } | false => reply && record in reply.data && reply
