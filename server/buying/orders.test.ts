import { beforeEach, describe, expect, test } from 'vitest'
import { OrderStatus, OrderType } from '../../src/contract/codes'
import type { OrderRequest } from '../../src/contract/v2order'
import { todayOf } from '../../src/domain/hotel/stay'
import { eventsOf } from '../../src/domain/order/parcel'
import { orderDetails } from '../../src/domain/order/details'
import { hasRows } from '../../src/domain/order/rows'
import { orderEntries } from '../../src/domain/order/state'
import { stayRequest } from '../past/stays'
import { day } from '../time'
import { resetStore, store } from '../store'
import type { Buyer } from './buyer'
import { orderOf, paymentIdIn, Shopper } from './fixture'
import { planFromRequest } from './kinds'
import { completePayment } from './payments'
import { submitPurchase } from './purchase'
import { setStatus } from './setStatus'

beforeEach(resetStore)

const SKU = 100301
const MERCHANT = 101
const MINUTE = 60
const DAY = 86400
const stock = (skuId = SKU) => store.skus.get(skuId)!.stock

async function place(shopper: Shopper, request = orderOf(SKU)) {
  const order_id = await shopper.order(request)
  const details = async () => (await shopper.request('order.details', { order_id })).data
  const status = async () => (await details()).orders[0]!.order_status
  return { order_id, details, status, merchant_id: MERCHANT }
}

async function placeAndPay(shopper: Shopper, request = orderOf(SKU)) {
  const order = await place(shopper, request)
  completePayment((await shopper.pay(order.order_id)).id, shopper.now)
  return order
}

describe('an unpaid order reserves its goods, coupons and red packet', () => {
  const coupon = () => store.heldCoupons.find((one) => one.couponId === 31)!
  const request = () =>
    orderOf(100101, { nums: 2 }, { coupon_ids: String(coupon().id), is_use_red_pck: true })

  test.each<[string, (shopper: Shopper, order: string) => unknown]>([
    [
      'until it is cancelled',
      (shopper, order_ids) => shopper.request('order.cancel', { reason: '不想要了', order_ids }),
    ],
    ['until its payment time is over', (shopper) => (shopper.now += 30 * MINUTE)],
  ])('%s', async (_how, end) => {
    const shopper = new Shopper()
    const before = [stock(100101), store.users[0]!.redPacket]
    const { order_id, status } = await place(shopper, request())
    expect([stock(100101), store.users[0]!.redPacket]).toEqual([before[0]! - 2, 0])
    expect((await shopper.request('v2coupon.usercoupon', {})).data.map(({ id }) => id)).not.toContain(
      coupon().id,
    )

    await end(shopper, order_id)
    expect(await status()).toBe(OrderStatus.cancelled)
    expect([stock(100101), store.users[0]!.redPacket]).toEqual(before)
    expect((await shopper.request('v2coupon.usercoupon', {})).data.map(({ id }) => id)).toContain(coupon().id)
    await expect(shopper.pay(order_id)).rejects.toThrow('订单已关闭')
  })

  test('the last piece is sold only once', async () => {
    store.skus.get(SKU)!.stock = 1
    await place(new Shopper())
    expect(await new Shopper().order(orderOf(SKU, {}, { init_ts: 2000 }))).toContain('库存不足')
  })
})

/** Goods for teams of two. */
const GROUP_BUY = 1014

function teamOrder(other_group_id = 0, init_ts = 1000) {
  const params = JSON.stringify({ number: 2, other_group_id })
  return orderOf(GROUP_BUY * 100 + 1, {}, { order_type: OrderType.groupBuy, params, init_ts })
}

describe('the time for the payment ends with', () => {
  test.each<[string, (shopper: Shopper, end: number) => Promise<string>]>([
    [
      'a presale',
      (shopper, end) => {
        store.goods.get(1012)!.presale!.until = end
        return shopper.order(orderOf(101201))
      },
    ],
    [
      'a group buy',
      (shopper, end) => {
        store.goods.get(GROUP_BUY)!.groupBuy!.until = end
        return shopper.order(teamOrder())
      },
    ],
    [
      'a team',
      (shopper, end) => {
        const [team] = store.goods.get(GROUP_BUY)!.groupBuy!.teams
        team!.until = end
        return shopper.order(teamOrder(team!.id))
      },
    ],
    [
      'the day of arrival in a hotel',
      async (shopper, end) => {
        const [start, next] = [end - DAY, end].map((at) => todayOf(new Date(at * 1000)))
        const request = stayRequest({ rate_code: 'RAIN-2', start: start!, end: next! })
        return (await shopper.request('hotelorder.create', request)).data.order_id
      },
    ],
  ])('%s', async (_offer, order) => {
    const shopper = new Shopper()
    const end = day(shopper.now, 1)
    shopper.now = end - 10 * MINUTE
    const order_id = await order(shopper, end)
    const { orders } = (await shopper.request('order.details', { order_id })).data
    expect(orders[0]!.remaining_time).toBe(10 * MINUTE)
  })
})

test.each<[string, (init_ts: number) => OrderRequest]>([
  ['a flash sale', (init_ts) => orderOf(140201, {}, { order_type: OrderType.flashSale, init_ts })],
  ['a presale', (init_ts) => orderOf(101201, {}, { init_ts })],
  ['a group buy', (init_ts) => teamOrder(0, init_ts)],
  ['points', (init_ts) => orderOf(110201, {}, { is_use_point: 1, award_id: 104, init_ts })],
])('the limit per user of %s names the order that the user already has', async (_offer, request) => {
  const shopper = new Shopper()
  const placed_order_id = await shopper.order(request(1))
  const { data } = await shopper.request('v2order.create', request(2))
  expect(data).toMatchObject({
    status: 0,
    msg: expect.stringContaining('每人限购1件，您已下单1件'),
    placed_order_id,
  })
})

describe('unpaid orders of a user', () => {
  const unpaidOrders = () =>
    store.orders.filter(({ userId, parts }) => userId === 1 && parts[0]!.status === OrderStatus.unpaid)

  test('the number of orders and of their pieces is limited', async () => {
    const shopper = new Shopper()
    store.orders = []
    store.skus.get(SKU)!.stock = 1000
    for (let at = 1; at <= 9; at++) await shopper.order(orderOf(SKU, {}, { init_ts: at }))
    expect(await shopper.order(orderOf(SKU, { nums: 192 }, { init_ts: 10 }))).toContain('待付款的商品最多')
    await shopper.order(orderOf(SKU, {}, { init_ts: 10 }))
    expect(await shopper.order(orderOf(SKU, {}, { init_ts: 11 }))).toContain('待付款')
    expect([unpaidOrders().length, stock()]).toEqual([10, 990])
  })

  test('only the latest 50 cancelled orders stay when there are 100', async () => {
    const shopper = new Shopper()
    store.orders = []
    for (let nums = 1; nums <= 101; nums++) await shopper.order(orderOf(SKU, { nums }))
    expect([unpaidOrders().length, store.orders.length]).toEqual([1, 51])
  })
})

describe('a purchase places only one order', () => {
  const count = () => store.orders.filter(({ parts }) => parts[0]!.status !== OrderStatus.cancelled).length

  test('a repeated request returns the existing order', async () => {
    const shopper = new Shopper()
    store.skus.get(SKU)!.stock = 1
    const orders = await Promise.all([1, 2, 3].map(() => shopper.order(orderOf(SKU))))
    expect(new Set(orders).size).toBe(1)
    expect(count()).toBe(1)
  })

  test('a changed request replaces the order whose reply was lost', async () => {
    const shopper = new Shopper()
    store.skus.get(SKU)!.stock = 2
    const first = await shopper.order(orderOf(SKU))
    const second = await shopper.order(orderOf(SKU, { nums: 2 }))
    expect(second).not.toBe(first)
    expect([count(), stock()]).toEqual([1, 0])
  })

  test('the new order gets the coupon, the red packet and the last pieces of the one that it replaces', async () => {
    const shopper = new Shopper()
    const coupon = store.heldCoupons.find((one) => one.couponId === 31)!
    const request = (uship_id: number) =>
      orderOf(100101, { nums: 2 }, { coupon_ids: String(coupon.id), is_use_red_pck: true, uship_id })
    store.skus.get(100101)!.stock = 2
    const first = await shopper.pay(await shopper.order(request(1)))
    const second = await shopper.pay(await shopper.order(request(2)))
    expect(second.total_amount).toBe(first.total_amount)
    expect([count(), stock(100101), store.users[0]!.redPacket]).toEqual([1, 0, 0])
  })

  test('opening the checkout again cancels the order whose reply was lost', async () => {
    const shopper = new Shopper()
    store.skus.get(SKU)!.stock = 1
    await shopper.order(orderOf(SKU))
    await shopper.request('v2order.pre', orderOf(SKU))
    expect([count(), stock()]).toEqual([0, 1])
  })

  test('a later purchase of the same goods places another order', async () => {
    const shopper = new Shopper()
    await placeAndPay(shopper)
    await placeAndPay(shopper, orderOf(SKU, {}, { init_ts: 2000 }))
    expect(count()).toBe(2)
  })
})

describe('goods from the cart', () => {
  const OTHER = 130101
  const cart = () => store.cartLines.map(({ skuId }) => skuId)

  /** Adds two lines to the cart and orders one of them, as if the reply with the order number was lost. */
  async function placeWithoutReply() {
    const shopper = new Shopper()
    store.cartLines = []
    await shopper.request('cart.add', { product_id: SKU, nums: 1 })
    const { id: cart_id } = store.cartLines.at(-1)!
    await shopper.request('cart.add', { product_id: OTHER, nums: 1 })
    const request = orderOf(SKU, { cart_id })
    const order_id = await shopper.order(request)
    const status = async () =>
      (await shopper.request('order.details', { order_id })).data.orders[0]!.order_status
    return { shopper, request, order_id, status }
  }

  test('are ordered once: a second window gets the number of the existing order', async () => {
    const { shopper, request, order_id } = await placeWithoutReply()
    const again = { ...request, init_ts: 2000 }
    const { data } = await shopper.request('v2order.create', again)
    expect(data).toEqual({ status: 0, msg: expect.stringContaining('已经下单'), placed_order_id: order_id })
    await expect(shopper.request('v2order.pre', again)).rejects.toMatchObject({
      beside: { placed_order_id: order_id },
    })
    store.users.push({ ...store.users[0]!, id: 2 })
    await expect(new Shopper(2).request('v2order.pre', again)).rejects.toThrow('不在购物车')
  })

  test('stay ordered when the user opens the checkout with other goods', async () => {
    const { shopper, status } = await placeWithoutReply()
    await shopper.request('v2order.pre', orderOf(OTHER))
    expect([await status(), cart()]).toEqual([OrderStatus.unpaid, [OTHER]])
  })

  test('return to the cart when the checkout is opened again after a lost reply', async () => {
    const { shopper, request, status } = await placeWithoutReply()
    await shopper.request('v2order.pre', request)
    expect([await status(), cart()]).toEqual([OrderStatus.cancelled, [OTHER, SKU]])
    expect(await shopper.order(request)).toMatch(/^\d+$/)
    expect(cart()).toEqual([OTHER])
  })

  test('are released with coupon and red packet when the user adds them to the cart again', async () => {
    const shopper = new Shopper()
    const coupon = store.heldCoupons.find((one) => one.couponId === 31)!
    const chosen = async (fields = {}) => {
      await shopper.request('cart.add', { product_id: 100101, nums: 1 })
      const { id: cart_id } = store.cartLines.find(({ skuId }) => skuId === 100101)!
      return orderOf(100101, { cart_id }, fields)
    }
    store.cartLines = []
    const before = store.users[0]!.redPacket
    const lost = await shopper.order(await chosen({ coupon_ids: String(coupon.id), is_use_red_pck: true }))
    expect([coupon.orderId, store.users[0]!.redPacket]).toEqual([lost, 0])
    await shopper.request('v2order.pre', await chosen())
    expect([coupon.orderId, store.users[0]!.redPacket]).toEqual([undefined, before])
    expect(store.cartLines.map(({ nums }) => nums)).toEqual([1])
  })

  test('return to the cart, but are not selected, when they are bought directly instead', async () => {
    const { shopper, status } = await placeWithoutReply()
    store.cartLines = []
    await shopper.request('v2order.pre', orderOf(SKU))
    expect(await status()).toBe(OrderStatus.cancelled)
    expect(store.cartLines.map(({ skuId, isSelected }) => [skuId, isSelected])).toEqual([[SKU, false]])
  })

  test('leave the pieces in the cart that another phone has added', async () => {
    const { shopper, request, order_id } = await placeWithoutReply()
    const pieces = () => store.cartLines.find(({ skuId }) => skuId === SKU)?.nums
    await shopper.request('order.cancel', { order_ids: order_id, reason: '其他' })
    const { id: cart_id } = store.cartLines.find(({ skuId }) => skuId === SKU)!
    await shopper.request('cart.setnums', { id: cart_id, nums: 3 })
    const one = await shopper.order({ ...request, init_ts: 2000 })
    expect(pieces()).toBe(2)
    const all = await shopper.order(orderOf(SKU, { cart_id, nums: 3 }, { init_ts: 2000 }))
    expect(pieces(), 'the changed order takes the place of the first').toBeUndefined()
    await shopper.request('order.cancel', { order_ids: all, reason: '其他' })
    expect([pieces(), one]).toEqual([3, expect.stringMatching(/^\d+$/)])
  })

  test('return to the cart, but are not selected, when the order is cancelled', async () => {
    const { shopper, order_id } = await placeWithoutReply()
    for (let times = 0; times < 2; times++)
      await shopper.request('order.cancel', { order_ids: order_id, reason: '忘记使用优惠券' })
    expect(store.cartLines.map(({ skuId, isSelected }) => [skuId, isSelected])).toEqual([
      [OTHER, true],
      [SKU, false],
    ])
  })
})

test('a search finds orders whose goods have all its words, also in capital letters', async () => {
  const shopper = new Shopper()
  store.orders = []
  await place(shopper)
  const search = async (goods_name: string) =>
    (await shopper.request('order.getorderlist', { status: null, goods_name, page: 1, limit: 20 })).data.count
  store.orders[0]!.parts[0]!.lines[0]!.name = '月白三才盖碗 景德镇 150ml'
  expect([await search('盖碗 月白 150ML'), await search('盖碗 天青'), await search('')]).toEqual([1, 0, 1])
})

test('cancelling an order restores the cart line with the ordered delivery method', async () => {
  const shopper = new Shopper()
  store.cartLines = []
  const lines = () => store.cartLines.map(({ shipMethod, nums }) => [shipMethod, nums])
  await shopper.request('cart.add', { product_id: 170501, nums: 2, ship_method: 1 })
  const { id: cart_id } = store.cartLines[0]!
  await shopper.request('cart.add', { product_id: 170501, nums: 1, ship_method: 3 })
  const order_ids = await shopper.order(orderOf(170501, { cart_id, nums: 2 }))
  await shopper.request('order.cancel', { order_ids, reason: '其他' })
  expect(lines()).toEqual([
    [3, 1],
    [1, 2],
  ])
})

describe('an unpaid order is not replaced', () => {
  test('if the changed order is refused', async () => {
    const shopper = new Shopper()
    store.skus.get(SKU)!.stock = 2
    const { status } = await place(shopper)
    expect(await shopper.order(orderOf(SKU, { nums: 3 }))).toContain('库存不足')
    expect(await status()).toBe(OrderStatus.unpaid)
  })

  test('if its deposit was paid', async () => {
    const shopper = new Shopper()
    const { order_id, status } = await place(shopper, orderOf(101201))
    completePayment((await shopper.pay(order_id)).id, shopper.now)
    await expect(shopper.request('v2order.pre', orderOf(101201, { nums: 2 }))).rejects.toThrow('限购')
    await shopper.order(orderOf(101201, {}, { uship_id: 2 }))
    expect(await status()).toBe(OrderStatus.unpaid)
  })
})

test('an order does not change with its goods and address', async () => {
  const shopper = new Shopper()
  const { details } = await place(shopper)
  const told = async () => {
    const { products, ship_address } = (await details()).orders[0]!
    return [products[0]!.name, products[0]!.addon, ship_address]
  }
  const before = await told()
  store.goods.get(1003)!.name = '新名字'
  store.skus.get(SKU)!.specs = ['新款']
  Object.assign(store.addresses[0]!, { address: '搬家了' })
  expect(await told()).toEqual(before)
})

test.each<[string, Parameters<typeof orderOf>[2], number]>([
  ['a film', { source_type: 1, source_type_id: '7' }, 10],
  ['a live room', { source_type: 2 }, 9],
  ['a shop window', { source_type: 3 }, 11],
  ['an image post', { source_type: 5 }, 13],
  ['an ordinary page', {}, 1],
])('sets the order type for goods from %s', async (_where, fields, type) => {
  const { details } = await place(new Shopper(), orderOf(SKU, {}, fields))
  expect((await details()).orders[0]!.order_type).toBe(type)
})

test('an order cannot be paid twice', async () => {
  const shopper = new Shopper()
  const { order_id, status } = await place(shopper)
  const [one, again] = [await shopper.pay(order_id), await shopper.pay(order_id)]
  expect(again.id).toBe(one.id)
  const { data } = await shopper.request('user.pay', {
    ids: order_id,
    payment_code: 'wechatpay',
    payment_type: 1,
  })
  const other = paymentIdIn(data)

  expect([completePayment(one.id, shopper.now), completePayment(one.id, shopper.now)]).toEqual([true, true])
  expect(completePayment(other, shopper.now)).toBe(false)
  expect(await status()).toBe(OrderStatus.toShip)
  await expect(shopper.pay(order_id)).rejects.toThrow('订单已支付')
})

test('a paid order is shipped, received and evaluated, and its receipt time is extended once', async () => {
  const shopper = new Shopper()
  const { details, status, ...order } = await placeAndPay(shopper)
  shopper.now += 5 * MINUTE
  const { delivery, remaining_time } = (await details()).orders[0]!
  expect(remaining_time).toBe(10 * DAY)
  const { logi_code: code, logi_no: no } = delivery![0]!
  shopper.now += 2 * DAY
  const tracked = await shopper.request('order.logisticbyapi', { code, no })
  expect(eventsOf(tracked.data)[0]!.context).toContain('签收')

  await shopper.request('order.extendreceive', order)
  await expect(shopper.request('order.extendreceive', order)).rejects.toThrow('只可延长一次')
  expect((await details()).orders[0]!.remaining_time).toBe(15 * DAY)

  // Repeated request: the first reply was lost.
  for (let times = 0; times < 2; times++) await shopper.request('order.confirm', order)
  expect(await status()).toBe(OrderStatus.received)
  const comments = [{ goods_id: 1003, describe: 5, content: '釉色很静', images: '', addon: '' }]
  await shopper.request('user.orderevaluate', { ...order, comments })
  expect(await status()).toBe(OrderStatus.evaluated)
  expect(store.comments[0]).toMatchObject({ goodsId: 1003, content: '釉色很静' })
})

test('receipt is confirmed automatically after ten days', async () => {
  const shopper = new Shopper()
  const { status } = await placeAndPay(shopper)
  shopper.now += 5 * MINUTE + 10 * DAY
  expect(await status()).toBe(OrderStatus.received)
})

test('the parts of several shops are paid together and then handled separately', async () => {
  const shopper = new Shopper()
  const request = orderOf(SKU)
  request.goodsinfo[1] = orderOf(130101).goodsinfo[0]!
  const { order_id, details } = await place(shopper, request)
  const list = async () =>
    (await shopper.request('order.getorderlist', { status: null, page: 1, limit: 20 })).data
  expect((await list()).list).toEqual([
    [expect.objectContaining({ merchant_id: 101 }), expect.objectContaining({ merchant_id: 103 })],
  ])
  expect((await details()).orders).toHaveLength(2)

  completePayment((await shopper.pay(order_id)).id, shopper.now)
  const { list: entries, count } = await list()
  expect(count).toBe(2)
  const [one] = orderEntries(entries).flat()
  setStatus(one!.order_id, OrderStatus.received, shopper.now)
  await shopper.request('order.del', { order_ids: one!.order_id })
  expect(orderEntries((await list()).list)).toHaveLength(1)
})

test('an order with unused gift cards cannot be deleted', async () => {
  const shopper = new Shopper()
  const { order_id } = await place(shopper, orderOf(180401, { ship_method: 2 }))
  completePayment((await shopper.pay(order_id)).id, shopper.now)
  await expect(shopper.request('order.del', { order_ids: order_id })).rejects.toThrow('未使用')
  for (const card of store.orders.at(-1)!.parts[0]!.goods!.cards) card.isUsed = true
  await shopper.request('order.del', { order_ids: order_id })
})

test('a presale needs a deposit first, and the balance later', async () => {
  const shopper = new Shopper()
  const { order_id, details, status } = await place(shopper, orderOf(101201))
  const deposit = await shopper.pay(order_id)
  expect(deposit.total_amount).toBe('100.00')
  completePayment(deposit.id, shopper.now)
  await expect(shopper.pay(order_id)).rejects.toThrow('未到尾款支付时间')
  await expect(shopper.request('order.cancel', { order_ids: order_id, reason: '' })).rejects.toThrow(
    '定金已支付',
  )

  shopper.now = (await details()).presale!.pay_start_at!
  const balance = await shopper.pay(order_id)
  expect(balance.total_amount).toBe('530.00')
  completePayment(balance.id, shopper.now)
  expect(await status()).toBe(OrderStatus.toShip)
})

test('a presale that was paid at once shows its amounts', async () => {
  const { details } = await placeAndPay(new Shopper(), orderOf(160201))
  expect(hasRows(orderDetails(await details()))).toBe(true)
})

test('an order that costs nothing counts as paid at once', async () => {
  const { now } = new Shopper()
  const free = (request: OrderRequest, buyer: Buyer) => ({ ...planFromRequest(request, buyer), dues: [] })
  const order = submitPurchase(orderOf(SKU), store.users[0]!, now, free)
  expect(order).toMatchObject({ paidAt: now, parts: [{ status: OrderStatus.toShip }] })
})

test('a payment for a cancelled order is refunded, with one notice to the user', async () => {
  const shopper = new Shopper()
  const { order_id } = await place(shopper)
  const { id } = await shopper.pay(order_id)
  await shopper.request('order.cancel', { order_ids: order_id, reason: '其他' })
  for (let times = 0; times < 2; times++) expect(completePayment(id, shopper.now)).toBe(false)
  const told = (await shopper.request('user.message', { page: 1, limit: 15 })).data
  expect(told.filter(({ content }) => content.includes('已关闭，您刚付的 168 元已原路退回'))).toHaveLength(1)
})

test("a user cannot see or pay another user's order", async () => {
  const { order_id } = await place(new Shopper())
  store.users.push({ ...store.users[0]!, id: 2 })
  await expect(new Shopper(2).request('order.details', { order_id })).rejects.toThrow('订单不存在')
  await expect(new Shopper(2).pay(order_id)).rejects.toThrow('订单不存在')
  await expect(new Shopper(null).request('order.details', { order_id })).rejects.toThrow('登录已过期')
})

test('a large order comes in several parcels, which are tracked separately', async () => {
  const shopper = new Shopper()
  const skus = [220201, 220401, 220601, 100201, 220901]
  const products = skus.map((product_id) => ({ product_id, nums: 1, ship_method: 1 }))
  const request = orderOf(skus[0]!)
  Object.assign(request.goodsinfo[0]!, { products: { ...products } })
  const order_id = await shopper.order(request)
  completePayment((await shopper.pay(order_id)).id, shopper.now)
  shopper.now += 60 * MINUTE
  const { delivery } = (await shopper.request('order.details', { order_id, merchant_id: 101 })).data
    .orders[0]!
  expect(delivery!.map(({ items }) => items.length)).toEqual([4, 1])
  const ways = delivery!.map(({ logi_code: code, logi_no: no }) =>
    shopper.request('order.logisticbyapi', { code, no }),
  )
  expect((await Promise.all(ways)).map(({ data }) => eventsOf(data).length)).toEqual([1, 0])
})
