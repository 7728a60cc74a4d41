import { beforeEach, expect, test } from 'vitest'
import { OrderStatus } from '../../src/contract/codes'
import type { FoodOrderRequest } from '../../src/contract/foodsorder'
import { mealCoupons, type MealShop } from '../../src/domain/coupon/meal'
import { allowsRedPacket, mealAmounts, packingFee } from '../../src/domain/food/amounts'
import { dishChoice } from '../../src/domain/food/choice'
import { deliveryFee, riderMode } from '../../src/domain/food/delivery'
import { cartIds, cartLine, goodsAmount, hasDish, mealsOf, orderedMeal } from '../../src/domain/food/order'
import { isAvailableAs, type DiningOption } from '../../src/domain/food/diningOptions'
import { sum, toCents } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import { planRoute } from '../directions'
import { orderOf, Shopper } from '../buying/fixture'
import { completePayment } from '../buying/payments'
import { resetStore, store } from '../store'
import { foodStore, restaurantOf } from './wire'

beforeEach(resetStore)

const NEAR = 9001
const FAR = 9002

/** Adds a dish to its cart as the app does, with the preset options. */
async function add(shopper: Shopper, id: number, way: DiningOption, pieces = 0, tap_id = '') {
  const { data: dish } = await shopper.request('v2foods.getdetial', { id })
  const choice = dishChoice()
  choice.setDish(dish)
  for (let n = 0; n < pieces; n++) choice.increase()
  return shopper.request('v2foods.cartadd', {
    ...choice.ids,
    nums: choice.nums,
    product_id: dish.product.id,
    ship_method: way,
    merchant_id: dish.merchant_id,
    store_id: dish.store_lists![0]!.id,
    is_food: 1,
    order_type: 3,
    tap_id,
  })
}

async function cart(shopper: Shopper, merchant_id: number, way: DiningOption) {
  const method = way === 9 ? 'v2foods.waimai_cart' : 'v2foods.cart'
  return (await shopper.request(method, { merchant_id })).data.list!.filter(hasDish).map(cartLine)
}

async function prepareOrder(
  shopper: Shopper,
  merchant_id: number,
  way: DiningOption,
  more: object = {},
  table_no = '',
) {
  const lines = await cart(shopper, merchant_id, way)
  const place = foodStore(restaurantOf(merchant_id), shopper.now)
  const { data: own } = await shopper.request('v2coupon.usercoupon', { merchant_type: 1 })
  const shops: MealShop[] = [{ merchant_id, selectShipMethod: way, children: lines }]
  const offers = mealCoupons(shops, own, { time: timeToDate(shopper.now).slice(-8) })
  const { cartList, platformCoupon } = offers.breakdown(offers.bestChoice())
  const { shopCoupon } = cartList[0]!
  const { data: user } = await shopper.request('user.info', {})
  const { data: addresses } = await shopper.request('user.getusership', { tp: 1 })
  const to = addresses.find(({ id }) => id === NEAR)!
  const ride = planRoute(place.coordinate, to.location!, riderMode(place))!
  const amounts = mealAmounts({
    lines,
    packing: packingFee(lines, place, way),
    discount: toCents(shopCoupon.applyPrice) + toCents(platformCoupon.applyPrice),
    delivery: way === 9 ? deliveryFee(place, ride.distance, goodsAmount(lines)) : 0,
    redPacket: { balance: toCents(user.red_packet_amt), isOn: true, isAllowed: allowsRedPacket(lines) },
  })
  const orderRequest: FoodOrderRequest = {
    order_type: 15,
    ship_method: way,
    is_use_red_pck: 1,
    platform_coupon_ids: String(platformCoupon.selectCoupon?.id ?? ''),
    cart_ids: cartIds(lines),
    uship_id: NEAR,
    goodsinfo: mealsOf([
      orderedMeal(lines, way, {
        merchant_id,
        memo: '',
        coupon_ids: String(shopCoupon.selectCoupon?.id ?? ''),
        food: { store_id: place.id, table_no },
      }),
    ]),
    ...more,
  }
  return { asked: orderRequest, amounts }
}

test('the server charges exactly the amount that the app shows for a meal', async () => {
  const menu = [...store.dishes.values()].filter(
    ({ merchantId, state, servings }) => merchantId === 201 && state === 'offered' && servings[0]!.stock > 9,
  )
  const seen = new Set<string>()
  for (let round = 0; round < 24; round++) {
    resetStore()
    const shopper = new Shopper()
    const way: DiningOption = round % 2 ? 9 : 5
    const dishes = menu.filter(
      (dish, index) => isAvailableAs(dish.ways, way) && (index * 5 + round) % (5 + round) < 2,
    )
    for (const [at, { id }] of dishes.entries()) await add(shopper, id, way, (at + round) % 3)
    const { asked, amounts } = await prepareOrder(shopper, 201, way, { init_ts: 100 + round })
    const { data } = await shopper.request('foodsorder.create', asked)
    const paid = await shopper.pay(data.order_id)
    expect(toCents(paid.total_amount)).toBe(amounts.payable)
    expect(await cart(shopper, 201, way)).toEqual([])

    const { data: told } = await shopper.request('order.details', { order_id: data.order_id })
    const [order] = told.orders
    const { goods_amount, bag_price, cost_freight, coupon_pmt, platform_coupon_pmt, red_packet_pmt } = order!
    expect(toCents(order!.order_amount)).toBe(
      sum([goods_amount, bag_price, cost_freight].map(toCents)) -
        sum([coupon_pmt, platform_coupon_pmt, red_packet_pmt].map(toCents)),
    )
    for (const [name, amount] of Object.entries({ bag_price, cost_freight, coupon_pmt, red_packet_pmt }))
      if (toCents(amount)) seen.add(name)
  }
  expect([...seen].sort()).toEqual(['bag_price', 'cost_freight', 'coupon_pmt', 'red_packet_pmt'])
})

test('a table orders twice and pays once at the end; other users do not see its order', async () => {
  const shopper = new Shopper()
  const table = { where: JSON.stringify({ merchant_id: 203 }), table_no: 'A3' }
  await add(shopper, 2030007, 6)
  const first = await prepareOrder(shopper, 203, 6, { init_ts: 1 }, 'A3')
  const { order_id } = (await shopper.request('foodsorder.create', first.asked)).data
  await expect(shopper.request('order.cancel', { order_ids: order_id, reason: '' })).rejects.toThrow('服务员')

  await add(shopper, 2030010, 6, 1)
  const second = await prepareOrder(shopper, 203, 6, { init_ts: 2 }, 'A3')
  await expect(shopper.request('foodsorder.create', second.asked)).rejects.toThrow('继续加餐')
  // Repeated request: the first reply was lost.
  for (let n = 0; n < 2; n++) await shopper.request('foodsorder.add', { ...second.asked, order_id })

  const open = (await shopper.request('v2foods.index', table)).data.food_table_order!
  expect(open.pici!.map(({ pici, nums }) => [pici, nums])).toEqual([
    [1, 1],
    [2, 2],
  ])
  expect((await new Shopper(2).request('v2foods.index', table)).data.food_table_order).toBeNull()

  shopper.now += 3 * 3600
  const payment = await shopper.pay(order_id)
  expect(toCents(payment.total_amount)).toBe(1400 + 2 * 1200)
  completePayment(payment.id, shopper.now)
  expect((await shopper.request('v2foods.index', table)).data.food_table_order).toBeNull()
})

test('limits the pieces in the order of a table, and the number of unpaid orders', async () => {
  const shopper = new Shopper()
  const ask = async (table: string, pieces: number) => {
    await add(shopper, 2030007, 6, pieces - 1)
    return (await prepareOrder(shopper, 203, 6, { init_ts: Number(table) }, table)).asked
  }
  let order_id = ''
  for (let table = 1; table <= 10; table++)
    ({ order_id } = (await shopper.request('foodsorder.create', await ask(`${table}`, 1))).data)
  for (let round = 0; round < 19; round++)
    await shopper.request('foodsorder.add', { ...(await ask('10', 10)), order_id, init_ts: 100 + round })
  const more = { ...(await ask('10', 1)), order_id, init_ts: 200 }
  await expect(shopper.request('foodsorder.add', more)).rejects.toThrow('最多200件')
  await expect(shopper.request('foodsorder.create', await ask('11', 1))).rejects.toThrow('多笔订单待付款')
})

test('a table cannot replace its unpaid order, or order from two restaurants together', async () => {
  const shopper = new Shopper()
  await add(shopper, 2030007, 6)
  const { asked } = await prepareOrder(shopper, 203, 6, { init_ts: 1 }, 'A3')
  const [noodles] = Object.values(asked.goodsinfo)
  await add(shopper, 2010001, 6)
  const [pork] = Object.values((await prepareOrder(shopper, 201, 6, {}, 'A3')).asked.goodsinfo)
  const both = { ...asked, goodsinfo: { 0: noodles!, 1: pork! } }
  await expect(shopper.request('foodsorder.create', both)).rejects.toThrow('分开下单')

  const { order_id } = (await shopper.request('foodsorder.create', asked)).data
  // A price request with the same `init_ts` never cancels the bill of a table.
  const { products } = noodles!
  const goodsinfo = { 0: { merchant_id: 203, coupon_ids: '', memo: '', products } }
  await shopper.request('v2order.pre', { ...orderOf(100201), order_type: 15, init_ts: 1, goodsinfo })
  expect(toCents((await shopper.pay(order_id)).total_amount)).toBe(1400)
})

test('a paid meal is prepared, collected by a rider and delivered', async () => {
  const shopper = new Shopper()
  await add(shopper, 2010001, 9)
  const { asked } = await prepareOrder(shopper, 201, 9, { init_ts: 1 })
  const { order_id } = (await shopper.request('foodsorder.create', asked)).data
  completePayment((await shopper.pay(order_id)).id, shopper.now)
  const { preparing, awaitingRider, beingDelivered, done } = OrderStatus
  const seen = []
  for (const seconds of [0, 31, 20, 80]) {
    shopper.now += seconds
    const [order] = (await shopper.request('order.details', { order_id })).data.orders
    seen.push([order!.order_status, order!.food!.status])
  }
  expect(seen).toEqual([
    [preparing, 1],
    [awaitingRider, 2],
    [beingDelivered, 3],
    [done, 3],
  ])
})

test('a meal that is paid late arrives late, is evaluated once, and can be claimed for a limited time', async () => {
  const shopper = new Shopper()
  await add(shopper, 2010001, 9)
  const { asked } = await prepareOrder(shopper, 201, 9, { init_ts: 1 })
  const { order_id } = (await shopper.request('foodsorder.create', asked)).data
  const details = async () => (await shopper.request('order.details', { order_id })).data.orders[0]!
  const planned = (await details()).food!.pre_time
  shopper.now += 1500
  expect((await details()).food!.pre_time, 'if it is paid now').toBe(planned + 1500)
  completePayment((await shopper.pay(order_id)).id, shopper.now)
  expect((await details()).food!.pre_time).toBe(planned + 1500)

  const toJudge = async () => {
    const filter = { status: OrderStatus.received, order_type: 15, page: 1, limit: 50 }
    const { list } = (await shopper.request('order.getorderlist', filter)).data
    return Object.values(list).some((entry) => [entry].flat()[0]!.order_id === order_id)
  }
  expect(await toJudge()).toBe(false)
  shopper.now += 600
  expect(await toJudge()).toBe(true)
  const { merchant_id, products } = await details()
  const { id, goods_id } = products[0]!
  const claim = (reason: string) => {
    const item = { id, product_status: 2, nums: 1, reason, refund: 0 as const, images: '' }
    return shopper.request('order.addaftersalesv2', { order_id, merchant_id, type: 1, items: [item] })
  }
  const { aftersales_id } = (await claim('多拍、错拍、不想要')).data
  shopper.now += 3600
  const { info } = (await shopper.request('order.aftersalesinfo', { aftersales_id })).data
  expect(info.user_process_note).toContain('不想要时无法退款')

  const comments = [{ goods_id, describe: 5, content: '好吃', images: '', addon: '' }]
  await shopper.request('user.orderevaluate', { order_id, merchant_id, comments })
  expect(await toJudge()).toBe(false)
  shopper.now += 15 * 86400
  await expect(claim('口味不满意')).rejects.toThrow('不能申请售后')
})

test('a paid meal that the user cancels is shown as being cancelled', async () => {
  const shopper = new Shopper()
  store.settings.shopAnswersIn = 600
  await add(shopper, 2010001, 9)
  const { asked } = await prepareOrder(shopper, 201, 9, { init_ts: 1 })
  const { order_id } = (await shopper.request('foodsorder.create', asked)).data
  completePayment((await shopper.pay(order_id)).id, shopper.now)
  const item = { id: 0, product_status: 1, nums: 0, reason: '不想要了', refund: 0 as const, images: '' }
  await shopper.request('order.addaftersalesv2', { order_id, merchant_id: 201, type: 4, items: [item] })
  const [order] = (await shopper.request('order.details', { order_id })).data.orders
  expect(order!.order_status_label).toBe('取消中')
})

test.each<[string, number, DiningOption, object, string, string]>([
  ['for an address too far away', 2010001, 9, { uship_id: FAR }, '', '超出配送范围'],
  ['without an address', 2010001, 9, { uship_id: 0 }, '', '请选择地址'],
  ['below the minimum amount for delivery', 2010009, 9, {}, '', '差￥16.00起送'],
  ['without a table', 2010001, 6, {}, '', '请先扫描桌面二维码'],
  ['with another dining option', 2010010, 6, { ship_method: 5 }, '', '不支持该用餐方式'],
])('refuses a meal %s', async (_why, dish, way, more, table, reason) => {
  const shopper = new Shopper()
  await add(shopper, dish, way)
  const { asked } = await prepareOrder(shopper, Math.floor(dish / 10000), way, more, table)
  await expect(shopper.request('foodsorder.create', asked)).rejects.toThrow(reason)
})

test('a cart keeps to the minimum number of a dish, and only its owner can change it', async () => {
  const shopper = new Shopper()
  const dumplings = 2010014
  await add(shopper, dumplings, 5)
  const [line] = await cart(shopper, 201, 5)
  expect(line!.nums).toBe(2)
  expect(await cart(shopper, 201, 9)).toEqual([])
  const { id } = line!
  await expect(shopper.request('v2foods.cartsetnums', { id, nums: 1 })).rejects.toThrow('至少点2份')
  await expect(new Shopper(2).request('v2foods.cartsetnums', { id, nums: 4 })).rejects.toThrow('不在购物车')
  await new Shopper(2).request('v2foods.cartdel', { ids: String(id) })
  expect(await cart(shopper, 201, 5)).toHaveLength(1)
})

test('a repeated request adds a dish to the cart only once, unless the dish has left the cart', async () => {
  const shopper = new Shopper()
  for (const tap of ['one', 'one', 'two']) await add(shopper, 2010001, 5, 0, tap)
  const [line, ...others] = await cart(shopper, 201, 5)
  expect([line!.nums, others]).toEqual([2, []])
  await shopper.request('v2foods.cartdel', { ids: String(line!.id) })
  await add(shopper, 2010001, 5, 0, 'two')
  expect(await cart(shopper, 201, 5)).toMatchObject([{ nums: 1 }])
})

test.each([
  ['for delivery', 201, 2010001, 9, ''],
  ['for a table', 203, 2030007, 6, 'A3'],
] as const)('dishes %s are ordered once, also from a second window', async (_way, shop, dish, way, table) => {
  const shopper = new Shopper()
  await add(shopper, dish, way)
  const { asked } = await prepareOrder(shopper, shop, way, { init_ts: 1, is_use_red_pck: 0 }, table)
  const { order_id } = (await shopper.request('foodsorder.create', asked)).data
  const again = { ...asked, platform_coupon_ids: '', init_ts: 2, order_id }
  await expect(shopper.request(table ? 'foodsorder.add' : 'foodsorder.create', again)).rejects.toThrow(
    '已经下单',
  )
})

test('a restaurant accepts orders only while it is open', async () => {
  const shopper = new Shopper()
  const at = (hour: number) => new Date(shopper.now * 1000).setHours(hour, 0, 0, 0) / 1000
  shopper.now = at(12)
  await add(shopper, 2040001, 5)
  const { asked } = await prepareOrder(shopper, 204, 5, { init_ts: 1 })
  shopper.now = at(23)
  await expect(shopper.request('foodsorder.create', asked)).rejects.toThrow('暂关闭在线点单')
})

test('a user finds the evaluation of a dish among their own', async () => {
  const { id: goodsId, name } = store.dishes.get(2010001)!
  store.comments.unshift({ ...store.comments[0]!, goodsId, userId: 1, stay: undefined })
  const { data } = await new Shopper().request('goods.getgoodscomment', { page: 1, limit: 1 })
  expect(data.list[0]!.goods!.name).toBe(name)
})
