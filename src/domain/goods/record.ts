import type { CartProduct } from '@/contract/cart'
import type {
  Goods,
  GoodsPreview,
  GroupBuy,
  GroupBuyStep,
  PickupStore,
  Presale,
  Sku,
  SpecValue,
} from '@/contract/goods'
import { Delivery } from '@/contract/delivery'
import { readList } from '../json'
import { withTeamSize } from './groupBuy'
import { openingHours } from './openingHours'

const THUMBNAIL = '?x-oss-process=image/resize,m_fill,w_100,h_100'

export interface StoreRecord extends PickupStore {
  /** Opening hours on a single line, and with one line for each rule. */
  weeksStr: string
  weeksStrLine: string
}

/** A SKU with the data of its item and its shop that the checkout needs. */
type SkuRecord = Sku & CartProduct & { origin_stock: number }

export interface GoodsRecord extends Omit<Goods, 'isfav' | 'group_buy' | 'store_lists' | 'product'> {
  product: SkuRecord
  isfav: boolean
  group_buy: (Omit<GroupBuy, 'ladder'> & { ladder: GroupBuyStep[] }) | null
  store_lists: StoreRecord[]
  select_store: StoreRecord | null
  /** Delivery methods: that of the item, and the chosen one. */
  o_ship_method: number
  g_ship_method: number
}

export function readStore(store: PickupStore): StoreRecord {
  const hours = openingHours(store.work_info)
  return { ...store, weeksStr: hours.join(' '), weeksStrLine: hours.join('\n') }
}

type GoodsFields = Omit<Goods, 'isfav' | 'group_buy' | 'store_lists' | 'product'>

/** SKU for an item that was loaded without one, with the values of the item. */
const missingSku = ({ merchant_id, price, mktprice, aprice, stock, marketable }: GoodsFields): Sku => ({
  id: 0,
  merchant_id,
  price,
  mktprice,
  aprice,
  stock,
  marketable,
  stock_desc: '',
  is_show: 1,
  image_path: '',
  spes_desc: '',
  default_spes_desc: [],
})

function readSku(sku: Sku | undefined, goods: GoodsFields): SkuRecord {
  const { stock, origin_stock, ship_method, merchant_id, ...rest } = sku ?? missingSku(goods)
  return {
    ...rest,
    stock: stock ?? 0,
    origin_stock: origin_stock ?? 0,
    merchant_id: merchant_id || goods.merchant_id,
    ship_method: ship_method ?? goods.ship_method,
    goods_id: goods.id,
    name: goods.name,
    merchant_name: goods.merchant.name,
    goods_cat_id: goods.goods_cat_id,
    admin_goods_cat_id: goods.admin_goods_cat_id,
  }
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
    product: readSku(goods.product, goods),
  }
}

/** Converts the preview of an item, with values for the fields that it lacks. */
export function readPreview({ product, ...goods }: GoodsPreview): GoodsRecord {
  const record = readGoods({
    id: 0,
    name: '',
    brief: '',
    intro: '',
    price: 0,
    mktprice: 0,
    aprice: 0,
    astatus: 1,
    astart_time: '',
    aend_time: '',
    stock: 1,
    quota: 0,
    marketable: 1,
    image_url: '',
    album: [],
    merchant: { name: '' },
    goods_cat_id: 0,
    admin_goods_cat_id: 0,
    ship_method: Delivery.parcel,
    ship_address: '',
    can_refund: 1,
    timeout_auto_refund: 1,
    is_nomal_virtual: 1,
    can_add_cart: 1,
    label_ids: [],
    isfav: 'false',
    ...goods,
  })
  return { ...record, product: { ...record.product, spes_desc: product?.my_spes_desc ?? '' } }
}

/** Removes the offers of a SKU, so that its normal price applies. */
export const plainSku = (sku: Sku): Sku => ({ ...sku, presale: null, seckill: null })

export const withoutOffers = (goods: Goods): Goods => ({
  ...goods,
  presale: null,
  seckill: null,
  group_buy: null,
  is_gift: 0,
  is_markupbuy: 0,
  livetv_id: 0,
  product: goods.product && plainSku(goods.product),
})

export function withSku(goods: GoodsRecord, sku: Sku): GoodsRecord {
  const { presale, price, mktprice } = sku
  return { ...goods, product: readSku(sku, goods), presale, price, mktprice }
}

/** Applies the user's earlier choice to the reloaded item. */
export function withChoice(now: GoodsRecord, before: GoodsRecord): GoodsRecord {
  const { product, presale, price, mktprice, select_store, g_ship_method } = before
  const goods = { ...now, product, presale, price, mktprice, select_store, g_ship_method }
  const teamSize = before.group_buy?.ladder.find(({ is_default }) => is_default)?.number
  const step = now.group_buy?.ladder.find(({ number }) => number === teamSize)
  return step && !step.is_default ? withTeamSize(goods, step) : goods
}

interface SpecChoice extends SpecValue {
  isSoldOut: boolean
}

/**
 * Specification groups of the current SKU. A value without flash-sale stock can be bought as long as its SKU has normal
 * stock. A presale also sells values without stock.
 */
export function specChoices({ product, presale }: { product: Sku; presale?: Presale | null }, skus: Sku[]) {
  return product.default_spes_desc.map(({ items, fenlei }) => ({
    name: items || '参数',
    values: fenlei.map((value): SpecChoice => {
      const sku = skus.find((one) => one.id === value.product_id)
      const stock = sku?.seckill?.kill_stock === 0 ? sku.origin_stock || value.stock : value.stock
      return { ...value, stock, isSoldOut: !stock && !presale }
    }),
  }))
}
