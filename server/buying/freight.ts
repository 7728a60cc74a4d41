import { store, type Goods } from '../store'
import { isRemote } from './regions'

export const REMOTE_SURCHARGE = 1000

/** Cost of a parcel from the shop to this district, and the amount from which it is free; 0 for never. */
export function freightRates(merchantId: number, areaId: number) {
  const { freight, freeFrom } = store.merchants.get(merchantId)!
  return { cost: freight + (isRemote(areaId) ? REMOTE_SURCHARGE : 0), freeFrom }
}

export function freightOf(merchantId: number, areaId: number, goodsAmount: number) {
  const { cost, freeFrom } = freightRates(merchantId, areaId)
  return freeFrom && goodsAmount >= freeFrom ? 0 : cost
}

export const PASTRY = '糕点'

/** Pastry is baked on the day of shipping, and would not stay fresh on a long way. */
export const canShipFar = ({ categoryId }: Goods) => store.categories.get(categoryId)?.name !== PASTRY

export const canShipTo = (goods: Goods, areaId: number) => !isRemote(areaId) || canShipFar(goods)
