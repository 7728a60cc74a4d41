import { sendOnce } from '@/config/sendOnce'
import type { FoodCartLine } from '@/contract/v2foods'
import type { DishChoice } from '@/domain/food/choice'
import { BUSY, type DiningOption } from '@/domain/food/diningOptions'
import { oneAtATime } from '@/domain/oneAtATime'

const work = oneAtATime()
let failures = 0

/** Adds a dish to the cart. The same call is ignored while its request is running; others wait for their turn. */
export function addDishToCart<Reply>(line: object, send: (tap_id: string) => Promise<Reply>) {
  return work.run(async () => {
    const reply = await sendOnce(['dish', line], send)
    if (!reply) failures++
    return reply
  }, JSON.stringify(line))
}

/** Whether a dish is being added, so that the cart in the app is outdated. */
export const isAddingDish = () => work.isBusy

/** Resolves to false if one of the running requests of `addDishToCart` fails. */
export async function waitForDishes() {
  const before = failures
  // Each call is a target of its own, so that none of them is ignored.
  await work.run(async () => {}, Symbol())
  return failures === before
}

/** Returns why a dish cannot be added to the cart, or an empty text. Does not check the stock. */
export function findDishProblem({ dish, store, problem }: DishChoice) {
  if (store?.foods_open === 0) return BUSY
  if (dish?.marketable === 2) return '已下架'
  return dish?.marketable === -2 ? '已停售' : problem
}

export function cartFields({ dish, store, nums, ids }: DishChoice, ship_method: DiningOption): FoodCartLine {
  return {
    ...ids,
    nums,
    ship_method,
    product_id: dish!.product.id,
    merchant_id: dish!.merchant_id,
    store_id: store?.id ?? 0,
    is_food: 1,
    order_type: 3,
  }
}
