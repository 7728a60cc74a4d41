import { expect, test } from 'vitest'
import type { FoodStore } from '@/contract/v2foods'
import type { FoodOrderLine } from './order'
import { broughtNow } from './point'

const noon = new Date(2026, 7, 5, 12).getTime() / 1000
const open = { store_open: 1, waimai_open: 1, waimai_start_time: '10:00', waimai_end_time: '22:00' }
const line = (merchant_id: number, store: Partial<FoodStore> = {}) =>
  ({ merchant_id, store: { ...open, ...store } }) as FoodOrderLine

test('a cart for a fixed point goes by restaurant, without those that bring nothing now', () => {
  const lines = [
    line(12),
    line(7),
    line(3, { store_open: 0 }),
    line(4, { waimai_open: 0 }),
    line(5, { waimai_start_time: '17:00' }),
    line(12),
  ]
  expect(broughtNow(lines, noon).map(({ merchant_id }) => merchant_id)).toEqual([7, 12, 12])
})
