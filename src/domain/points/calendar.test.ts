import { expect, test } from 'vitest'
import { monthDays } from './calendar'

test.each([
  ['a February that fills four weeks', new Date(2026, 1, 14), 28, 0],
  ['a month that begins on a Saturday', new Date(2026, 7, 14), 42, 11],
])('%s', (_, today, cells, outside) => {
  const days = monthDays(today, [])
  expect(days).toHaveLength(cells)
  expect(days.filter(({ isInMonth }) => !isInMonth)).toHaveLength(outside)
  expect(days.filter(({ isToday }) => isToday)).toEqual([
    { day: 14, isInMonth: true, isToday: true, isSigned: false },
  ])
})

test('a day is signed however its date is written, but not with a time behind it', () => {
  const days = monthDays(new Date(2024, 0, 9), [
    '2024-01-05',
    '2024/1/6',
    '2024-01-07 08:00:00',
    '2023-01-08',
  ])
  expect(days.filter(({ isSigned }) => isSigned).map(({ day }) => day)).toEqual([5, 6])
})
