import type { MarkupProgress } from './cart'
import { get } from './method'
import type { Yuan } from './yuan'

export interface MarkupOffer {
  goods_id: number
  product_id: number
  goods_name: string
  image: string
  spes_desc?: string
  /** Price together with the goods of the activity, and price without them. */
  sku_price: Yuan
  price: Yuan
  /** 0: out of stock. */
  sku_stock: number
  sku_ship_method?: number
  /** Store where it can be collected. */
  store_id?: number
  address?: string
}

/** A line of the user's cart. */
export interface CountedItem {
  id: number
  product_id: number
  is_markup_sku?: number
  markup_id?: number
  ship_method?: number
  products: { price: Yuan }
}

/** An add-on activity, and the progress of the cart in it. */
export interface MarkupStanding {
  markupbuy_activity?: {
    id: number
    /** "进行中" while it runs. */
    status_txt?: string
    buy_limit: number
    /** 1: `rule_value` is a number of pieces; otherwise an amount in yuan. */
    rule: number
    rule_value: number
    /** Name of the activity. */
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

/** Add-on goods at a special price. */
export const markupbuy = {
  'markupbuy.products_list': get<{ markup_id: number | string }, MarkupStanding & { list: MarkupOffer[] }>(),
}
