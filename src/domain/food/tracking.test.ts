/*
 * Checks that the settlement rows of two meals add up, in cents.
 */
import { expect, test } from 'vitest'
import type { SubOrder } from '../order/details'
import { amountBeforePlatform, settlementRows } from './tracking'

const part = (amounts: Partial<SubOrder>) =>
  ({ coupon_pmt: '0', platform_coupon_pmt: '0', red_packet_pmt: '0', ...amounts }) as SubOrder

test('adds up the meals of several restaurants to the paid amount', () => {
  const orders = [
    part({ order_amount: '20.10', coupon_pmt: '3.00', platform_coupon_pmt: '1.20' }),
    part({ order_amount: '9.90', red_packet_pmt: '5.05' }),
  ]
  expect(orders.map(amountBeforePlatform)).toEqual([2130, 1495])
  // Discounts count as negative here, so the rows before the last add up to it: 3925 - 300 - 120 -
  // 505 = 3000.
  expect(settlementRows(orders).map(({ cents, off }) => cents ?? -off!)).toEqual([
    3925, -300, -120, -505, 3000,
  ])
})
