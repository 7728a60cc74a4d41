import { randomInt } from 'node:crypto'
import { OrderSource, OrderType } from '../../src/contract/codes'
import { Delivery } from '../../src/contract/delivery'
import type { FoodOrderRequest, OrderedMeal } from '../../src/contract/foodsorder'
import { arrivalOf, deliveryFee, riderMode } from '../../src/domain/food/delivery'
import { isPaidLater, type DiningOption } from '../../src/domain/food/diningOptions'
import { sum } from '../../src/domain/money'
import { PrefixInteger } from '../../src/domain/number'
import { checkSupplies, type Buyer } from '../buying/buyer'
import { applyRedPacket } from '../buying/discounts'
import { readEntries, readText } from '../buying/input'
import { linesOf, partAmount, paymentDeadline, type Plan } from '../buying/orders'
import type { Order } from '../buying/records'
import { refuse } from '../call'
import { planRoute } from '../directions'
import { store } from '../store'
import { day } from '../time'
import { readDiningOption } from './choices'
import { applyCoupons } from './discounts'
import { readLines, type MealDraft } from './lines'
import type { Meal } from './records'
import { orderAtTable } from './tables'
import { checkTarget, readTarget, type DeliveryTarget } from './targets'
import { foodStore } from './wire'

interface Draft extends MealDraft {
  target: DeliveryTarget | null
}

/** Pickup number. It starts again every day. */
function nextNumber(storeId: number, now: number) {
  const today = store.orders.filter(
    (order) => order.at >= day(now, 0) && order.parts.some(({ meal }) => meal?.storeId === storeId),
  )
  return PrefixInteger(today.length + 1, 3)
}

function planPart(draft: Draft, way: DiningOption, now: number): Plan['parts'][0] {
  const { restaurant, orderedMeal, lines, target } = draft
  const place = foodStore(restaurant, now)
  const goods = sum(lines.map(({ price, nums }) => price * nums))
  const ride = target && planRoute(place.coordinate, target.location, riderMode(place))
  // Delivery to a fixed point is free: one rider brings all meals there.
  const freight = ride && !target.pointId ? deliveryFee(place, ride.distance, goods) : 0
  const meal: Meal = {
    storeId: restaurant.storeId,
    number: nextNumber(restaurant.storeId, now),
    code: way === Delivery.takeaway ? String(randomInt(1e11, 1e12)) : '',
    table: way === Delivery.dineIn ? readText(orderedMeal.food?.table_no, 20) : '',
    until: ride ? arrivalOf(place, { ...ride, at: now }) : 0,
    ...(target?.pointId && { pointId: target.pointId }),
    batches: [],
  }
  return { merchantId: restaurant.id, way, lines, freight, memo: readText(orderedMeal.memo, 100), meal }
}

/** Another window may have ordered these dishes already, or removed them from the cart. */
export function checkCart({ products }: OrderedMeal, { user, replaces }: Buyer) {
  const ids = readEntries(products).flatMap(({ cart_id }) => Number(cart_id) || [])
  const hasLine = (order: Order, id: number) => linesOf(order).some(({ dish }) => dish?.cartId === id)
  const isInCart = (id: number) =>
    store.foodLines.some((line) => line.id === id && line.userId === user.id) ||
    (replaces && hasLine(replaces, id))
  const missingIds = ids.filter((id) => !isInCart(id))
  if (!missingIds.length) return
  const isOrdered = store.orders.some(
    (order) => order.userId === user.id && missingIds.some((id) => hasLine(order, id)),
  )
  refuse(isOrdered ? '这些菜品已经下单，请在我的订单中查看' : '菜品已不在购物车中，请返回重新选择')
}

/** Refuses an order if the user has an unpaid bill for the table: further dishes are added to that. */
function checkTable({ restaurant, orderedMeal }: Draft, { user }: Buyer) {
  if (orderAtTable(user, restaurant.id, readText(orderedMeal.food?.table_no, 20)))
    refuse('本桌已有订单，请返回后继续加餐')
}

export function readMeals({ goodsinfo }: Pick<FoodOrderRequest, 'goodsinfo'>): OrderedMeal[] {
  const meals = readEntries(goodsinfo)
  if (!meals.length) refuse('请选择商品')
  if (new Set(meals.map(({ merchant_id }) => Number(merchant_id))).size < meals.length)
    refuse('菜品信息有变化，请返回重新选择')
  return meals
}

/**
 * Reads and prices a meal order, and refuses what is not available. Changes nothing. With `isPaidNow`, it has to be
 * paid at once, also where tables pay at the end.
 */
export function planMeal(request: FoodOrderRequest, buyer: Buyer, isPaidNow = false): Plan {
  const { now } = buyer
  const way = readDiningOption(request.ship_method)
  const drafts = readMeals(request).map((orderedMeal): Draft => {
    const target =
      way === Delivery.courier
        ? readTarget(orderedMeal, request.uship_id ?? orderedMeal.food?.uship_id, buyer)
        : null
    return { ...readLines(orderedMeal, way, now), orderedMeal, target }
  })
  if (way === Delivery.dineIn && !drafts.every(({ orderedMeal }) => readText(orderedMeal.food?.table_no)))
    refuse('请先扫描桌面二维码')
  for (const { orderedMeal, target, restaurant, lines } of drafts) {
    checkCart(orderedMeal, buyer)
    if (target) checkTarget(target, restaurant, lines, now)
  }
  checkSupplies(
    drafts.flatMap(({ lines }) => lines),
    buyer,
  )

  const isPaidAtEnd =
    !isPaidNow && drafts.some(({ restaurant }) => isPaidLater(foodStore(restaurant, now), way))
  // Each restaurant has its own bill for a table.
  if (isPaidAtEnd && drafts.length > 1) refuse('堂食请在每家店铺分开下单')
  if (isPaidAtEnd) checkTable(drafts[0]!, buyer)
  const couponIds = isPaidAtEnd ? [] : applyCoupons(drafts, request, way, buyer)
  const allowsRedPacket = drafts.every(({ chosen }) => chosen.every(({ dish }) => !dish.hasNoRedPacket))
  const usesRedPacket = Number(request.is_use_red_pck) === 1 && allowsRedPacket && !isPaidAtEnd
  const redPacket = usesRedPacket ? applyRedPacket({ shops: drafts }, buyer) : 0
  const parts = drafts.map((draft) => planPart(draft, way, now))
  const amount = sum(parts.map(partAmount))
  return {
    type: OrderType.food,
    parts,
    address: drafts[0]!.target?.address ?? null,
    couponIds,
    redPacket,
    source: { type: OrderSource.restaurant, id: drafts[0]!.restaurant.id },
    dues: [{ amount, from: 0, until: isPaidAtEnd ? 0 : paymentDeadline(now), paidAt: 0 }],
  }
}
