import type { Seckill, Sku } from '@/contract/goods'
import type { UserSetting } from '@/contract/user'
import { readList } from '../json'
import { toCents, type Cents } from '../money'
import { dateStrToTimestamp } from '../time'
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
export const firstMoment = (date: string) => dateStrToTimestamp(date.slice(0, 10))
export const lastMoment = (date: string) => dateStrToTimestamp(`${date.slice(0, 10)} 23:59:59`)

interface Session {
  pici: number
  /** Times of day. */
  start: string
  end?: string
}

/** When a SKU's sale begins and ends. Of a session with an end the hours count, so that nobody has to be asked again. */
export function saleTime(seckill: Seckill) {
  const { start_ts, end_ts, pici, pici_desc, seckill_merchant } = seckill
  const session =
    seckill_merchant === 0 ? readList<Session>(pici_desc).findLast((one) => one.pici === pici) : undefined
  if (!session?.end) return { session, start: firstMoment(start_ts), end: lastMoment(end_ts) }
  const at = (date: string, time: string) => dateStrToTimestamp(`${date.slice(0, 10)} ${time}`)
  return { session, start: at(start_ts, session.start), end: at(end_ts, session.end) }
}

/** The flash sale of a SKU, as long as there is something to tell about it. */
export function flashSale(sku: Sku, now: number): FlashSale | null {
  const { seckill } = sku
  if (!seckill?.seckill_id) return null
  // Of the platform's sessions one is told only whether it has begun, and by which number.
  const status = seckill.seckill_merchant === 0 ? Number(Boolean(seckill.online_pici)) : seckill.status
  const { session, start, end } = saleTime(seckill)
  if ((status !== 0 && status !== 1) || now >= end) return null
  const [, month, day] = seckill.start_ts.slice(0, 10).split('-').map(Number)
  const isOpen = (status === 1 || !!session?.end) && start < now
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
