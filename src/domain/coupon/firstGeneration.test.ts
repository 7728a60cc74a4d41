import { expect, test } from 'vitest'
import type { CodedParam, FirstCoupon } from '@/contract/coupon'
import { couponsForGoods, couponsForOrder, worthText, type ShopLines } from './firstGeneration'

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
  ['the amount to the cent', coupon([when('ORDER_FULL', { money: 99.9 })]), [shop(33.3, 3)], true, true],
  ['a cent less', coupon([when('ORDER_FULL', { money: '100' })]), [shop(99.99, 1)], false, false],
  ['any goods', coupon([when('GOODS_ALL')]), [shop(1, 1)], true, true],
  ['listed goods', coupon([when('GOODS_IDS', { goods_id: '3,7', nums: 2 })]), [shop(1, 2)], true, true],
  ['too few of it', coupon([when('GOODS_IDS', { goods_id: '7', nums: 2 })]), [shop(1, 1)], false, false],
  ['an id that ends alike', coupon([when('GOODS_IDS', { goods_id: '17,27' })]), [shop(1, 1)], false, false],
  ['a category', coupon([when('GOODS_CATS', { cat_id: '5', nums: 1 })]), [shop(1, 1)], true, true],
  ['a brand', coupon([when('GOODS_BRANDS', { brand_id: '9', nums: 1 })]), [shop(1, 1)], true, true],
  ['pieces, which only shops count', coupon([when('GOODS_NUMBER', { nums: 2 })]), [shop(1, 2)], true, false],
  [
    'one condition is enough',
    coupon([when('ORDER_FULL', { money: 500 }), when('GOODS_IDS', { goods_id: '7', nums: 2 })]),
    [shop(60, 2)],
    true,
    true,
  ],
  ['a condition nobody knows', coupon([when('MOON_FULL')]), [shop(1, 1)], false, false],
  ['it has run out', coupon([when('GOODS_ALL')], { end_time: NOW / 1000 - 1 }), [shop(1, 1)], false, false],
  [
    'what does not count is taken off',
    coupon([when('ORDER_FULL', { money: 291 })]),
    [shop(200, 1, { break: 50 }), shop(200, 1, { break: 60 })],
    false,
    false,
  ],
])('%s', (_, one, shops, ofShop, ofPlatform) => {
  const isOpen = (merchant: number | string) => couponsForOrder([one], shops, merchant, NOW)[0]!.isOpen
  expect([isOpen(String(SHOP)), isOpen('')]).toEqual([ofShop, ofPlatform])
})

test('a shop takes no coupon of another', () => {
  expect(couponsForOrder([coupon([when('GOODS_ALL')])], [shop(1, 1)], 4, NOW)).toEqual([])
})

test('a goods is told the coupons that it could be bought with, by their first condition', () => {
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
])('%o gives %s %s', (result, kind, text) => {
  const [read] = couponsForOrder([coupon([], { result_params: [result] })], [], SHOP, NOW)
  expect([read!.type_price, worthText(read!)]).toEqual([kind, text])
})
