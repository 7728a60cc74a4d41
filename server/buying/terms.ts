import { Delivery } from '../../src/contract/delivery'
import { OrderType } from '../../src/contract/codes'
import { refuse } from '../call'
import { isGroupBuy, runningSeckill, unitPrice } from '../prices'
import { store, type Goods, type Sku } from '../store'
import type { Supply, Way } from './records'

export interface Terms {
  price: number
  supply: Supply
}

/** On what terms a SKU is sold in an order of this type. A goods on presale is sold in no other way. */
export function termsOf(goods: Goods, sku: Sku, orderType: number, now: number): Terms {
  const { presale, name } = goods
  if (presale) {
    if (now < presale.from || now > presale.until) refuse(`“${name}”不在预售时间内`)
    return { price: sku.price, supply: 'presale' }
  }
  if (orderType === OrderType.flashSale) {
    if (!sku.kill || !runningSeckill(goods, now)) refuse('抢购已结束')
    return { price: sku.kill!.price, supply: 'seckill' }
  }
  if (isTeamOnly(goods, now)) refuse(`“${name}”仅支持拼团购买`)
  if (orderType === OrderType.gift && !goods.canGift) refuse(`“${name}”不支持送礼`)
  return { price: normalPrice(goods, sku, now), supply: 'stock' }
}

/** How the goods reaches its buyer, who chooses only where there is a choice. */
export function wayOf({ shipMethod }: Goods, asked: unknown): Way {
  if (shipMethod !== Delivery.either) return shipMethod
  return Number(asked) === Delivery.store ? Delivery.store : Delivery.parcel
}

/** Only teams may buy it. */
export const isTeamOnly = (goods: Goods, now: number) => isGroupBuy(goods, now) && !goods.groupBuy!.alsoAlone

/** The price outside a flash sale, which has orders of its own. */
export function normalPrice(goods: Goods, sku: Sku, now: number) {
  return unitPrice({ ...goods, seckillId: undefined }, sku, now).price
}

export function left(sku: Sku, supply: Supply): number {
  const { presale } = store.goods.get(sku.goodsId)!
  if (supply === 'presale') return presale!.total ? presale!.total - presale!.sold : Infinity
  return supply === 'seckill' ? Math.min(sku.kill!.stock, sku.stock) : sku.stock
}

/** Takes pieces out of the supply; a negative number puts them back. */
export function take(skuId: number, supply: Supply, nums: number) {
  const sku = store.skus.get(skuId)!
  if (supply === 'presale') {
    store.goods.get(sku.goodsId)!.presale!.sold += nums
    return
  }
  sku.stock -= nums
  if (supply === 'seckill') sku.kill!.stock -= nums
}

/** How many pieces one person may buy; 0 for any number. */
export function limitOf(sku: Sku, supply: Supply): number {
  if (supply === 'seckill') return sku.kill!.limit
  return supply === 'presale' ? store.goods.get(sku.goodsId)!.presale!.quota : 0
}
