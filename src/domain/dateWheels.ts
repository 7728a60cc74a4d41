/** A day as [year, month, day], or a month as [year, month]. */
export type DateParts = number[]

export const datePartsOf = (text: string): DateParts => text.split('-').map(Number)

export const dateTextOf = (parts: DateParts) =>
  parts.map((part, at) => String(part).padStart(at ? 2 : 4, '0')).join('-')

const startsLike = (date: DateParts, other: DateParts, count: number) =>
  other.slice(0, count).every((part, at) => part === date[at])

/** The values that a part may take, given those to its left. */
function rangeOf(date: DateParts, at: number, first: DateParts, last: DateParts): [number, number] {
  const most = at === 1 ? 12 : new Date(date[0]!, date[1]!, 0).getDate()
  return [startsLike(date, first, at) ? first[at]! : 1, startsLike(date, last, at) ? last[at]! : most]
}

/** The nearest date between two others: 31 February becomes its 28th, or 29th. */
export function nearestDate(date: DateParts, first: DateParts, last: DateParts) {
  return first.reduce<DateParts>((nearest, _part, at) => {
    const [least, most] = rangeOf(nearest, at, first, last)
    return [...nearest, Math.min(most, Math.max(least, date[at] || least))]
  }, [])
}

/** What each wheel offers while they stand at a date. */
export function dateWheels(date: DateParts, first: DateParts, last: DateParts): number[][] {
  return first.map((_part, at) => {
    const [least, most] = rangeOf(date, at, first, last)
    return Array.from({ length: most - least + 1 }, (_, step) => least + step)
  })
}
