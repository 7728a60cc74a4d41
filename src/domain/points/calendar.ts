export interface CalendarDay {
  day: number
  isInMonth: boolean
  isToday: boolean
  isSigned: boolean
}

/** Parses dates from the server: with hyphens or slashes, with or without leading zeros. */
const datesOf = (texts: string[]) =>
  new Set(
    texts
      .map((text) => text.split(text.includes('-') ? '-' : '/').map(Number))
      .filter((parts) => parts.length === 3)
      .map((parts) => parts.join(' ')),
  )

/** All days of the weeks in which the month of `today` lies, from Sunday. */
export function monthDays(today: Date, signed: string[]): CalendarDay[] {
  const [year, month] = [today.getFullYear(), today.getMonth()]
  const lead = new Date(year, month, 1).getDay()
  const last = new Date(year, month + 1, 0)
  const dates = datesOf(signed)
  return Array.from({ length: lead + last.getDate() + 6 - last.getDay() }, (_, index) => {
    const date = new Date(year, month, index - lead + 1)
    const isInMonth = date.getMonth() === month
    return {
      day: date.getDate(),
      isInMonth,
      isToday: isInMonth && date.getDate() === today.getDate(),
      isSigned: dates.has([date.getFullYear(), date.getMonth() + 1, date.getDate()].join(' ')),
    }
  })
}
