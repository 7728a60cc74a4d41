import { get, post } from './method'
import type { Yuan } from './yuan'

export interface WindowGoods {
  id: number
  image: string
  name: string
  price: Yuan
}

/** Goods that a user recommends on their page. */
export const shopwindow = {
  'shopwindow.index': get<{ page: number; limit: number; user_id: number | string }, WindowGoods[]>(),
  'shopwindow.del': post<{ goods_id: number[] }, null>(),
  /** Shows or hides an item. Without `wanted`, its state is switched. */
  'shopwindow.status': post<{ goods_id: number; wanted?: boolean }, null>(),
  'shopwindow.add': post<{ goods_id: number }, null>(),
}
