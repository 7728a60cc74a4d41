import { get, post } from './method'
import type { FoodCartLine, FoodCartRow, FoodStore, PointDish } from './v2foods'

/** A place to which restaurants deliver. */
interface MenuPoint {
  id: number
  /** 0: no more deliveries there. */
  status: number
  name: string
  image_url: string
}

/** The cart can have dishes of several restaurants. */
export interface PointCartRow extends FoodCartRow {
  merchant_id: number
  store: FoodStore
}

/** Restaurants that deliver to fixed points: their menus, and one cart for all points. */
export const v2foodsposition = {
  'v2foodsposition.home': get<
    { position_id?: number | string; merchant_id?: number | string },
    {
      /** The requested restaurant, or the first one. */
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
