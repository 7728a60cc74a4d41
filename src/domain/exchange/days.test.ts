import { expect, test } from 'vitest'
import { firstDays } from './days'

test('suggests the third day from now for a subscription, and allows no past days', () => {
  expect(firstDays(new Date(2026, 11, 30, 23, 59).getTime())).toEqual({
    first: '2026-12-30',
    usual: '2027-01-02',
    last: '2037-01-02',
  })
  expect(firstDays(new Date(2028, 1, 26).getTime())).toMatchObject({
    usual: '2028-02-29',
    last: '2038-03-01',
  })
})
