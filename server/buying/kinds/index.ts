import { OrderStatus, OrderType } from '../../../src/contract/codes'
import type { OrderRequest, PreOrder } from '../../../src/contract/v2order'
import { isStayOver } from '../../../src/domain/order/evaluation'
import { refuse, Refusal } from '../../call'
import { store } from '../../store'
import { readEntries } from '../input'
import type { Buyer } from '../buyer'
import type { Plan } from '../orders'
import type { Order, OrderPart } from '../records'
import { boost } from './boost'
import { couponPack } from './couponPack'
import { flashSale } from './flashSale'
import { food } from './food'
import { gift } from './gift'
import { groupBuy } from './groupBuy'
import { hotel } from './hotel'
import type { OrderKind } from './kind'
import { normal } from './normal'
import { typesBySource } from './orderSources'
import { points } from './points'
import { presale } from './presale'
import { subscription, subscriptionDelivery } from './subscription'

/** Rules by order type. Types without rules are refused, since they must not be sold at the normal price. */
const kinds: Record<number, OrderKind | undefined> = {
  [OrderType.normal]: normal,
  [OrderType.flashSale]: flashSale,
  [OrderType.presale]: presale,
  [OrderType.boost]: boost,
  [OrderType.gift]: gift,
  [OrderType.groupBuy]: groupBuy,
  [OrderType.points]: points,
  [OrderType.couponPack]: couponPack,
  [OrderType.food]: food,
  [OrderType.subscription]: subscription,
  [OrderType.bound]: subscriptionDelivery,
  [OrderType.hotel]: hotel,
  // Ordinary orders of goods that were found in a special place, and of samples.
  [OrderType.live]: normal,
  [OrderType.video]: normal,
  [OrderType.shopWindow]: normal,
  [OrderType.sample]: normal,
  [OrderType.imagePost]: normal,
}

export const kindOf = ({ type }: Pick<Order, 'type'>) => kinds[type]!

const UNDELIVERED: number[] = [
  OrderStatus.toShip,
  OrderStatus.shipped,
  OrderStatus.partlyShipped,
  OrderStatus.inAfterSales,
  OrderStatus.balanceDue,
  OrderStatus.toCollect,
  OrderStatus.partlyCollected,
  OrderStatus.preparing,
  OrderStatus.ready,
  OrderStatus.beingDelivered,
  OrderStatus.awaitingRider,
  OrderStatus.refundFailed,
]

export const isUnderWay = (order: Order, part: OrderPart, now: number) =>
  kindOf(order).isUnderWay?.(order, part, now) ?? UNDELIVERED.includes(part.status)

export const canEvaluate = (order: Order, part: OrderPart, now: number) =>
  part.status === OrderStatus.received || Boolean(kindOf(order).canEvaluate?.(part, now))

/** Whether a part is listed for evaluation. A stay is listed only when it is over. */
export const isToEvaluate = (order: Order, part: OrderPart, now: number) =>
  canEvaluate(order, part, now) && (!part.stay || isStayOver(part.stay, now))

/** Whether the user can cancel the part, or make a claim for any of its pieces. */
export function canClaim(order: Order, part: OrderPart, now: number) {
  const kind = kindOf(order)
  return (
    Boolean(kind.isCancellable?.(order, part, now)) ||
    part.lines.some((line) => kind.claimablePieces?.(part, line, order))
  )
}

/**
 * Type of the requested order. The app does not send it for all kinds: some are recognised by other fields, or by their
 * goods.
 */
function readOrderType(request: OrderRequest): number {
  if (Number(request.is_use_point) === 1) return OrderType.points
  const type = Number(request.order_type)
  if (type !== OrderType.normal) return type
  const products = readEntries(request.goodsinfo).flatMap((shop) => readEntries(shop.products))
  const goods = products.map(({ product_id }) =>
    store.goods.get(store.skus.get(Number(product_id))?.goodsId ?? 0),
  )
  if (goods.some((one) => one?.presale)) return OrderType.presale
  if (goods.some((one) => one?.subscription)) return OrderType.subscription
  return typesBySource[Number(request.source_type)] ?? type
}

export function planFromRequest(request: OrderRequest, buyer: Buyer): Plan {
  const type = readOrderType(request)
  return kinds[type]?.plan?.({ ...buyer, request, type }) ?? refuse('该订单类型暂未开放')
}

export function previewFromRequest(request: OrderRequest, buyer: Buyer): PreOrder {
  const type = readOrderType(request)
  try {
    return kinds[type]?.preview?.({ ...buyer, request, type }) ?? refuse('该订单类型暂未开放')
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    // With `is_final`, the checkout for goods offers no retry.
    return refuse(error.message, error.data, { ...error.beside, is_final: 1 })
  }
}
