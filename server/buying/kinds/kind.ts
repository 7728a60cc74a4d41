import { OrderStatus } from '../../../src/contract/codes'
import type { ListedOrder, OrderReply, OrderState, PartReply } from '../../../src/contract/order'
import type { PaymentStart } from '../../../src/contract/payments'
import type { OrderRequest, PreOrder } from '../../../src/contract/v2order'
import type { Buyer } from '../buyer'
import type { Sent } from '../logistics'
import type { Plan } from '../orders'
import type { Order, OrderLine, OrderPart } from '../records'

/** An order that is asked for. */
export interface OrderInput extends Buyer {
  request: OrderRequest
  /** One of `OrderType`. */
  type: number
}

/** What a kind tells of its orders beside what all have: in the list, in each part, and on the order's page. */
export interface OrderDescription {
  parcels?: Sent[]
  /** Where it stands, when that is not what its status says: in the list and in each part. */
  state?: Partial<OrderState>
  listed?: Partial<ListedOrder>
  part?: Partial<PartReply>
  details?: Partial<OrderReply>
}

/** What the shopper has asked to be cancelled: nobody goes on with it meanwhile. */
export const CANCELLING = { order_status: OrderStatus.inAfterSales, order_status_label: '取消中' }

/**
 * What one kind of order does in its own way. The rest is the same for all: numbers, payments, coupons, time to pay,
 * cancelling, what is taken and given back.
 */
export interface OrderKind {
  /** The page of such an order, where it has one of its own. */
  page?: string
  /**
   * Reads and prices an order and refuses what cannot be had. Changes nothing. Kinds without it are asked for by methods
   * of their own, which hand their plan to `submit`.
   */
  plan?(asked: OrderInput): Plan
  /** What confirming such an order has to know beforehand. Refuses like `plan`, and changes nothing. */
  preview?(asked: OrderInput): PreOrder

  /** Why the shopper cannot call it off, although it is not paid. */
  whyNotCancellable?(order: Order): string
  /** Why an order that waits to be paid cannot be had any more: it is closed at once. Empty while it can. */
  closeReason?(order: Order, now: number): string
  /** What the shopper is told when a payment begins. With a `code` there is none. */
  beforePayment?(order: Order, now: number): PaymentStart
  /** All of it is paid. */
  paid(order: Order, now: number): void
  /** What happens by itself, once it is paid. Called often: it brings the order up to date. */
  advance?(order: Order, now: number): void

  /** States that have another name than usual. */
  labels?: Record<number, string>
  /** Whether the shop still owes something, where the states mean something else than usual. */
  isUnderWay?(order: Order, part: OrderPart, now: number): boolean
  describeOrder?(order: Order, part: OrderPart, now: number): OrderDescription

  /** How many pieces of a line are open to after-sales. */
  claimable?(part: OrderPart, line: OrderLine, order: Order): number
  /** Whether it can be judged already, although it does not stand where that is usual. */
  canEvaluate?(part: OrderPart, now: number): boolean
  /** Whether the paid part can still be cancelled as a whole. */
  isCancellable?(order: Order, part: OrderPart, now: number): boolean
}
