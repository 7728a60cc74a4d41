import { OrderStatus, OrderType } from '../../../src/contract/codes'
import type { OrderRequest, PreOrder } from '../../../src/contract/v2order'
import { refuse, Refusal } from '../../call'
import { store } from '../../store'
import { entries } from '../input'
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
import { origins } from './origins'
import { points } from './points'
import { presale } from './presale'
import { subscription, subscriptionDelivery } from './subscription'

/** Every kind of order that has its rules. One without them is refused: at the normal price it would be another one. */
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
  // Told apart by where the shopper came from, and sold like all other goods.
  [OrderType.live]: normal,
  [OrderType.video]: normal,
  [OrderType.shopWindow]: normal,
  [OrderType.sample]: normal,
  [OrderType.imagePost]: normal,
}

export const kindOf = ({ type }: Pick<Order, 'type'>) => kinds[type]!

/** Where the shop still owes something. */
const UNDER_WAY: number[] = [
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
  kindOf(order).isUnderWay?.(order, part, now) ?? UNDER_WAY.includes(part.status)

/** What kind of order is asked for. The page knows only a part of it. */
function typeOf(request: OrderRequest): number {
  if (Number(request.is_use_point) === 1) return OrderType.points
  const type = Number(request.order_type)
  if (type !== OrderType.normal) return type
  const products = entries(request.goodsinfo).flatMap((shop) => entries(shop.products))
  const goods = products.map(({ product_id }) =>
    store.goods.get(store.skus.get(Number(product_id))?.goodsId ?? 0),
  )
  if (goods.some((one) => one?.presale)) return OrderType.presale
  if (goods.some((one) => one?.subscription)) return OrderType.subscription
  return origins[Number(request.source_type)] ?? type
}

export function planFromRequest(request: OrderRequest, buyer: Buyer): Plan {
  const type = typeOf(request)
  return kinds[type]?.plan?.({ ...buyer, request, type }) ?? refuse('该订单类型暂未开放')
}

export function previewFromRequest(request: OrderRequest, buyer: Buyer): PreOrder {
  const type = typeOf(request)
  try {
    return kinds[type]?.preview?.({ ...buyer, request, type }) ?? refuse('该订单类型暂未开放')
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    // It is about the goods, and not about what can be changed on the page: asking again does not help.
    return refuse(error.message, error.data, { ...error.beside, is_final: 1 })
  }
}
