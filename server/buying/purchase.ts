import { OrderStatus } from '../../src/contract/codes'
import type { OrderRequest, PreOrder } from '../../src/contract/v2order'
import { store, type User } from '../store'
import type { Buyer } from './buyer'
import { entries } from './input'
import { kindAsked } from './kinds'
import { hasMoney, isUnpaid, linesOf, placeOrder, replaceOrder } from './orders'
import type { Order } from './records'

/** By whom and how a request is sent does not matter for what it asks. */
type Sent = OrderRequest & { method?: unknown; token?: unknown; app_info?: unknown }

/** What makes two requests the same order: everything but when the purchase began. */
function contentOf({ init_ts: _, method: _method, token: _token, app_info: _app, ...asked }: Sent) {
  return JSON.stringify(asked)
}

const purchaseOf = (request: OrderRequest) => ({
  startedAt: Number(request.init_ts) || 0,
  content: contentOf(request),
})

/** Whether the order holds any of what is asked for: then it is the same purchase, with something changed. */
function isAbout(order: Order, { goodsinfo }: OrderRequest) {
  const products = entries(goodsinfo).flatMap((shop) => entries(shop.products))
  return linesOf(order).some(({ skuId, cartLine }) =>
    products.some(
      ({ product_id, cart_id }) =>
        Number(product_id) === skuId && (Number(cart_id) || 0) === (cartLine?.id ?? 0),
    ),
  )
}

/** The order that this purchase has led to, unless it fell through. A request that names no purchase has none. */
function orderOfPurchase(user: User, request: OrderRequest): Order | undefined {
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

const buyerOf = (user: User, known: Order | undefined, now: number): Buyer => ({
  user,
  now,
  replaces: known && isUnpaid(known) && !hasMoney(known) ? known : undefined,
})

/**
 * A purchase leads to one order. The same request again finds it; a changed one takes its place, for who changes
 * something and submits again never saw the first one's number.
 */
export function submitOrder(request: OrderRequest, user: User, now: number): Order {
  const purchase = purchaseOf(request)
  const known = orderOfPurchase(user, request)
  if (known?.purchase.content === purchase.content) return known
  const buyer = buyerOf(user, known, now)
  const { type, plan } = kindAsked(request)
  return placeOrder(plan({ ...buyer, request, type }), purchase, buyer)
}

/**
 * Who is still confirming has seen no order of this purchase. One whose reply got lost gives way, so that its goods,
 * coupons and red packet can be chosen anew.
 */
export function previewOrder(request: OrderRequest, user: User, now: number): PreOrder {
  const buyer = buyerOf(user, orderOfPurchase(user, request), now)
  const { type, preview } = kindAsked(request)
  const found = preview({ ...buyer, request, type })
  if (buyer.replaces) replaceOrder(buyer.replaces, now)
  return found
}
