import { expect, test } from 'vitest'
import type { OfferedCoupon, UserCoupon } from '@/contract/v2coupon'
import { couponPrice, couponsFor, couponsInBrief } from './coupons'
import { makeGoods } from './fixture'

const goods = { ...makeGoods(), admin_goods_cat_id: 12 }

/** A coupon of the platform, or of the shop in `merchant_id`. Amounts are in yuan. */
const coupon = (id: number, off: number, from = 0, own: Partial<OfferedCoupon> = {}) =>
  ({
    id,
    merchant_id: 0,
    scope_limit_type: own.merchant_id ? 7 : 1,
    discount_num: off * 100,
    discount_condition: from * 100,
    is_display: true,
    client_channel_type: '-1',
    ...own,
  }) as OfferedCoupon
const ofShop = { merchant_id: 3 }
const listing = {
  scope_limit_type: 3,
  scope_limit_cates_id: `${goods.admin_goods_cat_id}`,
  scope_limit_goods_id: `${goods.id}`,
}

const chosen = (coupons: OfferedCoupon[], price = 10000) => {
  const held = coupons.map((one) => ({ id: one.id, coupon: one }) as unknown as UserCoupon)
  const found = couponPrice(held, goods, price)
  return found && [found.price, found.shop?.record.id, found.platform?.record.id]
}

test.each([
  ['Returns null without coupons', [], null],
  [
    'Limits both discounts together to the price',
    [coupon(1, 95), coupon(2, 10, 0, ofShop), coupon(3, 90)],
    [0, 2, 3],
  ],
  [
    'Chooses the first of two equal coupons',
    [coupon(1, 5, 0, ofShop), coupon(2, 5, 0, ofShop)],
    [9500, 1, undefined],
  ],
  [
    'Accepts a threshold that equals the price',
    [coupon(1, 5, 100), coupon(2, 9, 100.01)],
    [9500, undefined, 1],
  ],
  ['Leaves out a discount above the price', [coupon(1, 101)], null],
  ['Leaves out a coupon without a discount', [coupon(1, 0)], null],
  [
    'Leaves out the shop coupon if a larger one of the platform does not fit beside it',
    [coupon(1, 95), coupon(2, 10, 0, ofShop), coupon(3, 5)],
    [500, undefined, 1],
  ],
  [
    'Takes a smaller shop coupon if the largest one of the platform fits beside it',
    [coupon(1, 95), coupon(2, 10, 0, ofShop), coupon(3, 4, 0, ofShop)],
    [100, 3, 1],
  ],
  ['Leaves out coupons for listed shops', [coupon(1, 5, 0, { scope_limit_type: 8 })], null],
  ['Leaves out coupons of another shop', [coupon(1, 5, 0, { merchant_id: 4 })], null],
  [
    'Leaves out a coupon that lists the item but excludes it',
    [coupon(1, 5, 0, listing), coupon(2, 9, 0, { ...listing, reject_goods: `{"${goods.id}":1}` })],
    [9500, undefined, 1],
  ],
])('%s', (_name, coupons, result) => {
  expect(chosen(coupons)).toEqual(result)
})

test('sorts offered coupons by platform and threshold, and leaves out those for other channels', () => {
  const EVENING = new Date(2024, 4, 20, 20).getTime()
  const inTheEvening = { day_start_time: '20:00:00', day_end_time: '23:59:59' }
  const offered = [
    coupon(1, 5, 50, ofShop),
    coupon(2, 5, 20, ofShop),
    coupon(3, 5, 90),
    coupon(4, 5, 10, { client_channel_type: '11,12' }),
    coupon(5, 5, 30, { client_channel_type: '1,12' }),
    coupon(6, 5, 0, { is_display: false }),
    coupon(7, 5, 20, inTheEvening),
  ]
  const ids = (list: OfferedCoupon[]) => list.map(({ id }) => id)
  const fitting = couponsFor(offered, goods, 'vmoo_huawei')
  expect(ids(fitting)).toEqual([7, 5, 3, 2, 1])
  expect(ids(couponsInBrief(fitting, EVENING - 1))).toEqual([5, 2])
  expect(ids(couponsInBrief(fitting, EVENING))).toEqual([7, 2])
  expect(ids(couponsInBrief(fitting.slice(3), EVENING))).toEqual([2, 1])
  expect(ids(couponsFor(offered, goods, 'vmoo_test'))).toEqual([7, 3, 2, 1])
  expect(ids(couponsFor(offered, goods, 'douyin'))).toEqual([4, 7, 5, 3, 2, 1])
})
