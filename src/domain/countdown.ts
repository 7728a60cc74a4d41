import { PrefixInteger } from './number'

const two = (value: number) => PrefixInteger(value, 2)

/** What is left of a countdown. A begun second counts whole, so that zero is reached at the end and not before. */
export function timeLeft(ms: number) {
  const total = Math.max(0, Math.ceil(ms / 1000))
  const hours = Math.floor(total / 3600)
  return {
    total,
    days: two(Math.floor(hours / 24)),
    /** Of the day; `allHours` counts the days in. */
    hours: two(hours % 24),
    allHours: two(hours),
    minutes: two(Math.floor(total / 60) % 60),
    seconds: two(total % 60),
  }
}

/** The same down to the tenth of a second: hours, minutes, seconds, tenths. */
export function tenthsLeft(ms: number): string[] {
  const tenths = Math.floor(Math.max(0, ms) / 100)
  const { allHours, minutes, seconds } = timeLeft(Math.floor(tenths / 10) * 1000)
  return [allHours, minutes, seconds, String(tenths % 10)]
}

export type TimeLeft = ReturnType<typeof timeLeft>
