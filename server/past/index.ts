import { seedBoosts } from './boosts'
import { seedGifts } from './gifts'
import { seedInvited } from './invited'
import { seedMarks } from './marks'
import { seedMeals } from './meals'
import { seedOrders } from './orders'
import { seedRedemptions } from './redemptions'
import { seedSales } from './sales'
import { seedStays } from './stays'
import { seedSubscriptions } from './subscriptions'

/**
 * Seeds orders and other actions of the seeded users. The orders go through the rules of the backend, so the store
 * has to be seeded first.
 */
export function seedPast(now: number) {
  seedOrders(now)
  seedMarks(now)
  seedGifts(now)
  seedInvited(now)
  seedSubscriptions(now)
  seedStays(now)
  seedSales(now)
  seedBoosts(now)
  seedMeals(now)
  seedRedemptions(now)
}
