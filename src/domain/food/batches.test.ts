import { expect, test } from 'vitest'
import type { TableDish } from '@/contract/v2foods'
import { batchesOf, tableTotal } from './batches'

const dish = (pici: number, price: number, nums = 1) => ({ pici, price, nums }) as TableDish

test('sorts the batches of a table, and subtracts returned dishes from the total', () => {
  const pici = [dish(2, 10), dish(10, 4.1), dish(0, 3), dish(1, 20.05, 2)]
  const batches = batchesOf({ order_id: '1', order_info: { food_status: 6 }, pici })
  expect(batches.map(({ title }) => title)).toEqual([
    '第一批（未接单）',
    '第二批（未接单）',
    '第一十批（未接单）',
    '退菜信息',
  ])
  expect(tableTotal(batches)).toBe(5120)
})
