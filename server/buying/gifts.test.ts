import { beforeEach, expect, test } from 'vitest'
import { OrderStatus, OrderType } from '../../src/contract/codes'
import { eventsOf } from '../../src/domain/order/parcel'
import { day } from '../time'
import { resetStore, store } from '../store'
import { orderOf, Shopper } from './fixture'
import { completePayment } from './payments'

const DAY = 86400
const MINUTE = 60
const SENDER = 1
const FRIEND = 2
const FRIENDS_ADDRESS = 3
const SKU = 170401

let sender: Shopper
let friend: Shopper
let guest: Shopper
let order_id: string
beforeEach(async () => {
  resetStore()
  sender = new Shopper(SENDER)
  friend = new Shopper(FRIEND)
  guest = new Shopper(null)
  order_id = await sender.order(orderOf(SKU, {}, { order_type: OrderType.gift, uship_id: 0 }))
  completePayment((await sender.pay(order_id)).id, sender.now)
})

const passTime = (seconds: number) => [sender, friend, guest].forEach((one) => (one.now += seconds))
const receive = (uship_id = FRIENDS_ADDRESS, by = friend) =>
  by.request('gift.receive', { order_id, sender_id: SENDER, uship_id })
const fetchGifts = async (who: Shopper, type: number) => (await who.request('gift.index', { type })).data
const detail = async () => (await guest.request('gift.detail', { order_id })).data
const order = async () => (await sender.request('order.details', { order_id })).data.orders[0]!

test('a gift is shipped when the receiver has entered an address', async () => {
  passTime(2 * DAY)
  expect(await fetchGifts(sender, 1)).toMatchObject([{ pay_status: 2, status: 1, ship_name: '', deli: [] }])
  expect(await detail()).toMatchObject({ status: 0, sender_id: SENDER, nickname: '沈知微' })
  expect((await order()).order_status).toBe(OrderStatus.toShip)

  await receive()
  expect(await fetchGifts(friend, 2)).toMatchObject([{ order_id, user: '沈知微', status: 1, deli: [] }])
  expect(await fetchGifts(sender, 1)).toMatchObject([{ ship_name: '陆听禾' }])

  passTime(5 * MINUTE)
  const [parcel] = (await fetchGifts(friend, 2))[0]!.deli
  const tracked = await friend.request('order.logisticbyapi', {
    code: parcel!.logi_code,
    no: parcel!.logi_no,
  })
  expect(eventsOf(tracked.data)).toHaveLength(1)
  expect(await order(), 'the giver does not see the address').toMatchObject({
    ship_address: '',
    ship_mobile: '',
  })

  passTime(10 * DAY)
  expect(await fetchGifts(friend, 2)).toMatchObject([{ status: 2 }])
})

test('an account with a gift on its way cannot be closed, and leaves no personal data in the gift', async () => {
  await receive()
  const leave = () => friend.request('user.cancellation', {})
  await expect(leave()).rejects.toThrow('在路上')
  passTime(20 * DAY)
  await leave()
  passTime(15 * DAY)
  expect(await fetchGifts(sender, 1)).toMatchObject([{ status: 2, ship_name: '已注销用户' }])
  expect(JSON.stringify(store.orders)).not.toContain('北山街')
})

test('the first user who enters an address gets the gift, and the address stays', async () => {
  await expect(receive(1), "another user's address").rejects.toThrow('请添加地址')
  await receive()
  const other = { ...store.addresses.find(({ id }) => id === FRIENDS_ADDRESS)!, id: 99, name: '别处' }
  store.addresses.push(other)
  await expect(receive(other.id), 'the first reply was lost').resolves.toBeTruthy()
  const { goes_to } = (await friend.request('gift.detail', { order_id })).data
  expect(goes_to, 'the first address stays').toMatchObject({ id: FRIENDS_ADDRESS, name: '陆听禾' })
  await expect(receive(1, sender)).rejects.toThrow('礼物已被领取')
  expect(await detail()).toMatchObject({ status: 1 })
  expect(await detail(), 'other users do not see the address').not.toHaveProperty('goes_to')
})

test('a gift that nobody receives in time is refunded', async () => {
  const { stock } = store.skus.get(SKU)!
  passTime(day(sender.now, 4) - sender.now - MINUTE)
  expect(await detail(), 'it can be received until the end of its last day').toMatchObject({ status: 0 })
  passTime(MINUTE)
  expect(await detail()).toMatchObject({ status: 2 })
  await expect(receive()).rejects.toThrow('商品已失效')
  expect(await fetchGifts(sender, 1)).toMatchObject([{ pay_status: 4, status: 3 }])
  expect(await order()).toMatchObject({ order_status: OrderStatus.refundedLate, aftersales_count: 1 })
  expect(store.skus.get(SKU)!.stock).toBe(stock + 1)
})

test("the replacement of a gift does not show the receiver's address to the giver", async () => {
  await receive()
  passTime(10 * DAY)
  const { merchant_id, products } = await order()
  const item = {
    id: products[0]!.id,
    product_status: 1,
    nums: 1,
    reason: '破损',
    refund: 0 as const,
    images: '',
  }
  await sender.request('order.addaftersalesv2', { type: 3, order_id, merchant_id, items: [item] })
  passTime(MINUTE)
  const reship_id = (await order()).aftersales_id!
  await sender.request('order.sendreship', { reship_id, logi_code: 'jd', logi_no: 'JD1' })
  passTime(MINUTE)
  await order()
  const sent = store.orders.at(-1)!
  expect(sent).toMatchObject({ exchangedFrom: order_id, gift: { receiverId: FRIEND } })
  const { orders } = (await sender.request('order.details', { order_id: sent.id })).data
  expect(orders[0]).toMatchObject({ ship_address: '', ship_mobile: '' })
})

test('the receiver gets a notice when the giver cancels the gift before shipping', async () => {
  await receive()
  const { merchant_id } = await order()
  const item = { id: 0, product_status: 1, nums: 1, reason: '不想要了', refund: 0 as const, images: '' }
  await sender.request('order.addaftersalesv2', { type: 4, order_id, merchant_id, items: [item] })
  passTime(MINUTE)
  const { data: gift } = await friend.request('gift.detail', { order_id })
  expect([gift.status, gift.goes_to]).toEqual([2, undefined])
  await expect(receive()).rejects.toThrow('商品已失效')
  const [notice] = (await friend.request('user.message', { page: 1, limit: 15 })).data
  expect(notice!.title).toBe('礼物取消提醒')
})

test('a gift cannot be received while the giver is cancelling it', async () => {
  const { merchant_id } = await order()
  const item = { id: 0, product_status: 1, nums: 1, reason: '不想要了', refund: 0 as const, images: '' }
  await sender.request('order.addaftersalesv2', { type: 4, order_id, merchant_id, items: [item] })
  await expect(receive()).rejects.toThrow('商品已失效')
})

test('goods that are collected with a code cannot be gifts, because the giver would see the code', async () => {
  const way = { ship_method: 3, store_id: 1, verify_mobile: '13800000001' }
  const asked = orderOf(170501, way, { order_type: OrderType.gift, uship_id: 0, init_ts: 2000 })
  expect(await sender.order(asked)).toBe('礼物仅支持物流配送')
})
