import type { DishRules, DishState, MenuDish, PointDish } from '@/contract/v2foods'
import type { Yuan } from '../money'

export interface Dish extends DishState {
  id: number
  name: string
  brief?: string
  picture: string
  price: Yuan
}

export const readDish = ({ image_url: picture, ...dish }: MenuDish) => ({ ...dish, picture })

export const readPointDish = ({ goods_id: id, image_resize: picture, ...dish }: PointDish) => ({
  ...dish,
  id,
  picture,
})

export function quantityRules(food: DishRules | null | undefined) {
  return { minimum: Number(food?.start_pics) || 1, step: Number(food?.add_pics) || 1 }
}

/** Label of a dish that is unavailable; empty if it is available. */
export function unavailableLabel({ marketable, stock, food }: DishState) {
  if (Number(marketable) === 2) return '已下架'
  if (Number(marketable) === -2) return '已停售'
  if (!isStockTracked(food)) return ''
  return stock <= 0 || quantityRules(food).minimum > stock ? '已售罄' : ''
}

export const isStockTracked = (food: DishRules | null | undefined) => food?.use_stock === 1

/** The quantity one step lower, or 0 below the minimum: then the line is removed. */
export function stepDown(nums: number, food: DishRules | null | undefined) {
  const { minimum, step } = quantityRules(food)
  return nums - step < minimum ? 0 : nums - step
}

export const stepUp = (nums: number, food: DishRules | null | undefined) => nums + quantityRules(food).step

export interface MenuCategory {
  id: number
  title: string
  list: Dish[]
}

/**
 * The dishes by category, in the order in which they are given. `first`: id of a dish that comes first in its category.
 */
export function menuOf(dishes: readonly MenuDish[], first?: number | string): MenuCategory[] {
  const categories = new Map<number, MenuCategory>()
  for (const dish of dishes.map(readDish)) {
    if (!dish.merchant_cat) continue
    const { id, name: title } = dish.merchant_cat
    const category = categories.get(id) ?? { id, title, list: [] }
    if (dish.id === Number(first)) category.list.unshift(dish)
    else category.list.push(dish)
    categories.set(id, category)
  }
  return [...categories.values()]
}
