import { beforeEach, expect, test } from 'vitest'
import { OrderStatus, OrderType } from '../../src/contract/codes'
import { day } from '../time'
import { resetStore, store } from '../store'
import { isNewcomer } from './buyer'
import { orderOf, paymentIdIn, Shopper } from './fixture'
import { completePayment } from './payments'
import { setStatus } from './setStatus'

beforeEach(resetStore)

/** Goods for teams of 2 at 198 yuan, and of 5 at 178 yuan. */
const goods = () => [...store.goods.values()].find(({ groupBuy }) => groupBuy?.ladder.length === 2)!

function person(id: number) {
  const [user, address] = [store.users[0]!, store.addresses[0]!]
  if (!store.users.some((one) => one.id === id)) store.users.push({ ...user, id, mobile: `1390000000${id}` })
  store.addresses.push({ ...address, id: 9000 + id, userId: id })
  const shopper = new Shopper(id)
  const order = (number: number, other_group_id = 0) => {
    const params = JSON.stringify({ number, other_group_id })
    const sku = goods().skus.find(({ stock }) => stock > 5)!
    const fields = { order_type: OrderType.groupBuy, params, uship_id: 9000 + id, init_ts: ++purchases }
    return shopper.order(orderOf(sku.id, {}, fields))
  }
  /** Starts a payment and returns a function that completes it. */
  const pay = async (order: string) => {
    const payment = await shopper.pay(order)
    return () => completePayment(payment.id, shopper.now)
  }
  const state = async (order_id: string) => {
    const { orders, group_buy } = (await shopper.request('order.details', { order_id })).data
    return [orders[0]!.order_status, group_buy?.status]
  }
  const team = async (list_id: number) => (await shopper.request('groupbuy.detail', { list_id })).data
  return { shopper, order, pay, state, team }
}
let purchases = 0

async function openTeam(starter: ReturnType<typeof person>) {
  const order = await starter.order(2)
  const { shopper } = starter
  const pay = { ids: order, payment_code: 'alipay', payment_type: 1 as const }
  const { data, group_buy_list_id } = await shopper.request('user.pay', pay)
  completePayment(paymentIdIn(data), shopper.now)
  return { order, team: group_buy_list_id! }
}

test('orders are shipped when their team is complete, and a payment that comes too late is refunded', async () => {
  const [first, second, third] = [person(1), person(2), person(3)]
  const { order, team } = await openTeam(first)
  expect(await first.state(order)).toEqual([OrderStatus.toShip, 1])
  expect(await first.team(team)).toMatchObject({ status: 1, number: 2, join_number: 1 })
  first.shopper.now += 7200
  expect(await first.state(order)).toEqual([OrderStatus.toShip, 1])
  expect(await first.order(2, team)).toContain('已参加')

  const joined = await second.order(2, team)
  const late = await third.order(2, team)
  const [payJoined, payLate] = [await second.pay(joined), await third.pay(late)]
  payJoined()
  payLate()
  expect(await second.state(joined)).toEqual([OrderStatus.toShip, 2])
  expect(await third.state(late)).toEqual([OrderStatus.closed, -1])
  expect(await first.team(team)).toMatchObject({ status: 2, join_number: 2 })
  const notices = (await first.shopper.request('user.message', { page: 1, limit: 50 })).data
  expect(notices.filter(({ jump_url }) => jump_url === '/pages/my/tuangou')).toHaveLength(1)
  first.shopper.now += 7200
  expect((await first.state(order))[0]).toBe(OrderStatus.shipped)
  expect(await third.order(2, team)).toContain('已满员')
})

test('a user still counts as new after a failed team, and after deliveries of a subscription card', async () => {
  const { order, pay, state, shopper } = person(50)
  const user = store.users.find(({ id }) => id === 50)!
  const number = await order(2)
  const completeOrder = await pay(number)
  completeOrder()
  expect(isNewcomer(user)).toBe(false)
  store.orders.at(-1)!.type = OrderType.bound
  expect(isNewcomer(user)).toBe(true)
  store.orders.at(-1)!.type = OrderType.groupBuy
  shopper.now += 2 * 86400
  expect((await state(number))[0]).toBe(OrderStatus.closed)
  expect(isNewcomer(user)).toBe(true)
})

test('an unpaid order is cancelled and its goods are released when its team is full', async () => {
  const [first, second, third] = [person(1), person(2), person(3)]
  const { team } = await openTeam(first)
  const joined = await second.order(2, team)
  const waiting = await third.order(2, team)
  const sku = store.skus.get(store.orders.at(-1)!.parts[0]!.lines[0]!.skuId)!
  const { stock } = sku
  const payJoined = await second.pay(joined)
  payJoined()
  expect(await third.state(waiting)).toEqual([OrderStatus.cancelled, undefined])
  expect(sku.stock).toBe(stock + 1)
  const [notice] = (await third.shopper.request('user.message', { page: 1, limit: 1 })).data
  expect(notice).toMatchObject({ content: expect.stringContaining('已满员') })
})

test('refuses the payment of a cancelled order', async () => {
  const { shopper, order, pay } = person(1)
  const order_ids = await order(2)
  await shopper.request('order.cancel', { order_ids, reason: '' })
  await expect(pay(order_ids)).rejects.toThrow('订单已关闭')
})

test.each([
  ['with the day', 0, 0],
  ['earlier', 1, 0],
  ['hours before the next request', 1, 7200],
])(
  'a user gets a notice, and keeps it, if their team ends %s and they have not paid',
  async (_, nth, overdue) => {
    const { shopper, order } = person(1)
    const fetchNotices = async () => (await shopper.request('user.message', { page: 1, limit: 50 })).data
    const closingNotice = expect.arrayContaining([expect.objectContaining({ title: '订单关闭提醒' })])
    shopper.now = day(shopper.now, 1)
    await fetchNotices()
    const { id, number, until } = goods().groupBuy!.teams[nth]!
    shopper.now = until - 60
    await order(number, id)
    shopper.now = until + overdue
    expect(await fetchNotices()).toEqual(closingNotice)
    shopper.now += 86400
    expect(await fetchNotices()).toEqual(closingNotice)
  },
)

test('an order that was not paid in time is closed for that reason, also if its team has ended since', async () => {
  const { shopper, order } = person(1)
  // The teams of the next day begin with the first request on it.
  shopper.now = day(shopper.now, 1)
  await shopper.request('user.info', {})
  const { id, number } = goods().groupBuy!.teams[0]!
  const order_id = await order(number, id)
  shopper.now += 86400
  const { cancel_reason } = (await shopper.request('order.details', { order_id })).data.orders[0]!
  expect(cancel_reason).toContain('超时未支付')
})

test('orders are refunded when their team is not complete in time', async () => {
  const [first, second] = [person(1), person(2)]
  const { order, team } = await openTeam(first)
  first.shopper.now += 86400
  expect(await first.state(order)).toEqual([OrderStatus.closed, -1])
  const [notice] = (await first.shopper.request('user.message', { page: 1, limit: 1 })).data
  expect(notice).toMatchObject({ content: expect.stringContaining('198 元已原路退回') })
  second.shopper.now += 86400
  expect(await second.order(2, team)).toContain('已失效')
})

test('a team for new users accepts one whose first team has failed', async () => {
  goods().groupBuy!.newcomersSince = 0
  const [starter, newcomer] = [person(1), person(99)]
  await openTeam(newcomer)
  starter.shopper.now = newcomer.shopper.now += 86400
  const { team } = await openTeam(starter)
  expect(await newcomer.order(2, team)).toMatch(/^\d+$/)
  const buyer = person(98)
  setStatus(await buyer.order(2), OrderStatus.toShip, buyer.shopper.now)
  expect(await buyer.order(2, team)).toContain('仅限新用户')
})

test('a new member pays the price of the team, whatever the request says', async () => {
  const [first, second] = [person(1), person(2)]
  const { team } = await openTeam(first)
  expect(await second.order(5, team)).toContain('有变化')
  expect(await second.order(3)).toContain('成团人数')
  await second.order(2, team)
  expect(store.orders.at(-1)!.dues[0]!.amount).toBe(goods().groupBuy!.ladder[0]!.price)
})

test('the limit for one user applies to all SKUs of the goods together', async () => {
  const { skus, groupBuy } = [...store.goods.values()].find(
    (one) => one.groupBuy?.limit === 1 && one.skus[1],
  )!
  const shopper = new Shopper()
  const params = JSON.stringify({ number: groupBuy!.ladder[0]!.number, other_group_id: 0 })
  const order = (at: number) =>
    shopper.order(orderOf(skus[at]!.id, {}, { order_type: OrderType.groupBuy, params, init_ts: at + 1 }))
  expect(await order(0)).toMatch(/^\d+$/)
  expect(await order(1)).toContain('每人限购1件')
})

test('an item has open teams again on the day after users have joined all of them', async () => {
  const user = person(1)
  const openTeams = async () =>
    (await user.shopper.request('goods.getdetial', { id: goods().id })).data.other_group_buy_list!
  const joined = (await openTeams()).map(({ id }) => id)
  for (const [index, id] of joined.entries()) {
    const member = person(index + 1)
    const pay = await member.pay(await member.order(2, id))
    pay()
  }
  expect(await openTeams()).toEqual([])
  user.shopper.now = day(user.shopper.now, 1, 12)
  expect(await openTeams()).not.toEqual([])
})
