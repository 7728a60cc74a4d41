import type { FoodOrderRequest } from '../../src/contract/foodsorder'
import type { DishFeed, FeedDish } from '../../src/contract/goods'
import type { OrderRequest } from '../../src/contract/v2order'
import { mealsOf } from '../../src/domain/food/order'
import { toYuan } from '../../src/domain/money'
import { readEntries, readIds } from '../buying/input'
import { goodsRecord } from '../shop/goodsRecords'
import type { Goods } from '../store'
import type { MenuDish } from './records'
import { dishDetails } from './wire'

/**
 * Dishes for the pages of the first generation. These have no sizes and cooking options, but extras ("feeds") in
 * categories, each of which requires a choice.
 */

/** Id of the extra that stands for "none". */
const NO_EXTRA = 0

const cheapest = ({ servings }: MenuDish) => Math.min(...servings.map(({ price }) => price))

function feedsOf(dish: MenuDish): DishFeed[] {
  const { id, servings, cooks } = dish
  const base = cheapest(dish)
  const first = servings.find(({ stock }) => stock >= dish.least)
  const sizes = servings.map((serving): DishFeed => ({
    cate: { id, name: '规格' },
    feed: { id: serving.id, name: serving.name, price: toYuan(serving.price - base) },
    is_multi: 0,
    is_default: serving === first,
    can_select: serving.stock >= dish.least,
    sort: 0,
  }))
  const extras = cooks.flatMap(({ id, name, least, most, options }) => {
    const cate = { id, name }
    const rest = { is_multi: least > 0 && Math.max(least, most) > 1 ? 1 : 0, sort: 0 } as const
    const none: DishFeed = {
      ...rest,
      cate,
      feed: { id: NO_EXTRA, name: '不需要', price: toYuan(0) },
      is_default: true,
      can_select: true,
    }
    const wanted = options.map(({ id, name, price, isDefault, isOut }): DishFeed => ({
      ...rest,
      cate,
      feed: { id, name, price: toYuan(price) },
      is_default: Boolean(isDefault),
      can_select: !isOut,
    }))
    return least ? wanted : [none, ...wanted]
  })
  return [...(servings.length > 1 ? sizes : []), ...extras]
}

const asGoods = (dish: MenuDish): Goods => ({
  id: dish.id,
  merchantId: dish.merchantId,
  categoryId: 0,
  merchantCategoryId: dish.category.id,
  furtherCategoryIds: [],
  searchWords: [],
  searchTraits: [],
  name: dish.name,
  brief: dish.brief,
  intro: dish.intro,
  facts: {},
  image: dish.image,
  album: dish.album,
  specNames: [],
  skus: [],
  labelIds: [],
  onSale: dish.state === 'offered',
  shipMethod: 1,
  storeIds: [],
  form: 2,
  canGift: false,
  sold: 0,
  createdAt: 0,
})

export function feedDish(dish: MenuDish, isFavourite: boolean, now: number): FeedDish {
  const details = dishDetails(dish, now)
  const sku = {
    id: dish.id,
    goodsId: dish.id,
    specs: [],
    price: cheapest(dish),
    marketPrice: 0,
    activityPrice: 0,
    stock: details.stock,
    image: dish.image,
  }
  const goods = goodsRecord(asGoods(dish), sku, isFavourite, now)
  return {
    ...goods,
    ...details,
    product: { ...goods.product!, ...details.product },
    goods_feed_list: feedsOf(dish),
    keyword: dish.madeOf,
  }
}

/** Separates the chosen extras into sizes and cooking options. */
export function splitFeeds({ servings }: MenuDish, feeds: unknown) {
  const ids = readIds(feeds)
  const sizes = servings.map(({ id }) => id)
  return {
    spec_ids: sizes.length > 1 ? ids.filter((id) => sizes.includes(id)) : sizes,
    cook_ids: ids.filter((id) => !sizes.includes(id)),
  }
}

/** Converts an order from the old checkout to the format of the new one. */
export function toMealRequest(request: OrderRequest): FoodOrderRequest {
  const { ship_method = 0, is_use_red_pck, platform_coupon_ids = '', uship_id, store_id = 0 } = request
  const { table_no = '', distance, pre_time, rider_map_time, source, init_ts } = request
  const meals = readEntries(request.goodsinfo).map(({ merchant_id, coupon_ids = '', memo, products }) => ({
    merchant_id,
    coupon_ids,
    memo,
    products: Object.fromEntries(
      readEntries(products).map((product, index) => [
        index,
        { ...product, is_markup_sku: 0 as const, spec_ids: '', cook_ids: '' },
      ]),
    ),
    food: { store_id, table_no, distance, pre_time, rider_map_time },
  }))
  return {
    order_type: 15,
    ship_method,
    is_use_red_pck: is_use_red_pck ? 1 : 0,
    platform_coupon_ids,
    uship_id,
    goodsinfo: mealsOf(meals),
    ...(source && { source }),
    init_ts,
  }
}
