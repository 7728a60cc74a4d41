/*
 * Orders two meals for user 16 at one restaurant, the way the app would. `mealRequest` turns a
 * plan into a request, `submitPurchase` makes an order of it with the `planMeal` rules, and the
 * payment follows 40 seconds later. One `advanceOrders` at the end carries both orders from paid
 * to their present status.
 */
import { Delivery } from '../../src/contract/delivery'
import type { FoodOrderRequest } from '../../src/contract/foodsorder'
import type { DiningOption } from '../../src/domain/food/diningOptions'
import { advanceOrders } from '../buying/dueChanges'
import { completePayment, startPayment } from '../buying/payments'
import { submitPurchase } from '../buying/purchase'
import { planMeal } from '../food/order'
import { restaurants } from '../seed/food/restaurants'
import { findUser, store } from '../store'
import { day } from '../time'
import { toNumberedRecord } from './orders'

const USER_ID = 16

interface Plan {
  daysAgo: number
  hour: number
  option: DiningOption
  table?: string
  dishes: [id: number, nums: number][]
}

const plans: Plan[] = [
  {
    daysAgo: 6,
    hour: 12,
    option: Delivery.dineIn,
    table: 'B2',
    dishes: [
      [2010002, 1],
      [2010019, 1],
      [2010009, 2],
      [2010027, 1],
    ],
  },
  {
    daysAgo: 2,
    hour: 18,
    option: Delivery.courier,
    dishes: [
      [2010001, 1],
      [2010022, 1],
      [2010009, 1],
    ],
  },
]

/**
 * Takes the first serving of each dish and no cooking options, so a dish in a plan needs at least
 * one serving. The address goes along even when the meal is eaten in.
 */
function mealRequest({ option, table = '', dishes }: Plan): FoodOrderRequest {
  const address = store.mealAddresses.find(({ userId }) => userId === USER_ID)!
  const products = dishes.map(([product_id, nums]) => ({
    product_id,
    nums,
    is_markup_sku: 0 as const,
    ship_method: option,
    spec_ids: String(store.dishes.get(product_id)!.servings[0]!.id),
    cook_ids: '',
  }))
  const meal = {
    merchant_id: restaurants.banshan,
    coupon_ids: '',
    memo: '',
    products: toNumberedRecord(products),
    food: { store_id: store.restaurants.get(restaurants.banshan)!.storeId, table_no: table },
  }
  return {
    order_type: 15,
    ship_method: option,
    is_use_red_pck: 0,
    platform_coupon_ids: '',
    uship_id: address.id,
    goodsinfo: toNumberedRecord([meal]),
  }
}

/** Seeds a meal that was eaten in, and one that was delivered. */
export function seedMeals(now: number) {
  const user = findUser(USER_ID)!
  for (const plan of plans) {
    // Counts back whole days and then sets the hour: `daysAgo: 6, hour: 12` is noon six days
    // before `now`.
    const at = day(now, -plan.daysAgo, plan.hour)
    const order = submitPurchase(mealRequest(plan), user, at, planMeal)
    // `completePayment` needs the id of the payment that `startPayment` has just made, not that of
    // the order.
    completePayment(startPayment(order, 'wechatpay', at + 40).id, at + 40)
  }
  advanceOrders(now)
}
