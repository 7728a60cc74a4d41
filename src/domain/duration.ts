import { twoDigits } from './number'

interface DurationParts {
  day: string
  hour: string
  minute: string
  second: string
  /** Tenths of a second, only with `inMilliseconds`. */
  msecond?: number
}

/** Splits a duration into days, hours, minutes and seconds. */
export function timeToDateObj(duration: number, inMilliseconds = false): DurationParts {
  const total = Math.floor(inMilliseconds ? duration / 1000 : duration)
  const parts = {
    day: twoDigits(Math.floor(total / 86400)),
    hour: twoDigits(Math.floor(total / 3600) % 24),
    minute: twoDigits(Math.floor(total / 60) % 60),
    second: twoDigits(total % 60),
  }
  return inMilliseconds ? { ...parts, msecond: Math.floor((duration % 1000) / 100) } : parts
}
