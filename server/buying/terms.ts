import { Delivery } from '../../src/contract/delivery'
import { isGroupBuy, unitPrice } from '../prices'
import { store, type Goods, type Sku } from '../store'
import type { Way } from './records'

export function goodsOf(skuId: number) {
  const sku = store.skus.get(skuId)!
  return { sku, goods: store.goods.get(sku.goodsId)! }
}

/** "颜色:青,尺寸:大" */
export const specText = ({ specNames }: Goods, { specs }: Sku) =>
  specs.map((value, index) => `${specNames[index]}:${value}`).join(',')

/** How the goods reaches its buyer, who chooses only where there is a choice. */
export function wayOf({ shipMethod }: Goods, asked: unknown): Way {
  if (shipMethod !== Delivery.either) return shipMethod
  return Number(asked) === Delivery.store ? Delivery.store : Delivery.parcel
}

/** It goes to an address. That of cards is there for the paper that some shops send with them. */
export const isSent = (way: Way) => way === Delivery.parcel || way === Delivery.card

/** Only teams may buy it. */
export const isTeamOnly = (goods: Goods, now: number) => isGroupBuy(goods, now) && !goods.groupBuy!.alsoAlone

/** The price outside a flash sale, which has orders of its own. */
export function normalPrice(goods: Goods, sku: Sku, now: number) {
  return unitPrice({ ...goods, seckillId: undefined }, sku, now).price
}
