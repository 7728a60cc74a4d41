/*
 * Checks the order total and both commissions, in cents, for rates sent as number, text or null.
 */
import { expect, test } from 'vitest'
import type { AnchorOrder, ListedAnchorOrder } from '@/contract/userlive'
import { shownCommission, payableCommission, totalOf } from './bill'

/**
 * The cast allows a row with just the three fields that the calculations read.
 */
const order = (order_amount: number, commission: AnchorOrder['commission'], platform_coupon_pmt = 0) =>
  ({ order_amount, commission, platform_coupon_pmt }) as ListedAnchorOrder

// The text "20.00" counts as 20 percent, so 5050 cents earn 1010; a null rate counts as 0.
test.each([
  [order(100, 10), 100_00, 10_00, 10_00],
  [order(50.5, '20.00'), 50_50, 10_10, 10_10],
  // The total includes the discount of the platform's coupon, the paid commission does not.
  [order(95, 10, 5), 100_00, 10_00, 9_50],
  [order(80, null), 80_00, 0, 0],
])('calculates the total and the commission of %o', (row, total, earned, settled) =>
  expect([totalOf(row), shownCommission(row), payableCommission([row])]).toEqual([total, earned, settled]),
)
