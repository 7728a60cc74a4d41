let ahead = 0

/** Current time of the trial backend, in Unix seconds. */
export const thisSecond = () => Math.floor(Date.now() / 1000) + ahead

/** Moves the clock forward, to test what takes days. Without a number, resets it to the real time. */
export function passTime(seconds?: number) {
  ahead = seconds === undefined ? 0 : ahead + seconds
}
