import { day } from './seed/time'
import { store, type Goods, type Seckill, type Sku } from './store'

export function seckillTime({ startsInDays, days }: Seckill, now: number) {
  return { from: day(now, startsInDays), until: day(now, startsInDays + days) - 1 }
}

/** The goods' flash sale if it runs at this moment. */
export function runningSeckill(goods: Goods, now: number) {
  const seckill = goods.seckillId ? store.seckills.get(goods.seckillId) : undefined
  return seckill && seckill.startsInDays <= 0 ? { ...seckill, ...seckillTime(seckill, now) } : undefined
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

/** What a list shows as the goods' price. */
export function shownPrice(goods: Goods, now: number) {
  if (isGroupBuy(goods, now)) return goods.groupBuy!.ladder[0]!.price
  return unitPrice(goods, mainSku(goods), now).price
}

/** Cents as the wire's yuan. A number, as the app takes any text, even "0.00", for an amount that is there. */
export const yuan = (cents: number) => cents / 100
