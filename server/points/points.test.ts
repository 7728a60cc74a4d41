import { beforeEach, expect, test } from 'vitest'
import { dayAfter, todayOf } from '../../src/domain/hotel/stay'
import { dateStrToTimestamp } from '../../src/domain/time'
import { readCentre } from '../../src/domain/points/centre'
import { orderOf, Shopper } from '../buying/fixture'
import { applyDueChanges } from '../buying/dueChanges'
import { completePayment } from '../buying/payments'
import { stayRequest } from '../past/stays'
import { resetStore, store } from '../store'
import { day } from '../time'
import { movePoints } from './points'

beforeEach(resetStore)

const DAY = 86400
const LISTENER = 2
const COUPON = 12
const BADGE = { offer: 106, sku: 160101, point: 280 }

const shopper = (userId = LISTENER) => new Shopper(userId)
const balance = () => store.users.find(({ id }) => id === LISTENER)!.points

test('every day of signing in brings its reward, and after a missed day the rewards start again', async () => {
  const user = shopper()
  const got: number[] = []
  for (const days of [0, 1, 2, 3, 4, 5, 6, 7, 9]) {
    user.now = day(Math.floor(Date.now() / 1000), days, 12)
    got.push((await user.request('v2point.sign', {})).data)
    await expect(user.request('v2point.sign', {})).rejects.toThrow('已经签到')
  }
  expect(got).toEqual([5, 5, 10, 10, 15, 20, 50, 50, 5])
  const { data } = await user.request('v2point.index', { page: 1, limit: 20 })
  expect(data.user_info).toMatchObject({ point: 120 + 170, conti_sign: 1 })
  expect(Object.keys(data.sign_info!.data.asi!)).toHaveLength(9)
})

test('a repeated request exchanges points for only one coupon', async () => {
  const user = shopper()
  store.users.find(({ id }) => id === LISTENER)!.points = 320
  await user.request('v2point.exchange', { id: COUPON, tap_id: 'one' })
  await user.request('v2point.exchange', { id: COUPON, tap_id: 'one' })
  expect(balance()).toBe(170)
  await user.request('v2point.exchange', { id: COUPON, tap_id: 'two' })
  await expect(user.request('v2point.exchange', { id: COUPON, tap_id: 'three' })).rejects.toThrow('积分不足')
  expect(store.heldCoupons.filter(({ userId }) => userId === LISTENER)).toHaveLength(2)
})

test('a repeated request exchanges points for only one item, and cannot change its address', async () => {
  store.pointOffers.get(BADGE.offer)!.pay = 0
  const user = shopper(1)
  const [buyer] = store.users
  buyer!.points = 1000
  const exchange = (address_id: number) =>
    user.request('user.pointexchange', { id: BADGE.offer, memo: '', address_id, tap_id: 'one' })
  await exchange(1)
  await exchange(1)
  await expect(exchange(2)).rejects.toThrow('原来的地址')
  store.addresses.find(({ id }) => id === 1)!.address = '枫林路 9 号'
  await expect(exchange(1)).rejects.toThrow('原来的地址')
  expect(buyer!.points).toBe(1000 - BADGE.point)

  const { id: order_id, parts } = store.orders.at(-1)!
  const { merchantId: merchant_id } = parts[0]!
  const cancellation = { order_id, merchant_id, type: 4, images: '', reason: '不想要了', remark: '' } as const
  await user.request('order.addaftersales', cancellation)
  user.now += 60
  applyDueChanges(user.now)
  expect(buyer!.points).toBe(1000)
  await exchange(1)
  expect(buyer!.points, 'the first exchange was cancelled').toBe(1000 - BADGE.point)
})

test('the points of an order are refunded when it is closed unpaid, and when it is paid and cancelled', async () => {
  const user = shopper()
  const listener = store.users.find(({ id }) => id === LISTENER)!
  listener.points = 0
  movePoints(listener, 300, 'sign', '每日签到', user.now, user.now + DAY)
  const ask = (init_ts: number) =>
    user.order(orderOf(BADGE.sku, {}, { uship_id: 3, is_use_point: 1, award_id: BADGE.offer, init_ts }))
  await ask(1)
  expect(balance()).toBe(20)
  expect(await ask(2)).toBe('你的积分不足')
  user.now += 3600
  applyDueChanges(user.now)
  expect(balance()).toBe(300)

  const order = await ask(3)
  const exchangeCount = async () =>
    (await user.request('v2point.detail', { id: String(BADGE.offer) })).data.exchange_count
  expect(await exchangeCount(), 'an order that still has to be paid').toBe(0)
  completePayment((await user.pay(order)).id, user.now)
  expect(await exchangeCount()).toBe(1)
  expect(balance()).toBe(20)
  const exchanges = async () => (await user.request('user.pointexchangelog', { page: 1, limit: 15 })).data
  expect(await exchanges()).toHaveLength(1)
  const { merchantId: merchant_id } = store.orders.find(({ id }) => id === order)!.parts[0]!
  await user.request('order.addaftersales', {
    order_id: order,
    merchant_id,
    type: 4,
    images: '',
    reason: '不想要了',
    remark: '',
  })
  user.now += 60
  applyDueChanges(user.now)
  expect(balance()).toBe(300)
  expect(await exchanges()).toEqual([])
  expect(store.pointOffers.get(BADGE.offer)!.stock).toBe(200)
  const { data } = await user.request('v2point.userpointlog', { page: 1, limit: 20, sub_type: 1 })
  expect(data.filter(({ type_name }) => type_name === '退回')).toHaveLength(2)
  applyDueChanges(user.now + DAY)
  expect(balance(), 'they last no longer than they would have').toBe(0)
})

test('unspent points expire, and the oldest are spent first', async () => {
  const { points } = store.users[0]!
  const user = shopper(1)
  const { data } = await user.request('v2point.index', {})
  expect(data.expired).toMatchObject([{ total: 120 }])
  await user.request('v2point.exchange', { id: 11 })
  applyDueChanges(user.now + 20 * DAY)
  expect(store.users[0]!.points).toBe(points - 300)
})

test('points expire at the beginning of the day that the points center shows', async () => {
  const { points } = store.users[0]!
  const { data } = await shopper(1).request('v2point.index', {})
  const [{ day: date, total }] = data.expired as [{ day: string; total: number }]
  const midnight = dateStrToTimestamp(`${date} 00:00:00`) / 1000
  applyDueChanges(midnight - 1)
  expect(store.users[0]!.points).toBe(points)
  applyDueChanges(midnight)
  expect(store.users[0]!.points).toBe(points - total)
})

test('the points center counts finished stays among the orders to evaluate, as the order list does', async () => {
  const user = shopper(1)
  const start = dayAfter(todayOf(new Date(user.now * 1000)), 1)
  const stay = stayRequest({ rate_code: 'RAIN-2', start, end: dayAfter(start, 1) }, 1, 1000)
  const { order_id } = (await user.request('hotelorder.create', stay)).data
  completePayment((await user.pay(order_id)).id, user.now)
  user.now += 3 * DAY
  const { tasks } = (await user.request('v2point.index', {})).data
  expect(tasks!.data!.find(({ type }) => type === 'comment')).toMatchObject({ count: 1 })
  expect((await user.request('order.getorderstatusnum', { ids: '4' })).data).toMatchObject({ 4: 1 })
})

test('users are reminded of signing in once a day, unless they have signed in', async () => {
  const user = shopper()
  const told = () => store.notices.filter(({ code }) => code === 'sign_alert').length
  user.now = day(user.now, 1, 8)
  expect(await user.request('v2point.sign_alert', {})).toMatchObject({ msg: '签到提醒已开启' })
  const seen = []
  for (const hours of [0, 2, 4, 24, 26]) {
    applyDueChanges(user.now + hours * 3600)
    seen.push(told())
  }
  user.now += 2 * DAY
  await user.request('v2point.sign', {})
  applyDueChanges(user.now + 2 * 3600)
  expect([...seen, told()]).toEqual([0, 1, 1, 1, 2, 2])
})

test('the points center shows a notice until it is read', async () => {
  const user = shopper()
  const alert = async () => readCentre((await user.request('v2point.index', {})).data, null).notice
  const { id } = (await alert())!
  await user.request('user.readmessage', { id })
  expect(await alert()).toBeUndefined()
})
