import { expect, it } from 'vitest'
import { datePartsOf, dateTextOf, dateWheels, nearestDate } from './dateWheels'

const FIRST = [1900, 1, 1]
const TODAY = [2026, 3, 9]

it.each([
  ['2024-02-31', '2024-02-29'],
  ['2023-02-31', '2023-02-28'],
  ['2026-12-25', '2026-03-09'],
  ['1830-05-05', '1900-05-05'],
  ['请选择', '1900-01-01'],
])('changes %s to the nearest valid date, %s', (text, near) => {
  expect(dateTextOf(nearestDate(datePartsOf(text), FIRST, TODAY))).toBe(near)
})

it('offers only days from the first to the last', () => {
  const [years, months, days] = dateWheels([2026, 3, 1], FIRST, TODAY)
  expect([years!.length, months, days!.at(-1)]).toEqual([127, [1, 2, 3], 9])
  expect(dateWheels([2026, 2], [2026, 2], [2026, 3])).toEqual([[2026], [2, 3]])
})
