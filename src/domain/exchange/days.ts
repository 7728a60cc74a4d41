import { timestampToDatetime } from '../time'

/** What is sent first needs so many days, unless somebody wants it sooner. */
const USUALLY = 3 * 86400_000
const YEARS = 10

const dayOf = (ms: number) => timestampToDatetime(ms, 'yyyy-mm-dd')

/** On which days a subscription may begin. Days that are over are none of them. */
export function firstDays(now: number) {
  const usual = dayOf(now + USUALLY)
  const [year, month, day] = usual.split('-').map(Number) as [number, number, number]
  // Not each year has a 29th of February.
  return { first: dayOf(now), usual, last: dayOf(new Date(year + YEARS, month - 1, day).getTime()) }
}
