import { PrefixInteger } from '../src/domain/number'
import { day, daysBetween } from './seed/time'
import { store, type Goods, type Seckill, type Sku } from './store'

const hourOf = ({ batches = [0] }: Seckill, batch: number) => batches[batch] ?? 24

/** Of the day; the end is the beginning of the next batch. */
export function batchHours(seckill: Seckill, batch: number) {
  const [start, end] = [batch, batch + 1].map((one) => `${PrefixInteger(hourOf(seckill, one), 2)}:00`)
  return { start: start!, end: end! }
}

/** Today, tomorrow and the day after. */
const DAILY_SALES = 3

function daysUntil({ startsInDays, takesTurns }: Seckill, now: number) {
  if (!takesTurns) return startsInDays
  const days = startsInDays - daysBetween(store.openedAt, now)
  return ((days % DAILY_SALES) + DAILY_SALES) % DAILY_SALES
}

/** From when until when a flash sale runs, or one of its batches; the last second is part of it. */
export function seckillTime(seckill: Seckill, now: number, batch?: number) {
  const { days } = seckill
  const startsInDays = daysUntil(seckill, now)
  const [start, end] = batch === undefined ? [0, 24] : [hourOf(seckill, batch), hourOf(seckill, batch + 1)]
  return { from: day(now, startsInDays, start), until: day(now, startsInDays + days - 1, end) - 1 }
}

/** The goods' flash sale, whether it runs or not. */
export function seckillOf(goods: Goods, now: number) {
  const seckill = goods.seckillId ? store.seckills.get(goods.seckillId) : undefined
  return seckill && { ...seckill, ...seckillTime(seckill, now, goods.seckillBatch) }
}

/** The same if it runs at this moment. */
export function runningSeckill(goods: Goods, now: number) {
  const seckill = seckillOf(goods, now)
  return seckill && seckill.from <= now && now <= seckill.until ? seckill : undefined
}

/** The SKU that a goods is shown with: its first that can be had. */
export function mainSku(goods: Goods) {
  return goods.skus.find(({ stock }) => stock > 0) ?? goods.skus[0]!
}

/**
 * What one piece costs at this moment, bought alone. A flash sale whose stock is used up goes on at the normal
 * price.
 */
export function unitPrice(goods: Goods, sku: Sku, now: number) {
  if (sku.kill?.stock && runningSeckill(goods, now))
    return { price: sku.kill.price, kind: 'seckill' as const }
  const { activity } = goods
  if (activity && sku.activityPrice && activity.from < now && now < activity.until)
    return { price: sku.activityPrice, kind: 'activity' as const }
  return { price: sku.price, kind: 'normal' as const }
}

export const isGroupBuy = (goods: Goods, now: number) => Boolean(goods.groupBuy && goods.groupBuy.until > now)

/** Neither to a team nor in a flash sale, whose pages offer nothing else. */
export const isSoldAsUsual = (goods: Goods, now: number) =>
  !isGroupBuy(goods, now) && unitPrice(goods, mainSku(goods), now).kind !== 'seckill'

/** What a list shows as the goods' price. */
export function shownPrice(goods: Goods, now: number) {
  if (isGroupBuy(goods, now)) return goods.groupBuy!.ladder[0]!.price
  return unitPrice(goods, mainSku(goods), now).price
}

/**
 * What a goods costs where a person sells it, in his live room, his window or a film: its price outside flash sales and
 * teams, unless only teams can buy it.
 */
export function soldPrice(goods: Goods, now: number) {
  if (isGroupBuy(goods, now) && !goods.groupBuy!.alsoAlone) return shownPrice(goods, now)
  return unitPrice({ ...goods, seckillId: undefined }, mainSku(goods), now).price
}

/** Cents as the wire's yuan. A number, as the app takes any text, even "0.00", for an amount that is there. */
export const yuan = (cents: number) => cents / 100
