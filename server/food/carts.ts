import { Delivery } from '../../src/contract/delivery'
import type { FeedCartLine } from '../../src/contract/foodsposition'
import type { FoodCartLine } from '../../src/contract/v2foods'
import { BUSY } from '../../src/domain/food/diningOptions'
import { readIds, readPositiveInteger } from '../buying/input'
import { oncePerTap } from '../buying/oncePerTap'
import { refuse, type Call } from '../call'
import { store } from '../store'
import { checkNums, readChoice, readDiningOption } from './choices'
import { isSameChoice, type FoodCart, type FoodLine } from './records'
import { cartRow, dishOf, foodStore, pointCartRow, restaurantOf } from './wire'

const MAX_LINES = 100

function cartLinesOf(cart: FoodCart, { user }: Call, merchantId?: unknown) {
  return store.foodLines.filter(
    (line) =>
      line.userId === user?.id &&
      line.cart === cart &&
      (merchantId === undefined || line.merchantId === Number(merchantId)),
  )
}

export const cartRows = (cart: 'here' | 'brought', call: Call, merchantId: unknown) =>
  cartLinesOf(cart, call, merchantId).map(cartRow)

export const pointRows = (call: Call) =>
  cartLinesOf('point', call).map((line) => pointCartRow(line, call.now))

export const addToCart = (fields: FoodCartLine | FeedCartLine, call: Call, isForPoint = false) =>
  oncePerTap(
    fields.tap_id,
    call,
    () => ({ id: addDish(fields, call, isForPoint) }),
    ({ id }) => !store.foodLines.some((line) => line.id === id),
  )

function addDish(fields: FoodCartLine | FeedCartLine, call: Call, isForPoint: boolean) {
  const user = call.requireUser()
  const way = readDiningOption(fields.ship_method)
  if (isForPoint && way !== Delivery.courier) refuse('固定点位仅支持外卖')
  const cart = isForPoint ? 'point' : way === Delivery.courier ? 'brought' : 'here'
  const { dish, serving, cookIds, nums } = readChoice(fields, way)
  if (!foodStore(restaurantOf(dish.merchantId), call.now).foods_open) refuse(BUSY)
  const line = {
    id: store.lastId + 1,
    userId: user.id,
    cart,
    merchantId: dish.merchantId,
    dishId: dish.id,
    servingId: serving.id,
    cookIds,
    nums,
  } satisfies FoodLine
  const existing = cartLinesOf(cart, call).find((one) => isSameChoice(one, line))
  checkNums(dish, serving, nums + (existing?.nums ?? 0))
  if (existing) existing.nums += nums
  else if (cartLinesOf(cart, call).length >= MAX_LINES) refuse('购物车已满，请先结算或清理')
  else {
    store.lastId++
    store.foodLines.push(line)
  }
  return (existing ?? line).id
}

export function setNums(fields: { id: number; nums: number }, call: Call, carts: FoodCart[]) {
  call.requireUser()
  const line =
    carts.flatMap((cart) => cartLinesOf(cart, call)).find(({ id }) => id === Number(fields.id)) ??
    refuse('菜品已不在购物车中')
  const nums = readPositiveInteger(fields.nums, '请填写正确的购买数量')
  const dish = dishOf(line.dishId)
  // The number can be reduced even if the dish is out of stock.
  if (nums > line.nums)
    checkNums(
      dish,
      dish.servings.find(({ id }) => id === line.servingId)!,
      nums,
    )
  else if (nums < dish.least) refuse(`“${dish.name}”至少点${dish.least}份`)
  line.nums = nums
}

export function removeLines(ids: string, call: Call, carts: FoodCart[]) {
  const { id: userId } = call.requireUser()
  const removedIds = readIds(ids)
  store.foodLines = store.foodLines.filter(
    (line) => line.userId !== userId || !carts.includes(line.cart) || !removedIds.includes(line.id),
  )
}
