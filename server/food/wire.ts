import type {
  DishDetails,
  DishProduct,
  DishRules,
  FoodCartRow,
  FoodStore,
  ListedDish,
  MenuDish as WireDish,
  PointDish,
} from '../../src/contract/v2foods'
import type { PointCartRow } from '../../src/contract/v2foodsposition'
import { openingOf } from '../../src/domain/food/openingHours'
import { canDeliver } from '../../src/domain/food/diningOptions'
import { sum, toYuan } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import { refuse } from '../call'
import { sized } from '../pictures/addresses'
import { store } from '../store'
import type { FoodLine, MenuDish, Restaurant, Serving } from './records'

export const restaurantOf = (id: unknown) => store.restaurants.get(Number(id)) ?? refuse('店铺不存在')
export const dishOf = (id: unknown) => store.dishes.get(Number(id)) ?? refuse('菜品不存在或已下架')

const STATES = { offered: 1, off: 2, stopped: -2 }
/** Stock that the app gets if it is not limited. */
const UNLIMITED_STOCK = 9999

export const isOpen = ({ hours }: Restaurant, now: number) =>
  openingOf({ work_info: JSON.stringify(hours) }, now)?.todayObj.state === 1

export function foodStore(restaurant: Restaurant, now: number) {
  const { id, storeId, hours, brings, fee, packs } = restaurant
  const { name, logo } = store.merchants.get(id)!
  return {
    id: storeId,
    store_name: name,
    logo,
    address: restaurant.address,
    coordinate: restaurant.location,
    // Orders outside the opening hours would not be prepared.
    foods_open: restaurant.isTaking && isOpen(restaurant, now) ? 1 : 0,
    waimai_open: brings ? 1 : 0,
    waimai_start_time: brings?.from ?? '',
    waimai_end_time: brings?.until ?? '',
    waimai_min_amount: brings ? brings.least / 100 : 0,
    rider_free_amount: brings ? brings.freeFrom / 100 : 0,
    take_way: restaurant.isPaidLater ? 2 : 1,
    work_info: JSON.stringify(hours),
    bag_price_rule: JSON.stringify({ pickup: Number(packs.pickup), waimai: Number(packs.waimai) }),
    rider_area: JSON.stringify({ paths: brings ? [brings.reach.map(([lat, lng]) => ({ lat, lng }))] : [] }),
    rider_fee_rule: JSON.stringify({
      base_distance: fee.kilometres,
      base_fee: fee.base / 100,
      additional: fee.further / 100,
    }),
    rider_fee_open: 1,
    rider_method: 1,
    waimai_out_time: restaurant.cooksFor,
    waimai_rider_float_time: restaurant.window,
  } satisfies FoodStore
}

/** The menu and the cart of a fixed point do not check the hours of delivery, so `waimai_open` includes them. */
export function pointStore(restaurant: Restaurant, now: number): FoodStore {
  const place = foodStore(restaurant, now)
  return { ...place, waimai_open: canDeliver(place, timeToDate(now)) ? 1 : 0 }
}

const isCounted = ({ servings }: MenuDish) => servings.some(({ stock }) => stock < Infinity)
export const shownStock = (stock: number) => Math.min(stock, UNLIMITED_STOCK)

const dishRules = (dish: MenuDish): DishRules => ({
  use_stock: isCounted(dish) ? 1 : 0,
  start_pics: dish.least,
  add_pics: dish.step,
})

const yuan = (cents: number) => cents / 100

const stateOf = (dish: MenuDish) => ({
  stock: shownStock(Math.max(...dish.servings.map(({ stock }) => stock))),
  marketable: STATES[dish.state],
  food: dishRules(dish),
})
const lowestPrice = ({ servings }: MenuDish) => yuan(Math.min(...servings.map(({ price }) => price)))

export const dishRecord = (dish: MenuDish): WireDish => ({
  ...stateOf(dish),
  id: dish.id,
  name: dish.name,
  brief: dish.brief,
  image_url: dish.image,
  price: lowestPrice(dish),
  ship_method: dish.ways,
  merchant_cat: dish.category,
})

export const listedDish = (dish: MenuDish): ListedDish => ({
  goods_id: dish.id,
  name: dish.name,
  image_resize: dish.image,
  price: lowestPrice(dish),
  ship_method: dish.ways,
})

export const pointDish = (dish: MenuDish): PointDish => ({
  ...stateOf(dish),
  goods_id: dish.id,
  merchant_id: dish.merchantId,
  name: dish.name,
  image_resize: dish.image,
  price: lowestPrice(dish),
})

/** In the order of the dish. */
export const cookingOptions = (dish: MenuDish, ids: readonly number[]) =>
  dish.cooks.flatMap(({ options }) => options.filter(({ id }) => ids.includes(id)))

export const dishPrice = (dish: MenuDish, serving: Serving, cookIds: readonly number[]) =>
  serving.price + sum(cookingOptions(dish, cookIds).map(({ price }) => price))

export const choiceText = (dish: MenuDish, serving: Serving, cookIds: readonly number[]) =>
  [serving, ...cookingOptions(dish, cookIds)].map(({ name }) => name).join('+')

function productRecord(dish: MenuDish, serving: Serving, cookIds: readonly number[]): DishProduct {
  return {
    id: dish.id,
    goods_id: dish.id,
    merchant_id: dish.merchantId,
    goods_cat_id: dish.category.id,
    admin_goods_cat_id: 0,
    name: dish.name,
    image_path: dish.image,
    price: toYuan(dishPrice(dish, serving, cookIds)),
    stock: shownStock(serving.stock),
    food: dishRules(dish),
    ship_method: dish.ways,
    bag_price: toYuan(dish.packing),
    addon_name: choiceText(dish, serving, cookIds),
    feeds: cookingOptions(dish, cookIds).map(({ isOut }) => ({ stock: isOut ? 0 : UNLIMITED_STOCK })),
  }
}

export function dishDetails(dish: MenuDish, now: number) {
  return {
    ...dishRecord(dish),
    merchant_id: dish.merchantId,
    bag_price: toYuan(dish.packing),
    album: dish.album,
    imgs: dish.album.map((picture) => sized(picture, 1125, 732)),
    intro: dish.intro,
    type: 0,
    can_use_red_packet: dish.hasNoRedPacket ? 2 : 1,
    product: productRecord(dish, dish.servings[0]!, []),
    food_spec: dish.servings.map(({ id, name, price, stock }) => ({
      spec_id: id,
      spec_name: name,
      price: yuan(price),
      stock: shownStock(stock),
    })),
    food_cook: dish.cooks.flatMap((group) =>
      group.options.map((option) => ({
        cate_id: group.id,
        cate_name: group.name,
        group_pick_min: group.least,
        group_pick_max: group.most,
        cook_id: option.id,
        cook_name: option.name,
        price: yuan(option.price),
        is_default: option.isDefault ? 1 : 0,
        can_select: option.isOut ? 0 : 1,
        status: 1,
      })),
    ),
    store_lists: [foodStore(restaurantOf(dish.merchantId), now)],
  } satisfies DishDetails
}

export function cartRow(line: FoodLine): FoodCartRow {
  const dish = dishOf(line.dishId)
  const serving = dish.servings.find(({ id }) => id === line.servingId)!
  return {
    id: line.id,
    goods_id: dish.id,
    nums: line.nums,
    marketable: STATES[dish.state],
    spec_ids: String(serving.id),
    cook_ids: line.cookIds.join(','),
    feed_ids: '',
    can_use_red_packet: dish.hasNoRedPacket ? 2 : 1,
    products: productRecord(dish, serving, line.cookIds),
  }
}

export const pointCartRow = (line: FoodLine, now: number): PointCartRow => ({
  ...cartRow(line),
  merchant_id: line.merchantId,
  store: pointStore(restaurantOf(line.merchantId), now),
})

export function mealPoint(id: number) {
  const { name, address, location, image, isClosed } = store.mealPoints.get(id)!
  return { id, name, address, location, image_url: image, status: isClosed ? 0 : 1 }
}
