import { expect, test } from 'vitest'
import type { CouponDefinition } from '@/contract/v2coupon'
import { CLAIM, EXPIRED, getTag, hoursText, PACKAGE, stampOf, USE, validityText } from './card'
import type { CouponRecord } from './card'
import { scopeText } from './text'

const record = (own: Partial<CouponRecord>) =>
  ({ start_time: '2024-01-01 00:00:00', expired_time: '2024-01-31 23:59:59', ...own }) as CouponRecord
const coupon = (own: Partial<CouponDefinition>) => own as CouponDefinition

test.each([
  [record({ relative_days: 7 }), USE, '2024.01.01-2024.01.31'],
  [record({ relative_days: 7 }), CLAIM, '领取后7天内有效'],
  [
    record({
      relative_days: 7,
      use_start_time: '2024-02-01 08:00:00',
      use_expired_time: '2024-02-08 08:00:00',
    }),
    CLAIM,
    '2024.02.01-2024.02.08',
  ],
])('shows the validity of a coupon (case %#)', (one, type, text) => {
  expect(validityText(one, type)).toBe(text)
})

test('prefers the stamp for used to frozen, withdrawn and expired', () => {
  const frozen = { aftersales_id: 'A1' }
  const stamps = [
    { ...frozen, use_coupon_status_val: 2 },
    { ...frozen, use_coupon_status_val: 5 },
    { use_coupon_status_val: 5 },
    { use_coupon_status_val: 3 },
    {},
  ].map((own) => stampOf(record(own), PACKAGE))
  expect(stamps).toEqual(['已使用', '已冻结', '已失效', '已过期', null])
  expect(stampOf(record({ status_val: 4 }), EXPIRED)).toBe('已失效')
})

test.each([
  ['', ''],
  ['5,6,9', ''],
  ['9,5', '仅自提、外卖'],
  ['15,6', '仅堂食'],
])('names the dining options of a food coupon for the delivery methods "%s"', (limit_ship_method, tag) => {
  expect(getTag(coupon({ merchant_type: 1, limit_ship_method }))).toBe(tag)
})

test('shows the name of a coupon for a single item, if it has one', () => {
  const of = (scope_limit_goods_id: string, coupon_name = '提梁壶立减券') =>
    scopeText(coupon({ scope_limit_type: 5, scope_limit_goods_id, coupon_name }))
  expect([of('12'), of('12,13'), of('12', '')]).toEqual(['提梁壶立减券', '部分商品可用', '单品券'])
})

test('shows no hours if they end at midnight', () => {
  expect(hoursText(coupon({ day_start_time: '08:00:00', day_end_time: '00:00:00' }))).toBe('')
  expect(hoursText(coupon({ day_start_time: '09:30:00', day_end_time: '21:00:00' }))).toBe('每日09:30-21:00')
})
