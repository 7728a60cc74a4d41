import type { CartProduct, LineStore } from '@/contract/cart'
import { toCents, type Cents, type Yuan } from '../money'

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
  presale?: { price: { deposit: Yuan; price: Yuan } } | null
  /** 2: the red packet is no help here. */
  can_use_red_packet?: number
  /** Above this amount the shop ships free. */
  free_goods_money?: Yuan
  award_id?: number
  vomo_point?: number
}

export type StoredRow = Partial<OrderRow> & Pick<OrderRow, 'id' | 'nums'>

export function readRows(stored: StoredRow[] | ''): OrderRow[] {
  return (stored || []).map((row) => {
    const products = (row.products ?? row.product)!
    return { ...row, products, ship_method: row.ship_method || products.ship_method, verify_mobile: '' }
  })
}

/** What kind of purchase order confirmation was opened for. */
export interface Purchase {
  isCart: boolean
  isFlashSale: boolean
  /** 1 paid in full, 2 a deposit. */
  presale: 0 | 1 | 2
  isBoost: boolean
  isGift: boolean
  /** Goods of a flash sale at their normal price. */
  isOriginal: boolean
  isForPoints: boolean
  hasNoDiscounts: boolean
  isFromPlayer: boolean
  /** The video, post, live room … it is sold from. */
  source?: { type: number; id: string }
}

const SOURCES: Record<string, number> = { video: 1, shopwindow: 3, sample: 4, found: 5 }
const OTHER_SOURCE = 2

export function readPurchase(query: Record<string, string | undefined>): Purchase {
  const { target_type } = query
  return {
    isCart: query.type === 'gouwuche',
    isFlashSale: query.isBuy === '1',
    presale: query.presale === '1' ? 1 : query.presale === '2' ? 2 : 0,
    isBoost: !!query.is_help,
    isGift: !!query.is_gift,
    isOriginal: query.is_original === '1',
    isForPoints: query.from === 'integral',
    hasNoDiscounts: query.discount_type === '0',
    isFromPlayer: target_type === 'player',
    source: target_type
      ? { type: SOURCES[target_type] ?? OTHER_SOURCE, id: query.target_id ?? '' }
      : undefined,
  }
}

/** What one piece costs now: of a presale, its deposit if it has one. */
export function unitPrice({ presale, products }: OrderRow): Cents {
  if (!presale) return toCents(products.price)
  return toCents(presale.price.deposit) || toCents(presale.price.price)
}
