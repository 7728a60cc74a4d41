import { seedCategories } from './categories'
import { tea } from './goods/tea'
import { stock } from './goods/stock'
import { labels } from './labels'
import { seedMerchants } from './merchants'
import { seedMarkups, seedSeckills } from './offers'
import { seedUsers } from './users'

const byId = <T extends { id: number }>(rows: T[]) => new Map(rows.map((row) => [row.id, row]))

/** The shop as it stands when the backend starts. */
export function seedShop(now: number) {
  const merchants = seedMerchants()
  const categories = seedCategories()
  const goods = [...tea].map((plan) => stock(plan, now, categories, merchants))
  return {
    users: seedUsers(),
    merchants: byId(merchants),
    stores: byId([]),
    categories: byId(categories),
    labels: byId(labels),
    goods: byId(goods),
    /** The same records as in their goods. */
    skus: byId(goods.flatMap(({ skus }) => skus)),
    seckills: byId(seedSeckills()),
    markups: byId(seedMarkups()),
  }
}
