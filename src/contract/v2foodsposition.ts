import { get, post } from './method'
import type { FoodCartLine, FoodCartRow, FoodStore, PointDish } from './v2foods'

/** A place in the park to which meals are brought for everybody who waits there, as its menu knows it. */
interface MenuPoint {
  id: number
  /** 0: nothing is brought there any more. */
  status: number
  name: string
  image_url: string
}

/** One cart holds the dishes of several restaurants. */
export interface PointCartRow extends FoodCartRow {
  merchant_id: number
  store: FoodStore
}

/** Fixed-point dish shops: home and cart. */
export const v2foodsposition = {
  'v2foodsposition.home': get<
    { position_id?: number | string; merchant_id?: number | string },
    {
      /** The restaurant that was asked for, or the first. */
      list: {
        merchant_id?: number
        /** JSON text of a `FoodStore`. */
        store?: string
        store_open: number
        waimai_open: number
        goods?: PointDish[]
      }[]
    },
    {
      bg_url?: string
      position?: MenuPoint | null
      merchant_list: { id: number; store_name?: string; name: string }[]
      now: number
    }
  >(),
  'v2foodsposition.cart': get<object, { list?: PointCartRow[] }, { now: number }>(),
  'v2foodsposition.cartadd': post<FoodCartLine>(),
  'v2foodsposition.cartdel': post<{ ids: string }>(),
  'v2foodsposition.cartsetnums': post<{ id: number; nums: number }>(),
}
