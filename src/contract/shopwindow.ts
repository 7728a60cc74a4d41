import { get, post } from './method'
import type { Yuan } from './yuan'

export interface WindowGoods {
  id: number
  image: string
  name: string
  price: Yuan
}

/** What somebody recommends to all who come to his page. */
export const shopwindow = {
  'shopwindow.index': get<{ page: number; limit: number; user_id: number | string }, WindowGoods[]>(),
  'shopwindow.del': post<{ goods_id: number[] }, null>(),
  /** Shows a goods that is in the window, or hides it. */
  'shopwindow.status': post<{ goods_id: number }, null>(),
  'shopwindow.add': post<{ goods_id: number }, null>(),
}
