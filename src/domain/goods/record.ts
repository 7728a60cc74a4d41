import type { Goods, GroupBuy, GroupBuyStep, PickupStore, Sku, SpecValue } from '@/contract/goods'
import { Delivery } from '@/contract/delivery'
import { readList } from '../json'
import { openingHours } from './openingHours'

const THUMBNAIL = '?x-oss-process=image/resize,m_fill,w_100,h_100'

export interface StoreRecord extends PickupStore {
  /** Opening hours on one line, and on a line for each group of days. */
  weeksStr: string
  weeksStrLine: string
}

/** A goods as its page holds it and hands it on. */
export interface GoodsRecord extends Omit<Goods, 'isfav' | 'group_buy' | 'store_lists'> {
  isfav: boolean
  group_buy: (Omit<GroupBuy, 'ladder'> & { ladder: GroupBuyStep[] }) | null
  store_lists: StoreRecord[]
  select_store: StoreRecord | null
  /** Delivery methods: the goods' own, and the one chosen. */
  o_ship_method: number
  g_ship_method: number
}

export function readStore(store: PickupStore): StoreRecord {
  const hours = openingHours(store.work_info)
  return { ...store, weeksStr: hours.join(' '), weeksStrLine: hours.join('\n') }
}

export function readGoods(goods: Goods): GoodsRecord {
  const stores = (goods.store_lists ?? []).map(readStore)
  const { group_buy } = goods
  return {
    ...goods,
    image_url: goods.image_url + THUMBNAIL,
    isfav: Boolean(goods.isfav) && goods.isfav !== 'false',
    group_buy: group_buy?.id ? { ...group_buy, ladder: readList(group_buy.ladder) } : null,
    store_lists: stores,
    select_store: stores[0] ?? null,
    o_ship_method: goods.ship_method,
    g_ship_method: goods.ship_method === Delivery.either ? Delivery.parcel : goods.ship_method,
  }
}

/** At its own price only: whatever else runs for the goods is another matter. */
export const plainSku = (sku: Sku): Sku => ({ ...sku, presale: null, seckill: null })

export const atOwnPrice = (goods: Goods): Goods => ({
  ...goods,
  presale: null,
  seckill: null,
  group_buy: null,
  is_gift: 0,
  is_markupbuy: 0,
  livetv_id: 0,
  product: plainSku(goods.product),
})

/** The goods with another SKU. A presale belongs to the SKU. */
export function withSku(goods: GoodsRecord, sku: Sku): GoodsRecord {
  return { ...goods, product: sku, presale: sku.presale, price: sku.price, mktprice: sku.mktprice }
}

interface SpecChoice extends SpecValue {
  isSoldOut: boolean
}

/**
 * The specification groups of the current SKU. A value whose flash-sale stock is gone can still be had while the
 * SKU's normal stock lasts, and a presale sells what is not in stock yet.
 */
export function specChoices({ product, presale }: Pick<GoodsRecord, 'product' | 'presale'>, skus: Sku[]) {
  return product.default_spes_desc.map(({ items, fenlei }) => ({
    name: items || '参数',
    values: fenlei.map((value): SpecChoice => {
      const sku = skus.find((one) => one.id === value.product_id)
      const stock = sku?.seckill?.kill_stock === 0 ? sku.origin_stock || value.stock : value.stock
      return { ...value, stock, isSoldOut: !stock && !presale }
    }),
  }))
}
