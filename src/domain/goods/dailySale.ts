import type { SaleGoods } from '@/contract/group'
import type { UserSetting } from '@/contract/user'
import { dateStrToTimestamp, timestampToDatetime } from '../time'

const DAY = 24 * 60 * 60 * 1000

/** A stretch of time; both ends are milliseconds. */
export interface SaleWindow {
  start: number
  end: number
}

/**
 * The hours of the daily flash sale on one date ("YYYY-MM-DD"). A sale that ends no later than it starts runs
 * past midnight.
 */
export function saleWindow(date: string, setting: UserSetting): SaleWindow {
  const at = (hour: unknown) =>
    dateStrToTimestamp(`${date} ${Number(hour) === 24 ? '23:59:59' : `${hour}:00:00`}`)
  const start = at(setting.limit_buy_start_time)
  const end = at(setting.limit_buy_end_time)
  return { start, end: end > start ? end : end + DAY }
}

export function saleToday(now: number, setting: UserSetting) {
  return saleWindow(timestampToDatetime(now, 'yyyy-mm-dd'), setting)
}

export type SalePhase = 'soon' | 'open' | 'over'

export function salePhase({ start, end }: SaleWindow, now: number): SalePhase {
  if (now < start) return 'soon'
  return now < end ? 'open' : 'over'
}

/** How much of the sale's stock is gone. */
export function soldPercent({
  kill_stock,
  kill_stock_all,
}: Pick<SaleGoods, 'kill_stock' | 'kill_stock_all'>) {
  return kill_stock_all ? Math.floor(100 * (1 - kill_stock / kill_stock_all)) : 0
}

interface NextSale {
  /** Which of the windows. */
  index: number
  isOpen: boolean
  /** Milliseconds to its end when open, to its start otherwise. */
  left: number
}

/** The first sale that is not over yet, or undefined after the last. */
export function nextSale(windows: SaleWindow[], now: number): NextSale | undefined {
  const index = windows.findIndex(({ end }) => now < end)
  if (index < 0) return
  const { start, end } = windows[index]!
  const isOpen = start <= now
  return { index, isOpen, left: (isOpen ? end : start) - now }
}

interface Batch {
  /** "HH:MM", the end minute included. */
  start: string
  end: string
  skus: unknown[]
}

/**
 * The batch that a feed shows: the one that runs, else the next, else the last of the day. `left` counts down to
 * one second before the end minute; it is 0 for a batch that does not run.
 */
export function currentBatch<One extends Batch>(batches: One[], now: number) {
  const filled = batches.filter(({ skus }) => skus.length)
  const [date, clock] = timestampToDatetime(now).split(' ') as [string, string]
  const minute = clock.slice(0, 5)
  const batch = filled.find(({ end }) => minute <= end) ?? filled.at(-1)
  if (!batch) return
  const end = dateStrToTimestamp(`${date} ${batch.end}`) - 1000
  return { batch, left: batch.start <= minute ? Math.max(0, end - now) : 0 }
}
