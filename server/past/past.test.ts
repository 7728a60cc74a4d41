/*
 * Checks the seeded history mostly as a user would see it, through requests of shoppers 15 and 16,
 * and the likes directly in the store. `seedPast` adds to the shared store, so the store is reset
 * before each test; otherwise the counts would grow from one test to the next.
 */
import { beforeEach, expect, test } from 'vitest'
import { MarkType, OrderStatus, OrderType } from '../../src/contract/codes'
import { Delivery } from '../../src/contract/delivery'
import { BoostStatus } from '../../src/contract/helpingactivities'
import { Shopper } from '../buying/fixture'
import { resetStore, store } from '../store'
import { seedPast } from '.'

beforeEach(resetStore)

test('seeds gifts in every status between two friends, and prizes', async () => {
  const her = new Shopper(15)
  seedPast(her.now)
  // Sums up each gift as text, such as `2 1 taken sent`. An empty name or an empty list of
  // deliveries is filtered out, and so would be a status of 0.
  const box = async (type: number) =>
    (await her.request('gift.index', { type })).data.map(({ pay_status, status, ship_name, deli }) =>
      [pay_status, status, ship_name && 'taken', deli.length && 'sent'].filter(Boolean).join(' '),
    )
  // Gifts she sent, the latest first: from 2 hours ago, 4 days, 12 days and 30 days. The third was
  // never accepted and ends like the cancelled fourth.
  expect(await box(1)).toEqual(['2 1', '2 1 taken sent', '4 3', '4 3'])
  // The first was accepted at `now`, so nothing has been sent yet.
  expect(await box(2)).toEqual(['2 1 taken', '2 1 taken sent', '2 2 taken sent'])
  expect((await her.request('user.winnings', { page: 1, limit: 15 })).data).toHaveLength(3)
})

test('seeds boosts, meals and a redeemed card for one user', async () => {
  const shopper = new Shopper(16)
  seedPast(shopper.now)
  const page = { page: 1, limit: 15 }
  const { data: boosts } = await shopper.request('helpingactivities.index', page)
  expect(boosts.map(({ status }) => status)).toEqual([BoostStatus.running, BoostStatus.complete])
  const filter = { ...page, status: null, order_type: OrderType.food }
  const { list: meals } = (await shopper.request('order.getorderlist', filter)).data
  expect(meals).toMatchObject([
    { order_status: OrderStatus.done, ship_method: Delivery.dineIn },
    { order_status: OrderStatus.done, ship_method: Delivery.courier },
  ])
  const { data: cards } = await shopper.request('exchange.my_exchange', page)
  expect(cards).toHaveLength(1)
})

test('seeds each like of a film or an image post after its publication', () => {
  const now = store.openedAt
  seedPast(now)
  const likes = store.likes.filter(({ type }) => type === MarkType.content)
  // Without this, the loop would pass on an empty list.
  expect(likes.length).toBeGreaterThan(0)
  for (const { targetId, at } of likes) {
    expect(at).toBeGreaterThan(store.contents.get(targetId)!.at)
    expect(at).toBeLessThan(now)
  }
})
