import type { Seckill, Sku } from '@/contract/goods'
import type { UserSetting } from '@/contract/user'
import { readList } from '../json'
import { toCents, type Cents } from '../money'
import { dateStrToTimestamp, timestampToDatetime } from '../time'
import { saleToday } from './dailySale'

export interface FlashSale {
  /** `soldOut`: the stock of the sale is gone, and the SKU is sold at its normal price. */
  phase: 'announced' | 'open' | 'soldOut'
  price: Cents
  stock: number
  /** Maximum quantity per user; 0 for no limit. */
  limit: number
  /** Start as a text, for a sale that is announced. */
  startText: string
  until: number
}

/** Any time in `date` is ignored. */
const timeOnDay = (date: string, time: string) => dateStrToTimestamp(`${date.slice(0, 10)} ${time}`)
export const startOfDay = (date: string) => timeOnDay(date, '00:00')
export const endOfDay = (date: string, time = '23:59:59') => timeOnDay(date, time)

interface Session {
  pici: number
  /** Times of day. */
  start: string
  end?: string
}

/**
 * Start and end of a SKU's flash sale. A session that is not online yet starts at its hour on the first remaining day
 * of the sale, so that an open page can start the sale without a new request.
 */
export function saleTime(seckill: Seckill, now: number) {
  const { start_ts, end_ts, online_pici, pici, pici_desc, seckill_merchant } = seckill
  const session =
    seckill_merchant === 0 ? readList<Session>(pici_desc).findLast((one) => one.pici === pici) : undefined
  const today = timestampToDatetime(now)
  return {
    session,
    start:
      session?.start && !online_pici
        ? timeOnDay(today > start_ts ? today : start_ts, session.start)
        : startOfDay(start_ts),
    end: endOfDay(end_ts, session?.end),
  }
}

/** The flash sale of a SKU; null if it has none or the sale is over. */
export function flashSale(sku: Sku, now: number): FlashSale | null {
  const { seckill } = sku
  if (!seckill?.seckill_id) return null
  // For a session of the platform, `online_pici` counts instead of `status`: it is 0 until the session begins.
  const status = seckill.seckill_merchant === 0 ? Number(Boolean(seckill.online_pici)) : seckill.status
  const { session, start, end } = saleTime(seckill, now)
  if ((status !== 0 && status !== 1) || now >= end) return null
  const [, month, day] = seckill.start_ts.slice(0, 10).split('-').map(Number)
  const isOpen = (status === 1 || !!session?.start) && start < now
  const isSoldNormally = seckill.kill_stock === 0 && Boolean(sku.origin_stock)
  return {
    phase: !isOpen ? 'announced' : isSoldNormally ? 'soldOut' : 'open',
    price: toCents(seckill.kill_price),
    stock: seckill.kill_stock,
    limit: seckill.kill_limit,
    startText: `${month}月${day}日${session?.start && !status ? ` ${session.start}开始 ` : ''}`,
    until: end,
  }
}

/** Whether today is a day of the SKU's flash sale. For lists in which goods can be added to the cart. */
export function isSaleDay({ kill_status, activity_start_date, activity_end_date }: Sku, now: number) {
  if (kill_status !== 2 || !activity_start_date || !activity_end_date) return false
  return startOfDay(activity_start_date) <= now && now <= endOfDay(activity_end_date)
}

/** The flash sale of a SKU in such a list: open only during the hours of the daily flash sale. */
export function dailyFlashSale(sku: Sku, now: number, setting: UserSetting): FlashSale | null {
  const { start, end } = saleToday(now, setting)
  const isOpen = start < now && now < end
  if (!isOpen || !isSaleDay(sku, now)) return null
  return {
    phase: 'open',
    price: toCents(sku.kill_price),
    stock: sku.kill_stock ?? 0,
    limit: sku.kill_limit ?? 0,
    startText: '',
    until: end,
  }
}
