import { timestampToDatetime } from '../time'

/**
 * Days are texts, "YYYY-MM-DD". Nights are counted by day number, so that a change to summer time does not lose one.
 */

export const MAX_NIGHTS = 30
/** Months in the calendar, including the current one. */
export const CALENDAR_MONTHS = 6

const DAY = 86_400_000

/** Days since 1 January 1970; NaN if a part of the date is missing. */
export function dayNumber(day: string): number {
  const [year = NaN, month = NaN, date = NaN] = day.split('-').map(Number)
  return Date.UTC(year, month - 1, date) / DAY
}

export const dayOf = (number: number) => new Date(number * DAY).toISOString().slice(0, 10)

export const dayAfter = (day: string, days = 1) => dayOf(dayNumber(day) + days)

export const nightsOf = (begin: string, end: string) => Math.max(0, dayNumber(end) - dayNumber(begin) || 0)

/** "8月5日", or "08月05日" with `isPadded`. */
export function dayLabel(day: string, isPadded = false): string {
  const [, month, date] = day.split('-')
  if (!month || !date) return '请选择'
  return isPadded ? `${month}月${date}日` : `${Number(month)}月${Number(date)}日`
}

/** Whether the band that marks the stay in the calendar has a round end at a day. */
interface BandEnds {
  begins: boolean
  ends: boolean
}

interface CalendarDay extends BandEnds {
  /** Empty for a day of the previous or next month. */
  day: string
  date: number
}

export interface CalendarMonth {
  title: string
  /** Whole weeks from Sunday. Past weeks are left out. */
  days: CalendarDay[]
}

const SATURDAY = 6

/** Months of the calendar, from that of `today`. */
export function calendar(today: string, begin = '', end = ''): CalendarMonth[] {
  const [year, month] = today.split('-').map(Number) as [number, number]
  return Array.from({ length: CALENDAR_MONTHS }, (_, ahead) => {
    const first = Date.UTC(year, month - 1 + ahead, 1) / DAY
    const last = Date.UTC(year, month + ahead, 0) / DAY
    const sunday = first - new Date(first * DAY).getUTCDay()
    const saturday = last + SATURDAY - new Date(last * DAY).getUTCDay()
    const all = Array.from({ length: saturday - sunday + 1 }, (_, n) => dayOf(sunday + n))
    const edges = findBandEnds(all, dayOf(first).slice(0, 7), begin, end)
    const [titleYear, titleMonth] = dayOf(first).split('-')
    return {
      title: `${titleYear}年${titleMonth}月`,
      days: all
        .map((day, n) => ({
          day: day.slice(0, 7) === `${titleYear}-${titleMonth}` ? day : '',
          date: Number(day.slice(8)),
          ...edges[n]!,
        }))
        .filter((_, n) => all[n - (n % 7) + SATURDAY]! >= today),
    }
  })
}

/** Finds the days at which the coloured band of the stay begins or ends with a round edge. */
function findBandEnds(days: string[], month: string, begin: string, end: string): BandEnds[] {
  const edges = days.map(() => ({ begins: false, ends: false }))
  days.forEach((day, n) => {
    const own = edges[n]!
    const next = edges[n + 1]
    // The edges of a week replace what the day before has set.
    if (n % 7 === 0) Object.assign(own, { begins: true, ends: false })
    if (n % 7 === SATURDAY) Object.assign(own, { begins: false, ends: true })
    if (day === begin && next) next.begins = true
    if (day === end && n) edges[n - 1]!.ends = true
    if (day.endsWith('-01')) own.begins = true
    if (next && !days[n + 1]!.startsWith(month)) own.ends = true
  })
  return edges
}

export function selectDay(day: string, { begin, end }: { begin: string; end: string }) {
  if (!begin || end || day < begin) return { begin: day, end: '' }
  return { begin, end: day === begin ? '' : day }
}

/**
 * Arrival times to choose from, as they are shown and as they are sent. With `now`, hours of today that are over are
 * left out.
 */
export function arrivalTimes(begin: string, now?: Date) {
  const over = now && begin === todayOf(now) ? now.getHours() : 0
  const hours = Array.from({ length: 11 }, (_, n) => 14 + n)
    .filter((hour) => hour > over)
    .map((hour) => `${hour}:00`)
  const night = `（${begin ? dayLabel(dayAfter(begin)) : '请选择'}00:00后）`
  return [
    ...hours.map((hour) => ({ type: `${hour}前`, typeValue: hour, text: `${hour} 前`, text1: '' })),
    { type: `次日凌晨${night}`, typeValue: '00:00', text: '次日凌晨', text1: night },
  ]
}

export const todayOf = (now: Date) => timestampToDatetime(now.getTime(), 'yyyy-mm-dd')
