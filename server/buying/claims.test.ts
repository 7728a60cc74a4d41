import { beforeEach, expect, test } from 'vitest'
import { OrderStatus } from '../../src/contract/codes'
import { resetStore, store } from '../store'
import { day } from '../time'
import { cardButtons } from '../../src/domain/order/actions'
import { priceOfPieces } from '../../src/domain/order/pieces'
import { factsOfEntry, orderEntries } from '../../src/domain/order/state'
import { orderOf, Shopper } from './fixture'
import type { OrderPart } from './records'
import { changeRedPacket, amountExpiringBy } from './redPackets'
import { setStatus } from './setStatus'

beforeEach(resetStore)

const SKU = 100301
const MINUTE = 60
const DAY = 24 * 60 * MINUTE

/** Returns functions for after-sales claims. */
async function buy(status: number, request = orderOf(SKU, { nums: 2 })) {
  const shopper = new Shopper()
  // At noon, because flash sales and their limits end at midnight.
  shopper.now = day(shopper.now, 0, 12)
  const order_id = await shopper.order(request)
  setStatus(order_id, OrderStatus.toShip, shopper.now)
  if (status !== OrderStatus.toShip) setStatus(order_id, status, shopper.now)
  const details = async () => (await shopper.request('order.details', { order_id })).data.orders[0]!
  const claim = async (type: number, nums: number, reason = '商品有瑕疵', tap_id = '', remark = '') => {
    const { id, product_id } = (await details()).products[0]!
    const item = {
      id,
      product_id,
      product_status: 2,
      nums,
      reason,
      remark,
      refund: 0 as const,
      images: '',
    }
    const fields = { type, order_id, merchant_id: 101, items: [item], tap_id }
    return (await shopper.request('order.addaftersalesv2', fields)).data
  }
  const info = async (one: { aftersales_id: string }) =>
    (await shopper.request('order.aftersalesinfo', one)).data
  /** Returns the goods as soon as the shop has agreed, and waits until they have arrived. */
  const sendBack = async (one: { aftersales_id: string }) => {
    shopper.now += MINUTE
    const { reship_id } = (await info(one)).info.bill_reship!
    await shopper.request('order.sendreship', { reship_id, logi_code: 'shunfeng', logi_no: 'SF1' })
    shopper.now += MINUTE
    return info(one)
  }
  return { shopper, order_id, details, claim, info, sendBack }
}

const noticeOf = async (shopper: Shopper) =>
  (await shopper.request('user.message', { page: 1, limit: 1 })).data[0]

const refundIn = ({ process_history }: { process_history: { content: string }[] }) =>
  Number(JSON.parse(process_history[0]!.content).s_refund)

test('a paid order can be cancelled before shipping, and its goods return to the stock', async () => {
  const before = store.skus.get(SKU)!.stock
  const { shopper, details, claim } = await buy(OrderStatus.toShip)
  const { aftersales_id } = await claim(4, 0)
  expect(await details()).toMatchObject({
    order_status: OrderStatus.toShip,
    order_status_label: '取消中',
    aftersales_list: [{ type: 4, status: 1 }],
  })
  await expect(claim(1, 1)).rejects.toThrow('正在处理')
  shopper.now += 10 * MINUTE
  expect((await details()).order_status).toBe(OrderStatus.closed)
  expect(store.skus.get(SKU)!.stock).toBe(before)
  expect(await noticeOf(shopper)).toMatchObject({
    code: 'refund_success',
    jump_url: `/pages/order/refund_status?id=${aftersales_id}`,
  })
})

test('an order is shipped after its cancellation was withdrawn', async () => {
  const { shopper, order_id, details, claim } = await buy(OrderStatus.toShip)
  const one = await claim(4, 0)
  for (let times = 0; times < 2; times++)
    await shopper.request('order.cancelaftersales', { ...one, order_id, merchant_id: 101 })
  shopper.now += 10 * MINUTE
  expect((await details()).order_status).toBe(OrderStatus.shipped)
})

test('a return is approved, sent back and refunded', async () => {
  const { shopper, order_id, details, claim, sendBack } = await buy(OrderStatus.received)
  const listed = async (status: string) => {
    const asked = { page: 1, limit: 9, status, order_id, merchant_id: 101 }
    return (await shopper.request('order.aftersaleslist', asked)).data.list.length
  }
  const one = await claim(2, 1)
  await expect(claim(1, 2)).rejects.toThrow('超过可售后数量')
  expect([await listed('1'), await listed('2')], 'open and finished').toEqual([1, 0])
  const { info: done, process_history } = await sendBack(one)
  expect([await listed('1'), await listed('2')], 'open and finished').toEqual([0, 1])
  expect(done).toMatchObject({ status: 2, items: [{ nums: 1 }] })
  expect(JSON.parse(process_history[0]!.content)).toEqual({ s_refund: '168.00' })
  expect((await noticeOf(shopper))!.ctime, 'the notice has the time of the refund').toBe(
    process_history[0]!.utime,
  )
  expect((await details()).products[0]!.can_aftersales_count).toBe(1)
})

test('a refunded piece does not count towards the limit of a flash sale', async () => {
  const twoPieces = orderOf(100201, { nums: 2 }, { order_type: 3 })
  const { shopper, claim, info } = await buy(OrderStatus.received, twoPieces)
  const again = orderOf(100201, {}, { order_type: 3, init_ts: 2000 })
  const one = await claim(1, 1)
  expect(await shopper.order(again)).toContain('每人限购2件')
  shopper.now += 10 * MINUTE
  expect((await info(one)).info.status).toBe(2)
  expect(await shopper.order(again)).toMatch(/^\d+$/)
})

test('an exchanged piece counts towards the limit until its replacement is refunded', async () => {
  const twoPieces = orderOf(100201, { nums: 2 }, { order_type: 3 })
  const { shopper, claim, sendBack } = await buy(OrderStatus.received, twoPieces)
  const again = orderOf(100201, {}, { order_type: 3, init_ts: 2000 })
  const { process_history } = await sendBack(await claim(3, 1))
  expect(await shopper.order(again)).toContain('每人限购2件')
  const { new_order_id: order_id } = JSON.parse(process_history[0]!.content)
  const { id, product_id } = (await shopper.request('order.details', { order_id })).data.orders[0]!
    .products[0]!
  const item = {
    id,
    product_id,
    product_status: 2,
    nums: 1,
    reason: '商品有瑕疵',
    refund: 0 as const,
    images: '',
  }
  await shopper.request('order.addaftersalesv2', { type: 1, order_id, merchant_id: 101, items: [item] })
  shopper.now += MINUTE
  expect(await shopper.order(again)).toMatch(/^\d+$/)
})

test.each([
  ['piece by piece', [1, 1, 1]],
  ['in part, and then cancelled', [1, 0]],
])('an order that is refunded %s returns exactly what was paid', async (_how, claims) => {
  const before = (store.users[0]!.redPacket = 1000)
  store.merchants.get(101)!.freeFrom = 0
  const coupon = store.heldCoupons.find(({ couponId }) => couponId === 31)!
  const request = orderOf(SKU, { nums: 3 }, { is_use_red_pck: true, coupon_ids: String(coupon.id) })
  const { shopper, details, claim, info } = await buy(OrderStatus.toShip, request)
  const paid = Number((await details()).order_amount)
  let refunded = 0
  for (const nums of claims) {
    const { aftersales_item_price, can_aftersales_count } = (await details()).products[0]!
    const one = await claim(nums ? 1 : 4, nums)
    shopper.now += 2 * MINUTE
    const refund = refundIn(await info(one))
    // The claim for the last piece also refunds the freight.
    if (nums && nums < can_aftersales_count)
      expect(refund, 'what the page shows').toBe(priceOfPieces(aftersales_item_price, nums) / 100)
    refunded += refund
  }
  expect(refunded).toBeCloseTo(paid)
  expect([store.users[0]!.redPacket, coupon.orderId]).toEqual([before, undefined])
  expect((await details()).order_status).toBe(OrderStatus.closed)
})

test('goods that never arrived are refunded with the freight, and their receipt is not confirmed meanwhile', async () => {
  store.merchants.get(101)!.freeFrom = 0
  store.settings.shopAnswersIn = 11 * DAY
  const { shopper, details, claim, info } = await buy(OrderStatus.shipped)
  const { order_amount, cost_freight } = await details()
  const one = await claim(1, 2, '未收到货')
  shopper.now += 10 * DAY
  expect((await details()).order_status).toBe(OrderStatus.shipped)
  shopper.now += DAY
  expect([Number(cost_freight), refundIn(await info(one))]).toEqual([10, Number(order_amount)])
})

test('points move to the replacement of exchanged goods, and are refunded with it', async () => {
  const [user] = store.users
  const { points } = user!
  const request = orderOf(100201, {}, { is_use_point: 1, award_id: 101 })
  const { shopper, claim, sendBack } = await buy(OrderStatus.received, request)
  const { process_history } = await sendBack(await claim(3, 1))
  const { new_order_id: order_id } = JSON.parse(process_history[0]!.content)
  expect(user!.points).toBe(points - 680)
  expect((await shopper.request('user.pointexchangelog', { page: 1, limit: 15 })).data).toHaveLength(1)
  expect((await shopper.request('v2point.detail', { id: '101' })).data.exchange_count).toBe(1)

  const { orders } = (await shopper.request('order.details', { order_id })).data
  expect(orders[0]!.use_point).toBe(680)
  const { id } = orders[0]!.products[0]!
  const item = { id, product_status: 2, nums: 1, reason: '商品有瑕疵', refund: 0 as const, images: '' }
  const { data } = await shopper.request('order.addaftersalesv2', {
    type: 2,
    order_id,
    merchant_id: 101,
    items: [item],
  })
  await sendBack(data)
  expect(user!.points).toBe(points)
})

test.each([OrderStatus.shipped, OrderStatus.received])(
  'an order in status %i is done when all its pieces have been exchanged',
  async (status) => {
    const { details, claim, sendBack } = await buy(status)
    await sendBack(await claim(3, 1))
    expect((await details()).order_status).toBe(status)
    await sendBack(await claim(3, 1, '运输中损坏'))
    expect((await details()).order_status).toBe(OrderStatus.done)
  },
)

test('a replacement is refunded at the price that was paid, and cannot be exchanged again', async () => {
  const [user] = store.users
  user!.redPacket = 0
  const now = Math.floor(Date.now() / 1000)
  changeRedPacket(user!, 1001, '岁末红包', now, now + 86400)
  const coupon = store.heldCoupons.find(({ couponId }) => couponId === 31)!
  const fields = { is_use_red_pck: true, coupon_ids: String(coupon.id) }
  const request = orderOf(SKU, { nums: 3 }, fields)
  const { shopper, order_id, details, claim, info, sendBack } = await buy(OrderStatus.received, request)
  const { order_amount, cost_freight } = await details()
  const stock = store.skus.get(SKU)!.stock
  const exchanged = await sendBack(await claim(3, 1))
  expect(exchanged.info.user_status_name).toBe('换货完成')
  expect(store.skus.get(SKU)!.stock).toBe(stock - 1)

  const { new_order_id } = JSON.parse(exchanged.process_history[0]!.content)
  const order = (await shopper.request('order.details', { order_id: new_order_id })).data.orders[0]!
  expect(order).toMatchObject({ refer_order_id: order_id, order_status: OrderStatus.shipped })
  expect(order.delivery![0]).toMatchObject({ logi_no: exchanged.reship_merchant.logi_no })

  const { id, product_id } = order.products[0]!
  const item = { id, product_id, product_status: 2, nums: 1, reason: '商品有瑕疵', refund: 0 as const }
  const again = (type: number) => ({
    type,
    order_id: new_order_id,
    merchant_id: 101,
    items: [{ ...item, images: '' }],
  })
  await expect(shopper.request('order.addaftersalesv2', again(3))).rejects.toThrow('不支持再次换货')
  const rest = [await claim(1, 2), (await shopper.request('order.addaftersalesv2', again(1))).data]
  shopper.now += MINUTE
  const refunds = await Promise.all(rest.map(info))
  const [first, second] = refunds.map(refundIn)
  expect(first! + second!).toBeCloseTo(Number(order_amount) - Number(cost_freight))
  expect([user!.redPacket, amountExpiringBy(user!, now + 86400)]).toEqual([1001, 1001])
  expect([coupon.orderId, (await details()).order_status]).toEqual([undefined, OrderStatus.closed])
})

test('goods whose colour does not suit are exchanged for the one that the description names', async () => {
  const WANTED = 100303
  const { shopper, claim, info, sendBack } = await buy(OrderStatus.received)
  const { stock, image } = store.skus.get(WANTED)!
  const one = await claim(3, 2, '规格不合适', 'tap', '想换成豆青')
  shopper.now += MINUTE
  expect((await info(one)).info.user_process_note).toContain('换成“豆青”')
  const { process_history } = await sendBack(one)
  const { new_order_id: order_id } = JSON.parse(process_history[0]!.content)
  const [order] = (await shopper.request('order.details', { order_id })).data.orders
  expect(order).toMatchObject({
    order_amount: '336.00',
    products: [{ product_id: WANTED, addon: '豆青', image_url: image, nums: 2 }],
  })
  expect(store.skus.get(WANTED)!.stock).toBe(stock - 2)
})

test.each([
  [SKU, '颜色太浅了', '请在问题描述中只写想换的规格，如“豆青”'],
  [SKU, '一个换豆青，一个换霁蓝', '只写想换的那一种，数量也只填这一种的'],
  [SKU, '想换霁蓝', '“霁蓝”价格不同'],
  [SKU, '想换豆青', '“豆青”库存不足'],
  [100401, '图案不喜欢', '暂无同价的其他规格可换'],
])('an exchange of SKU %i with the description “%s” is refused at once', async (sku, remark, problem) => {
  store.skus.get(100303)!.stock = remark === '想换豆青' ? 1 : 2
  const { claim } = await buy(OrderStatus.received, orderOf(sku, { nums: 2 }))
  await expect(claim(3, 2, '规格不合适', 'tap', remark)).rejects.toThrow(problem)
  await claim(3, 2, '商品有瑕疵', 'tap', remark)
})

test('an exchange becomes a refund if the wanted colour is sold out when the goods arrive', async () => {
  const { shopper, claim, info, sendBack } = await buy(OrderStatus.received)
  const one = await claim(3, 1, '规格不合适', '', '想换成豆青')
  shopper.now += MINUTE
  expect((await info(one)).info.user_status_name).toBe('请寄回商品')
  store.skus.get(100303)!.stock = 0
  expect((await sendBack(one)).info.user_process_note).toBe('要换的商品刚刚售罄，退款 ¥168.00 已原路退回')
})

test('the shop refuses to exchange two lines for the last piece', async () => {
  const [red, white, black] = [100601, 100602, 100603] as const
  const request = orderOf(red)
  request.goodsinfo[0]!.products[1] = orderOf(white).goodsinfo[0]!.products[0]!
  const { shopper, order_id, details, info } = await buy(OrderStatus.received, request)
  store.skus.get(black)!.stock = 1
  const wish = { product_status: 2, nums: 1, reason: '规格不合适', remark: '换成墨色', refund: 0 as const }
  const items = (await details()).products.map(({ id }) => ({ id, ...wish, images: '' }))
  const fields = { type: 3, order_id, merchant_id: 113, items }
  const { data } = await shopper.request('order.addaftersalesv2', fields)
  shopper.now += MINUTE
  expect((await info(data)).info.user_process_note).toContain('没有库存')
})

test.each([
  ['coupons and the red packet', 3, [31], [11], ['10.00', '6.67', '3.33', '148.00']],
  // Half of the red packet is not a whole number of cents.
  ['the red packet only', 2, [], [], ['0.00', '0.00', '5.00', '163.00']],
])('a replacement shows the discounts of %s as such', async (_kinds, nums, ofShop, ofPlatform, amounts) => {
  const now = Math.floor(Date.now() / 1000)
  store.users[0]!.redPacket = 0
  changeRedPacket(store.users[0]!, 999, '岁末红包', now, now + DAY)
  const held = (coupons: number[]) =>
    coupons.map((id) => store.heldCoupons.find(({ couponId }) => couponId === id)!.id).join()
  const discounts = { is_use_red_pck: true, coupon_ids: held(ofShop), platform_coupon_ids: held(ofPlatform) }
  const { shopper, claim, sendBack } = await buy(OrderStatus.received, orderOf(SKU, { nums }, discounts))
  const { process_history } = await sendBack(await claim(3, 1))
  const { new_order_id: order_id } = JSON.parse(process_history[0]!.content)
  const [order] = (await shopper.request('order.details', { order_id })).data.orders
  const { coupon_pmt, platform_coupon_pmt, red_packet_pmt, order_amount } = order!
  expect([coupon_pmt, platform_coupon_pmt, red_packet_pmt, order_amount]).toEqual(amounts)
})

test('a cancellation with the older form refunds everything', async () => {
  const { shopper, order_id, details, info } = await buy(OrderStatus.toShip)
  const { order_amount } = await details()
  const fields = { type: 4, order_id, merchant_id: 101, images: '', reason: '不想要了', remark: '' }
  const { data } = await shopper.request('order.addaftersales', fields)
  shopper.now += MINUTE
  expect(refundIn(await info(data))).toBe(Number(order_amount))
})

test('a repeated request makes no second claim, and returns the goods only once', async () => {
  const { shopper, details, claim, info } = await buy(OrderStatus.received)
  const one = await claim(2, 1)
  expect(await claim(2, 1)).toEqual(one)
  expect((await details()).products[0]!.can_aftersales_count).toBe(1)
  shopper.now += MINUTE
  const parcel = { reship_id: one.aftersales_id, logi_code: 'shunfeng', logi_no: 'SF1' }
  for (let times = 0; times < 2; times++) await shopper.request('order.sendreship', parcel)
  await expect(shopper.request('order.sendreship', { ...parcel, logi_no: 'SF2' })).rejects.toThrow(
    '状态已变化',
  )
  expect((await info(one)).process_history.filter(({ process }) => process === 2)).toHaveLength(1)
})

test('a claim whose reply was lost is made once, though the reason has changed, until it is withdrawn', async () => {
  const { shopper, order_id, claim } = await buy(OrderStatus.received)
  const one = await claim(2, 1, '商品有瑕疵', 'tap')
  expect(await claim(2, 1, '运输中损坏', 'tap')).toEqual(one)
  const order = { order_id, merchant_id: 101 }
  await shopper.request('order.cancelaftersales', { ...one, ...order })
  expect(await claim(2, 1, '商品有瑕疵', 'tap')).not.toEqual(one)

  const rest = { ...order, type: 2, images: '', reason: '商品有瑕疵', remark: '', tap_id: 'form' }
  const claimRest = async () => (await shopper.request('order.addaftersales', rest)).data
  expect(await claimRest()).toEqual(await claimRest())
})

test('a notice says that a return was closed without a parcel, and that it can be requested again', async () => {
  const { shopper, claim } = await buy(OrderStatus.received)
  await claim(2, 1)
  shopper.now += 8 * DAY
  expect((await noticeOf(shopper))!.content).toContain('售后已关闭，仍需售后可以重新申请')
})

test('a refused claim gives the reason, and can be made again', async () => {
  const { shopper, details, claim, info } = await buy(OrderStatus.received)
  const one = await claim(1, 2, '多拍、错拍、不想要')
  shopper.now += MINUTE
  const { status, user_process_note } = (await info(one)).info
  expect([status, user_process_note]).toEqual([3, expect.stringContaining('请申请退货退款')])
  expect((await details()).products[0]!.can_aftersales_count).toBe(2)
  await claim(2, 2)
})

test('an order cannot be deleted until the shop has decided about its claim', async () => {
  const { shopper, order_id, claim } = await buy(OrderStatus.received)
  const isDeletionOffered = async () => {
    const { list } = (await shopper.request('order.getorderlist', { status: null, page: 1, limit: 1 })).data
    return cardButtons(factsOfEntry(orderEntries(list)[0]!, shopper.now)).some(({ cmd }) => cmd === 'remove')
  }
  await claim(1, 2, '多拍、错拍、不想要')
  expect(await isDeletionOffered()).toBe(false)
  await expect(shopper.request('order.del', { order_ids: order_id })).rejects.toThrow('售后正在处理')
  shopper.now += MINUTE
  expect(await isDeletionOffered()).toBe(true)
  await shopper.request('order.del', { order_ids: order_id })
})

test('claims are possible until 15 days after the goods have arrived, also for evaluated ones', async () => {
  const { shopper, order_id, details, claim } = await buy(OrderStatus.received)
  shopper.now += 14 * DAY
  const comments = [{ goods_id: 1003, describe: 5, content: '很好', images: '', addon: '' }]
  await shopper.request('user.orderevaluate', { order_id, merchant_id: 101, comments })
  expect((await details()).products[0]!.can_aftersales_count).toBe(2)
  shopper.now += DAY
  expect((await details()).products[0]!.can_add_aftersales).toBe(0)
  await expect(claim(2, 1)).rejects.toThrow('不能申请售后')
})

test('another claim is possible for three days after one has ended, but not a month after the goods have arrived', async () => {
  const { shopper, details, claim, info } = await buy(OrderStatus.received)
  const withdraw = async (one: { aftersales_id: string }) => {
    await shopper.request('order.cancelaftersales', { ...one, order_id: '', merchant_id: 101 })
    return (await info(one)).info.user_process_note
  }
  const claimAfter = async (days: number) => {
    shopper.now += days * DAY
    return claim(2, 1)
  }
  const one = await claimAfter(13)
  store.settings.shopAnswersIn = 30 * DAY
  shopper.now += 3 * DAY
  expect(await withdraw(one)).toContain('重新申请')
  const another = await claimAfter(2)
  shopper.now += 13 * DAY
  expect(await withdraw(another)).not.toContain('重新申请')
  expect((await details()).order_status).toBe(OrderStatus.done)
})

test('a deposit is refunded as it was paid, even if it took more off the price', async () => {
  const { shopper, claim, info } = await buy(OrderStatus.toShip, orderOf(101201))
  const one = await claim(4, 0)
  shopper.now += 2 * MINUTE
  // 100 and 530 yuan were paid, for a price of 680 yuan.
  expect(JSON.parse((await info(one)).process_history[0]!.content)).toEqual({ s_refund: '630.00' })
})

test('goods cannot be returned or exchanged before they have arrived', async () => {
  const { claim } = await buy(OrderStatus.toShip)
  for (const type of [2, 3]) await expect(claim(type, 1)).rejects.toThrow('请选择仅退款')
})

test('pieces can still be claimed after a request for too many was refused', async () => {
  const { shopper, order_id, details, claim } = await buy(OrderStatus.received)
  const { id, product_id } = (await details()).products[0]!
  const item = { id, product_id, product_status: 2, reason: '商品有瑕疵', refund: 0 as const, images: '' }
  const ask = (...items: { id: number; nums: number }[]) =>
    shopper.request('order.addaftersalesv2', {
      type: 1,
      order_id,
      merchant_id: 101,
      items: items.map((one) => ({ ...item, ...one })),
    })
  await expect(ask({ id, nums: 1 }, { id: 999999, nums: 1 })).rejects.toThrow('商品信息有变化')
  await expect(ask({ id, nums: 2 }, { id, nums: 1 })).rejects.toThrow('超过可售后数量')
  await claim(1, 2)
})

test('uncollected goods can be refunded, and are refunded when their code expires', async () => {
  const shopper = new Shopper()
  const pay = () => store.users[0]!.redPacket
  const [balance, stock] = [pay(), store.skus.get(180101)!.stock]
  const collected = { nums: 2, ship_method: 3, store_id: 3, verify_mobile: '13800000001' }
  const order_id = await shopper.order(orderOf(180101, collected, { is_use_red_pck: true }))
  setStatus(order_id, OrderStatus.toCollect, shopper.now)
  const details = async () => (await shopper.request('order.details', { order_id })).data

  const [line] = (await details()).orders[0]!.products
  expect(line!.can_aftersales_count).toBe(2)
  const item = { id: line!.id, product_id: 180101, product_status: 1, nums: 1, reason: '不想要了' }
  const items = [{ ...item, refund: 0 as const, images: '' }]
  await shopper.request('order.addaftersalesv2', {
    type: 1,
    order_id,
    merchant_id: line!.merchant_id!,
    items,
  })
  expect((await details()).verify!.wait_nums).toBe(1)

  shopper.now += 91 * DAY
  expect((await details()).orders[0]!.order_status).toBe(OrderStatus.refundedLate)
  expect([pay(), store.skus.get(180101)!.stock]).toEqual([balance, stock])
})

test('pieces of each collection are claimed separately, and so are uncollected ones', async () => {
  const shopper = new Shopper()
  const collected = { nums: 3, ship_method: 3, store_id: 3, verify_mobile: '13800000001' }
  const order_id = await shopper.order(orderOf(180101, collected))
  setStatus(order_id, OrderStatus.toCollect, shopper.now)
  setStatus(order_id, OrderStatus.partlyCollected, shopper.now)
  const details = async () => (await shopper.request('order.details', { order_id })).data
  const { orders, verify_log } = await details()
  const { id, merchant_id } = orders[0]!.products[0]!
  const claim = (type: number, nums: number, verify_log_id?: number) => {
    const item = { id, product_status: verify_log_id === undefined ? 1 : 2, verify_log_id, nums }
    const items = [{ ...item, reason: '不想要了', refund: 0 as const, images: '' }]
    return shopper.request('order.addaftersalesv2', { type, order_id, merchant_id: merchant_id!, items })
  }
  const use = verify_log![0]!.id

  expect(verify_log).toEqual([expect.objectContaining({ nums: 1, aftersales_nums: 0 })])
  await expect(claim(1, 1, 0)).rejects.toThrow('请选择需退款核销记录')
  await expect(claim(1, 2, use)).rejects.toThrow('超过可售后数量')
  await expect(claim(1, 3)).rejects.toThrow('超过可售后数量')
  await expect(claim(2, 1, use)).rejects.toThrow('请选择仅退款')
  await claim(1, 1, use)
  await claim(1, 1)
  const after = await details()
  expect([after.verify!.wait_nums, after.verify_log![0]!.aftersales_nums]).toEqual([1, 1])
  expect(after.orders[0]!.products[0]).toMatchObject({
    total_verify: 3,
    wait_verify: 2,
    aftersales_total_verify: 2,
    aftersales_wait_verify: 1,
  })
  const { stock } = store.skus.get(180101)!
  shopper.now += MINUTE
  await details()
  expect(store.skus.get(180101)!.stock, 'collected pieces do not return to the stock').toBe(stock + 1)
})

test('collected goods that are not wanted have to be returned', async () => {
  const shopper = new Shopper()
  const goods = [...store.goods.values()].find(({ form, storeIds }) => form === 1 && storeIds.length)!
  const collected = { ship_method: 3, store_id: goods.storeIds[0]!, verify_mobile: '13800000001' }
  const order_id = await shopper.order(orderOf(goods.skus[0]!.id, collected))
  for (const status of [OrderStatus.toCollect, OrderStatus.collected])
    setStatus(order_id, status, shopper.now)
  const { orders, verify_log } = (await shopper.request('order.details', { order_id })).data
  const { id, merchant_id } = orders[0]!.products[0]!
  const use = { product_status: 2, verify_log_id: verify_log![0]!.id, nums: 1 }
  const items = [{ id, ...use, reason: '多拍、错拍、不想要', refund: 0 as const, images: '' }]
  const fields = { type: 1, order_id, merchant_id: merchant_id!, items }
  const { data } = await shopper.request('order.addaftersalesv2', fields)
  shopper.now += MINUTE
  const { info } = (await shopper.request('order.aftersalesinfo', data)).data
  expect(info.user_process_note).toContain('请申请退货退款')
})

test('a coupon is returned when the codes of both parts of its order have expired', async () => {
  const shopper = new Shopper()
  const coupon = store.heldCoupons.find(({ couponId }) => couponId === 11)!
  const collected = { ship_method: 3, store_id: 3, verify_mobile: '13800000001' }
  const request = orderOf(180101, collected, { platform_coupon_ids: String(coupon.id) })
  const store_id = store.goods.get(1705)!.storeIds[0]!
  request.goodsinfo[1] = orderOf(170501, { ...collected, store_id }).goodsinfo[0]!
  const order_id = await shopper.order(request)
  setStatus(order_id, OrderStatus.toCollect, shopper.now)
  expect(coupon.orderId).toBe(order_id)
  shopper.now += 91 * DAY
  await shopper.request('order.details', { order_id })
  expect(coupon.orderId).toBeUndefined()
})

test('a shop coupon is returned when its part is cancelled, a platform coupon with the last part', async () => {
  const shopper = new Shopper()
  const [ofShop, ofAll] = [31, 11].map((id) => store.heldCoupons.find(({ couponId }) => couponId === id)!)
  const fields = { coupon_ids: String(ofShop!.id), platform_coupon_ids: String(ofAll!.id) }
  const request = orderOf(SKU, { nums: 3 }, fields)
  request.goodsinfo[1] = orderOf(130101).goodsinfo[0]!
  const order_id = await shopper.order(request)
  const paid = Number((await shopper.pay(order_id)).total_amount)
  setStatus(order_id, OrderStatus.toShip, shopper.now)
  const { parts } = store.orders.at(-1)!
  const cancel = async ({ id, merchantId: merchant_id }: OrderPart) => {
    const item = { id: 0, product_status: 1, nums: 0, reason: '不想要了', refund: 0 as const, images: '' }
    const fields = { type: 4, order_id: id, merchant_id, items: [item] }
    const { data } = await shopper.request('order.addaftersalesv2', fields)
    shopper.now += MINUTE
    return refundIn((await shopper.request('order.aftersalesinfo', data)).data)
  }
  const refunds = [await cancel(parts[0]!)]
  expect([ofShop!.orderId, ofAll!.orderId]).toEqual([undefined, order_id])

  const again = orderOf(SKU, { nums: 2 }, { coupon_ids: fields.coupon_ids, init_ts: 2000 })
  const next = await shopper.order(again)
  refunds.push(await cancel(parts[1]!))
  expect([ofShop!.orderId, ofAll!.orderId], 'the coupon of the new order stays used').toEqual([
    next,
    undefined,
  ])
  expect(refunds[0]! + refunds[1]!).toBeCloseTo(paid)
})

test('uncollected pieces are refunded when the code expires, and collected ones are not', async () => {
  const shopper = new Shopper()
  const [balance, stock] = [(store.users[0]!.redPacket = 900), store.skus.get(180101)!.stock]
  const collected = { nums: 3, ship_method: 3, store_id: 3, verify_mobile: '13800000001' }
  const order_id = await shopper.order(orderOf(180101, collected, { is_use_red_pck: true }))
  setStatus(order_id, OrderStatus.toCollect, shopper.now)
  setStatus(order_id, OrderStatus.partlyCollected, shopper.now)
  shopper.now += 91 * DAY
  const { orders, verify } = (await shopper.request('order.details', { order_id })).data
  expect([orders[0]!.order_status, verify!.wait_nums]).toEqual([OrderStatus.refundedLate, 0])
  expect(orders[0]!.products[0]!.can_aftersales_count).toBe(1)
  expect([store.users[0]!.redPacket, store.skus.get(180101)!.stock]).toEqual([balance - 300, stock - 1])
})

test('collected goods can be evaluated a day later, and still be refunded', async () => {
  const shopper = new Shopper()
  const collected = { nums: 1, ship_method: 3, store_id: 3, verify_mobile: '13800000001' }
  const order_id = await shopper.order(orderOf(180101, collected))
  setStatus(order_id, OrderStatus.toCollect, shopper.now)
  setStatus(order_id, OrderStatus.collected, shopper.now)
  const state = async () => {
    const [order] = (await shopper.request('order.details', { order_id })).data.orders
    return [order!.order_status, order!.products[0]!.can_aftersales_count]
  }
  expect(await state()).toEqual([OrderStatus.collected, 1])
  shopper.now += 24 * 60 * MINUTE
  expect(await state()).toEqual([OrderStatus.received, 1])
})
