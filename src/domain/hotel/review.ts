import type { HotelReview } from '@/contract/hotel'
import { maskNumber } from '../text'

/** Name of a guest. A masked phone number if there is no name or the name is a number. */
export const guestName = ({ nickname, mobile }: HotelReview['user']) =>
  nickname && Number.isNaN(Number(nickname)) ? nickname : maskNumber(mobile)

/** Converts "2023-05-14" to "2023年05月". */
export function stayMonth(day: string) {
  const [year, month] = day.split('-')
  return month ? `${year}年${month}月` : day
}
