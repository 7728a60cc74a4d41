import { expect, test } from 'vitest'
import type { PointGoods } from '@/contract/v2point'
import { COUPON, readOffer } from './exchange'

test('what a coupon has in the place of a goods is not read as one', () => {
  const told = { type: COUPON, goods_info: { data: [] } } as unknown as PointGoods
  expect(readOffer(told).goods).toBeNull()
})
