import { expect, test } from 'vitest'
import { checkCouponCanUse, type ScopedCoupon } from './scope'

const goods = { products: { goods_id: 12, goods_cat_id: 5, admin_goods_cat_id: 70, merchant_id: 3 } }
const shopOnly = { merchant_id: 3 }

function coupon(scope_limit_type: number, fields: Partial<ScopedCoupon> = {}): ScopedCoupon {
  return {
    scope_limit_type,
    merchant_id: 3,
    scope_limit_cates_id: '',
    scope_limit_goods_id: '',
    scope_limit_merchant_id: '',
    reject_goods: '',
    ...fields,
  }
}
const without12 = { reject_goods: '{"12":1}' }

test.each<[string, ScopedCoupon, boolean]>([
  ['all goods', coupon(1), true],
  ['all goods but this one', coupon(1, without12), false],
  ['exclusions that cannot be read', coupon(1, { reject_goods: '{12' }), true],
  ['its category', coupon(2, { scope_limit_cates_id: '7,70' }), true],
  ['a category whose id only begins alike', coupon(2, { scope_limit_cates_id: '7,700' }), false],
  ['listed in its category', coupon(3, { scope_limit_cates_id: '70', scope_limit_goods_id: '3,12' }), true],
  [
    'listed in another category',
    coupon(3, { scope_limit_cates_id: '71', scope_limit_goods_id: '12' }),
    false,
  ],
  ['its shop among others', coupon(8, { scope_limit_merchant_id: '1,3' }), true],
  ['just this goods', coupon(4, { scope_limit_goods_id: '12' }), true],
  ['one goods, but two are written', coupon(4, { scope_limit_goods_id: '12,13' }), false],
  ['listed by its shop', coupon(5, { scope_limit_goods_id: '3,12,40' }), true],
  ['listed by another shop', coupon(5, { scope_limit_goods_id: '12', merchant_id: 4 }), false],
  ['a category of its shop', coupon(6, { scope_limit_cates_id: '5' }), true],
  ['its whole shop', coupon(7), true],
  ['its whole shop without it', coupon(7, without12), false],
  ['nothing known', coupon(9), false],
])('a coupon for %s', (_what, definition, fits) => {
  expect(checkCouponCanUse(definition, goods)).toBe(fits)
})

test('a shop without a goods is covered only by coupons for whole shops', () => {
  const types = [1, 2, 3, 4, 5, 6, 7, 8].filter((type) =>
    checkCouponCanUse(coupon(type, { scope_limit_merchant_id: '3', scope_limit_cates_id: '5' }), shopOnly),
  )
  expect(types).toEqual([1, 7, 8])
})
