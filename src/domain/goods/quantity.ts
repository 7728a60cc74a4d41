import type { Offer } from './priceKind'

type Supply = Pick<Offer, 'stock' | 'limit'>

/** How many pieces one shopper can take, and what to say to who wants more. */
export function quantityBounds({ stock, limit }: Supply) {
  const isLimited = limit > 0 && limit <= stock
  return {
    min: Math.min(1, stock),
    max: isLimited ? limit : stock,
    more: isLimited ? '已达购买上限' : '暂无更多库存',
  }
}

/** The whole number that was typed; 0 when there is none. */
export function readQuantity(typed: string | number) {
  const nums = Math.floor(Number(typed))
  return nums > 0 && Number.isFinite(nums) ? nums : 0
}

/** What stands in the way of taking so many pieces, or nothing. */
export function quantityProblem(supply: Supply, nums: number) {
  if (!supply.stock) return '库存不足'
  if (nums < 1) return '请输入数量'
  if (nums > supply.stock) return '库存不足'
  const { max, more } = quantityBounds(supply)
  return nums > max ? more : ''
}
