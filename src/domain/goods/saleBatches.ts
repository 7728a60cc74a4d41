import type { BatchGoods, SeckillActivity } from '@/contract/seckill'
import { dateStrToTimestamp } from '../time'
import type { SalePhase } from './dailySale'

export interface SaleBatch {
  pici: number
  /** Time of day at which it begins. */
  time: string
  /** Its first and its last second. */
  start: number
  end: number
  goods: BatchGoods[]
}

/**
 * The batches that have something to sell. Each runs from its hour on the first day of the sale to its hour on the
 * last one.
 */
export function readBatches({ start_ts, end_ts, pici_list }: Partial<SeckillActivity>): SaleBatch[] {
  const at = (date = '', time: string) => dateStrToTimestamp(`${date.slice(0, 10)} ${time}`)
  return (pici_list ?? [])
    .filter(({ skus }) => skus?.length)
    .map(({ pici, start, end, skus = [] }) => ({
      pici,
      time: start,
      start: at(start_ts, start),
      end: at(end_ts, end) - 1000,
      goods: skus,
    }))
}

/** What a batch does at this moment, and the time until that changes. */
export function batchState({ start, end }: SaleBatch, now: number): { phase: SalePhase; left: number } {
  if (now < start) return { phase: 'soon', left: start - now }
  return now < end + 1000 ? { phase: 'open', left: Math.max(0, end - now) } : { phase: 'over', left: 0 }
}

/** The batch to begin with: the first that is not over, else the last. */
export const firstBatch = (batches: SaleBatch[], now: number) =>
  batches.find((batch) => batchState(batch, now).phase !== 'over') ?? batches.at(-1)
