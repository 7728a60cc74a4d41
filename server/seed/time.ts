const DAY = 86400

/** Midnight, local time, some days from now; with an hour, that hour of the day. */
export function day(now: number, days: number, hour = 0) {
  const date = new Date(now * 1000)
  return Math.floor(
    new Date(date.getFullYear(), date.getMonth(), date.getDate() + days, hour).getTime() / 1000,
  )
}

/** How many midnights lie between. */
export const daysBetween = (from: number, to: number) => Math.round((day(to, 0) - day(from, 0)) / DAY)

export const daysAgo = (now: number, days: number) => Math.floor(now - days * DAY)
