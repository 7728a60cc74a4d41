import { get, post } from './method'
import type { Dish, FoodCartLine, FoodCartRow } from './v2foods'

/** A place in the park to which meals are brought for everybody who waits there. */
export interface MealPoint {
  id: number
  /** 0: nothing is brought there any more. */
  status: number
  name: string
  address: string
  image_url: string
  /** "latitude,longitude" */
  location: string
}

/** Fixed-point dish shops: home and cart. */
export const v2foodsposition = {
  'v2foodsposition.home': get<
    { position_id: number | string; merchant_id?: number | string },
    {
      list: {
        merchant_id: number
        /** JSON text of a `FoodStore`. */
        store: string
        store_open: number
        waimai_open: number
        goods: Dish[]
      }[]
    },
    {
      bg_url: string
      position: MealPoint | null
      merchant_list: { id: number; store_name: string; name: string }[]
      now: number
    }
  >(),
  'v2foodsposition.cart': get<object, { list: FoodCartRow[] }, { now: number }>(),
  'v2foodsposition.cartadd': post<FoodCartLine>(),
  'v2foodsposition.cartdel': post<{ ids: string }>(),
  'v2foodsposition.cartsetnums': post<{ id: number; nums: number }>(),
}
