import { Delivery } from '../../src/contract/delivery'
import type { FoodOrderRequest } from '../../src/contract/foodsorder'
import { checkSupplies } from '../buying/buyer'
import { readEntries, readText } from '../buying/input'
import { isUnpaid, linesOf, partAmount } from '../buying/orders'
import { foodRecord } from '../buying/kinds/food'
import { checkUnpaidPieces, previewPurchase, submitPurchase } from '../buying/purchase'
import type { OrderLine } from '../buying/records'
import { takePieces } from '../buying/supplies'
import { refuse, type Call, type Handlers } from '../call'
import { store } from '../store'
import { readLines } from './lines'
import { checkCart, readMeals, planMeal } from './order'
import { orderAtTable } from './tables'
import { foodStore, mealPoint, restaurantOf } from './wire'

/** Removes ordered lines from the cart. A new order keeps them, in case it is replaced and they are needed again. */
export function removeOrderedLines(lines: Pick<OrderLine, 'dish'>[], call: Call) {
  const { id: userId } = call.requireUser()
  for (const { dish } of lines) {
    const at = store.foodLines.findIndex((line) => line.userId === userId && line.id === dish?.cartId)
    if (at >= 0) dish!.cartLine = store.foodLines.splice(at, 1)[0]
  }
}

/** Adds dishes to the order of a table that pays at the end. */
function addBatch(request: FoodOrderRequest & { order_id: string }, call: Call) {
  const user = call.requireUser()
  const [orderedMeal] = readEntries(request.goodsinfo)
  if (!orderedMeal) return refuse('请选择商品')
  const order = orderAtTable(user, Number(orderedMeal.merchant_id), readText(orderedMeal.food?.table_no, 20))
  if (!order || order.id !== String(request.order_id)) return refuse('本桌订单已结账，请重新下单')
  const [part] = order.parts
  const { batches } = part!.meal!
  const startedAt = Number(request.init_ts) || 0
  // Repeated request: the first reply was lost.
  if (startedAt && [order.purchase, ...batches].some((one) => one.startedAt === startedAt)) return order
  checkCart(orderedMeal, { user, now: call.now })
  const { lines } = readLines(orderedMeal, Delivery.dineIn, call.now)
  checkSupplies(lines, { user, now: call.now })
  checkUnpaidPieces(lines, { user, now: call.now })

  batches.push({ at: call.now, startedAt })
  const batch = batches.length + 1
  for (const line of lines) {
    takePieces(line, line.nums)
    part!.lines.push({ ...line, id: ++store.lastId, dish: { ...line.dish!, batch } })
  }
  order.dues[0]!.amount = partAmount(part!)
  removeOrderedLines(lines, call)
  return order
}

export const foodOrders: Handlers = {
  'foodsorder.pre'(request, call) {
    const user = call.requireUser()
    const meals = readMeals(request)
    const shops = meals.map(({ merchant_id }) => {
      const restaurant = restaurantOf(merchant_id)
      return { merchant_id: restaurant.id, store: foodStore(restaurant, call.now) }
    })
    const [first] = shops
    const table = orderAtTable(user, first!.merchant_id, readText(meals[0]!.food?.table_no, 20))
    const isPoint = store.mealPoints.has(Number(request.uship_id))
    // Searches only by `init_ts`, not by the dishes: the order whose reply was lost has taken them from the cart, so
    // the user may have chosen others.
    return previewPurchase({ init_ts: request.init_ts }, user, call.now, () => ({
      verify_name: user.nickname,
      verify_mobile: user.mobile,
      store: first!.store,
      goods_info: shops,
      position: isPoint ? mealPoint(Number(request.uship_id)) : null,
      food_table_order: table ? { order_id: table.id } : null,
    }))
  },
  'foodsorder.create'(request, call) {
    const order = submitPurchase(request, call.requireUser(), call.now, (asked, buyer) =>
      planMeal(asked, buyer),
    )
    if (isUnpaid(order)) removeOrderedLines(linesOf(order), call)
    return { order_id: order.id }
  },
  'foodsorder.add': (request, call) => (addBatch(request, call), null),

  'order.queryfood'({ food_id }, call) {
    const { id: userId } = call.requireUser()
    for (const order of store.orders)
      for (const part of order.userId === userId ? order.parts : [])
        if (part.meal && part.lines[0]!.id === Number(food_id)) return foodRecord(part)
    return refuse('订单不存在')
  },
}
