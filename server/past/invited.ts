/*
 * Gives user 17 an inviter and six paid purchases, then brings the orders up to `now` together.
 */
import { advanceOrders } from '../buying/dueChanges'
import { findUser } from '../store'
import { DAY } from '../time'
import { buy } from './orders'

/** Purchases of the invited user. */
const purchases: [daysAgo: number, skuId: number, nums: number][] = [
  [75, 160101, 2],
  [48, 130801, 1],
  [33, 220601, 2],
  [26, 110101, 1],
  [21, 100901, 1],
  [2, 130301, 1],
]

export function seedInvited(now: number) {
  const user = findUser(17)!
  // 80 days ago lies before the earliest purchase, 75 days ago.
  user.invitation = { by: 1, at: now - 80 * DAY }
  for (const [daysAgo, skuId, nums] of purchases)
    buy({ goods: [[skuId, nums]], isPaid: true, addressId: 17 }, user, now - daysAgo * DAY)
  advanceOrders(now)
}
