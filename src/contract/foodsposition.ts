import { post } from './method'
import type { FoodCartLine } from './v2foods'

/** A dish with its extras, joined by commas. */
export type FeedCartLine = Omit<FoodCartLine, 'spec_ids' | 'cook_ids' | 'order_type'> & { feed_ids: string }

/** The cart of a fixed point, for the first-generation page of a dish. */
export const foodsposition = {
  'foodsposition.cartadd': post<FeedCartLine>(),
}
