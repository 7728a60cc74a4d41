import type { CartProduct, LineStore } from '@/contract/cart'
import { sum, toCents, type Cents, type Yuan } from '../money'

/** A line of goods for the checkout. The storage key `orderList` holds an array of them. */
export interface OrderRow {
  /** Id of the cart line or of the item. */
  id: number
  /** The chosen SKU. Goods pages save it as `product`. */
  product?: CartProduct
  products: CartProduct
  nums: number
  ship_method: number
  /** Delivery method chosen on the goods page. */
  g_ship_method?: number
  /** Store where the goods are collected: chosen during the purchase, or saved with the cart line. */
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

export const piecesOf = (rows: OrderRow[]) => sum(rows.map((row) => Number(row.nums)))

/** Amount to pay now for one piece. For a presale with a deposit, the deposit. */
export function unitPrice({ presale, products }: OrderRow): Cents {
  if (!presale) return toCents(products.price)
  return toCents(presale.price.deposit) || toCents(presale.price.price)
}
