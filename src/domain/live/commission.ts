import type { SellableGoods } from '@/contract/userlive'
import { toCents, toYuan, type Cents } from '../money'

export const percentOf = (amount: Cents, percent: number): Cents => Math.round((amount * percent) / 100)

/** Commission of an anchor for one piece sold at `price`, in yuan. */
export const commissionOf = ({ price, commission }: Pick<SellableGoods, 'price' | 'commission'>) =>
  toYuan(percentOf(toCents(price), Number(commission) || 0))
