import { timestampToDatetime } from '../src/domain/time'

/** In seconds. */
export const MINUTE = 60
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/** Hour of the day at which live streams begin. */
export const STREAM_HOUR = 20

let offset = 0

/** Current time of the trial backend, in Unix seconds. */
export const thisSecond = () => Math.floor(Date.now() / 1000) + offset

/** Moves the clock forward, to test what takes days. Without a number, resets it to the real time. */
export function passTime(seconds?: number) {
  offset = seconds === undefined ? 0 : offset + seconds
}

/** Such as "3月5日 09:07". */
export const minuteOf = (seconds: number) => timestampToDatetime(seconds * 1000, 'm月d日 hh:mm')
/** Such as "3月5日". */
export const dateOf = (seconds: number) => minuteOf(seconds).split(' ')[0]!

/** Midnight in local time, `days` after today; with `hour`, that hour of the same day. */
export function day(now: number, days: number, hour = 0) {
  const date = new Date(now * 1000)
  return Math.floor(
    new Date(date.getFullYear(), date.getMonth(), date.getDate() + days, hour).getTime() / 1000,
  )
}

/** Number of midnights between two times. */
export const daysBetween = (from: number, to: number) => Math.round((day(to, 0) - day(from, 0)) / DAY)

export const daysAgo = (now: number, days: number) => Math.floor(now - days * DAY)
