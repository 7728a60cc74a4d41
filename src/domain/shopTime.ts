/**
 * The shop's clock. Whatever the server tells a time for is compared with this one: a phone's own may be hours off, and may
 * be set at any moment.
 */

const SECOND = 1000

/** The shop's time at its last answer, and what the phone's two clocks showed then: one can be set, the other sleeps with the phone. */
let known: { time: number; clock: number; awake: number } | undefined

/** In milliseconds. Until the shop has told its time, the phone's has to do. */
export function shopTime(): number {
  if (!known) return Date.now()
  const { time, clock, awake } = known
  // One that was set back and one that slept both fall behind: the other is right.
  return time + Math.max(Date.now() - clock, Math.floor(performance.now() - awake))
}

/**
 * Takes the shop's time, in seconds, from an answer. On its way it only grows older, so what is known counts on, unless it
 * cannot be: no answer is older than its question, which was `asked` at that time of the phone.
 */
export function syncShopTime(seconds: number, asked: number) {
  const told = seconds * SECOND
  const before = known ? shopTime() : 0
  const isSound = told <= before && before <= told + SECOND + Date.now() - asked
  known = { time: isSound ? before : told, clock: Date.now(), awake: performance.now() }
}
