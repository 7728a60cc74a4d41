import type { OrderedMeal } from '../../src/contract/foodsorder'
import { isPacked } from '../../src/domain/food/amounts'
import { canBring, whyClosed, type DiningOption } from '../../src/domain/food/diningOptions'
import { timeToDate } from '../../src/domain/time'
import { entries } from '../buying/input'
import type { OrderLine } from '../buying/records'
import { refuse } from '../call'
import { checkNums, readChoice, type Chosen } from './choices'
import { foodStore, namesOf, priceOf, restaurantOf } from './wire'

export type DraftLine = Omit<OrderLine, 'id'>

const MOST_LINES = 100

function orderLine({ dish, serving, cookIds, nums }: Chosen, packs: boolean, cartId: number): DraftLine {
  return {
    skuId: dish.id,
    goodsId: dish.id,
    name: dish.name,
    image: dish.image,
    spec: namesOf(dish, serving, cookIds),
    price: priceOf(dish, serving, cookIds),
    nums,
    takes: serving.stock < Infinity ? [{ from: 'servings', id: serving.id, units: 1 }] : [],
    isAddOn: false,
    shopOff: 0,
    platformOff: 0,
    redPacketOff: 0,
    claimed: 0,
    packing: packs ? dish.packing * nums : 0,
    dish: { cartId, batch: 1 },
  }
}

/** Reads the dishes that are ordered from one restaurant, and refuses what is not available. */
export function readLines(asked: OrderedMeal, way: DiningOption, now: number) {
  const restaurant = restaurantOf(asked.merchant_id)
  const place = foodStore(restaurant, now)
  const closed = whyClosed(place, way, canBring(place, timeToDate(now)))
  if (closed) refuse(closed)
  const products = entries(asked.products)
  if (!products.length) refuse('请选择商品')
  if (products.length > MOST_LINES) refuse(`一次最多点${MOST_LINES}种菜品`)
  const chosen = products.map((product) => readChoice(product, way))
  for (const { dish, serving, nums } of chosen) {
    if (dish.merchantId !== restaurant.id) refuse('菜品信息有变化，请返回重新选择')
    checkNums(dish, serving, nums)
  }
  const lines = chosen.map((one, at) =>
    orderLine(one, isPacked(place, way), Number(products[at]!.cart_id) || 0),
  )
  return { restaurant, place, chosen, lines }
}
