import { timeToDate } from './time'

/** Limits for watching in youth mode. */

export const MAX_DAILY_MINUTES = 40
/** Seconds that each call of `addWatchTime` adds. */
export const COUNT_INTERVAL = 3

export interface Watched {
  /** Whole minutes. */
  distion: number
  /** Seconds of the current minute. */
  second: number
  /** 2026/12/25 */
  date: string
}

export function isNight(now: number) {
  const hour = new Date(now).getHours()
  return hour >= 22 || hour < 6
}

/** Continues the saved time, unless a new day has begun. */
export function watchedToday(saved: Watched | undefined, now: number): Watched {
  const date = timeToDate(now / 1000, true, '/')
  return saved && saved.date >= date ? saved : { distion: 0, second: 0, date }
}

export function addWatchTime({ distion, second, date }: Watched): Watched {
  const isFull = second + COUNT_INTERVAL >= 60
  return { distion: distion + Number(isFull), second: isFull ? 0 : second + COUNT_INTERVAL, date }
}

/**
 * Minutes watched today, from the server's reply, which includes other phones. If they are more than the minutes sent,
 * one minute is added for this phone.
 */
export const mergeMinutes = (sent: number, serverMinutes: number) =>
  serverMinutes > sent ? serverMinutes + 1 : serverMinutes
