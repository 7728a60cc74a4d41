import type { DataOf } from '@/contract'

export type HotelHome = Required<DataOf<'hotel.index'>>

const UNJUDGED = { avg: 0, count: 0 }

/** Its score is told only when it may have changed. */
export const readHotel = (
  { merchant_score, ...hotel }: DataOf<'hotel.index'>,
  known: HotelHome | null,
): HotelHome => ({
  ...hotel,
  merchant_score: merchant_score ?? known?.merchant_score ?? UNJUDGED,
})

/** A hotel or a room that is no more is answered for without its record: there is nothing to show, either. */
export const withRecord = <Data extends object>(
  reply: { data: Data } | false,
  record: keyof Data,
): { data: Data } | false => reply && record in reply.data && reply
