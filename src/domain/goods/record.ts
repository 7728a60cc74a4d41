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
import { openingHours } from './openingHours'

const THUMBNAIL = '?x-oss-process=image/resize,m_fill,w_100,h_100'

export interface StoreRecord extends PickupStore {
  /** Opening hours on one line, and on a line for each group of days. */
  weeksStr: string
  weeksStrLine: string
}

/** A SKU that names its goods and its shop, as order confirmation wants it. */
type SkuRecord = Sku & CartProduct & { origin_stock: number }

/** A goods as its page holds it and hands it on. */
export interface GoodsRecord extends Omit<Goods, 'isfav' | 'group_buy' | 'store_lists' | 'product'> {
  product: SkuRecord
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

type OfSku = Omit<Goods, 'isfav' | 'group_buy' | 'store_lists' | 'product'>

/** A goods may come without a SKU. Until it has one, the goods tells what it can of it. */
const missingSku = ({ merchant_id, price, mktprice, aprice, stock, marketable }: OfSku): Sku => ({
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

function readSku(sku: Sku | undefined, goods: OfSku): SkuRecord {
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

/** A goods that cannot be bought yet. It looks as if it could, at its own price. */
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
  product: goods.product && plainSku(goods.product),
})

/** The goods with another SKU. A presale belongs to the SKU. */
export function withSku(goods: GoodsRecord, sku: Sku): GoodsRecord {
  const { presale, price, mktprice } = sku
  return { ...goods, product: readSku(sku, goods), presale, price, mktprice }
}

/** The goods as it is now, with what the shopper has chosen of it before: SKU, way of delivery, size of the team. */
export function withChoice(now: GoodsRecord, before: GoodsRecord): GoodsRecord {
  const { product, presale, price, mktprice, select_store, g_ship_method } = before
  const { group_buy, group_buy_price } = now.group_buy?.id === before.group_buy?.id ? before : now
  const team = { group_buy, group_buy_price }
  return { ...now, product, presale, price, mktprice, select_store, g_ship_method, ...team }
}

interface SpecChoice extends SpecValue {
  isSoldOut: boolean
}

/**
 * The specification groups of the current SKU. A value whose flash-sale stock is gone can still be had while the
 * SKU's normal stock lasts, and a presale sells what is not in stock yet.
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
