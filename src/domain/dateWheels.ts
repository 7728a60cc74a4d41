/** A day as [year, month, day], or a month as [year, month]. */
export type DateParts = number[]

export const datePartsOf = (text: string): DateParts => text.split('-').map(Number)

export const dateTextOf = (parts: DateParts) =>
  parts.map((part, index) => String(part).padStart(index ? 2 : 4, '0')).join('-')

const hasSameStart = (date: DateParts, other: DateParts, count: number) =>
  other.slice(0, count).every((part, index) => part === date[index])

/** Minimum and maximum of a part of the date, given the parts before it. */
function rangeOf(date: DateParts, at: number, first: DateParts, last: DateParts): [number, number] {
  const most = at === 1 ? 12 : new Date(date[0]!, date[1]!, 0).getDate()
  return [hasSameStart(date, first, at) ? first[at]! : 1, hasSameStart(date, last, at) ? last[at]! : most]
}

/**
 * Returns a date from `first` to `last`. Each part that is out of range gets the nearest possible value: 31 February
 * becomes 28 or 29 February.
 */
export function nearestDate(date: DateParts, first: DateParts, last: DateParts) {
  return first.reduce<DateParts>((nearest, _part, at) => {
    const [least, most] = rangeOf(nearest, at, first, last)
    return [...nearest, Math.min(most, Math.max(least, date[at] || least))]
  }, [])
}

export function dateWheels(date: DateParts, first: DateParts, last: DateParts): number[][] {
  return first.map((_part, index) => {
    const [least, most] = rangeOf(date, index, first, last)
    return Array.from({ length: most - least + 1 }, (_, step) => least + step)
  })
}
