import type { GoodsFilter, GoodsListRequest } from '../../src/contract/goods'
import { readText } from '../buying/input'
import { refuse } from '../call'
import { isGroupBuy, isOrdinarySale, shownPrice } from '../prices'
import { merchantIds } from '../seed/merchants'
import { places } from '../seed/places'
import { store, type Goods } from '../store'
import { bestMatches, indexTable } from '../textIndex'
import { hotModuleGoods } from '../home/hotPage'
import { shortName } from './goodsRecords'

const categoryOf = (goods: Goods) => store.categories.get(goods.categoryId)!

export function isInPlace(goods: Goods, placeId: number): boolean {
  const place = places.find(({ id }) => id === placeId)
  if (!place) return false
  const { name } = categoryOf(goods)
  return (
    place.goods?.includes(goods.id) ||
    place.categories?.some((category) => category === name) ||
    place.merchants?.some((merchant) => merchantIds[merchant] === goods.merchantId) ||
    places.some(({ id, parentId }) => parentId === placeId && isInPlace(goods, id))
  )
}

/** Whether the shop itself lists the goods in this category of its own. */
export const isInShopCategory = (goods: Goods, id: number) =>
  goods.merchantCategoryId === id || goods.furtherCategoryIds.includes(id)

/** Filters by key. A filter that is missing, null, 0 or empty is ignored. */
const filters: { [Key in keyof GoodsFilter]?: (goods: Goods, id: number, now: number) => boolean } = {
  cat_id: (goods, id) => goods.categoryId === id || categoryOf(goods).parentId === id,
  merchant_id: (goods, id) => goods.merchantId === id,
  merchant_goods_cat_id: isInShopCategory,
  seckill_id: (goods, id) => goods.seckillId === id,
  markup_id: (goods, id) => goods.markupId === id,
  space_id: isInPlace,
  location_id: isInPlace,
  hot_page_module_id: (goods, id) => hotModuleGoods(id).includes(goods.id),
  is_gift: (goods, _wanted, now) => goods.canGift && isOrdinarySale(goods, now),
  group_buy: (goods, _wanted, now) => isGroupBuy(goods, now),
  group_buy_is_recommend: (goods) => Boolean(goods.groupBuy?.isRecommended),
  ctime_min: (goods, since) => goods.createdAt >= since,
}

export const goodsIndex = indexTable(
  () => store.goods,
  (goods) => {
    const merchant = store.merchants.get(goods.merchantId)!
    const ofShop = merchant.categories.filter(({ id }) => isInShopCategory(goods, id))
    const labels = goods.labelIds.map((id) => store.labels.get(id)!.name)
    return {
      name: shortName(goods),
      kinds: [categoryOf(goods).name, ...ofShop.map(({ name }) => name), ...goods.searchWords],
      traits: [goods.name, ...goods.searchTraits, ...labels],
      details: [
        ...goods.skus.flatMap(({ specs }) => specs),
        merchant.name,
        store.categories.get(categoryOf(goods).parentId)!.name,
      ],
    }
  },
  ({ onSale }) => onSale,
)

type SortKeys<Row> = Record<string, (row: Row, now: number) => number>

const goodsSortKeys: SortKeys<Goods> = {
  buy_count: (goods) => goods.sold,
  ctime: (goods) => goods.createdAt,
  price: shownPrice,
}

/**
 * Sorts by keys such as "buy_count desc,price asc". Each further key only orders rows that are equal so far. Keys that
 * the rows do not have are ignored.
 */
export function sortRows<Row>(rows: Row[], order: unknown, now: number, sortKeys: SortKeys<Row>) {
  const keys = readText(order)
    .split(',')
    .map((part) => part.trim().split(' '))
    .filter(([key = '']) => Object.hasOwn(sortKeys, key))
    .map(([key, way]) => ({ value: sortKeys[key!]!, sign: way === 'asc' ? 1 : -1 }))
  if (!keys.length) return rows
  // Prices take long to calculate, so this happens once per row, not in each comparison.
  const sorted = rows.map((row) => ({ row, values: keys.map(({ value, sign }) => value(row, now) * sign) }))
  sorted.sort((a, b) => {
    const n = a.values.findIndex((value, index) => value !== b.values[index])
    return n < 0 ? 0 : a.values[n]! - b.values[n]!
  })
  return sorted.map(({ row }) => row)
}

export const sortGoods = (rows: Goods[], order: unknown, now: number) =>
  sortRows(rows, order, now, goodsSortKeys)

export const goodsOnSale = () => [...store.goods.values()].filter(({ onSale }) => onSale)

const NEW_GOODS = 'MERCHANT_NEW_RECOMMEND'
const TEXT_FILTERS = ['search_name', 'module']

/** Share of the best score below which goods are left out of a list that does not begin with the best. */
const SORTED_SHARE = 0.8

export function findGoods(
  { where, order }: Partial<GoodsListRequest>,
  now: number,
  isWanted: (goods: Goods) => boolean = () => true,
): Goods[] {
  const filter = where ?? {}
  const activeFilters = Object.entries(filter).filter(
    ([key, value]) => value && value !== '0' && !TEXT_FILTERS.includes(key),
  )
  // If an unknown filter were ignored, the list would look right but contain the wrong goods.
  if (activeFilters.some(([key]) => !Object.hasOwn(filters, key))) refuse('暂不支持该筛选条件')
  const text = readText(filter.search_name)
  // Compared with all goods: a shop without books would otherwise list a 书桌摆件 for 书.
  const matches = bestMatches(goodsIndex().match(text)).filter(
    ({ row: goods }) =>
      isWanted(goods) &&
      activeFilters.every(([key, value]) => filters[key as keyof GoodsFilter]!(goods, Number(value), now)),
  )
  // Few goods have all of several words, so the others stay in the list.
  const isOneWord = goodsIndex().knows(text.replace(/\s/g, ''))
  let rows = (order && isOneWord ? bestMatches(matches, SORTED_SHARE) : matches).map(({ row }) => row)
  if (filter.module || filter.ctime_min)
    rows = sortGoods(
      rows,
      filter.module && filter.module !== NEW_GOODS ? 'buy_count desc' : 'ctime desc',
      now,
    )
  return sortGoods(rows, order, now)
}
