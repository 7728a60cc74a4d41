import { Delivery } from '../../src/contract/delivery'
import { isGroupBuy, unitPrice } from '../prices'
import { store, type Goods, type Sku } from '../store'
import type { DeliveryMethod } from './records'

export function goodsOf(skuId: number) {
  const sku = store.skus.get(skuId)!
  return { sku, goods: store.goods.get(sku.goodsId)! }
}

/** "颜色:青,尺寸:大" */
export const specText = ({ specNames }: Goods, { specs }: Sku) =>
  specs.map((value, index) => `${specNames[index]}:${value}`).join(',')

/** The buyer's choice counts only if the goods have more than one method. */
export function deliveryMethodOf({ shipMethod }: Goods, requested: unknown): DeliveryMethod {
  if (shipMethod !== Delivery.either) return shipMethod
  return Number(requested) === Delivery.store ? Delivery.store : Delivery.parcel
}

/** Whether the delivery can cost freight. For a card, the user can enter an address, too. */
export const hasFreight = (way: DeliveryMethod) => way === Delivery.parcel || way === Delivery.card

export const isTeamOnly = (goods: Goods, now: number) => isGroupBuy(goods, now) && !goods.groupBuy!.alsoAlone

/** The price outside a flash sale, which has its own order type. */
export function normalPrice(goods: Goods, sku: Sku, now: number) {
  return unitPrice({ ...goods, seckillId: undefined }, sku, now).price
}
