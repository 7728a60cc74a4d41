import { PrefixInteger } from '../src/domain/number'
import { store, type Goods, type Seckill, type Sku } from './store'
import { day, daysBetween } from './time'

const hourOf = ({ batches = [0] }: Seckill, batch: number) => batches[batch] ?? 24

/** Start and end of a batch, such as "10:00". A batch ends when the next one starts, the last at midnight. */
export function batchHours(seckill: Seckill, batch: number) {
  const [start, end] = [batch, batch + 1].map((one) => `${PrefixInteger(hourOf(seckill, one), 2)}:00`)
  return { start: start!, end: end! }
}

/** Daily flash sales repeat after this many days: today's, tomorrow's and the one after. */
const SALE_CYCLE_DAYS = 3

function daysUntil({ startsInDays, takesTurns }: Seckill, now: number) {
  if (!takesTurns) return startsInDays
  const days = startsInDays - daysBetween(store.openedAt, now)
  return ((days % SALE_CYCLE_DAYS) + SALE_CYCLE_DAYS) % SALE_CYCLE_DAYS
}

/** First and last second of a flash sale, or of one of its batches. */
export function seckillTime(seckill: Seckill, now: number, batch?: number) {
  const { days } = seckill
  const startsInDays = daysUntil(seckill, now)
  const [start, end] = batch === undefined ? [0, 24] : [hourOf(seckill, batch), hourOf(seckill, batch + 1)]
  return { from: day(now, startsInDays, start), until: day(now, startsInDays + days - 1, end) - 1 }
}

/** Flash sale of an item, also if it is not running. */
export function seckillOf(goods: Goods, now: number) {
  const seckill = goods.seckillId ? store.seckills.get(goods.seckillId) : undefined
  return seckill && { ...seckill, ...seckillTime(seckill, now, goods.seckillBatch) }
}

export function runningSeckill(goods: Goods, now: number) {
  const seckill = seckillOf(goods, now)
  return seckill && seckill.from <= now && now <= seckill.until ? seckill : undefined
}

/** Number of pieces that can still be bought in a flash sale. */
export const saleStock = ({ kill, stock }: Sku) => (kill ? Math.min(kill.stock, stock) : 0)

/** The first SKU in stock. With `now`, one that a running flash sale still sells comes first. */
export function mainSku(goods: Goods, now?: number) {
  const { skus } = goods
  const inSale = now !== undefined && runningSeckill(goods, now) && skus.find(saleStock)
  return inSale || (skus.find(({ stock }) => stock > 0) ?? skus[0]!)
}

/** Current price of one piece in an ordinary purchase, or in a flash sale while its stock lasts. */
export function unitPrice(goods: Goods, sku: Sku, now: number) {
  if (sku.kill && saleStock(sku) && runningSeckill(goods, now))
    return { price: sku.kill.price, kind: 'seckill' as const }
  const { activity } = goods
  if (activity && sku.activityPrice && activity.from < now && now < activity.until)
    return { price: sku.activityPrice, kind: 'activity' as const }
  return { price: sku.price, kind: 'normal' as const }
}

export const isGroupBuy = (goods: Goods, now: number) => Boolean(goods.groupBuy && goods.groupBuy.until > now)

/**
 * Whether an item has no group buy, and its main SKU no flash sale price. With one of them, the page of the item does
 * not offer this SKU as a gift.
 */
export const isOrdinarySale = (goods: Goods, now: number) =>
  !isGroupBuy(goods, now) && unitPrice(goods, mainSku(goods, now), now).kind !== 'seckill'

/** During a group buy, the price of its smallest team. */
export function shownPrice(goods: Goods, now: number) {
  if (isGroupBuy(goods, now)) return goods.groupBuy!.ladder[0]!.price
  return unitPrice(goods, mainSku(goods, now), now).price
}

/**
 * Price of an item that a user sells, such as in a live room: the one outside flash sales and teams, unless only teams
 * can buy it.
 */
export function priceWithoutOffers(goods: Goods, now: number) {
  if (isGroupBuy(goods, now) && !goods.groupBuy!.alsoAlone) return shownPrice(goods, now)
  return unitPrice({ ...goods, seckillId: undefined }, mainSku(goods), now).price
}

/** Converts cents to the yuan of the contract. */
export const yuan = (cents: number) => cents / 100
