import { twoDigits } from './number'

/** Time left of a countdown. Rounded up to whole seconds, so that it does not show zero before the end. */
export function timeLeft(ms: number) {
  const total = Math.max(0, Math.ceil(ms / 1000))
  const hours = Math.floor(total / 3600)
  return {
    total,
    days: twoDigits(Math.floor(hours / 24)),
    /** Hours without the days; `allHours` includes them. */
    hours: twoDigits(hours % 24),
    allHours: twoDigits(hours),
    minutes: twoDigits(Math.floor(total / 60) % 60),
    seconds: twoDigits(total % 60),
  }
}

/** Time left as hours, minutes, seconds and tenths of a second. */
export function tenthsLeft(ms: number): string[] {
  const tenths = Math.floor(Math.max(0, ms) / 100)
  const { allHours, minutes, seconds } = timeLeft(Math.floor(tenths / 10) * 1000)
  return [allHours, minutes, seconds, String(tenths % 10)]
}

export type TimeLeft = ReturnType<typeof timeLeft>
