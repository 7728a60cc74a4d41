import type { CartProduct, LineStore } from '@/contract/cart'
import { sum, toCents, type Cents, type Yuan } from '../money'

/** One goods line on its way into order confirmation: what the storage key `orderList` holds a list of. */
export interface OrderRow {
  /** The cart line, or the goods. */
  id: number
  /** Goods pages write the chosen SKU as `product`. */
  product?: CartProduct
  products: CartProduct
  nums: number
  ship_method: number
  /** What the goods page had chosen where the goods can be shipped or collected. */
  g_ship_method?: number
  /** The store it is collected from: chosen on the way, or kept with the cart line. */
  select_store?: LineStore | null
  store_id?: number
  store?: LineStore | null
  /** Who collects it. */
  verify_mobile: string
  is_markup_sku?: number
  markup_id?: number
  presale?: { price: { deposit: Yuan; price: Yuan; expend?: Yuan } } | null
  /** 2: the red packet is no help here. */
  can_use_red_packet?: number
  /** Above this amount the shop ships free. */
  free_goods_money?: Yuan
  award_id?: number
  vomo_point?: number
  /** The team it is bought with: its size, and its id where there is one already. */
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

/** What one piece costs now: of a presale, its deposit if it has one. */
export function unitPrice({ presale, products }: OrderRow): Cents {
  if (!presale) return toCents(products.price)
  return toCents(presale.price.deposit) || toCents(presale.price.price)
}
