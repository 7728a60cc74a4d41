import type { FoodCartLine } from '@/contract/v2foods'
import type { DishChoice } from '@/domain/food/choice'
import { BUSY, type Way } from '@/domain/food/ways'
import { repeatableTap } from '@/domain/tap'

/** For whatever puts a dish into a cart. */
export const tapDish = repeatableTap()

/** Why a dish cannot be put into a cart as it was put together; empty when it can. */
export function whyNot({ dish, store, missing }: DishChoice) {
  if (store?.foods_open === 0) return BUSY
  if (dish?.marketable === 2) return '已下架'
  return dish?.marketable === -2 ? '已停售' : missing
}

export function cartFields({ dish, store, nums, ids }: DishChoice, ship_method: Way): FoodCartLine {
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
