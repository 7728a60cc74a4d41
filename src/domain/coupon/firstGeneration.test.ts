import { expect, test } from 'vitest'
import type { CodedParam, FirstCoupon } from '@/contract/coupon'
import { couponsForGoods, couponsForOrder, discountText, type ShopLines } from './firstGeneration'

const NOW = 1_700_000_000_000
const SHOP = 3

const coupon = (conditions: CodedParam[], more: Partial<FirstCoupon> = {}) =>
  ({
    merchant_id: SHOP,
    start_time: NOW / 1000 - 60,
    end_time: NOW / 1000,
    result_params: [],
    condition_params: conditions,
    ...more,
  }) as FirstCoupon
const when = (code: string, param: CodedParam['param'] = {}): CodedParam => ({ code, param })
const shop = (price: number, nums: number, more: Partial<ShopLines> = {}): ShopLines => ({
  children: [{ products: { price, goods_id: 7 }, nums, goods_cat_id: 5, brand_id: 9 }],
  ...more,
})

test.each<[string, FirstCoupon, ShopLines[], ofShop: boolean, ofPlatform: boolean]>([
  [
    'Accepts exactly the required amount',
    coupon([when('ORDER_FULL', { money: 99.9 })]),
    [shop(33.3, 3)],
    true,
    true,
  ],
  ['Refuses one cent less', coupon([when('ORDER_FULL', { money: '100' })]), [shop(99.99, 1)], false, false],
  ['Accepts any goods', coupon([when('GOODS_ALL')]), [shop(1, 1)], true, true],
  [
    'Accepts listed goods',
    coupon([when('GOODS_IDS', { goods_id: '3,7', nums: 2 })]),
    [shop(1, 2)],
    true,
    true,
  ],
  [
    'Refuses too few pieces',
    coupon([when('GOODS_IDS', { goods_id: '7', nums: 2 })]),
    [shop(1, 1)],
    false,
    false,
  ],
  [
    'Refuses ids that only end in the same digit',
    coupon([when('GOODS_IDS', { goods_id: '17,27' })]),
    [shop(1, 1)],
    false,
    false,
  ],
  [
    'Accepts a listed category',
    coupon([when('GOODS_CATS', { cat_id: '5', nums: 1 })]),
    [shop(1, 1)],
    true,
    true,
  ],
  [
    'Accepts a listed brand',
    coupon([when('GOODS_BRANDS', { brand_id: '9', nums: 1 })]),
    [shop(1, 1)],
    true,
    true,
  ],
  [
    'Counts pieces only for coupons of a shop',
    coupon([when('GOODS_NUMBER', { nums: 2 })]),
    [shop(1, 2)],
    true,
    false,
  ],
  [
    'Accepts an order that meets one of several conditions',
    coupon([when('ORDER_FULL', { money: 500 }), when('GOODS_IDS', { goods_id: '7', nums: 2 })]),
    [shop(60, 2)],
    true,
    true,
  ],
  ['Refuses an unknown condition', coupon([when('MOON_FULL')]), [shop(1, 1)], false, false],
  [
    'Refuses an expired coupon',
    coupon([when('GOODS_ALL')], { end_time: NOW / 1000 - 1 }),
    [shop(1, 1)],
    false,
    false,
  ],
  [
    'Subtracts amounts that do not count',
    coupon([when('ORDER_FULL', { money: 291 })]),
    [shop(200, 1, { break: 50 }), shop(200, 1, { break: 60 })],
    false,
    false,
  ],
])('%s', (_, one, shops, ofShop, ofPlatform) => {
  const isOpen = (merchant: number | string) => couponsForOrder([one], shops, merchant, NOW)[0]!.isOpen
  expect([isOpen(String(SHOP)), isOpen('')]).toEqual([ofShop, ofPlatform])
})

test('leaves out the coupons of other shops', () => {
  expect(couponsForOrder([coupon([when('GOODS_ALL')])], [shop(1, 1)], 4, NOW)).toEqual([])
})

test('finds the coupons for an item by their first condition', () => {
  const goods = { id: 7, price: 80, goods_cat_id: 5 }
  const fitting = coupon([when('ORDER_FULL', { money: 100 })])
  const other = coupon([when('GOODS_IDS', { goods_id: '8' }), when('GOODS_ALL')])
  expect(couponsForGoods([other, fitting], goods, NOW)).toMatchObject([fitting])
})

test.each<[CodedParam, kind: string, text: string]>([
  [when('ORDER_REDUCE', { money: 10000 }), 'money', '10000'],
  [when('GOODS_ONE_PRICE', { money: '12.50' }), 'money', '12.5'],
  [when('GOODS_NUMBER_DISCOUNT', { discount: 8.5 }), 'discount', '8.5'],
  [when('GOODS_GIFT', { money: 5 }), 'discount', '0'],
])('reads the discount %o as %s %s', (result, kind, text) => {
  const [read] = couponsForOrder([coupon([], { result_params: [result] })], [], SHOP, NOW)
  expect([read!.type_price, discountText(read!)]).toEqual([kind, text])
})
