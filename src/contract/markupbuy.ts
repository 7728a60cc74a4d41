import type { CartItem, MarkupProgress } from './cart'
import { get } from './method'

export interface MarkupOffer {
  goods_id: number
  product_id: number
  goods_name: string
  image: string
  spes_desc: string
  /** Beside the goods of the activity, and without them; yuan. */
  sku_price: string
  price: string
  /** 0: out of stock. */
  sku_stock: number
  sku_ship_method: number
  store_id: number
  address: string
}

/** An add-on activity, and how far the user's cart has come in it. */
export interface MarkupStanding {
  markupbuy_activity: {
    id: number
    rule_name: string
    /** "进行中" while it runs. */
    status_txt: string
    buy_limit: number
    /** 1: the threshold counts pieces; else yuan. */
    rule: number
    rule_value: number
    start_ts: string
    end_ts: string
  }
  markupbuy_activity_logic: {
    data: {
      markupbuy_acts: Record<string, MarkupProgress & { diff: number; rule: number; rule_value: number }>
      list: CartItem[]
    }
  }
}

/** Add-on purchase goods. */
export const markupbuy = {
  'markupbuy.products_list': get<{ markup_id: number | string }, MarkupStanding & { list: MarkupOffer[] }>(),
}
