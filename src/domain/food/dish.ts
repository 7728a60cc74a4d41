import type { Dish, DishRules } from '@/contract/v2foods'

interface Offered {
  marketable: number
  stock: number
  food?: DishRules | null
}

/** What a line may hold: at least so many, in steps. */
export function rulesOf(food: DishRules | null | undefined) {
  return { least: Number(food?.start_pics) || 1, step: Number(food?.add_pics) || 1 }
}

/** Written over the picture of a dish that cannot be had; empty for all others. */
export function markOf({ marketable, stock, food }: Offered) {
  if (Number(marketable) === 2) return '已下架'
  if (Number(marketable) === -2) return '已停售'
  if (!isCounted(food)) return ''
  return stock <= 0 || rulesOf(food).least > stock ? '已售罄' : ''
}

export const isCounted = (food: DishRules | null | undefined) => food?.use_stock === 1

/** One step less; 0 takes the line away. */
export function fewer(nums: number, food: DishRules | null | undefined) {
  const { least, step } = rulesOf(food)
  return nums - step < least ? 0 : nums - step
}

export const more = (nums: number, food: DishRules | null | undefined) => nums + rulesOf(food).step

export interface MenuCategory {
  id: number
  title: string
  list: Dish[]
}

/** The categories in the order of their first dishes. `first` is put before all others of its own. */
export function menuOf(dishes: readonly Dish[], first?: number | string): MenuCategory[] {
  const categories = new Map<number, MenuCategory>()
  for (const dish of dishes) {
    if (!dish.merchant_cat) continue
    const { id, name: title } = dish.merchant_cat
    const category = categories.get(id) ?? { id, title, list: [] }
    if (dish.id === Number(first)) category.list.unshift(dish)
    else category.list.push(dish)
    categories.set(id, category)
  }
  return [...categories.values()]
}
