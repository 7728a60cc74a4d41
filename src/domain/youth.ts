import { timeToDate } from './time'

/** Limits for watching in youth mode. */

export const DAILY = 40
/** Number of seconds that are added at a time. */
export const STEP = 3

/** Time that a user has watched on one day. */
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
export function watchedToday(kept: Watched | undefined, now: number): Watched {
  const date = timeToDate(now / 1000, true, '/')
  return kept && kept.date >= date ? kept : { distion: 0, second: 0, date }
}

export function watchOn({ distion, second, date }: Watched): Watched {
  const isFull = second + STEP >= 60
  return { distion: distion + Number(isFull), second: isFull ? 0 : second + STEP, date }
}

/**
 * Minutes watched after a reply of the server, which also counts other phones. If the server has more than was sent,
 * the current minute is added.
 */
export const minutesAfter = (sent: number, told: number) => (told > sent ? told + 1 : told)
