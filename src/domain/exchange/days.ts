import { timestampToDatetime } from '../time'

/** Milliseconds until the usual first delivery. The user can choose an earlier day. */
const USUAL_DELAY = 3 * 86400_000
const MAX_YEARS = 10

const dayOf = (ms: number) => timestampToDatetime(ms, 'yyyy-mm-dd')

/** Days on which a subscription can begin: the first, the usual and the last one. */
export function firstDays(now: number) {
  const usual = dayOf(now + USUAL_DELAY)
  const [year, month, day] = usual.split('-').map(Number) as [number, number, number]
  // The `Date` constructor turns 29 February into 1 March where the year has none.
  return { first: dayOf(now), usual, last: dayOf(new Date(year + MAX_YEARS, month - 1, day).getTime()) }
}
