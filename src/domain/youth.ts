import { timeToDate } from './time'

/** How long somebody may watch in youth mode, and when. */

/** Minutes a day. */
export const DAILY = 40
/** So many seconds count at once. */
export const STEP = 3

/** What a user has watched on one day. */
export interface Watched {
  /** Whole minutes. */
  distion: number
  /** Of the minute that has begun. */
  second: number
  /** 2026/12/25 */
  date: string
}

export function isNight(now: number) {
  const hour = new Date(now).getHours()
  return hour >= 22 || hour < 6
}

/** Goes on with what was kept, unless a new day has begun. */
export function watchedToday(kept: Watched | undefined, now: number): Watched {
  const date = timeToDate(now / 1000, true, '/')
  return kept && kept.date >= date ? kept : { distion: 0, second: 0, date }
}

export function watchOn({ distion, second, date }: Watched): Watched {
  const isFull = second + STEP >= 60
  return { distion: distion + Number(isFull), second: isFull ? 0 : second + STEP, date }
}

/** The server knows of other phones, too: when it tells more than was sent, this minute comes on top. */
export const minutesAfter = (sent: number, told: number) => (told > sent ? told + 1 : told)
