import { describe, expect, test } from 'vitest'
import type { CouponDefinition, UserCoupon } from '@/contract/v2coupon'
import { chooseForPlatform, chooseForShop, isSameChoice, platformBeside, sortShopCoupons } from './choice'
import {
  choiceOf,
  estimatePrice,
  noCoupons,
  replacePlatformCoupons,
  stackCoupons,
  type CouponChoice,
  type StackLine,
  type StackShop,
} from './stacking'

let ids = 0

function coupon(yuan: number, scope_limit_type: number, fields: Partial<CouponDefinition> = {}): UserCoupon {
  const id = ++ids
  return {
    id,
    coupon: {
      id,
      merchant_id: scope_limit_type >= 4 && scope_limit_type <= 7 ? 1 : 0,
      scope_limit_type,
      discount_num: yuan * 100,
      discount_condition: 0,
      ...fields,
    },
  } as UserCoupon
}
const forGoods = (yuan: number, id: number) => coupon(yuan, 4, { scope_limit_goods_id: String(id) })
const forCategories = (yuan: number, list: string) => coupon(yuan, 2, { scope_limit_cates_id: list })

const line = (
  goods_id: number,
  price: number,
  more: Partial<StackLine> = {},
  merchant_id = 1,
): StackLine => ({
  products: { goods_id, price, merchant_id, goods_cat_id: 1, admin_goods_cat_id: goods_id },
  nums: 1,
  ...more,
})
const shop = (...children: StackLine[]): StackShop => ({ products: { merchant_id: 1 }, children })
const idsOf = (choice: CouponChoice) => choice.coupons.map(({ record }) => record.id)
const usable = (lines: StackLine[], one: UserCoupon) => {
  const { shopCoupons, platformCoupons } = stackCoupons([shop(...lines)], [one])
  return shopCoupons.length + platformCoupons.length === 1
}

test('accepts a coupon only if its goods reach the threshold and cost more than the discount', () => {
  const lines = [line(1, 60), line(2, 40)]
  expect(usable(lines, coupon(10, 7, { discount_condition: 10000 }))).toBe(true)
  expect(usable(lines, coupon(10, 7, { discount_condition: 10001 }))).toBe(false)
  expect(usable(lines, coupon(99, 7))).toBe(true)
  expect(usable(lines, coupon(100, 7))).toBe(false)
  expect(usable(lines, coupon(0, 7))).toBe(false)
  expect(usable([line(1, 60), line(2, 40, { is_markup_sku: 1 })], coupon(60, 7))).toBe(false)
  expect(usable(lines, coupon(1, 8, { scope_limit_merchant_id: '1' }))).toBe(false)
})

describe('the choice for a shop', () => {
  const goods = [line(1, 50), line(2, 50)]
  const choose = (...coupons: UserCoupon[]) => stackCoupons([shop(...goods)], coupons).shops[0]!

  test('is one coupon, unless those for single items have a larger discount', () => {
    const whole = coupon(10, 7)
    expect(idsOf(choose(forGoods(5, 1), forGoods(5, 2), whole))).toEqual([whole.id])
    expect(choose(forGoods(6, 1), forGoods(5, 2), whole)).toMatchObject({ amount: 1100 })
  })

  test('has one coupon for each item, the first of equal ones', () => {
    const first = forGoods(5, 1)
    expect(idsOf(choose(forGoods(4, 1), first, forGoods(5, 1)))).toEqual([first.id])
  })
})

test('ignores lines that are not selected', () => {
  const shops = [shop(line(1, 50), line(2, 50))]
  const coupons = [coupon(5, 7, { discount_condition: 10000 })]
  expect(stackCoupons(shops, coupons).shops[0]!.amount).toBe(500)
  expect(stackCoupons(shops, coupons, (one) => one.products.goods_id === 1).shops[0]!.amount).toBe(0)
})

describe('shop and platform coupons together', () => {
  const goods = line(1, 30)
  const ofShop = coupon(20, 7)

  test('leave something to pay, if necessary with the next best platform coupon', () => {
    const small = coupon(9, 1)
    const { shops, platform } = stackCoupons([shop(goods)], [ofShop, coupon(10, 1), small])
    expect(idsOf(platform)).toEqual([small.id])
    expect(estimatePrice(goods, shops[0]!, platform)).toBe(100)
  })

  test('leave something to pay even if the user has chosen them, and report the change', () => {
    const stack = stackCoupons([shop(goods)], [ofShop, coupon(10, 1), coupon(9, 1)])
    const own = chooseForPlatform(stack.platform, stack.platformCoupons[0]!)
    const settled = replacePlatformCoupons([goods], stack.shops, own, stack.platformCoupons)
    expect(settled).toMatchObject({ isReplaced: true, platform: { amount: 900 } })
  })

  test.each([
    ['no shop coupon', [12], 100],
    ['a smaller shop coupon', [12, 10, 5], 105],
    ['a smaller platform coupon', [60], 105],
  ])('save as much as possible, here with %s', (_which, ofShops, saved) => {
    const lines = [line(1, 59), line(2, 25, { nums: 2 })]
    const held = [...ofShops.map((yuan) => coupon(yuan, 7)), coupon(100, 1), coupon(45, 1)]
    const { shops, platform, ...offered } = stackCoupons([shop(...lines)], held)
    expect(shops[0]!.amount + platform.amount).toBe(saved * 100)
    expect([...offered.shopCoupons, ...offered.platformCoupons]).toHaveLength(held.length)
  })

  test('keep the coupon of a shop whose goods do not become free', () => {
    const other = { products: { merchant_id: 2 }, children: [line(3, 100, {}, 2)] }
    const ofOther = coupon(5, 7, { merchant_id: 2 })
    const held = [coupon(12, 7), ofOther, coupon(95, 2, { scope_limit_cates_id: '1' }), coupon(1, 1)]
    const { shops, platform } = stackCoupons([shop(line(1, 100)), other], held)
    expect([shops[0]!.amount, shops[1]!.amount, platform.amount]).toEqual([0, 500, 9500])
  })

  test('are the recommended ones again after a shop coupon was added and removed', () => {
    const lines = [line(1, 109)]
    const held = [coupon(12, 7), coupon(100, 1), coupon(8, 1), coupon(5, 1)]
    const { shopCoupons, platformCoupons, ...best } = stackCoupons([shop(...lines)], held)
    const withShop = [choiceOf(shopCoupons)]
    const added = platformBeside(withShop, best, lines, platformCoupons)
    expect(added.amount).toBe(800)
    const platformAfterRemoval = (platform: CouponChoice) =>
      platformBeside([noCoupons()], { shops: withShop, platform }, lines, platformCoupons)
    expect(platformAfterRemoval(added).amount).toBe(10000)
    const own = choiceOf([platformCoupons[2]!])
    expect(platformAfterRemoval(own)).toEqual(own)
  })

  test('ignore a line without a price', () => {
    const { platform } = stackCoupons([shop(line(1, 30), line(2, 0))], [coupon(10, 1)])
    expect(platform.amount).toBe(1000)
  })
})

describe('the sheet', () => {
  const stack = stackCoupons(
    [shop(line(1, 100), line(2, 100), line(3, 100))],
    [
      coupon(10, 7),
      forGoods(4, 1),
      forGoods(3, 1),
      forGoods(2, 2),
      forCategories(8, '1,2'),
      forCategories(7, '2,3'),
      forCategories(5, '3'),
      coupon(9, 1),
    ],
  )
  const [whole, goods1, goods1b, goods2] = stack.shopCoupons
  const [cat12, cat23, cat3, all] = stack.platformCoupons

  test('of a shop combines only coupons for different single items', () => {
    const tap = (...taps: typeof stack.shopCoupons) => taps.reduce(chooseForShop, stack.shops[0]!)
    expect(tap(whole!)).toEqual({ amount: 0, coupons: [] })
    expect(tap(goods1!)).toMatchObject({ amount: 400 })
    expect(tap(goods1!, goods2!, goods1b!)).toMatchObject({ amount: 500, coupons: [goods1b, goods2] })
    expect(isSameChoice(tap(goods1!, whole!), stack.shops[0]!)).toBe(true)
    expect(sortShopCoupons(stack.shopCoupons, shop(), tap(goods2!))).toEqual([goods2, whole, goods1, goods1b])
  })

  test('of the platform combines only coupons of different categories', () => {
    const tap = (...taps: typeof stack.platformCoupons) => taps.reduce(chooseForPlatform, stack.platform)
    expect(stack.platform.coupons).toEqual([cat12, cat3])
    expect(tap(cat23!)).toMatchObject({ amount: 700, coupons: [cat23] })
    expect(tap(all!)).toMatchObject({ amount: 900 })
    expect(tap(all!, cat3!)).toMatchObject({ amount: 500 })
  })
})

const discountOf = (coupons: UserCoupon[]) =>
  coupons.reduce((total, one) => total + one.coupon.discount_num, 0)

/** The best of all allowed combinations; the first of equal ones. */
function search(wide: UserCoupon[], narrow: UserCoupon[], keysOf: (one: UserCoupon) => string) {
  const sets = wide.map((one) => [one])
  for (let set = 1; set < 2 ** narrow.length; set++) {
    const chosen = narrow.filter((_, index) => (set >> index) & 1)
    const keys = chosen.flatMap((one) => keysOf(one).split(','))
    if (new Set(keys).size === keys.length) sets.push(chosen)
  }
  return sets.reduce((best, set) => (discountOf(set) > discountOf(best) ? set : best), [])
}

let seed = 7
const random = (below: number) => (seed = (seed * 48271) % 2147483647) % below
const someCategories = (of: number) =>
  [...new Set([1 + random(of), 1 + random(of), 1 + random(of)])].join(',')

test('finds the same coupons as a search through all combinations', () => {
  const lines = [1, 2, 3, 4, 5, 6, 7, 8].map((id) => line(id, 1000))
  const some = (make: () => UserCoupon, most: number) => Array.from({ length: random(most + 1) }, make)
  for (let round = 0; round < 400; round++) {
    const forAll = some(() => coupon(1 + random(20), 1), 3)
    const ofCategories = some(() => forCategories(1 + random(9), someCategories(8)), 9)
    const ofShop = some(() => coupon(1 + random(20), 7), 3)
    const ofGoods = some(() => forGoods(1 + random(9), 1 + random(4)), 6)
    const { shops, platform } = stackCoupons(
      [shop(...lines)],
      [...ofGoods, ...forAll, ...ofShop, ...ofCategories],
    )
    const best = search(forAll, ofCategories, (one) => one.coupon.scope_limit_cates_id)
    expect(idsOf(platform)).toEqual(best.map((one) => one.id))
    const bestOfShop = search(ofShop, ofGoods, (one) => one.coupon.scope_limit_goods_id)
    expect(shops[0]!.amount).toBe(discountOf(bestOfShop))
  }
})

test.each([
  { count: 30, categories: 50, ms: 16 },
  { count: 130, categories: 31, ms: 100 },
])('chooses from $count coupons for 50 lines within $ms ms', ({ count, categories, ms }) => {
  const shops = Array.from({ length: 10 }, (_, index) => ({
    products: { merchant_id: index },
    children: Array.from({ length: 5 }, (__, at) => line(index * 5 + at, 80 + at, {}, index)),
  }))
  const coupons = Array.from({ length: count }, () =>
    forCategories(1 + random(9), someCategories(categories)),
  )
  const times = Array.from({ length: 25 }, () => {
    const start = performance.now()
    expect(stackCoupons(shops, coupons).platform.amount).toBeGreaterThan(0)
    return performance.now() - start
  })
  // The fastest run is the least disturbed by other processes.
  expect(Math.min(...times)).toBeLessThan(ms)
})
