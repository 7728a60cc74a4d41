import type { MarkupProgress } from './cart'
import { get } from './method'
import type { Yuan } from './yuan'

export interface MarkupOffer {
  goods_id: number
  product_id: number
  goods_name: string
  image: string
  spes_desc?: string
  /** Beside the goods of the activity, and without them. */
  sku_price: Yuan
  price: Yuan
  /** 0: out of stock. */
  sku_stock: number
  sku_ship_method?: number
  /** Where it is collected. */
  store_id?: number
  address?: string
}

/** A line of the user's cart, as far as add-on activities tell it. */
export interface CountedItem {
  id: number
  product_id: number
  is_markup_sku?: number
  markup_id?: number
  ship_method?: number
  products: { price: Yuan }
}

/** An add-on activity, and how far the user's cart has come in it. */
export interface MarkupStanding {
  markupbuy_activity?: {
    id: number
    /** "进行中" while it runs. */
    status_txt?: string
    buy_limit: number
    /** 1: the threshold counts pieces; else yuan. */
    rule: number
    rule_value: number
    /** Told beside the goods that count towards it. */
    rule_name?: string
    start_ts?: string
    end_ts?: string
  }
  markupbuy_activity_logic?: {
    data: {
      markupbuy_acts?: Record<
        string,
        Pick<MarkupProgress, 'action'> & { diff: number; rule: number; rule_value: number }
      >
      list?: CountedItem[]
    }
  }
}

/** Add-on purchase goods. */
export const markupbuy = {
  'markupbuy.products_list': get<{ markup_id: number | string }, MarkupStanding & { list: MarkupOffer[] }>(),
}
