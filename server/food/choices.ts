import { isAvailableAs, toDiningOption, type DiningOption } from '../../src/domain/food/diningOptions'
import { readIds, readPositiveInteger } from '../buying/input'
import { refuse } from '../call'
import type { MenuDish, Serving } from './records'
import { splitFeeds } from './firstGeneration'
import { cookingOptions, dishOf, shownStock } from './wire'

export interface ChosenDish {
  dish: MenuDish
  serving: Serving
  cookIds: number[]
  nums: number
}

export const readDiningOption = (value: unknown): DiningOption =>
  toDiningOption(value) ?? refuse('请选择用餐方式')

interface DishRequest {
  product_id: unknown
  spec_ids?: unknown
  cook_ids?: unknown
  /** Replaces both fields above on the pages of the first generation. */
  feed_ids?: unknown
  nums: unknown
}

function readCookingOptions(dish: MenuDish, ids: number[]) {
  const options = cookingOptions(dish, ids)
  if (options.length < new Set(ids).size) refuse('菜品信息有变化，请重新选择')
  if (options.some(({ isOut }) => isOut)) refuse('暂时缺货')
  for (const { name, least, most, options: all } of dish.cooks) {
    const { length } = all.filter(({ id }) => ids.includes(id))
    if (length < least) refuse(`${name}至少选${least}个`)
    if (length > (most || Math.max(least, 1))) refuse(`${name}最多可选${most || Math.max(least, 1)}个`)
  }
  return options.map(({ id }) => id)
}

/**
 * Refuses a number of pieces that the dish does not allow. All that is left in stock can be ordered even if the number
 * does not fit the step, but not if it is below the minimum.
 */
export function checkNums({ name, least, step }: MenuDish, serving: Serving, nums: number) {
  const stock = shownStock(serving.stock)
  if (nums > stock) refuse(stock < least ? `“${name}”已售罄` : `“${name}”仅剩${stock}份`)
  if (nums < least) refuse(`“${name}”至少点${least}份`)
  if ((nums - least) % step && nums !== stock) refuse(`“${name}”每次加${step}份`)
}

/** Refuses what the restaurant does not offer. */
export function readChoice(request: DishRequest, way: DiningOption): ChosenDish {
  const dish = dishOf(request.product_id)
  if (dish.state !== 'offered') refuse(`“${dish.name}”${dish.state === 'off' ? '已下架' : '已停售'}`)
  if (!isAvailableAs(dish.ways, way)) refuse(`“${dish.name}”不支持该用餐方式`)
  const isNew = readIds(request.spec_ids).length > 0
  const { spec_ids, cook_ids } = isNew
    ? { spec_ids: readIds(request.spec_ids), cook_ids: readIds(request.cook_ids) }
    : splitFeeds(dish, request.feed_ids)
  const [servingId] = spec_ids
  const serving = dish.servings.find(({ id }) => id === servingId) ?? refuse('请选择规格')
  const nums = readPositiveInteger(request.nums, '请填写正确的购买数量')
  const cookIds = readCookingOptions(dish, cook_ids)
  return { dish, serving, cookIds, nums }
}
