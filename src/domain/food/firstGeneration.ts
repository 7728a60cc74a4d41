import type { FoodOrderRequest } from '@/contract/foodsorder'
import type { FeedDish } from '@/contract/goods'
import type { DishCook, DishDetails } from '@/contract/v2foods'
import type { OrderRequest } from '@/contract/v2order'
import type { FoodOrderLine } from './order'

const SORT_LAST = 1e8

/**
 * Converts a dish of the first generation. Its extras become ways to cook it, with at least one to choose in each
 * category.
 */
export function readFirstGenerationDish(dish: FeedDish): DishDetails {
  const feeds = [...(dish.goods_feed_list ?? [])].sort(
    (one, other) => (one.sort || SORT_LAST) - (other.sort || SORT_LAST),
  )
  const food_cook = feeds.map(({ cate, feed, is_multi, is_default, can_select }): DishCook => ({
    cate_id: cate.id,
    cate_name: cate.name,
    group_pick_min: 1,
    group_pick_max: is_multi ? feeds.filter((one) => one.cate.id === cate.id).length : 1,
    cook_id: feed.id,
    cook_name: feed.name,
    price: feed.price,
    is_default: is_default ? 1 : 0,
    can_select: can_select ? 1 : 0,
    status: 1,
  }))
  // Without quantity rules: single pieces, and no limit while there is any stock.
  const food = dish.food ?? { use_stock: dish.stock > 0 ? 0 : 1, start_pics: 1, add_pics: 1 }
  return { ...dish, food, food_spec: [], food_cook }
}

export function toFirstGenerationLine(line: FoodOrderLine): FoodOrderLine {
  const { $product } = line
  return { ...line, $product: { ...$product, spec_ids: '', cook_ids: '', feed_ids: $product.cook_ids } }
}

/** Converts an order for the first-generation checkout. `isPre`: leaves out the dishes, for a pre-order. */
export function toFirstGenerationRequest(request: FoodOrderRequest, isPre = false): OrderRequest {
  const { goodsinfo, ship_method, cart_ids, source, init_ts = 0 } = request
  const { merchant_id, coupon_ids, memo, products, food } = goodsinfo[0]!
  const { store_id, table_no, distance, pre_time, rider_map_time } = food
  const ordered = Object.entries(products).map(([at, { spec_ids, cook_ids, ...product }]) => [
    at,
    // Cart lines have the ids of their extras in the fields of the second generation.
    { feed_ids: [spec_ids, cook_ids].filter(Boolean).join(), ...product },
  ])
  return {
    order_type: 15,
    table_no,
    store_id,
    uship_id: isPre ? 0 : (request.uship_id ?? 0),
    is_use_red_pck: isPre ? 0 : request.is_use_red_pck,
    platform_coupon_ids: request.platform_coupon_ids,
    ship_method,
    init_ts,
    goodsinfo: {
      0: {
        merchant_id: Number(merchant_id),
        coupon_ids,
        memo,
        products: isPre ? {} : Object.fromEntries(ordered),
      },
    },
    ...(source && { source }),
    ...(!isPre && { ...(cart_ids && { cart_ids }), ...(distance && { distance, pre_time, rider_map_time }) }),
  }
}
