import { expect, test } from 'vitest'
import { toCents } from '../money'
import { mealAmounts, packingFee } from './amounts'
import { arrivalOf, arrivalWindow, deliveryFee } from './delivery'
import { stepDown } from './dish'
import type { FoodOrderLine } from './order'
import { canDeliver, firstDiningOption } from './diningOptions'

const line = (price: number, nums: number) =>
  ({ $product: { price, nums, bag_price: '0.50' } }) as FoodOrderLine

test.each([
  ['all but one cent of the meal', 20, 5, 5, 30, 0, 15.99, 0.01],
  ['nothing of the delivery', 20, 5, 9, 30, 4, 15.99, 4.01],
  ['its whole balance', 20, 5, 5, 3, 0, 3, 13],
  ['nothing of an order up to five yuan', 10, 6, 5, 30, 0, 0, 5],
])('the red packet pays %s', (_what, goods, off, option, balance, delivery, deductible, payable) => {
  const lines = [line(goods / 2, 2)]
  const store = { bag_price_rule: '{"pickup":1,"waimai":1}' }
  const amounts = mealAmounts({
    lines,
    packing: packingFee(lines, store, option as 5 | 9),
    discount: toCents(off),
    delivery: toCents(delivery),
    redPacket: { balance: toCents(balance), isOn: true, isAllowed: true },
  })
  expect(amounts).toMatchObject({ deductible: toCents(deductible), payable: toCents(payable) })
})

test.each([
  [3000, 10, 500],
  [3001, 10, 600],
  [3450, 10, 1000],
  [3450, 30, 0],
])('delivering %i metres for an order of %i yuan costs %i cents', (metres, goods, fee) => {
  const rider_fee_rule = '{"base_distance":"3","base_fee":5,"additional":1}'
  const store = { rider_fee_open: 1, rider_fee_rule, rider_free_amount: 30 } as const
  expect(deliveryFee(store, metres, toCents(goods))).toBe(fee)
})

test('adds up the times of a delivery, and delivers until the end of the last minute', () => {
  const noon = new Date(2026, 2, 4, 12).getTime() / 1000
  const times = { waimai_out_time: 15, waimai_rider_float_time: 10 }
  expect(arrivalWindow(arrivalOf(times, { at: noon, duration: 20, distance: 1 }), 10)).toBe('12:35~12:45')
  const store = { waimai_open: 1, waimai_start_time: '9:00', waimai_end_time: '21:00' } as const
  const open = ['08:59', '10:30', '21:00', '21:01'].map((time) => canDeliver(store, `2026-03-04 ${time}:30`))
  expect(open).toEqual([false, true, true, false])
})

test.each([
  [2, 2, 1, 0],
  [5, 2, 2, 3],
])('reduces %i pieces of a dish with a minimum of %i by %i to %i', (nums, start_pics, add_pics, left) => {
  expect(stepDown(nums, { use_stock: 0, start_pics, add_pics })).toBe(left)
})

test.each([
  [[6, 9], 6],
  [[10], 5],
  [[9], 9],
])('opens a menu with the codes %j for the dining option %i', (codes, option) => {
  expect(firstDiningOption(codes)).toBe(option)
})
