import type { SellableGoods } from '@/contract/userlive'
import { toCents, toYuan } from '../money'

/** What an anchor earns by one piece, in yuan. */
export const commissionOf = ({ price, commission }: Pick<SellableGoods, 'price' | 'commission'>) =>
  toYuan(Math.round((toCents(price) * commission) / 100))
