const DAY = 86400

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
