import { expect, test } from 'vitest'
import { monthDays } from './calendar'

test.each([
  ['Shows four weeks for a February that begins on a Sunday', new Date(2026, 1, 14), 28, 0],
  ['Shows six weeks for a month that begins on a Saturday', new Date(2026, 7, 14), 42, 11],
])('%s', (_, today, cells, outside) => {
  const days = monthDays(today, [])
  expect(days).toHaveLength(cells)
  expect(days.filter(({ isInMonth }) => !isInMonth)).toHaveLength(outside)
  expect(days.filter(({ isToday }) => isToday)).toEqual([
    { day: 14, isInMonth: true, isToday: true, isSigned: false },
  ])
})

test('recognises the date of a check-in in several formats, but not with a time', () => {
  const days = monthDays(new Date(2024, 0, 9), [
    '2024-01-05',
    '2024/1/6',
    '2024-01-07 08:00:00',
    '2023-01-08',
  ])
  expect(days.filter(({ isSigned }) => isSigned).map(({ day }) => day)).toEqual([5, 6])
})
