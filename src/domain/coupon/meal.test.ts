import { expect, test } from 'vitest'
import type { UserCoupon } from '@/contract/v2coupon'
import { mealCoupons, type DishShop, type MealShop } from './meal'

const SHOP = 7
let id = 0

function coupon(amount: number, more: Partial<UserCoupon['coupon']> = {}): UserCoupon {
  const definition = {
    merchant_id: SHOP,
    scope_limit_type: 7,
    discount_num: amount * 100,
    discount_condition: 0,
    limit_ship_method: '',
    day_end_time: '',
    ...more,
  }
  id++
  return { id, coupon_id: id, merchant_id: definition.merchant_id, coupon: definition } as UserCoupon
}
const ofPlatform = (amount: number, more = {}) =>
  coupon(amount, { merchant_id: 0, scope_limit_type: 1, ...more })

const meal = (...dishes: [price: number, nums?: number][]): DishShop[] => [
  {
    merchant_id: SHOP,
    selectShipMethod: 9,
    children: dishes.map(([price, nums = 1], n) => ({
      products: { price, merchant_id: SHOP, goods_id: n + 1, admin_goods_cat_id: n + 1 },
      nums,
    })),
  },
]
const at = { time: '14:00:00' }
const bestOf = (shops: MealShop[], ...coupons: UserCoupon[]) => {
  const choice = mealCoupons(shops, coupons, at).bestChoice()
  return [SHOP, 0].map((owner) => (choice[owner]?.coupon.discount_num ?? 0) / 100)
}

test.each<[string, DishShop[], UserCoupon[], [shop: number, platform: number]]>([
  ['Requires more than the discount to be spent', meal([5]), [coupon(5)], [0, 0]],
  ['Accepts one cent more than the discount', meal([5.01]), [coupon(5)], [5, 0]],
  ['Accepts exactly the threshold', meal([50, 2]), [coupon(10, { discount_condition: 10000 })], [10, 0]],
  ['Chooses the largest discount', meal([90]), [coupon(8), coupon(12), coupon(10)], [12, 0]],
  [
    'Leaves out a coupon for other delivery methods',
    meal([90]),
    [coupon(8, { limit_ship_method: '5,6' })],
    [0, 0],
  ],
  [
    'Accepts a coupon in the last second of its hours',
    meal([90]),
    [coupon(8, { day_start_time: '10:00:00', day_end_time: '14:00:00' })],
    [8, 0],
  ],
  [
    'Leaves out a coupon after its hours',
    meal([90]),
    [coupon(8, { day_start_time: '10:00:00', day_end_time: '13:59:59' })],
    [0, 0],
  ],
  [
    'Combines a coupon of the restaurant with one of the platform',
    meal([90]),
    [coupon(8), ofPlatform(20)],
    [8, 20],
  ],
  [
    'Leaves out the platform coupon if nothing would be left to pay',
    meal([30]),
    [coupon(15), ofPlatform(20)],
    [15, 0],
  ],
  ['Ignores dishes that are free without coupons', meal([90], [0]), [coupon(8), ofPlatform(20)], [8, 20]],
  [
    'Leaves out the platform coupon if a single dish would become free',
    meal([10], [90]),
    [
      coupon(9.5, { scope_limit_type: 4, scope_limit_goods_id: '1' }),
      ofPlatform(10, { scope_limit_type: 2, scope_limit_cates_id: '1,2' }),
    ],
    [9.5, 0],
  ],
])('%s', (_, shops, coupons, expected) => {
  expect(bestOf(shops, ...coupons)).toEqual(expected)
})

test('reads the quantity of a dish from its product', () => {
  const [shop] = meal([6])
  const $product = { ...shop!.children[0]!.products, nums: 2 }
  expect(bestOf([{ ...shop!, children: [{ $product }] }], coupon(10))).toEqual([10, 0])
})

test('offers other coupons, but none that would make a dish free', () => {
  const [small, large, platform] = [coupon(5), coupon(25), ofPlatform(10)]
  const { options, validChoice, choiceOf, breakdown } = mealCoupons(meal([30]), [small, large, platform], at)
  const choice = { [SHOP]: small, 0: platform }
  expect(options(SHOP, choice)).toEqual({
    options: [
      { coupon: small, canSelect: true },
      { coupon: large, canSelect: false },
    ],
    best: small,
  })
  expect(validChoice(choice)).toEqual(choice)
  expect(validChoice({ ...choice, [SHOP]: large })).toEqual({})
  expect(choiceOf([small.id, platform.id])).toEqual(choice)
  for (const other of [large.id, 0]) expect(choiceOf([other, platform.id])).toBeNull()
  expect(breakdown(choice)).toMatchObject({
    cartList: [{ shopCoupon: { applyPrice: 5, p_applyPrice: 10, selectCoupon: small } }],
    platformCoupon: { applyPrice: 10, selectCoupon: platform },
  })
})
