import type { HotelReview } from '@/contract/hotel'
import { maskNumber } from '../text'

/** Who has no name, or a number for one, is shown by a number of which nobody learns anything. */
export const guestName = ({ nickname, mobile }: HotelReview['user']) =>
  nickname && Number.isNaN(Number(nickname)) ? nickname : maskNumber(mobile)

/** 2023-05-14 is 2023年05月. */
export function stayMonth(day: string) {
  const [year, month] = day.split('-')
  return month ? `${year}年${month}月` : day
}
