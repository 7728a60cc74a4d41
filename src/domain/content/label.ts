import { twoDigits } from '../number'
import { timeToDate } from '../time'

/**
 * Age of a film or an image post: "刚刚" or hours if it is from today, month and day if it is from this year, otherwise
 * the date. `createdAt` is in local time.
 */
export function postTimeLabel(createdAt: string, now: Date): string {
  const today = timeToDate(now.getTime() / 1000)
  const day = createdAt.slice(0, 10)
  if (today.slice(0, 4) > createdAt.slice(0, 4)) return day
  if (today.slice(5, 10) !== createdAt.slice(5, 10)) return createdAt.slice(5, 10)
  const hours = Number(today.slice(11, 13)) - Number(createdAt.slice(11, 13))
  return hours > 0 ? `${hours}小时前` : '刚刚'
}

/** Rounds down, so that the text never shows more than the real number. */
export const countLabel = (count: number) =>
  count > 9999 ? `${Math.floor(count / 1000) / 10}w` : String(count)

/** Minutes and seconds, without hours: "75:30". */
export const clockLabel = (seconds: number) =>
  [seconds / 60, seconds % 60].map((part) => twoDigits(Math.floor(part))).join(':')

const PASSED = 2
const TAKEN_DOWN = -2

export interface Reviewed {
  status: number
  on_shelf: number
}

export type ReviewState = 'shown' | 'waiting' | 'removed' | 'refused'

export function reviewState({ status, on_shelf }: Reviewed): ReviewState {
  if (status === 1) return 'waiting'
  if (status === TAKEN_DOWN || (!on_shelf && status === PASSED)) return 'removed'
  return status < PASSED ? 'refused' : 'shown'
}
