import { beforeEach, expect, test } from 'vitest'
import { OrderStatus } from '../../src/contract/codes'
import { cartShops, selectedLines } from '../../src/domain/cart/cart'
import { stackCoupons } from '../../src/domain/coupon/stacking'
import { currentOffer } from '../../src/domain/goods/currentOffer'
import { buyNow } from '../../src/domain/goods/purchase'
import { withoutOffers, readGoods } from '../../src/domain/goods/record'
import { toCents } from '../../src/domain/money'
import { checkoutTotals, initialDelivery, shopsOf, type Checkout } from '../../src/domain/order/checkout'
import { readRows } from '../../src/domain/order/orderList'
import { readPurchase } from '../../src/domain/order/purchaseKinds'
import { readPreOrder } from '../../src/domain/order/limits'
import { orderRequest, preOrderRequest, type OrderNotes } from '../../src/domain/order/request'
import { exchangeRow, readOffer } from '../../src/domain/points/exchange'
import { resetStore, store } from '../store'
import { orderOf, Shopper } from './fixture'
import { setStatus } from './setStatus'

beforeEach(resetStore)

const random = (below: number) => Math.floor(Math.random() * below)

/** Goes through a checkout as the app does, from the chosen goods to the final request, but without its pages. */
async function checkOut(
  shopper: Shopper,
  query: Record<string, string>,
  orderList: Parameters<typeof readRows>[0],
) {
  const rows = readRows(orderList)
  const { data: addresses } = await shopper.request('user.getusership', {})
  const { id: address, area_id } = addresses[0]!
  const notes: OrderNotes = { address, memos: {}, invoices: {}, blessing: '', startedAt: random(1e9) }
  const { data: user } = await shopper.request('user.info', {})
  const checkout: Checkout = {
    purchase: readPurchase(query),
    rows,
    delivery: initialDelivery(rows),
    quotes: {},
    limits: null,
    coupons: { shops: [], platform: { amount: 0, coupons: [] } },
    redPacket: { balance: toCents(user.red_packet_amt), isOn: true },
  }
  const { data: preOrder } = await shopper.request('v2order.pre', preOrderRequest(checkout, notes))
  checkout.limits = readPreOrder(preOrder)
  for (const { products } of shopsOf(rows)) {
    const { merchant_id } = products
    checkout.quotes[merchant_id] = (
      await shopper.request('goods.getcostfreight', { area_id, merchant_id })
    ).data
  }
  for (const row of rows) row.verify_mobile = '13800000001'
  const { data: coupons } = await shopper.request('v2coupon.usercoupon', { is_group_by: 1 })
  checkout.coupons = stackCoupons(shopsOf(rows), coupons)
  return { totals: checkoutTotals(checkout), request: orderRequest(checkout, notes) }
}

/** Timeout for tests that place many orders, also on a busy machine. */
const LONG_TIMEOUT = 180_000

test(
  'the server charges exactly what the app shows for a cart',
  async () => {
    const goods = [...store.goods.values()].filter(
      (one) =>
        one.onSale &&
        one.shipMethod === 1 &&
        !one.presale &&
        !one.seckillId &&
        (one.groupBuy?.alsoAlone ?? true),
    )
    const shopper = new Shopper()
    for (const coupon of store.coupons.values())
      if (coupon.isListed) await shopper.request('v2coupon.getcoupon', { coupon_id: coupon.id })
    const used = new Set<string>()

    for (let round = 0; round < 60; round++) {
      store.cartLines = []
      store.orders = []
      store.users[0]!.redPacket = random(3) * random(5000)
      for (const held of store.heldCoupons) delete held.orderId
      for (let line = 0; line < 1 + random(5); line++) {
        const { skus } = goods[random(goods.length)]!
        const { id, stock } = skus[random(skus.length)]!
        if (stock > 15) await shopper.request('cart.add', { product_id: id, nums: 1 + random(3) })
      }
      if (!store.cartLines.length) continue
      for (const { id: markup_id, offers } of store.markups.values()) {
        const addOn = {
          product_id: offers[random(offers.length)]!.skuId,
          nums: 1,
          is_markup_sku: 1,
          markup_id,
        }
        // Refused if the cart does not meet the condition.
        await shopper.request('cart.add', addOn).catch(() => undefined)
      }

      const { data: cart } = await shopper.request('cart.getlistselectall', { is_select: 'db' })
      const selected = selectedLines(cartShops(cart))
      const { totals, request } = await checkOut(shopper, { type: 'gouwuche' }, selected)
      const order = await shopper.order(request)
      expect(order).toMatch(/^\d+$/)
      const payment = await shopper.pay(order)
      expect(toCents(payment.total_amount)).toBe(totals.payable)

      const { orders } = (await shopper.request('order.details', { order_id: order })).data
      const totalOf = (
        field: 'order_amount' | 'coupon_pmt' | 'platform_coupon_pmt' | 'red_packet_pmt' | 'cost_freight',
      ) => orders.reduce((total, one) => total + toCents(one[field]), 0)
      expect(totalOf('order_amount')).toBe(totals.payable)
      expect(totalOf('coupon_pmt')).toBe(totals.shopDiscount)
      expect(totalOf('platform_coupon_pmt')).toBe(totals.platformDiscount)
      expect(totalOf('red_packet_pmt')).toBe(totals.deduction)
      expect(totalOf('cost_freight')).toBe(totals.freight)
      for (const [name, amount] of Object.entries(totals)) if (amount) used.add(name)
    }
    expect([...used]).toEqual(
      expect.arrayContaining(['shopDiscount', 'platformDiscount', 'deduction', 'freight']),
    )
  },
  LONG_TIMEOUT,
)

test('the server charges what the app shows for goods that cost points and money', async () => {
  const shopper = new Shopper()
  const [user] = store.users
  for (const { id, skuId, point, stock } of store.pointOffers.values()) {
    if (!skuId || !stock) continue
    store.orders = []
    user!.points = point
    const { data: goods } = await shopper.request('v2point.detail', { id: String(id) })
    const { totals, request } = await checkOut(shopper, { from: 'integral' }, [exchangeRow(readOffer(goods))])
    const order = await shopper.order(request)
    expect(toCents((await shopper.pay(order)).total_amount), goods.goods_name).toBe(totals.payable)
    expect(user!.points).toBe(0)
  }
})

test(
  'the server charges what the app shows for each item that is bought directly',
  async () => {
    const shopper = new Shopper()
    const kinds = new Set<string>()
    for (const { id } of store.goods.values()) {
      store.orders = []
      const goods = readGoods((await shopper.request('goods.getdetial', { id })).data)
      const offer = currentOffer(goods, shopper.now * 1000, 'choose')
      const bought = buyNow(goods, offer, 1)
      const isForTeams = goods.group_buy?.is_original === 0
      if ('problem' in bought || !offer.order || isForTeams) continue
      const query = Object.fromEntries(
        Object.entries(bought.query).map(([key, value]) => [key, String(value)]),
      )
      const { totals, request } = await checkOut(shopper, query, bought.orderList)
      const { total_amount } = await shopper.pay(await shopper.order(request))
      expect([id, toCents(total_amount)]).toEqual([id, totals.payable])
      kinds.add(offer.kind)
    }
    expect([...kinds].sort()).toEqual(['normal', 'presale', 'seckill'])
  },
  LONG_TIMEOUT,
)

const ANCHOR = 18
const ROOM = 886
const FILM = 310

/** Prices of an item in places where a person sells it. */
async function displayedPrices(goodsId: number) {
  const shopper = new Shopper()
  const anchor = new Shopper(ANCHOR)
  store.windowGoods.unshift({ userId: ANCHOR, goodsId, isShown: true })
  store.liveRooms.get(ROOM)!.goods = [{ id: 1, goodsId, isShelved: true, isExplained: false }]
  Object.assign(store.contents.get(FILM)!, { goods: [{ id: goodsId, type: 1 }] })
  const page = { page: 1, limit: 15 }
  const { data: film } = await shopper.request('video.detail', { target_id: FILM, type: 1 })
  const places = [
    (await shopper.request('shopwindow.index', { ...page, user_id: ANCHOR })).data[0],
    (await shopper.request('live.goods', { live_id: ROOM })).data[0],
    film!.goods[0],
    (await anchor.request('userlive.goods', { ...page, is_shopwindow: 1 })).data[0],
  ]
  return places.map((place) => toCents(place!.price))
}

test('goods in films, live rooms and shop windows have their normal price, whatever offers they have', async () => {
  const shopper = new Shopper()
  const all = [...store.goods.values()].filter((one) => one.onSale && !one.presale)
  const specials = [
    all.find((one) => one.seckillId),
    all.find((one) => one.groupBuy?.alsoAlone),
    all.find((one) => one.activity),
  ]
  for (const one of specials) {
    const goods = readGoods(withoutOffers((await shopper.request('goods.getdetial', { id: one!.id })).data))
    const offer = currentOffer(goods, shopper.now * 1000, 'buy')
    const bought = buyNow(goods, offer, 1, { target_type: 'video', target_id: 1 })
    if ('problem' in bought) throw new Error(bought.problem)
    const { totals, request } = await checkOut(shopper, { target_type: 'video' }, bought.orderList)
    const { total_amount } = await shopper.pay(await shopper.order(request))
    expect([offer.kind, toCents(total_amount)]).toEqual(['normal', totals.payable])
    expect(await displayedPrices(one!.id)).toEqual(Array(4).fill(offer.normal))
  }
})

const held = (couponId: number) =>
  String(store.heldCoupons.find((one) => one.userId === 1 && one.couponId === couponId)!.id)

const lineOf = (skuId: number) => {
  const line = { id: 1, userId: 1, skuId, nums: 1, isSelected: true, at: 0, storeId: 0, addOnOf: 0 }
  store.cartLines = [{ ...line, shipMethod: 1 }]
  return line.id
}

test.each<[string, () => ReturnType<typeof orderOf>, string]>([
  ['an order without an address', () => orderOf(100301, {}, { uship_id: 0 }), '请添加地址'],
  ["another user's address", () => orderOf(100301, {}, { uship_id: 99 }), '请添加地址'],
  ['goods that are not on sale', () => orderOf(141001), '已下架'],
  ['more pieces than the stock has', () => orderOf(100301, { nums: 9999 }), '库存不足'],
  ['half a piece', () => orderOf(100301, { nums: 0.5 }), '请填写正确的购买数量'],
  ['a negative number of pieces', () => orderOf(100301, { nums: -1 }), '请填写正确的购买数量'],
  [
    'more pieces of a flash sale than one user may buy',
    () => orderOf(140201, { nums: 2 }, { order_type: 3 }),
    '每人限购1件',
  ],
  [
    'a flash sale price for goods without a flash sale',
    () => orderOf(100301, {}, { order_type: 3 }),
    '抢购已结束',
  ],
  [
    'a flash sale price before the sale has started',
    () => orderOf(210101, {}, { order_type: 3 }),
    '日 00:00开始',
  ],
  ['a coupon below its threshold', () => orderOf(130101, {}, { coupon_ids: held(38) }), '优惠券不可用'],
  ['a coupon of another shop', () => orderOf(100101, {}, { coupon_ids: held(38) }), '优惠券不可用'],
  [
    'two coupons that exclude each other',
    () => orderOf(100101, {}, { coupon_ids: `${held(31)},${held(32)}` }),
    '优惠券不可用',
  ],
  [
    'a coupon on a flash sale',
    () => orderOf(140201, {}, { order_type: 3, platform_coupon_ids: held(11) }),
    '优惠券不可用',
  ],
  [
    'an add-on without the goods that it requires',
    () => orderOf(130401, { is_markup_sku: 1, markup_id: 1 }),
    '换购条件未满足',
  ],
  [
    'a store that does not have the goods',
    () => orderOf(180101, { store_id: 1, verify_mobile: '13800000001' }),
    '请选择门店地址',
  ],
  [
    'a team price for goods without group buys',
    () => orderOf(100301, {}, { order_type: 6 }),
    '拼团活动已结束',
  ],
  [
    'points for goods that do not accept them',
    () => orderOf(100301, {}, { is_use_point: 1, award_id: 101 }),
    '不能用积分兑换',
  ],
  [
    'a shop that occurs twice, because its coupon would count twice',
    () => {
      const request = orderOf(100101, {}, { coupon_ids: held(31) })
      const [shop] = Object.values(request.goodsinfo)
      return { ...request, goodsinfo: { 0: shop!, 1: { ...shop!, products: {} }, 2: shop! } }
    },
    '商品信息有变化',
  ],
  [
    'a cart line that occurs twice, because a cancellation would restore it twice',
    () => {
      const request = orderOf(100101, { cart_id: lineOf(100101) })
      const [shop] = Object.values(request.goodsinfo)
      const [product] = Object.values(shop!.products)
      return { ...request, goodsinfo: { 0: { ...shop!, products: { 0: product!, 1: product! } } } }
    },
    '商品信息有变化',
  ],
  ['goods for a store without a mobile number', () => orderOf(180101, { store_id: 3 }), '请正确填写手机号'],
])('refuses %s', async (_what, request, message) => {
  expect(await new Shopper().order(request())).toContain(message)
})

test('pastry is not shipped to remote areas', async () => {
  const shopper = new Shopper()
  const address = {
    id: 0,
    area_id: 540102,
    user_name: '扎西',
    detail_info: '八廓街 1 号',
    tel_number: '13800000009',
    is_def: 2,
  }
  const { data: uship_id } = await shopper.request('user.saveusership', address)
  const request = orderOf(110501, {}, { uship_id })
  expect((await shopper.request('v2order.pre', request)).data.jd_api_check).toEqual({ 108: [110501] })
  expect(await shopper.order(request)).toContain('无法配送')

  // An add-on that depends on the pastry cannot be ordered there either.
  const { goodsinfo } = orderOf(130401, { is_markup_sku: 1, markup_id: 1 })
  const both = orderOf(231101, { nums: 9 }, { uship_id })
  Object.assign(both.goodsinfo, { 1: Object.values(goodsinfo)[0] })
  const { jd_api_check } = (await shopper.request('v2order.pre', both)).data
  expect(Object.values(jd_api_check!).flat()).toEqual([130401, 231101])
})

test('the limit of a flash sale starts again with the next sale', async () => {
  const shopper = new Shopper()
  const buy = (init_ts: number) => shopper.order(orderOf(140201, {}, { order_type: 3, init_ts }))
  const order_id = await buy(1)
  setStatus(order_id, OrderStatus.toShip, shopper.now)
  expect(await buy(2)).toContain('每人限购1件')
  // The same flash sale runs again after three days.
  shopper.now += 3 * 24 * 3600
  expect(await buy(3)).toMatch(/^\d+$/)
})

test('goods that a buyer collects in two stores of one shop get a code for each store', async () => {
  const collected = { ship_method: 3, verify_mobile: '13800000001' }
  const request = orderOf(180101, { ...collected, store_id: 4 })
  const other = orderOf(180201, { ...collected, store_id: 3 }).goodsinfo[0]!.products[0]!
  Object.assign(request.goodsinfo[0]!.products, { 1: other })
  const order_id = await new Shopper().order(request)
  const { parts } = store.orders.find(({ id }) => id === order_id)!
  expect(parts.map(({ lines, goods }) => [goods!.store!.id, lines.map(({ skuId }) => skuId)])).toEqual([
    [3, [180201]],
    [4, [180101]],
  ])
})

test.each([
  { lines: 150, nums: 1 },
  { lines: 1, nums: 201 },
])('the checkout refuses $lines lines with $nums pieces when it opens', async ({ lines, nums }) => {
  const request = orderOf(100301, { nums })
  const [shop] = Object.values(request.goodsinfo)
  const one = Object.values(shop!.products)[0]!
  shop!.products = Object.fromEntries(Array.from({ length: lines }, (_, index) => [index, one]))
  store.skus.get(100301)!.stock = 10_000
  await expect(new Shopper().request('v2order.pre', request)).rejects.toThrow('请分开下单')
})
