import { expect, test } from 'vitest'
import { OrderStatus, OrderType } from '../../src/contract/codes'
import { resetStore, store } from '../store'
import { orderOf, Shopper } from './fixture'
import { completePayment } from './payments'

/** Takes 10 yuan off from 99 yuan on. */
const COUPON = 101

async function buyPack() {
  resetStore()
  const shopper = new Shopper()
  const { id, productId: product_id, merchantId: merchant_id } = store.packs.get(1)!
  const order = (init_ts: number) =>
    shopper.order({
      is_use_red_pck: 0,
      uship_id: 0,
      init_ts,
      order_type: OrderType.couponPack,
      pay_coupons_id: id,
      goodsinfo: { 0: { merchant_id, memo: '', products: { 0: { product_id, nums: 1, ship_method: 8 } } } },
    })
  const order_id = await order(1000)
  completePayment((await shopper.pay(order_id)).id, shopper.now)

  const details = async () => (await shopper.request('order.details', { order_id })).data.orders[0]!
  const refund = async (type = 1) => {
    const [line] = (await details()).products
    const item = { id: line!.id, product_id, product_status: 2, nums: 1, reason: '多拍、错拍、不想要' }
    const items = [{ ...item, refund: 0 as const, images: '' }]
    return shopper.request('order.addaftersalesv2', { type, order_id, merchant_id, items })
  }
  /** Status of the coupon in the pack, and whether a refund of the pack is open. */
  const coupon = async () => {
    const { coupons } = (await shopper.request('paycoupons.detail', { id })).data
    const { use_coupon_status_val, aftersales_id } = coupons.find((one) => one.id === COUPON)!
    return [use_coupon_status_val, Boolean(aftersales_id)]
  }
  const use = () => {
    const held = store.heldCoupons.find(({ couponId }) => couponId === COUPON)!
    return shopper.order(orderOf(100301, {}, { platform_coupon_ids: String(held.id) }))
  }
  return { shopper, order, details, refund, coupon, use }
}

test('coupons of a pack cannot be used while its refund is open, nor after it', async () => {
  const { shopper, order, details, refund, coupon, use } = await buyPack()
  expect(await coupon()).toEqual([1, false])
  expect(await order(2000)).toContain('每人限购1份')
  await refund()
  expect(await coupon()).toEqual([1, true])
  expect(await use()).toContain('优惠券不可用')
  shopper.now += 3600
  expect((await details()).order_status).toBe(OrderStatus.closed)
  expect(await coupon()).toEqual([4, false])
  expect(await use()).toContain('优惠券不可用')
})

test('a pack with a used coupon cannot be refunded', async () => {
  const { details, refund, coupon, use } = await buyPack()
  await use()
  expect(await coupon()).toEqual([2, false])
  expect((await details()).products[0]!.can_add_aftersales).toBe(0)
  await expect(refund()).rejects.toThrow()
})

test.each([2, 3])('a pack cannot be returned or exchanged (claim type %i)', async (type) => {
  const { refund } = await buyPack()
  await expect(refund(type)).rejects.toThrow('无法寄回')
})

test('a pack earns commission on the day on which its first coupon is used', async () => {
  const { shopper, use } = await buyPack()
  store.users[0]!.invitation = { by: 2, at: 0 }
  shopper.now += 86400
  await use()
  const promoter = new Shopper(2)
  promoter.now = shopper.now
  const [today] = (await promoter.request('user.invite_data', {})).data
  expect(today).toMatchObject({ 符合结算人数: 1 })
})
