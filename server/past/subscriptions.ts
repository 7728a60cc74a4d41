/*
 * Writes three subscriptions of user 20 straight into the store, each with its card marked as
 * used, and lets `advanceSubscriptions` work through the time since. A separate order of three
 * cards follows.
 */
import { timeToDate } from '../../src/domain/time'
import { advanceOrders } from '../buying/dueChanges'
import { postalAddress } from '../buying/addresses'
import type { Subscription } from '../cards/records'
import { advanceSubscriptions } from '../cards/subscriptions'
import { findUser, store } from '../store'
import { buy } from './orders'
import { DAY, daysAgo } from '../time'

const SUBSCRIBER_ID = 20

const activated: [code: string, days: number, more?: Partial<Subscription>][] = [
  ['DY25060013', 140],
  ['DY25060012', 75, { isPaused: true }],
  ['DY25060011', 40],
]

/** Seeds one subscription in each status, and an order of cards that nobody has used yet. */
export function seedSubscriptions(now: number) {
  const subscriber = findUser(SUBSCRIBER_ID)!
  const address = store.addresses.find(({ userId }) => userId === SUBSCRIBER_ID)!
  for (const [code, days, more] of activated) {
    const card = store.subscriptionCards.get(code)!
    const at = daysAgo(now, days)
    card.isUsed = true
    const subscription: Subscription = {
      id: ++store.lastId,
      userId: SUBSCRIBER_ID,
      code,
      goodsId: card.goodsId,
      at,
      firstDay: timeToDate(at + 3 * DAY, true),
      roundDay: 8,
      address: postalAddress(address),
      orderIds: [],
    }
    store.subscriptions.push(subscription)
    // The paused one is advanced for 35 days only, up to 40 days ago.
    advanceSubscriptions(more?.isPaused ? at + 35 * DAY : now)
    // The pause is set after those 35 days have been worked through, but before the next pass
    // advances the subscriptions to `now`.
    Object.assign(subscription, more)
  }
  buy({ goods: [[182101, 3]], addressId: address.id, isPaid: true }, subscriber, daysAgo(now, 2))
  advanceOrders(now)
}
