let ahead = 0

/** The backend's clock, in Unix seconds. */
export const thisSecond = () => Math.floor(Date.now() / 1000) + ahead

/** Lets so much time pass at once, for trying what takes days; without a number it is now again. */
export function passTime(seconds?: number) {
  ahead = seconds === undefined ? 0 : ahead + seconds
}
