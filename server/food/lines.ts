import type { OrderedMeal } from '../../src/contract/foodsorder'
import { hasPackingFee } from '../../src/domain/food/amounts'
import { canDeliver, closedReason, type DiningOption } from '../../src/domain/food/diningOptions'
import { timeToDate } from '../../src/domain/time'
import { readEntries } from '../buying/input'
import { NEW_LINE, type OrderLine } from '../buying/records'
import { refuse } from '../call'
import { checkNums, readChoice, type ChosenDish } from './choices'
import type { Restaurant } from './records'
import { foodStore, choiceText, dishPrice, restaurantOf } from './wire'

export type DraftLine = Omit<OrderLine, 'id'>

/** An order from one restaurant. `lines` and `chosen` are in the same order. */
export interface MealDraft {
  restaurant: Restaurant
  orderedMeal: OrderedMeal
  lines: DraftLine[]
  chosen: ChosenDish[]
}

const MAX_LINES = 100

function orderLine(
  { dish, serving, cookIds, nums }: ChosenDish,
  needsPacking: boolean,
  cartId: number,
): DraftLine {
  return {
    skuId: dish.id,
    goodsId: dish.id,
    name: dish.name,
    image: dish.image,
    spec: choiceText(dish, serving, cookIds),
    price: dishPrice(dish, serving, cookIds),
    nums,
    takes: serving.stock < Infinity ? [{ from: 'servings', id: serving.id, units: 1 }] : [],
    ...NEW_LINE,
    packing: needsPacking ? dish.packing * nums : 0,
    dish: { cartId, batch: 1 },
  }
}

/** Reads the dishes that are ordered from one restaurant, and refuses what is not available. */
export function readLines(orderedMeal: OrderedMeal, way: DiningOption, now: number) {
  const restaurant = restaurantOf(orderedMeal.merchant_id)
  const place = foodStore(restaurant, now)
  const closed = closedReason(place, way, canDeliver(place, timeToDate(now)))
  if (closed) refuse(closed)
  const products = readEntries(orderedMeal.products)
  if (!products.length) refuse('请选择商品')
  if (products.length > MAX_LINES) refuse(`一次最多点${MAX_LINES}种菜品`)
  const chosen = products.map((product) => readChoice(product, way))
  for (const { dish, serving, nums } of chosen) {
    if (dish.merchantId !== restaurant.id) refuse('菜品信息有变化，请返回重新选择')
    checkNums(dish, serving, nums)
  }
  const lines = chosen.map((one, index) =>
    orderLine(one, hasPackingFee(place, way), Number(products[index]!.cart_id) || 0),
  )
  return { restaurant, place, chosen, lines }
}
