import { ContentType } from '../../src/contract/codes'
import type * as Wire from '../../src/contract/goods'
import type { FeedGoods } from '../../src/contract/v4homepage'
import { sum } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import { sized } from '../pictures/addresses'
import type { MenuDish } from '../food/records'
import { openTeams } from './teams'
import {
  batchHours,
  isGroupBuy,
  mainSku,
  runningSeckill,
  saleStock,
  seckillTime,
  unitPrice,
  yuan,
} from '../prices'
import { store, type Goods, type PickupStore, type Sku } from '../store'

/** Converts the records of goods to the format of the contract. */

const ON = 1
const OFF = 2
const AMPLE_STOCK = 100

const labelsOf = ({ labelIds }: Goods): Wire.GoodsLabel[] =>
  labelIds.map((id) => store.labels.get(id)!).map(({ id, name, style }) => ({ id, name, style }))

const stockOf = (goods: Goods) => sum(goods.skus.map(({ stock }) => stock))

function storeRecord({ id, name, address, coordinate, hours }: PickupStore): Wire.PickupStore {
  return { id, store_name: name, address, coordinate, work_info: JSON.stringify(hours) }
}

const storesOf = (goods: Goods) => goods.storeIds.map((id) => storeRecord(store.stores.get(id)!))

function seckillRecord(goods: Goods, sku: Sku, now: number): Wire.Seckill | null {
  const seckill = store.seckills.get(goods.seckillId ?? 0)
  if (!seckill || !sku.kill) return null
  const { seckillBatch: batch = 0 } = goods
  const { from, until } = seckillTime(seckill, now, batch)
  const status = now < from ? 0 : now <= until ? 1 : 2
  // Leaves out an ended sale of the platform: `online_pici` has no value for it.
  if (!seckill.merchantId && status === 2) return null
  const pici = batch + 1
  return {
    seckill_id: seckill.id,
    product_id: sku.id,
    kill_price: yuan(sku.kill.price),
    kill_stock: saleStock(sku),
    kill_limit: sku.kill.limit,
    sort: 1,
    start_ts: timeToDate(from),
    end_ts: timeToDate(until),
    seckill_merchant: seckill.merchantId,
    online_pici: status && pici,
    status,
    pici,
    pici_desc: JSON.stringify([{ pici, ...batchHours(seckill, batch) }]),
  }
}

function presaleRecord({ presale }: Goods, sku: Sku): Wire.Presale | null {
  if (!presale) return null
  return {
    price: {
      price: yuan(sku.price),
      deposit: yuan(presale.deposit),
      expend: yuan(presale.depositCounts),
    },
    model: presale.deposit ? 1 : 0,
    total_sale: presale.total,
    has_sale: presale.sold,
    pre_start_at: presale.from,
    pre_end_at: presale.until,
    pay_start_at: presale.deposit ? presale.balanceFrom : 0,
    pay_end_at: presale.deposit ? presale.balanceUntil : 0,
    last_delivery_at: presale.shipsBy,
  }
}

/** Specification groups of a SKU. Each value refers to the SKU that differs only in this value. */
function specGroups(goods: Goods, current: Sku, now: number): Wire.SpecGroup[] {
  const isSale = Boolean(runningSeckill(goods, now))
  return goods.specNames.map((items, group) => {
    const values = [...new Set(goods.skus.map(({ specs }) => specs[group]!))]
    return {
      items,
      fenlei: values.map((name) => {
        const sku = goods.skus.find(({ specs }) =>
          specs.every((value, n) => value === (n === group ? name : current.specs[n])),
        )!
        return {
          name,
          product_id: sku.id,
          stock: isSale && sku.kill ? saleStock(sku) : sku.stock,
          is_default: sku === current,
        }
      }),
    }
  })
}

export function skuRecord(goods: Goods, sku: Sku, now: number): Wire.Sku {
  const seckill = seckillRecord(goods, sku, now)
  const stock = seckill?.status === 1 ? seckill.kill_stock || sku.stock : sku.stock
  return {
    id: sku.id,
    merchant_id: goods.merchantId,
    ship_method: goods.shipMethod,
    price: yuan(sku.price),
    mktprice: yuan(sku.marketPrice),
    aprice: yuan(sku.activityPrice),
    stock: sku.stock,
    origin_stock: sku.stock,
    stock_desc: stock >= AMPLE_STOCK ? '充足' : `${stock}件`,
    is_show: 1,
    marketable: goods.onSale ? ON : OFF,
    image_path: sku.image,
    spes_desc: goods.specNames.map((name, n) => `${name}:${sku.specs[n]}`).join(','),
    default_spes_desc: specGroups(goods, sku, now),
    store_lists: storesOf(goods),
    presale: presaleRecord(goods, sku),
    seckill,
    ...(seckill?.status === 1 && {
      kill_status: 2,
      kill_price: seckill.kill_price,
      kill_stock: seckill.kill_stock,
      kill_limit: seckill.kill_limit,
      activity_start_date: seckill.start_ts.slice(0, 10),
      activity_end_date: seckill.end_ts.slice(0, 10),
    }),
  }
}

function groupBuyRecord(goods: Goods, now: number) {
  const { groupBuy } = goods
  if (!groupBuy || groupBuy.until <= now) return { group_buy: null }
  const ladder = groupBuy.ladder.map(({ number, price }, n) => ({
    number,
    price: yuan(price),
    is_default: n === 0,
  }))
  return {
    group_buy: {
      id: groupBuy.id,
      ladder: JSON.stringify(ladder),
      end_time: timeToDate(groupBuy.until, true),
      limit: groupBuy.limit,
      is_original: groupBuy.alsoAlone ? 1 : 0,
      // The first member of a team need not be a new user.
      ...(groupBuy.newcomersSince !== undefined && {
        is_new_user: 1 as const,
        group_buy_new_user_num: ladder[0]!.number - 1,
      }),
    } as const,
    group_buy_price: ladder[0]!.price,
    group_buy_expired: groupBuy.teamTime,
    other_group_buy_list: openTeams(goods, now).map((team) => ({
      id: team.id,
      avatar: team.members[0]!.avatar,
      number: team.number,
      join_number: team.members.length,
      start_time: timeToDate(team.from),
    })),
  }
}

export function goodsRecord(goods: Goods, sku: Sku, isFavourite: boolean, now: number): Wire.Goods {
  const merchant = store.merchants.get(goods.merchantId)!
  const { activity } = goods
  return {
    id: goods.id,
    name: goods.name,
    brief: goods.brief,
    intro: goods.intro,
    price: yuan(sku.price),
    mktprice: yuan(sku.marketPrice),
    aprice: yuan(sku.activityPrice),
    astatus: activity ? 2 : 1,
    astart_time: activity ? timeToDate(activity.from, true) : '',
    aend_time: activity ? timeToDate(activity.until, true) : '',
    stock: stockOf(goods),
    quota: goods.presale?.quota ?? 0,
    marketable: goods.onSale ? ON : OFF,
    image_url: goods.image,
    album: goods.album,
    ...(goods.video && { video: goods.video, video_cover_url: goods.album[0] }),
    merchant: { name: merchant.name },
    merchant_id: merchant.id,
    goods_cat_id: goods.merchantCategoryId,
    admin_goods_cat_id: goods.categoryId,
    ship_method: goods.shipMethod,
    ship_address: merchant.shipFrom,
    store_lists: storesOf(goods),
    can_refund: 1,
    timeout_auto_refund: 1,
    is_nomal_virtual: goods.form,
    can_add_cart: goods.form === 1 ? 1 : 2,
    label_ids: labelsOf(goods),
    isfav: String(isFavourite),
    is_gift: goods.canGift ? 1 : 0,
    is_markupbuy: goods.markupId ? 1 : 0,
    markup_id: goods.markupId ?? 0,
    ...groupBuyRecord(goods, now),
    presale: presaleRecord(goods, sku),
    seckill: goods.seckillId ? { seckill_id: goods.seckillId } : null,
    product: skuRecord(goods, sku, now),
  }
}

export function previewRecord(goods: Goods, now: number): Wire.GoodsPreview {
  const sku = mainSku(goods, now)
  const { name, brief, intro, price, mktprice, label_ids, album, presale, ship_address, isfav, merchant_id } =
    goodsRecord(goods, sku, false, now)
  return {
    name,
    brief,
    intro,
    price,
    mktprice,
    label_ids,
    album,
    ...(presale && { presale }),
    ship_address,
    isfav,
    merchant_id,
    is_range: new Set(goods.skus.map((one) => one.price)).size > 1 ? 1 : 0,
    product: {},
  }
}

/** Price fields for lists. Apart from group buys, the prices are those of the main SKU. */
export function listPrice(goods: Goods, now: number) {
  const sku = mainSku(goods, now)
  const { price, kind } = unitPrice(goods, sku, now)
  const inTeams = isGroupBuy(goods, now)
  return {
    price: yuan(kind === 'activity' ? price : sku.price),
    mktprice: yuan(kind === 'activity' ? sku.price : sku.marketPrice),
    kill_price: kind === 'seckill' ? yuan(price) : null,
    seckill:
      kind === 'seckill'
        ? { seckill_id: goods.seckillId!, kill_price: yuan(price), price: yuan(sku.price) }
        : null,
    is_group_buy: inTeams ? 1 : 0,
    group_buy_price: inTeams ? yuan(goods.groupBuy!.ladder[0]!.price) : 0,
    group_buy_number: inTeams ? goods.groupBuy!.ladder[0]!.number : 0,
  } as const
}

/** Heights of pictures in a list with two columns, by the id of the item. */
const HEIGHTS = [420, 342, 480, 300, 400, 360]

const listPicture = ({ id, image }: Goods) => sized(image, 342, HEIGHTS[id % HEIGHTS.length]!)

export function goodsRow(goods: Goods, now: number): Wire.GoodsRow {
  return {
    ...listPrice(goods, now),
    id: goods.id,
    name: goods.name,
    image_url: listPicture(goods),
    product: { merchant_name: store.merchants.get(goods.merchantId)!.name },
    is_presale: goods.presale ? 1 : 0,
    is_markupbuy: goods.markupId ? 1 : 0,
    label_ids: labelsOf(goods),
    ship_method: goods.shipMethod,
    is_food2: 0,
    merchant_id: goods.merchantId,
    goods_cat_id: goods.merchantCategoryId,
    extend_cat: goods.furtherCategoryIds,
    ctime: timeToDate(goods.createdAt),
  }
}

/** A dish in the results of a goods search. It opens its restaurant. */
export function dishRow({ id, merchantId, name, image, servings, ways }: MenuDish): Wire.GoodsRow {
  return {
    id,
    name,
    image_url: sized(image, 342, 342),
    product: { merchant_name: store.merchants.get(merchantId)!.name },
    price: yuan(Math.min(...servings.map(({ price }) => price))),
    mktprice: 0,
    label_ids: [],
    ship_method: ways,
    is_food2: 1,
    merchant_id: merchantId,
    goods_cat_id: 0,
    ctime: '',
  }
}

/** The part of a name before the first space. The rest describes the item further. */
export const shortName = ({ name }: Goods) => name.split(' ')[0]!

export function feedGoods(goods: Goods, now: number) {
  const merchant = store.merchants.get(goods.merchantId)!
  return {
    ...listPrice(goods, now),
    id: goods.id,
    goods_id: goods.id,
    name: goods.name,
    brief: goods.brief,
    image: listPicture(goods),
    is_markupbuy: goods.markupId ? 1 : 0,
    label_ids: labelsOf(goods),
    content_type: ContentType.goods,
    merchant: { merchant_id: merchant.id, merchant_name: merchant.name },
  } satisfies FeedGoods & Record<string, unknown>
}
