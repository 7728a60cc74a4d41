import { beforeEach, expect, test } from 'vitest'
import { createHash } from 'node:crypto'
import { OrderStatus, OrderType } from '../../src/contract/codes'
import { helpCode } from '../../src/domain/proof'
import { seedOrders } from '../past/orders'
import { resetStore, store } from '../store'
import { orderOf, Shopper } from './fixture'
import { completePayment } from './payments'
import type { Order } from './records'
import { setStatus } from './setStatus'

let paidOrder: Order

beforeEach(() => {
  resetStore()
  seedOrders(Math.floor(Date.now() / 1000))
  paidOrder = store.orders.find(({ parts }) => parts[0]!.status === OrderStatus.received)!
})

/** Needs three helpers, one of them a new customer, and then costs 29.90 yuan. */
const NOTEBOOK = 2502

function person(id: number, isNew = false) {
  if (!store.users.some((one) => one.id === id))
    store.users.push({ ...store.users[0]!, id, mobile: `1390000000${id}` })
  // A user with a paid order is no new customer.
  const [part] = paidOrder.parts
  if (!isNew)
    store.orders.push({ ...paidOrder, id: `old${id}`, userId: id, parts: [{ ...part!, id: `old${id}` }] })
  const shopper = new Shopper(id)
  const help = (sponsors_id: number, time = 1) => {
    const captcha = helpCode('', time, (text) => createHash('md5').update(text).digest('hex'))
    return shopper.request('helpingactivities.help', { sponsors_id, ticket: '', ts: 1, captcha })
  }
  const state = async (id: number) => (await shopper.request('helpingactivities.detail', { id })).data
  return { shopper, help, state }
}
async function startBoost() {
  const sponsor = person(1)
  const fields = { activity_id: 1, goods_id: NOTEBOOK }
  const { id } = (await sponsor.shopper.request('helpingactivities.launch', fields)).data
  const { id: sku } = store.goods.get(NOTEBOOK)!.skus[0]!
  const order = (nums = 1, init_ts = 1) =>
    sponsor.shopper.order(orderOf(sku, { nums }, { order_type: OrderType.boost, init_ts }))
  return { sponsor, id, order }
}

test('enough helpers, some of them new customers, unlock the reduced price for one piece', async () => {
  const { sponsor, id, order } = await startBoost()
  const [first, second, third, newcomer] = [person(2), person(3), person(4), person(5, true)]
  await expect(sponsor.help(id)).rejects.toThrow('不能为自己助力')
  await expect(first.help(id, 2)).rejects.toThrow('请在澜禾汇中')
  expect((await first.help(id)).data?.coupon).toMatchObject({ discount_num: 1500 })
  await expect(first.help(id)).rejects.toThrow('已助力')
  await second.help(id)
  await expect(third.help(id)).rejects.toThrow('新用户')
  expect(await order()).toContain('还未完成')
  await newcomer.help(id)
  expect(await sponsor.state(id)).toMatchObject({ status: 2, new_user: 1, old_user: 2 })
  await expect(third.help(id)).rejects.toThrow('已满')
  const notices = (await sponsor.shopper.request('user.message', { page: 1, limit: 50 })).data
  expect(notices.filter(({ code }) => code === 'boost_complete')).toHaveLength(1)

  expect(await order(2)).toContain('限购一件')
  const placed = await order()
  expect(await order(1, 2)).toContain('前往支付')
  // 29.90 yuan, and 10 yuan freight.
  const payment = await sponsor.shopper.pay(placed)
  expect(payment.total_amount).toBe('39.90')
  completePayment(payment.id, sponsor.shopper.now)
  expect((await sponsor.state(id)).status).toBe(3)
  expect(await order(1, 3)).toContain('购买过')

  // A new boost for the same goods does not replace the first one.
  await startBoost()
  setStatus(placed, OrderStatus.closed, sponsor.shopper.now)
  expect((await sponsor.state(id)).status, 'the order was refunded').toBe(2)
  expect(await order(1, 4)).toMatch(/^\d+$/)
})

test('friends cannot help when a boost has expired', async () => {
  const { sponsor, id } = await startBoost()
  const friend = person(2)
  friend.shopper.now = sponsor.shopper.now += 86400
  expect((await sponsor.state(id)).status).toBe(-1)
  await expect(friend.help(id)).rejects.toThrow('已结束')
})
