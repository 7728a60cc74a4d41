import { beforeEach, expect, test, vi } from 'vitest'
import type { GridLottery } from '../../src/contract/addonsturntable'
import { OrderStatus, OrderType } from '../../src/contract/codes'
import { orderOf, Shopper } from '../buying/fixture'
import { resetStore, store } from '../store'
import { placeOfLot } from './draws'
import { lotteries } from './lotteries'

const lots = vi.hoisted(() => ({ lot: 0 }))
vi.mock('node:crypto', async (original) => ({ ...(await original<object>()), randomInt: () => lots.lot }))

beforeEach(() => {
  resetStore()
  store.orders = []
  lots.lot = 0
})

const DAY = 86400
const SKU = 100301
const draw = (shopper: Shopper, init_ts = 0) =>
  shopper.request('addonsturntable.do', { id: 1, code: 0, init_ts }).then(({ data }) => data)
const look = (shopper: Shopper) =>
  shopper.request('addonsturntable.index', { id: 1, code: 0 }).then(({ data }) => data as GridLottery)
const { free } = lotteries[0]!

test('a repeated request for a draw returns the same prize and uses only one draw', async () => {
  const shopper = new Shopper(2)
  const first = await draw(shopper, 77)
  expect(await draw(shopper, 77)).toEqual(first)
  expect((await look(shopper)).turntable_times).toBe(free - 1)
  expect(store.prizes.filter(({ userId }) => userId === 2)).toHaveLength(1)

  await draw(shopper, 78)
  expect((await look(shopper)).turntable_times).toBe(free - 2)
})

test('orders and sharing bring a limited number of extra draws, and the free draws return the next day', async () => {
  const shopper = new Shopper()
  for (let n = 0; n < free; n++) await draw(shopper)
  await expect(draw(shopper)).rejects.toThrow('次数已用完')

  const share = () => shopper.request('addonsturntable.share', { id: 1 }).then(({ data }) => data.is_add)
  expect([await share(), await share()]).toEqual([1, 0])
  await draw(shopper)
  const id = await shopper.order(orderOf(SKU))
  const order = store.orders.find((one) => one.id === id)!
  order.paidAt = shopper.now
  const { turntable_times, task } = await look(shopper)
  expect(turntable_times).toBe(1)
  expect(task!.map(({ today_times }) => today_times)).toEqual([1, 0])
  const sent = { ...order, exchangedFrom: order.id }
  store.orders.push(sent, { ...order, type: OrderType.bound })
  expect((await look(shopper)).turntable_times, 'exchanged goods and subscriptions').toBe(1)
  store.orders.splice(-2)
  order.parts[0]!.status = OrderStatus.closed
  expect((await look(shopper)).turntable_times, 'it was called off').toBe(0)

  shopper.now += DAY
  expect((await look(shopper)).turntable_times).toBe(free)
})

test('an award that has reached its daily maximum is not drawn again, also for other users', async () => {
  expect((await draw(new Shopper(1))).find_grid_key).toBe(1)
  expect((await draw(new Shopper(2))).find_grid_key).toBe(2)
})

test('the chance of an award is proportional to its odds', () => {
  const awards = [{ odds: 1 }, { odds: 0 }, { odds: 3 }]
  expect([0, 1, 2, 3].map((lot) => placeOfLot(awards, lot))).toEqual([1, 3, 3, 3])
})

test('guests can see a lottery, and nobody can draw after its end', async () => {
  expect((await look(new Shopper(null))).grid).toHaveLength(8)
  const late = new Shopper(2)
  late.now += 400 * DAY
  expect((await look(late)).grid).toHaveLength(8)
  lotteries[0]!.until = -1
  expect(await look(late)).toEqual({ version: 2 })
  await expect(draw(late)).rejects.toThrow('活动已结束')
})
