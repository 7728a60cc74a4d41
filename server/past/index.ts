import { seedGifts } from './gifts'
import { seedInvited } from './invited'
import { seedMarks } from './marks'
import { seedOrders } from './orders'
import { seedSales } from './sales'
import { seedStays } from './stays'
import { seedSubscriptions } from './subscriptions'

/** What the seeded users have done so far. It goes through the backend's own rules, so it comes after the store. */
export function seedPast(now: number) {
  seedOrders(now)
  seedMarks(now)
  seedGifts(now)
  seedInvited(now)
  seedSubscriptions(now)
  seedStays(now)
  seedSales(now)
}
