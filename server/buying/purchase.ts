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

/** What any request for an order may say, whichever method takes it. */
interface PurchaseRequest {
  /** When the purchase began. */
  init_ts?: number
  goodsinfo?: Numbered<{ products: Numbered<{ product_id: number; cart_id?: number }> }>
  /** By whom and how it is sent, which does not matter for what it asks. */
  method?: unknown
  token?: unknown
  app_info?: unknown
}

/**
 * What makes two requests the same order: everything but when the purchase began. Of a fixed length, for it is kept with
 * the order, whatever else a request may hold.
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
 * Whether the order was about any of what is asked for: then it is the same purchase, with something changed. The lines
 * of the cart do not matter: who has to put the same goods there once more finds them in a new one.
 */
function isAbout(order: Order, request: PurchaseRequest) {
  const skus = skusOf(productsIn(request))
  // The pre-order of a meal names no dishes.
  if (!skus.length) return order.type === OrderType.food
  return linesOf(order).some(({ skuId }) => skus.includes(skuId))
}

/** The order that this purchase has led to, unless it fell through. A request that names no purchase has none. */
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

/** What the shopper could not cancel is not replaced either: a table would be rid of its bill. */
const canGiveWay = (order: Order) =>
  isUnpaid(order) && !hasPayment(order) && !kindOf(order).whyNotCancellable?.(order)

const buyerOf = (user: User, request: PurchaseRequest, known: Order | undefined, now: number): Buyer => ({
  user,
  now,
  replaces: known && canGiveWay(known) ? known : undefined,
  directSkus: skusOf(productsIn(request).filter(({ cart_id }) => !Number(cart_id))),
})

/** So many orders, and pieces in them, may wait for one shopper: what he does not pay for is kept from others. */
const MOST_WAITING = 10
const MOST_PIECES = 200
/** Orders that were never paid are remembered up to so many. */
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
 * A purchase leads to one order. The same request again finds it; a changed one takes its place, for who changes
 * something and submits again never saw the first one's number. `read` makes a plan of the request, or refuses it.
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
  // What was won or is exchanged costs nothing.
  if (!nextDue(order)) markPaid(order, now)
  return order
}

/**
 * Who is still confirming has seen no order of this purchase. One whose reply got lost gives way, so that its goods,
 * coupons and red packet can be chosen anew.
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
