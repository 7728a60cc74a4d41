import { createHash } from 'node:crypto'
import { OrderStatus, OrderType } from '../../src/contract/codes'
import type { Numbered, OrderRequest, PreOrder } from '../../src/contract/v2order'
import { sum } from '../../src/domain/money'
import { refuse } from '../call'
import { store, type User } from '../store'
import type { Buyer } from './buyer'
import { entries } from './input'
import { kindOf, planFromRequest, previewFromRequest } from './kinds'
import { hasPayment, isUnpaid, linesOf, nextDue, placeOrder, replaceOrder, type Plan } from './orders'
import { markPaid } from './payments'
import type { Order } from './records'

interface PurchaseRequest {
  /** Time at which the purchase began. */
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
function contentOf({
  init_ts: _,
  method: _method,
  token: _token,
  app_info: _app,
  ...asked
}: PurchaseRequest) {
  return createHash('sha256').update(JSON.stringify(asked)).digest('base64')
}

const purchaseOf = (request: PurchaseRequest) => ({
  startedAt: Number(request.init_ts) || 0,
  content: contentOf(request),
})

const productsIn = ({ goodsinfo }: PurchaseRequest) =>
  entries(goodsinfo).flatMap((shop) => entries(shop.products))

const skusOf = (products: { product_id: number }[]) => products.map(({ product_id }) => Number(product_id))

/**
 * Whether the order has any of the requested goods. Then the request belongs to the same purchase, with something
 * changed. Cart lines are not compared, because the user may have added the same goods to the cart again.
 */
function isAbout(order: Order, request: PurchaseRequest) {
  const skus = skusOf(productsIn(request))
  // The request that prepares a meal order has no dishes.
  if (!skus.length) return order.type === OrderType.food
  return linesOf(order).some(({ skuId }) => skus.includes(skuId))
}

/** The order of this purchase, unless it was cancelled. Undefined if the request does not identify its purchase. */
function orderOfPurchase(user: User, request: PurchaseRequest): Order | undefined {
  const { startedAt, content } = purchaseOf(request)
  const made = store.orders.filter(
    (order) =>
      startedAt &&
      order.userId === user.id &&
      order.purchase.startedAt === startedAt &&
      order.parts[0]!.status !== OrderStatus.cancelled,
  )
  return (
    made.find(({ purchase }) => purchase.content === content) ?? made.find((order) => isAbout(order, request))
  )
}

/** An order that the user cannot cancel is not replaced either, such as the bill of a restaurant table. */
const canGiveWay = (order: Order) =>
  isUnpaid(order) && !hasPayment(order) && !kindOf(order).whyNotCancellable?.(order)

const buyerOf = (user: User, request: PurchaseRequest, known: Order | undefined, now: number): Buyer => ({
  user,
  now,
  replaces: known && canGiveWay(known) ? known : undefined,
  directSkus: skusOf(productsIn(request).filter(({ cart_id }) => !Number(cart_id))),
})

/** Maximum number of unpaid orders of one user, and of pieces in them: other users cannot buy these pieces. */
const MOST_WAITING = 10
const MOST_PIECES = 200
/** Maximum number of cancelled orders that are kept for one user. */
const MOST_CANCELLED = 50

const piecesIn = (lines: { nums: number }[]) => sum(lines.map(({ nums }) => nums))

const waitingFor = ({ user, replaces }: Buyer) =>
  store.orders.filter(
    (order) => order.userId === user.id && order !== replaces && nextDue(order) && !hasPayment(order),
  )

export function checkPieces(lines: { nums: number }[], buyer: Buyer) {
  if (piecesIn([...lines, ...waitingFor(buyer).flatMap(linesOf)]) > MOST_PIECES)
    refuse(`待付款的商品最多${MOST_PIECES}件，请先支付`)
}

function checkWaiting({ parts }: Plan, buyer: Buyer) {
  if (waitingFor(buyer).length >= MOST_WAITING) refuse('您有多笔订单待付款，请先支付或取消')
  checkPieces(
    parts.flatMap(({ lines }) => lines),
    buyer,
  )
}

function forgetCancelled({ id }: User) {
  const gone = store.orders
    .filter(
      (order) =>
        order.userId === id && order.parts[0]!.status === OrderStatus.cancelled && !hasPayment(order),
    )
    .slice(0, -MOST_CANCELLED)
  if (!gone.length) return
  store.orders = store.orders.filter((order) => !gone.includes(order))
  for (const payment of store.payments.values())
    if (gone.some((order) => order.id === payment.orderId)) store.payments.delete(payment.id)
}

/**
 * Places one order for each purchase. A repeated request returns the existing order. A changed request replaces it,
 * because its first reply was lost: otherwise the user could not have changed anything. `createPlan` refuses what
 * cannot be ordered.
 */
export function submit<Request extends PurchaseRequest>(
  request: Request,
  user: User,
  now: number,
  read: (request: Request, buyer: Buyer) => Plan,
): Order {
  const purchase = purchaseOf(request)
  const known = orderOfPurchase(user, request)
  if (known?.purchase.content === purchase.content) return known
  const buyer = buyerOf(user, request, known, now)
  const plan = read(request, buyer)
  checkWaiting(plan, buyer)
  const order = placeOrder(plan, purchase, buyer)
  forgetCancelled(user)
  // Prizes and exchanged goods cost nothing.
  if (!nextDue(order)) markPaid(order, now)
  return order
}

/**
 * Checks an order for the checkout. Cancels an unpaid order of the same purchase whose reply was lost, so that its
 * goods, coupons and red packet can be chosen again.
 */
export function preview<Request extends PurchaseRequest, Found>(
  request: Request,
  user: User,
  now: number,
  look: (request: Request, buyer: Buyer) => Found,
): Found {
  const buyer = buyerOf(user, request, orderOfPurchase(user, request), now)
  const found = look(request, buyer)
  replaceOrder(buyer)
  return found
}

export const submitOrder = (request: OrderRequest, user: User, now: number): Order =>
  submit(request, user, now, planFromRequest)

export const previewOrder = (request: OrderRequest, user: User, now: number): PreOrder =>
  preview(request, user, now, previewFromRequest)
