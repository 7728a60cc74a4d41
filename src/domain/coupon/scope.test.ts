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
  ['all goods except this item', coupon(1, without12), false],
  ['all goods, with unreadable exceptions', coupon(1, { reject_goods: '{12' }), true],
  ['the category of the item', coupon(2, { scope_limit_cates_id: '7,70' }), true],
  [
    'a category whose id only begins with the same digits',
    coupon(2, { scope_limit_cates_id: '7,700' }),
    false,
  ],
  [
    'listed goods of its category',
    coupon(3, { scope_limit_cates_id: '70', scope_limit_goods_id: '3,12' }),
    true,
  ],
  [
    'listed goods of another category',
    coupon(3, { scope_limit_cates_id: '71', scope_limit_goods_id: '12' }),
    false,
  ],
  ['several shops, one of them its own', coupon(8, { scope_limit_merchant_id: '1,3' }), true],
  ['this item only', coupon(4, { scope_limit_goods_id: '12' }), true],
  ['a single item, although two are listed', coupon(4, { scope_limit_goods_id: '12,13' }), false],
  ['listed goods of its shop', coupon(5, { scope_limit_goods_id: '3,12,40' }), true],
  ['listed goods of another shop', coupon(5, { scope_limit_goods_id: '12', merchant_id: 4 }), false],
  ['a category of its shop', coupon(6, { scope_limit_cates_id: '5' }), true],
  ['its whole shop', coupon(7), true],
  ['its whole shop except this item', coupon(7, without12), false],
  ['an unknown scope', coupon(9), false],
])('checks an item against a coupon for %s', (_what, definition, fits) => {
  expect(checkCouponCanUse(definition, goods)).toBe(fits)
})

test('applies only coupons for whole shops to a shop without an item', () => {
  const types = [1, 2, 3, 4, 5, 6, 7, 8].filter((type) =>
    checkCouponCanUse(coupon(type, { scope_limit_merchant_id: '3', scope_limit_cates_id: '5' }), shopOnly),
  )
  expect(types).toEqual([1, 7, 8])
})
