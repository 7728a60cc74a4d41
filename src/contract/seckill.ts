import { get } from './method'
import type { Yuan } from './yuan'

export interface BatchGoods {
  goods_id: number
  product_id: number
  goods_name: string
  goods_image_url: string
  price: Yuan
  kill_price: Yuan
  kill_stock: number
  /** From 0 to 5. */
  hot: number
}

export interface SeckillActivity {
  name?: string
  /** Date and time. Only the date counts. */
  start_ts: string
  end_ts: string
  /** `start` and `end`: times of day, HH:MM. */
  pici_list?: { pici: number; start: string; end: string; skus?: BatchGoods[] }[]
}

/** The platform's flash sale that has several batches a day. */
export const seckill = {
  'seckill.product_list': get<object, SeckillActivity>(),
}
