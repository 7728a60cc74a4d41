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
  const choice = mealCoupons(shops, coupons, at).best()
  return [SHOP, 0].map((owner) => (choice[owner]?.coupon.discount_num ?? 0) / 100)
}

test.each<[string, DishShop[], UserCoupon[], [shop: number, platform: number]]>([
  ['more than the discount has to be spent', meal([5]), [coupon(5)], [0, 0]],
  ['a cent more is enough', meal([5.01]), [coupon(5)], [5, 0]],
  ['the threshold is met exactly', meal([50, 2]), [coupon(10, { discount_condition: 10000 })], [10, 0]],
  ['the dearest counts', meal([90]), [coupon(8), coupon(12), coupon(10)], [12, 0]],
  ['another way of delivery', meal([90]), [coupon(8, { limit_ship_method: '5,6' })], [0, 0]],
  [
    'its hours end at this second',
    meal([90]),
    [coupon(8, { day_start_time: '10:00:00', day_end_time: '14:00:00' })],
    [8, 0],
  ],
  [
    'its hours are over',
    meal([90]),
    [coupon(8, { day_start_time: '10:00:00', day_end_time: '13:59:59' })],
    [0, 0],
  ],
  ['both add up', meal([90]), [coupon(8), ofPlatform(20)], [8, 20]],
  ['the platform gives way where nothing would be left', meal([30]), [coupon(15), ofPlatform(20)], [15, 0]],
  ['a free dish stands in nobody’s way', meal([90], [0]), [coupon(8), ofPlatform(20)], [8, 20]],
  [
    'nor may a single dish become free',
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

test('a dish counts as often as its product says', () => {
  const [shop] = meal([6])
  const $product = { ...shop!.children[0]!.products, nums: 2 }
  expect(bestOf([{ ...shop!, children: [{ $product }] }], coupon(10))).toEqual([10, 0])
})

test('what is offered in place of the choice, and a choice that gives a dish away', () => {
  const [small, large, platform] = [coupon(5), coupon(25), ofPlatform(10)]
  const { options, settled, breakdown } = mealCoupons(meal([30]), [small, large, platform], at)
  const choice = { [SHOP]: small, 0: platform }
  expect(options(SHOP, choice)).toEqual({
    options: [
      { coupon: small, canSelect: true },
      { coupon: large, canSelect: false },
    ],
    best: small,
  })
  expect(settled(choice)).toEqual(choice)
  expect(settled({ ...choice, [SHOP]: large })).toEqual({})
  expect(breakdown(choice)).toMatchObject({
    cartList: [{ shopCoupon: { applyPrice: 5, p_applyPrice: 10, selectCoupon: small } }],
    platformCoupon: { applyPrice: 10, selectCoupon: platform },
  })
})
