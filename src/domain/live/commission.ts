import type { SellableGoods } from '@/contract/userlive'
import { toCents, toYuan, type Cents } from '../money'

/** What so many percent of an amount come to. */
export const shareOf = (amount: Cents, percent: number): Cents => Math.round((amount * percent) / 100)

/** What an anchor earns by one piece, in yuan. */
export const commissionOf = ({ price, commission }: Pick<SellableGoods, 'price' | 'commission'>) =>
  toYuan(shareOf(toCents(price), Number(commission) || 0))
