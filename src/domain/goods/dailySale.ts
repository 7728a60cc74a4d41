import type { SaleGoods } from '@/contract/group'
import type { UserSetting } from '@/contract/user'
import { dateStrToTimestamp, timestampToDatetime } from '../time'

const DAY = 24 * 60 * 60 * 1000

/** A period of time, in ms. */
export interface SaleWindow {
  start: number
  end: number
}

/**
 * Hours of the daily flash sale on a date, "YYYY-MM-DD". A sale that ends no later than it starts runs past midnight.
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

export function soldPercent({
  kill_stock,
  kill_stock_all,
}: Pick<SaleGoods, 'kill_stock' | 'kill_stock_all'>) {
  return kill_stock_all ? Math.floor(100 * (1 - kill_stock / kill_stock_all)) : 0
}

interface NextSale {
  index: number
  isOpen: boolean
  /** Milliseconds until the end if the sale is open, otherwise until its start. */
  left: number
}

/** The first sale that has not ended; undefined if all have. */
export function nextSale(windows: SaleWindow[], now: number): NextSale | undefined {
  const index = windows.findIndex(({ end }) => now < end)
  if (index < 0) return
  const { start, end } = windows[index]!
  const isOpen = start <= now
  return { index, isOpen, left: (isOpen ? end : start) - now }
}

interface Batch {
  /** "HH:MM". The end minute still belongs to the batch. */
  start: string
  end: string
  skus: unknown[]
}

/**
 * The batch that a feed shows, of those with goods: the one that is open, otherwise the next, otherwise the last of the
 * day. `left`: milliseconds until one second before the end minute; 0 if the batch is not open.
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
