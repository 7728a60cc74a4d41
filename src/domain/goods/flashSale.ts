import type { Seckill, Sku } from '@/contract/goods'
import type { UserSetting } from '@/contract/user'
import { readList } from '../json'
import { toCents, type Cents } from '../money'
import { dateStrToTimestamp, timestampToDatetime } from '../time'
import { saleToday } from './dailySale'

export interface FlashSale {
  /** soldOut: its stock is gone, and the SKU sells on at the normal price. */
  phase: 'announced' | 'open' | 'soldOut'
  price: Cents
  stock: number
  /** Per person; 0: no limit. */
  limit: number
  /** In words, for an announcement. */
  begins: string
  until: number
}

/** Sales run from the first to the last moment of their days, whatever time the server adds to a date. */
const moment = (date: string, time: string) => dateStrToTimestamp(`${date.slice(0, 10)} ${time}`)
export const firstMoment = (date: string) => moment(date, '00:00')
export const lastMoment = (date: string, time = '23:59:59') => moment(date, time)

interface Session {
  pici: number
  /** Times of day. */
  start: string
  end?: string
}

/**
 * When a SKU's sale begins and ends. A session that was not on line yet begins at its hour, on the first day that is left
 * of the sale: who waits for it on a page buys in it without asking anew.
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
        ? moment(today > start_ts ? today : start_ts, session.start)
        : firstMoment(start_ts),
    end: lastMoment(end_ts, session?.end),
  }
}

/** The flash sale of a SKU, as long as there is something to tell about it. */
export function flashSale(sku: Sku, now: number): FlashSale | null {
  const { seckill } = sku
  if (!seckill?.seckill_id) return null
  // Of the platform's sessions one is told only whether it has begun, and by which number.
  const status = seckill.seckill_merchant === 0 ? Number(Boolean(seckill.online_pici)) : seckill.status
  const { session, start, end } = saleTime(seckill, now)
  if ((status !== 0 && status !== 1) || now >= end) return null
  const [, month, day] = seckill.start_ts.slice(0, 10).split('-').map(Number)
  const isOpen = (status === 1 || !!session?.start) && start < now
  const goesOn = seckill.kill_stock === 0 && Boolean(sku.origin_stock)
  return {
    phase: !isOpen ? 'announced' : goesOn ? 'soldOut' : 'open',
    price: toCents(seckill.kill_price),
    stock: seckill.kill_stock,
    limit: seckill.kill_limit,
    begins: `${month}月${day}日${session && !status ? ` ${session.start}开始 ` : ''}`,
    until: end,
  }
}

/** Lists that sell into the cart know a flash sale by its days. */
export function hasSaleDay({ kill_status, activity_start_date, activity_end_date }: Sku, now: number) {
  if (kill_status !== 2 || !activity_start_date || !activity_end_date) return false
  return firstMoment(activity_start_date) <= now && now <= lastMoment(activity_end_date)
}

/** They keep to the daily hours of the flash sale. */
export function flashSaleNow(sku: Sku, now: number, setting: UserSetting): FlashSale | null {
  const { start, end } = saleToday(now, setting)
  const isOpen = start < now && now < end
  if (!isOpen || !hasSaleDay(sku, now)) return null
  return {
    phase: 'open',
    price: toCents(sku.kill_price),
    stock: sku.kill_stock ?? 0,
    limit: sku.kill_limit ?? 0,
    begins: '',
    until: end,
  }
}
