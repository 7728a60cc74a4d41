import { get, post } from './method'
import type { FoodCartLine } from './v2foods'

/** A dish, with its extras joined by commas. */
export type FeedCartLine = Omit<FoodCartLine, 'spec_ids' | 'cook_ids' | 'order_type'> & { feed_ids: string }

/** The first generation of `v2foodsposition`. Only the page of a dish still uses it. */
export const foodsposition = {
  'foodsposition.home': get(),
  'foodsposition.cart': get(),
  'foodsposition.cartadd': post<FeedCartLine>(),
  'foodsposition.cartdel': post(),
  'foodsposition.cartsetnums': post(),
}
