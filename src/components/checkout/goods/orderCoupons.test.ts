import { beforeEach, expect, test, vi } from 'vitest'
import type { UserCoupon } from '@/contract/v2coupon'
import { shopsOf } from '@/domain/order/checkout'
import type { OrderRow } from '@/domain/order/orderList'
import { orderCoupons } from './orderCoupons'

const toast = vi.hoisted(() => vi.fn())
vi.mock('@/kit/ui', () => ({ toast }))

const row = (id: number) =>
  ({ id, nums: 1, products: { merchant_id: 1, goods_id: id, price: 50 } }) as unknown as OrderRow
const coupon = (id: number, discount_num: number) =>
  ({
    id,
    coupon: { id, merchant_id: 1, scope_limit_type: 7, discount_num, discount_condition: 0 },
  }) as UserCoupon

const [scarf, hat] = [row(1), row(2)]
const [best, own] = [coupon(1, 1000), coupon(2, 500)]

type Coupons = ReturnType<typeof orderCoupons>

const load = (coupons: Coupons, rows: OrderRow[], userCoupons: UserCoupon[] | null) => {
  coupons.update(shopsOf(rows), userCoupons)
  return coupons.choices.shops.flatMap((shop) => shop.coupons.map(({ record }) => record.id))
}

let coupons: Coupons

beforeEach(() => {
  toast.mockClear()
  coupons = orderCoupons()
  expect(load(coupons, [scarf], [best, own])).toEqual([best.id])
  const { stack, choices } = coupons
  const chosen = stack.shopCoupons.filter(({ record }) => record === own)
  coupons.choose({ ...choices, shops: [{ amount: 500, coupons: chosen }] }, false)
})

test.each([
  ['has loaded again', () => coupons],
  ['could not load the coupons', () => (load(coupons, [scarf], null), coupons)],
  [
    'was reloaded by the browser',
    () => Object.assign(orderCoupons(), { kept: JSON.parse(JSON.stringify(coupons.kept)) }),
  ],
])('keeps the choice of the user after the checkout %s', (_case, comeBack) => {
  expect(load(comeBack(), [scarf], [best, own])).toEqual([own.id])
  expect(toast).not.toHaveBeenCalled()
})

test.each([
  ['goods were added', [scarf, hat], [best, own], 0],
  ['the chosen coupon has been used', [scarf], [best], 1],
])('chooses the best coupons again if %s', (_case, rows, userCoupons, notices) => {
  expect(load(coupons, rows, userCoupons)).toEqual([best.id])
  expect(toast).toHaveBeenCalledTimes(notices)
})
