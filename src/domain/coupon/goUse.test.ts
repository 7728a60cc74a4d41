import { expect, test } from 'vitest'
import type { CouponDefinition } from '@/contract/v2coupon'
import { goUse, type GoUseCoupon, type GoUsePlace } from './goUse'

const place: GoUsePlace = { canJump: true, isTile: false, version: '' }
const food = { merchant_type: 1 }
const platform = { merchant_id: 0 }

function record(definition: Partial<CouponDefinition>, fields: Partial<GoUseCoupon> = {}): GoUseCoupon {
  return {
    merchant_id: 9,
    coupon: { id: 77, merchant_id: 9, merchant_type: 0, ...definition } as CouponDefinition,
    ...fields,
  }
}
const dish = record({ ...food, scope_limit_type: 4, scope_limit_goods_id: '8' })
const store = (route: string, s_id = '9') => ({ route: `pages/food/${route}`, query: { s_id } })

test.each<[string, GoUseCoupon, Partial<GoUsePlace>, object]>([
  [
    'a dish, in a sheet that only closes',
    { ...dish, aftersales_id: 'A1' },
    { canJump: false },
    { act: 'close' },
  ],
  ['a dish, frozen by an after-sales claim', { ...dish, aftersales_id: 'A1' }, {}, { act: 'nothing' }],
  ['a dish', dish, { version: '2' }, { path: '/pages/food/dish_detail', query: { id: '8', merchant_id: 9 } }],
  [
    'a dish with first-generation pages',
    { ...dish, goods_info: { is_food2: 0 } },
    { version: '2' },
    { path: '/pages/food/shangpin_detail' },
  ],
  [
    'the dish whose page is open',
    dish,
    { top: { route: 'pages/food/dish_detail', query: { id: '8' } } },
    { act: 'close' },
  ],
  ['a restaurant', record({ ...food, scope_limit_type: 7 }), {}, { path: '/pages/food/shop_home' }],
  [
    'the restaurant of the covered page',
    record({ ...food, scope_limit_type: 7 }),
    { below: store('dish_home') },
    { act: 'back' },
  ],
  [
    'one restaurant, issued by the platform',
    record({ ...food, ...platform, scope_limit_type: 8, use_merchants: [5] }),
    { below: store('dish_home') },
    { act: 'ask', coupon: 77, merchant: 5 },
  ],
  [
    'several restaurants, issued by the platform',
    record({ ...food, ...platform, scope_limit_type: 8, use_merchants: [5, 6] }),
    {},
    { path: '/pages/food/coupon_shop_list', query: { id: 77 } },
  ],
  [
    'several restaurants, in the menu of one of them',
    record({ ...food, ...platform, scope_limit_type: 8, use_merchants: [5, 6] }),
    { top: store('dish_home', '6') },
    { act: 'close' },
  ],
  [
    'no restaurant, issued by the platform',
    record({ ...food, ...platform, scope_limit_type: 8, use_merchants: [] }),
    {},
    { act: 'nothing' },
  ],
  [
    'all goods',
    record({ scope_limit_type: 1 }),
    {},
    { path: '/pages/tab/tab', store: { mineId: { value: 1, num: 1 } } },
  ],
  ['all goods, on a tile', record({ scope_limit_type: 1 }), { isTile: true }, { act: 'nothing' }],
  [
    'one listed item',
    record({ scope_limit_type: 3, scope_limit_goods_id: '8' }),
    {},
    { path: '/pages/shangpin/shangpin_details', query: { id: '8' } },
  ],
  [
    'two listed items',
    record({ scope_limit_type: 3, scope_limit_goods_id: '8,9' }),
    {},
    { path: '/pages/shangpin/shangpin_coupon', store: { useCoupon: { id: 77 } } },
  ],
  [
    'a category, with the validity of the user’s copy',
    record({ scope_limit_type: 2 }, { coupon_id: 77, start_time: '2026-12-01', expired_time: '2026-12-31' }),
    {},
    { store: { useCoupon: { use_start_time: '2026-12-01', use_expired_time: '2026-12-31' } } },
  ],
  [
    'a whole shop',
    record({ scope_limit_type: 7 }, { merchant_id: 4 }),
    {},
    { path: '/pages/home/pinpaijie', query: { id: 4 } },
  ],
  [
    'listed shops',
    record({ scope_limit_type: 8 }),
    {},
    { path: '/pages/shangpin/shangpin_coupon', store: { useCoupon: { id: 77 } } },
  ],
  [
    'listed goods with an empty list',
    record({ scope_limit_type: 5, scope_limit_goods_id: '' }),
    {},
    { path: '/pages/shangpin/shangpin_coupon' },
  ],
  ['a scope that the app does not know', record({ scope_limit_type: 99 }), {}, { act: 'nothing' }],
])('finds the target of a coupon for %s', (_what, coupon, where, target) => {
  expect(goUse(coupon, { ...place, ...where })).toMatchObject(target)
})
