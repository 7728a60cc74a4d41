import type { DataOf } from '@/contract'

export type HotelHome = Required<DataOf<'hotel.index'>>

const UNJUDGED = { avg: 0, count: 0 }

/** False where the hotel is not to be had. Its score is told only when it may have changed. */
export const readHotel = (
  { store_hotel, merchant_score, ...stay }: DataOf<'hotel.index'>,
  known: HotelHome | null,
): HotelHome | false =>
  !!store_hotel && {
    ...stay,
    store_hotel,
    merchant_score: merchant_score ?? known?.merchant_score ?? UNJUDGED,
  }
