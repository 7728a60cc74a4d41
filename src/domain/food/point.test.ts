import { expect, test } from 'vitest'
import type { CartLine } from './order'
import { broughtNow } from './point'

const noon = new Date(2026, 7, 5, 12).getTime() / 1000
const from = (startTime: string) => JSON.stringify([{ weeks: ['周三'], startTime, endTime: '22:00' }])
const line = (merchant_id: number, store = {}) =>
  ({ merchant_id, store: { work_info: from('10:00'), waimai_open: 1, ...store } }) as CartLine

test('a cart for a fixed point goes by restaurant, without those that bring nothing now', () => {
  const lines = [
    line(12),
    line(7, { work_info: undefined }),
    line(3, { work_info: from('17:00') }),
    line(4, { waimai_open: 0 }),
    line(12),
  ]
  expect(broughtNow(lines, noon).map(({ merchant_id }) => merchant_id)).toEqual([7, 12, 12])
})
