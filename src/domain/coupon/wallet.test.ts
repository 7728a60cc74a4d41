import { expect, test } from 'vitest'
import type { UserCoupon } from '@/contract/v2coupon'
import { walletGroups } from './wallet'

/** Threshold and discount in cents, and 1 for a coupon for meals. */
type Terms = [from: number, off: number, merchant_type?: number]

const held = (id: number, merchant_id: number, [from, off, merchant_type = 0]: Terms) =>
  ({
    id,
    merchant_id,
    merchant: { name: `shop ${merchant_id}` },
    coupon: { id, merchant_type, discount_condition: from, discount_num: off },
  }) as UserCoupon

test('sorts the platform before shops, goods before meals, and coupons by threshold', () => {
  const groups = walletGroups([
    held(1, 12, [0, 500, 1]),
    held(2, 12, [10000, 900]),
    held(3, 0, [9900, 1200]),
    held(5, 12, [5000, 700]),
    held(4, 12, [5000, 700]),
    held(6, 12, [5000, 300]),
    held(7, 3, [0, 100]),
  ])
  expect(groups.map(({ name, coupons }) => [name, coupons.map(({ id }) => id)])).toEqual([
    ['澜禾汇平台券', [3]],
    ['shop 3', [7]],
    ['shop 12', [6, 4, 5, 2, 1]],
  ])
})
