import type { CartProduct, LineStore } from '@/contract/cart'
import { toCents, type Cents, type Yuan } from '../money'

/** A line of goods for the checkout. The storage key `orderList` holds lines that `readRows` completes. */
export interface OrderRow {
  /** Id of the cart line or of the item. */
  id: number
  /** The chosen SKU. Only the cart saves it as `products`. */
  product?: CartProduct
  products: CartProduct
  nums: number
  ship_method: number
  /** Delivery method chosen before the checkout. */
  g_ship_method?: number
  /** Store for collecting the goods: `store_id` and `store` of a cart line, `select_store` of any other line. */
  select_store?: LineStore | null
  store_id?: number
  store?: LineStore | null
  /** Phone number of the person who collects the goods. */
  verify_mobile: string
  is_markup_sku?: number
  markup_id?: number
  presale?: { price: { deposit: Yuan; price: Yuan; expend?: Yuan } } | null
  /** 2 if the red packet cannot be used. */
  can_use_red_packet?: number
  /** Amount above which the freight is free. */
  free_goods_money?: Yuan
  award_id?: number
  vomo_point?: number
  /** Team for the purchase: its size, and its id if it exists already. */
  team?: { number: number; other_group_id: number }
}

export type StoredRow = Partial<OrderRow> & Pick<OrderRow, 'id' | 'nums'>

export function readRows(stored: StoredRow[] | ''): OrderRow[] {
  return (stored || []).map((row) => {
    const products = (row.products ?? row.product)!
    return { ...row, products, ship_method: row.ship_method || products.ship_method, verify_mobile: '' }
  })
}

/** Price of one piece before coupons and the red packet. For a presale with a deposit, the deposit. */
export function unitPrice({ presale, products }: OrderRow): Cents {
  if (!presale) return toCents(products.price)
  return toCents(presale.price.deposit) || toCents(presale.price.price)
}
