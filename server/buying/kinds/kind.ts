import { OrderStatus } from '../../../src/contract/codes'
import type { ListedOrder, OrderReply, OrderState, PartReply } from '../../../src/contract/order'
import type { PaymentStart } from '../../../src/contract/payments'
import type { OrderRequest, PreOrder } from '../../../src/contract/v2order'
import type { Buyer } from '../buyer'
import type { Parcel } from '../logistics'
import type { Plan } from '../orders'
import type { Order, OrderLine, OrderPart } from '../records'

export interface OrderInput extends Buyer {
  request: OrderRequest
  /** One of `OrderType`. */
  type: number
}

/** Reply fields that a kind of order adds: in the list, in each part and in the details of the order. */
export interface OrderDescription {
  parcels?: Parcel[]
  /** Status in the list and in each part, if it differs from the saved one. */
  state?: Partial<OrderState>
  listed?: Partial<ListedOrder>
  part?: Partial<PartReply>
  details?: Partial<OrderReply>
}

/** Status of a meal or a hotel stay while its cancellation is open. */
export const CANCELLING = { order_status: OrderStatus.inAfterSales, order_status_label: '取消中' }

/** Rules in which one kind of order differs from others. */
export interface OrderKind {
  /** Page of these orders, if they have their own. */
  page?: string
  /**
   * Checks and prices an order, without changing anything. Refuses what is not available. Kinds without `plan` cannot
   * be ordered with `v2order.create`.
   */
  plan?(input: OrderInput): Plan
  /** Options for the checkout, without changing anything. */
  preview?(input: OrderInput): PreOrder

  /** Reason why the user cannot cancel this unpaid order; empty for none. Paid deposits are checked separately. */
  whyNotCancellable?(order: Order): string
  /** Reason to cancel an unpaid order at once; empty if there is none. */
  closeReason?(order: Order, now: number): string
  /** Reply fields for a payment that starts. With a `code`, it is refused, or refunded if it was already made. */
  beforePayment?(order: Order, now: number): PaymentStart
  /** Called when everything is paid, but not for replacements of exchanged goods. */
  afterPayment(order: Order, now: number): void
  /** Makes the changes that are due by now. Called often, but not while the order is unpaid. */
  advance?(order: Order, now: number): void

  /** Names of statuses for which the usual ones are missing or do not fit. */
  labels?: Record<number, string>
  /**
   * Whether the user still needs the part, so that neither the part nor the account can be deleted. Needed only if the
   * statuses have another meaning than usual.
   */
  isUnderWay?(order: Order, part: OrderPart, now: number): boolean
  describeOrder?(order: Order, part: OrderPart, now: number): OrderDescription

  claimablePieces?(part: OrderPart, line: OrderLine, order: Order): number
  /** Whether the user can evaluate the part in a status that normally does not allow it. */
  canEvaluate?(part: OrderPart, now: number): boolean
  /** Whether the whole part can still be cancelled after the payment. */
  isCancellable?(order: Order, part: OrderPart, now: number): boolean
}
