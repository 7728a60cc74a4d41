import { expect, test } from 'vitest'
import { PACKAGE, validityText } from './card'
import { givenCoupon } from './given'
import { scopeText } from './text'
import { goUse } from './goUse'

const SAID = { merchant_id: 0, discount_num: 500, discount_condition: 0 }
const PLACE = { canJump: true, isTile: false, version: '' }

test.each([
  ['a drawn coupon', { use_start_time: '2026-01-01 00:00:00', use_expired_time: '2026-01-31 23:59:59' }],
  [
    'a won coupon',
    { start_time: '2026-01-01 00:00:00', expired_time: '2026-01-31 23:59:59', relative_days: 7 },
  ],
])('shows the validity of the user’s copy for %s', (_, dates) => {
  expect(validityText(givenCoupon({ ...SAID, ...dates }), PACKAGE)).toBe('2026.01.01-2026.01.31')
})

test('opens the goods of a coupon with its own id, not with that of the user’s copy', () => {
  const told = { ...SAID, id: 9001, coupon_id: 12, scope_limit_type: 2 }
  expect(goUse(givenCoupon(told), PLACE)).toMatchObject({ store: { useCoupon: { id: 12 } } })
  expect(goUse(givenCoupon({ ...told, coupon_id: undefined, id: 12 }), PLACE)).toMatchObject({
    store: { useCoupon: { id: 12 } },
  })
  expect(scopeText(givenCoupon(told).coupon)).toBe('限部分品类可用')
})
