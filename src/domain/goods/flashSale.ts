import type { Sku } from '@/contract/goods'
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

/** The flash sale of a SKU, as long as there is something to tell about it. */
export function flashSale(sku: Sku, now: number): FlashSale | null {
  const { seckill } = sku
  if (!seckill?.seckill_id) return null
  const isPlatform = seckill.seckill_merchant === 0
  const status = isPlatform ? seckill.online_pici : seckill.status
  const start = firstMoment(seckill.start_ts)
  const end = lastMoment(seckill.end_ts)
  if (![0, 1].includes(status) || now >= end) return null
  const [, month, day] = seckill.start_ts.slice(0, 10).split('-').map(Number)
  const session = isPlatform && !status ? sessionStart(seckill.pici_desc, seckill.pici) : undefined
  const isOpen = status === 1 && start < now
  const goesOn = seckill.kill_stock === 0 && sku.origin_stock > 0
  return {
    phase: !isOpen ? 'announced' : goesOn ? 'soldOut' : 'open',
    price: toCents(seckill.kill_price),
    stock: seckill.kill_stock,
    limit: seckill.kill_limit,
    begins: `${month}月${day}日${session ? ` ${session}开始 ` : ''}`,
    until: end,
  }
}

function sessionStart(sessions: string, pici: number) {
  return readList<{ pici: number; start: string }>(sessions).findLast((one) => one.pici === pici)?.start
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
