import { timeToDate } from './time'

/**
 * The server's clock. Times from the server are compared with it, because the clock of the phone may be hours off and
 * can be changed at any time.
 */

const SECOND = 1000

/**
 * Server time at the last reply, and both clocks of the phone at that moment. `clock` can be changed by the user;
 * `awake` stops while the phone sleeps.
 */
let lastSync: { time: number; clock: number; awake: number } | undefined

/** Server time in ms. Until the first reply, the time of the phone. */
export function shopTime(): number {
  if (!lastSync) return Date.now()
  const { time, clock, awake } = lastSync
  // `Date.now()` falls behind when the clock is set back, `performance.now()` when the phone sleeps. The larger
  // difference counts.
  return time + Math.max(Date.now() - clock, Math.floor(performance.now() - awake))
}

/** Today's date, such as "2026-01-31". */
export const shopDate = () => timeToDate(shopTime() / SECOND, true)

/**
 * Sets `shopTime()` from the time in a reply. The reply may have been on its way for as long as the whole request took,
 * so the present value is kept if it lies within that range. `seconds`: time in the reply. `requestedAt`: phone time of
 * the request, in ms.
 */
export function syncShopTime(seconds: number, requestedAt: number) {
  const serverTime = seconds * SECOND
  const current = lastSync ? shopTime() : 0
  const isPlausible = serverTime <= current && current <= serverTime + SECOND + Date.now() - requestedAt
  lastSync = { time: isPlausible ? current : serverTime, clock: Date.now(), awake: performance.now() }
}
