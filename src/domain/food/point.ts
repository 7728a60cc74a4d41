import type { FoodStore } from '@/contract/v2foods'
import { timeToDate } from '../time'
import type { FoodOrderLine } from './order'
import { canBring } from './ways'

/** Why a restaurant brings nothing to the fixed points now; empty while it does. */
export function whyNotBringing(store: FoodStore, now: number) {
  if (store.store_open !== 1) return '该店铺休息中'
  return canBring(store, timeToDate(now)) ? '' : '该店铺暂停配送'
}

/** The dishes that can be brought now, restaurant by restaurant. The others wait in the cart. */
export const broughtNow = <Line extends FoodOrderLine>(lines: readonly Line[], now: number): Line[] =>
  lines
    .filter(({ store }) => !whyNotBringing(store, now))
    .sort((one, other) => one.merchant_id - other.merchant_id)
