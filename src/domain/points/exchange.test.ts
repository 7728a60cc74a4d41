import { expect, test } from 'vitest'
import type { PointGoods } from '@/contract/v2point'
import { COUPON, readOffer } from './exchange'

test('reads no goods for a coupon', () => {
  const told = { type: COUPON, goods_info: { data: [] } } as unknown as PointGoods
  expect(readOffer(told).goods).toBeNull()
})
