let offset = 0

/** Current time of the trial backend, in Unix seconds. */
export const thisSecond = () => Math.floor(Date.now() / 1000) + offset

/** Moves the clock forward, to test what takes days. Without a number, resets it to the real time. */
export function passTime(seconds?: number) {
  offset = seconds === undefined ? 0 : offset + seconds
}
