import type { Offer } from './currentOffer'

type Supply = Pick<Offer, 'stock' | 'limit'>

export function quantityBounds({ stock, limit }: Supply) {
  const isLimited = limit > 0 && limit <= stock
  return {
    min: Math.min(1, stock),
    max: isLimited ? limit : stock,
    tooManyText: isLimited ? '已达购买上限' : '暂无更多库存',
  }
}

/** Converts a typed quantity, also in full-width digits, to a whole number; 0 if it is invalid. */
export function readQuantity(typed: string | number) {
  const nums = Math.floor(Number(String(typed).normalize('NFKC')))
  return nums > 0 && Number.isFinite(nums) ? nums : 0
}

export function findQuantityProblem(supply: Supply, nums: number) {
  if (!supply.stock) return '库存不足'
  if (nums < 1) return '请输入数量'
  if (nums > supply.stock) return '库存不足'
  const { max, tooManyText } = quantityBounds(supply)
  return nums > max ? tooManyText : ''
}
