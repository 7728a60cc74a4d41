import { OrderStatus } from '../../src/contract/codes'
import { store } from '../store'
import { collect, piecesToCollect } from './codes'
import { isOfGoods, ship } from './kinds/goodsPart'
import { cancelOrder, closePart, isUnpaid, changeStatus } from './orders'
import { markPaid } from './payments'

/** For tests and trials only. Has some effects of the real steps, such as shipping a parcel. */
export function setStatus(number: string, status: number, now: number): boolean {
  const order = store.orders.find(
    ({ id, parts }) => id === number || parts.some((part) => part.id === number),
  )
  if (!order) return false
  if (status === OrderStatus.cancelled) cancelOrder(order, '系统取消', now)
  else if (isUnpaid(order)) {
    order.paymentCode = 'wechatpay'
    markPaid(order, now)
  }
  for (const part of order.parts.filter(({ id }) => order.id === number || id === number)) {
    if (status === OrderStatus.closed) closePart(order, part, now)
    else if (status === OrderStatus.shipped && isOfGoods(part)) ship(part, now)
    else if (part.goods?.store && status === OrderStatus.partlyCollected) collect(part, 1, now)
    else if (part.goods?.store && status === OrderStatus.collected) collect(part, piecesToCollect(part), now)
    else if (status !== OrderStatus.cancelled) changeStatus(part, status, now)
  }
  return true
}
