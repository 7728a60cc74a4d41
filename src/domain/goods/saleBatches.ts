import type { BatchGoods, SeckillActivity } from '@/contract/seckill'
import { dateStrToTimestamp } from '../time'
import type { SalePhase } from './dailySale'

export interface SaleBatch {
  pici: number
  /** Time of day at which the batch starts. */
  time: string
  /** First and last second, in ms. */
  start: number
  end: number
  goods: BatchGoods[]
}

/**
 * Batches with goods. A batch runs from its start time on the first day of the sale to its end time on the last day.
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

/** Phase of a batch, and the milliseconds until its start or, once it is open, until its last second. */
export function batchState({ start, end }: SaleBatch, now: number): { phase: SalePhase; left: number } {
  if (now < start) return { phase: 'soon', left: start - now }
  return now < end + 1000 ? { phase: 'open', left: Math.max(0, end - now) } : { phase: 'over', left: 0 }
}

/** The batch to show by default: the first one that is not over, otherwise the last. */
export const firstBatch = (batches: SaleBatch[], now: number) =>
  batches.find((batch) => batchState(batch, now).phase !== 'over') ?? batches.at(-1)
