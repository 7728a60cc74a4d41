import { get, post } from './method'
import type { Yuan } from './yuan'

export interface SaleGoods {
  id: number
  /** Same as `id`, where the server sends it. */
  goods_id?: number
  name: string
  merchant_name: string
  image_url: string
  kill_price: Yuan
  origin_price: Yuan
  kill_stock: number
  kill_stock_all: number
  /** 1: the user wants to be reminded. */
  is_notice: number
}

/** Flash sales: goods by sale date, the sale dates, reminders. */
export const group = {
  /** By date, YYYY-MM-DD; the earliest first. */
  'group.getlist': get<{ type?: number }, Record<string, SaleGoods[]>>(),
  'group.gettimelist': get<object, string[]>(),
  /** Without `wanted`, the reminder is switched. */
  'group.notice': post<{ goods_id: number; activity_date: string; wanted?: boolean }>(),
}
