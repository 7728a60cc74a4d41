import { expect, test } from 'vitest'
import { CouponScope } from '../../src/contract/codes'
import type { UserCoupon } from '../../src/contract/v2coupon'
import { stackCoupons } from '../../src/domain/coupon/stacking'
import { couponPrice } from '../../src/domain/goods/coupons'
import { readGoods, type GoodsRecord } from '../../src/domain/goods/record'
import { toCents, toYuan } from '../../src/domain/money'
import { goodsRecord } from '../shop/goodsRecords'
import { store } from '../store'
import { day, thisSecond } from '../time'
import { addHeldCoupon, isUsable, userCoupon } from './coupons'
import { Shopper } from './fixture'

test('each coupon saves as much at the checkout as the goods page shows', () => {
  const now = Date.now() / 1000
  const coupons = [...store.coupons.keys()].map((couponId) =>
    userCoupon({ id: 1, userId: 1, couponId, from: 0, until: now }, now),
  )
  const allGoods = [...store.goods.values()].map((one) =>
    readGoods(goodsRecord(one, one.skus[0]!, false, now)),
  )
  function checkoutSaving(held: UserCoupon, goods: GoodsRecord, nums: number) {
    const products = { ...goods, goods_id: goods.id, price: toYuan(toCents(goods.price)) }
    const { shops, platform } = stackCoupons([{ products, children: [{ products, nums }] }], [held])
    return shops[0]!.amount + platform.amount
  }
  const promises = allGoods.flatMap((goods) => {
    const price = toCents(goods.price)
    return coupons.flatMap((held) => {
      const promised = price - (couponPrice([held], goods, price)?.price ?? price)
      // The checkout refuses a coupon that covers the whole price.
      if (promised === price) return []
      return [{ coupon: held.coupon.id, goods: goods.id, promised, taken: checkoutSaving(held, goods, 1) }]
    })
  })
  expect(promises.filter(({ promised, taken }) => promised !== taken)).toEqual([])
  // Some coupons need several pieces.
  const used = coupons.filter((held) => allGoods.some((goods) => checkoutSaving(held, goods, 9)))
  const idle = coupons.filter((held) => !held.coupon.merchant_type && !used.includes(held))
  expect(idle.map(({ coupon }) => coupon.coupon_name)).toEqual([])
  const scopes = new Set(used.map(({ coupon }) => coupon.scope_limit_type))
  expect(scopes.size).toBe(Object.keys(CouponScope).filter((scope) => scope !== 'shops').length)
})

test('a coupon that is valid for some days can be used until the end of the last day', () => {
  const coupon = [...store.coupons.values()].find(({ relative_days: days }) => days === 7)!
  const claimedAt = day(thisSecond(), 0, 10)
  const held = addHeldCoupon(1, coupon, claimedAt)
  const end = day(claimedAt, 8)
  expect([end - 60, end].map((now) => isUsable(held, now))).toEqual([true, false])
})

test('a purchase gets one copy of each coupon, and those that expire first at the top', async () => {
  const shopper = new Shopper()
  const request = async () => (await shopper.request('v2coupon.usercoupon', { is_group_by: 1 })).data
  const before = await request()
  const [first] = before
  const copy = addHeldCoupon(1, store.coupons.get(first!.coupon_id!)!, shopper.now)
  copy.until = store.heldCoupons.find(({ id }) => id === first!.id)!.until - 60
  expect((await request()).map(({ id }) => id)).toEqual([copy.id, ...before.slice(1).map(({ id }) => id)])
  const expiries = before.map(({ expired_time }) => expired_time)
  expect(expiries).toEqual(expiries.toSorted())
})
