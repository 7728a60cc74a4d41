import { beforeEach, expect, test } from 'vitest'
import { OrderStatus } from '../../src/contract/codes'
import { orderOf, Shopper } from '../buying/fixture'
import { setStatus } from '../buying/setStatus'
import { resetStore, store } from '../store'
import { thisSecond } from '../time'
import { decideSettlement, monthlyTax } from './settlements'

const DAY = 86400
const ANCHOR = 18
const ROOM = 886
const SKU = 230501
const OTHER_SKU = 230601
/** Also sold in other colours. */
const BOWL = 100301

const anchor = new Shopper(ANCHOR)
const buyer = new Shopper(2)

beforeEach(() => {
  resetStore()
  anchor.now = buyer.now = thisSecond()
})

const passDays = (days: number) => (anchor.now = buyer.now += days * DAY)

/** Each purchase needs its own `init_ts`. */
let purchaseCount = 0

async function buy(source_type: number, id: number, nums = 1, by = buyer, otherSku?: number, sku = SKU) {
  const uship_id = by === buyer ? 3 : 1
  const from = { source_type, source_type_id: String(id), uship_id, init_ts: ++purchaseCount }
  const request = orderOf(sku, { nums }, from)
  const { products } = request.goodsinfo[0]!
  if (otherSku) products[1] = { ...products[0]!, product_id: otherSku }
  const order = await by.order(request)
  setStatus(order, OrderStatus.toShip, by.now)
  return order
}

/** Claims a refund (1) or an exchange (3) of one piece of a line of an order. */
async function claim(type: 1 | 3, order_id: string, by: Shopper, line = 0, reason = '破损') {
  setStatus(order_id, OrderStatus.received, by.now)
  const { merchant_id, products } = (await by.request('order.details', { order_id })).data.orders[0]!
  const item = { id: products[line]!.id, product_status: 2, nums: 1, reason, refund: 0 as const }
  const items = [{ ...item, remark: '想换豆青', images: '' }]
  return (await by.request('order.addaftersalesv2', { type, order_id, merchant_id, items })).data
    .aftersales_id
}

async function orders(is_settle: 0 | 1 = 0) {
  const { data } = await anchor.request('userlive.orders', { page: 1, limit: 15, is_settle })
  return data as Exclude<typeof data, unknown[]>
}

test('commission of an anchor is settled once, three weeks after the goods were received', async () => {
  const order = await buy(2, ROOM, 2)
  await buy(3, ANCHOR)
  // In a shop's live room, and from another user's film.
  await buy(2, 701)
  await buy(1, 310)
  expect((await orders()).list.map((row) => [row.order_type, row.nums, row.order_amount])).toEqual([
    [11, 1, '368.00'],
    [9, 2, '736.00'],
  ])
  passDays(30)
  expect(await orders(1)).toEqual({ list: [], count: 0 })
  passDays(2)
  expect((await orders(1)).count).toBe(2)

  await expect(anchor.request('user.cancellation', {})).rejects.toThrow('佣金')
  expect((await anchor.request('userlive.settle', {})).data).toEqual({ status: 1 })
  await expect(anchor.request('userlive.settle', {})).rejects.toThrow('暂无')
  const [bill] = (await anchor.request('userlive.bill', { page: 1, limit: 15 })).data
  const details = (await anchor.request('userlive.bill_detail', { sn: bill!.sn })).data
  expect(details).toMatchObject({ amount: '132.48', tax: '0.00', received_amount: '132.48', order_nums: 2 })
  expect(details.orders.map(({ order_sn }) => order_sn)).toContain(order)
  await expect(buyer.request('userlive.bill_detail', { sn: bill!.sn })).rejects.toThrow('不存在')

  // After a refusal, the commission can be requested again.
  decideSettlement(store.settlements[0]!, -1, '请核对账户', anchor.now)
  expect((await orders(1)).count).toBe(2)
})

test('returned goods earn no commission', async () => {
  const order = await buy(2, ROOM)
  setStatus(order, OrderStatus.closed, anchor.now)
  passDays(60)
  expect((await orders()).list[0]).toMatchObject({ order_status_gather: 10, commission: '0.00' })
  expect((await orders(1)).count).toBe(0)
})

test('a refunded item earns nothing, also while there is a claim for another item of its order', async () => {
  const order = await buy(2, ROOM, 1, buyer, OTHER_SKU)
  await claim(1, order, buyer)
  passDays(1)
  await claim(1, order, buyer, 1)
  const commissions = (await orders()).list.map(({ commission }) => Number(commission) > 0)
  expect(commissions).toEqual([false, true])
})

test.each([
  ['a buyer', buyer, 2, '破损'],
  ['the anchor, for a sample', anchor, 4, '破损'],
  ['the anchor, for a sample in another colour', anchor, 4, '规格不合适'],
])('exchanged goods earn the commission of the original ones: %s', async (_who, by, source, reason) => {
  store.addresses[0]!.userId = ANCHOR
  const order_id = await buy(source, source === 2 ? ROOM : ANCHOR, 1, by, undefined, BOWL)
  const [earned] = (await orders()).list
  const reship_id = await claim(3, order_id, by, 0, reason)
  by.now += 60
  await by.request('order.sendreship', { reship_id, logi_code: 'jd', logi_no: 'JD1' })
  passDays(1)
  const rates = (await orders()).list.map(({ order_type, commission }) => [order_type, commission])
  expect(rates).toEqual([
    [earned!.order_type, earned!.commission],
    [earned!.order_type, '0.00'],
  ])
})

test.each([
  ['the first order was closed', undefined],
  ['the first piece was returned out of a larger order', OTHER_SKU],
])('anchors earn no commission on their own purchases, except on one sample: %s', async (_what, otherSku) => {
  store.addresses[0]!.userId = ANCHOR
  const first = await buy(4, ANCHOR, 1, anchor, otherSku)
  if (otherSku) {
    await claim(1, first, anchor)
    passDays(1)
  } else setStatus(first, OrderStatus.closed, anchor.now)
  await buy(3, ANCHOR, 1, anchor)
  await buy(4, ANCHOR, 1, anchor)
  await buy(4, ANCHOR, 1, anchor)
  const samples = (await orders()).list.slice(0, 3).map((row) => [row.order_type, Number(row.commission) > 0])
  expect(samples).toEqual([
    [12, false],
    [12, true],
    [12, false],
  ])
})

test('without a bank account, no commission is settled, and the account can be closed', async () => {
  store.payouts = []
  await buy(2, ROOM)
  passDays(32)
  expect((await anchor.request('userlive.settle', {})).data).toEqual({ status: 0 })
  expect((await orders(1)).count).toBe(1)
  expect((await anchor.request('user.info', {})).data.commission_amt).toBe('44.16')
  await anchor.request('user.cancellation', {})
})

test.each([
  [800_00, 0],
  [800_05, 1],
  [3999_99, 640_00],
  [4000_00, 800_00],
])('the tax on a monthly commission of %i cents is %i', (earned, tax) => expect(monthlyTax(earned)).toBe(tax))
