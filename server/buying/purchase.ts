import { createHash } from 'node:crypto'
import { OrderStatus, OrderType } from '../../src/contract/codes'
import type { Numbered, OrderRequest, PreOrder } from '../../src/contract/v2order'
import { piecesOf } from '../../src/domain/order/pieces'
import { refuse } from '../call'
import { store, type User } from '../store'
import { MAX_UNPAID_PIECES, type Buyer } from './buyer'
import { readEntries } from './input'
import { kindOf, planFromRequest, previewFromRequest } from './kinds'
import { hasPayment, isUnpaid, linesOf, nextDue, placeOrder, replaceOrder, type Plan } from './orders'
import { markPaid } from './payments'
import type { Order } from './records'

interface PurchaseRequest {
  /** Time that identifies the purchase. A price request with the same time can cancel its unpaid order. */
  init_ts?: number
  goodsinfo?: Numbered<{ products: Numbered<{ product_id: number; cart_id?: number }> }>
  /** Sender and method of the request. They do not change what is ordered. */
  method?: unknown
  token?: unknown
  app_info?: unknown
}

/**
 * Hash of what is ordered, to recognise a repeated request. Shorter than the request, because it is saved with the
 * order.
 */
function hashContent({
  init_ts: _,
  method: _method,
  token: _token,
  app_info: _app,
  ...content
}: PurchaseRequest) {
  return createHash('sha256').update(JSON.stringify(content)).digest('base64')
}

const identifyPurchase = (request: PurchaseRequest) => ({
  startedAt: Number(request.init_ts) || 0,
  content: hashContent(request),
})

const productsIn = ({ goodsinfo }: PurchaseRequest) =>
  readEntries(goodsinfo).flatMap((shop) => readEntries(shop.products))

const skusOf = (products: { product_id: number }[]) => products.map(({ product_id }) => Number(product_id))

/**
 * Whether the order has any of the requested goods. Then the request belongs to the same purchase, with something
 * changed. Cart lines are not compared, because the user may have added the same goods to the cart again.
 */
function hasRequestedGoods(order: Order, request: PurchaseRequest) {
  const skus = skusOf(productsIn(request))
  // The request that prepares a meal order has no dishes.
  if (!skus.length) return order.type === OrderType.food
  return linesOf(order).some(({ skuId }) => skus.includes(skuId))
}

/** The order of this purchase, unless it was cancelled. Undefined if the request does not identify its purchase. */
function findOrderOfPurchase(user: User, request: PurchaseRequest): Order | undefined {
  const { startedAt, content } = identifyPurchase(request)
  const orders = store.orders.filter(
    (order) =>
      startedAt &&
      order.userId === user.id &&
      order.purchase.startedAt === startedAt &&
      order.parts[0]!.status !== OrderStatus.cancelled,
  )
  return (
    orders.find(({ purchase }) => purchase.content === content) ??
    orders.find((order) => hasRequestedGoods(order, request))
  )
}

/** An order that the user cannot cancel is not replaced either, such as the bill of a restaurant table. */
const canReplace = (order: Order) =>
  isUnpaid(order) && !hasPayment(order) && !kindOf(order).whyNotCancellable?.(order)

const createBuyer = (user: User, request: PurchaseRequest, known: Order | undefined, now: number): Buyer => ({
  user,
  now,
  replaces: known && canReplace(known) ? known : undefined,
  directSkus: skusOf(productsIn(request).filter(({ cart_id }) => !Number(cart_id))),
})

/** Maximum number of unpaid orders of one user. Orders with a paid deposit do not count. */
const MAX_UNPAID_ORDERS = 10
/**
 * Number of cancelled orders of one user, apart from those with a paid deposit, at which the oldest are deleted, and
 * number of those that stay. The next save writes all later orders again, so this must not happen with each order.
 */
const MAX_CANCELLED_ORDERS = 100
const KEPT_CANCELLED_ORDERS = 50

const unpaidOrdersOf = ({ user, replaces }: Buyer) =>
  store.orders.filter(
    (order) => order.userId === user.id && order !== replaces && nextDue(order) && !hasPayment(order),
  )

export function checkUnpaidPieces(lines: { nums: number }[], buyer: Buyer) {
  if (piecesOf([...lines, ...unpaidOrdersOf(buyer).flatMap(linesOf)]) > MAX_UNPAID_PIECES)
    refuse(`待付款的商品最多${MAX_UNPAID_PIECES}件，请先支付`)
}

function checkUnpaidOrders({ parts }: Plan, buyer: Buyer) {
  if (unpaidOrdersOf(buyer).length >= MAX_UNPAID_ORDERS) refuse('您有多笔订单待付款，请先支付或取消')
  checkUnpaidPieces(
    parts.flatMap(({ lines }) => lines),
    buyer,
  )
}

function deleteOldCancelledOrders({ id }: User) {
  const cancelled = store.orders.filter(
    (order) => order.userId === id && order.parts[0]!.status === OrderStatus.cancelled && !hasPayment(order),
  )
  if (cancelled.length < MAX_CANCELLED_ORDERS) return
  const deleted = cancelled.slice(0, -KEPT_CANCELLED_ORDERS)
  store.orders = store.orders.filter((order) => !deleted.includes(order))
  for (const payment of store.payments.values())
    if (deleted.some((order) => order.id === payment.orderId)) store.payments.delete(payment.id)
}

/**
 * Places an order, or returns the existing one for a repeated request. A changed request means that the first reply was
 * lost, so it replaces the unpaid order, see `canReplace`.
 */
export function submitPurchase<Request extends PurchaseRequest>(
  request: Request,
  user: User,
  now: number,
  createPlan: (request: Request, buyer: Buyer) => Plan,
): Order {
  const purchase = identifyPurchase(request)
  const known = findOrderOfPurchase(user, request)
  if (known?.purchase.content === purchase.content) return known
  const buyer = createBuyer(user, request, known, now)
  const plan = createPlan(request, buyer)
  checkUnpaidOrders(plan, buyer)
  const order = placeOrder(plan, purchase, buyer)
  deleteOldCancelledOrders(user)
  if (!nextDue(order)) markPaid(order, now)
  return order
}

/**
 * Checks an order for the checkout. Cancels an unpaid order of the same purchase whose reply was lost, see
 * `canReplace`, so that its goods, coupons and red packet can be chosen again.
 */
export function previewPurchase<Request extends PurchaseRequest, Found>(
  request: Request,
  user: User,
  now: number,
  createPreview: (request: Request, buyer: Buyer) => Found,
): Found {
  const buyer = createBuyer(user, request, findOrderOfPurchase(user, request), now)
  const found = createPreview(request, buyer)
  replaceOrder(buyer)
  return found
}

export const submitOrder = (request: OrderRequest, user: User, now: number): Order =>
  submitPurchase(request, user, now, planFromRequest)

export const previewOrder = (request: OrderRequest, user: User, now: number): PreOrder =>
  previewPurchase(request, user, now, previewFromRequest)
