import { OrderType } from '@/contract/codes'
import type { OrderState } from '@/contract/order'

/** What sets one kind of order apart in the list and on its page. */
export interface OrderKind {
  /** Stands in the place of the shop: it was not bought there. */
  origin: string
  /** Whom parcels go to. A gift's receiver tells his address when he takes it. */
  goesTo: 'buyer' | 'receiver' | 'nobody'
  hasInvoice: boolean
  /** Coupons and the red packet could lower its price. */
  hasDiscounts: boolean
  canBeCancelled: boolean
  /** The buyer says that it has come, and can see where it is until then. */
  isReceived: boolean
  /** All was settled in a store: nothing is left to pay, to receive or to judge. */
  isSettled: boolean
  /** The shopper could write to the shop. */
  hasMemo: boolean
}

const usual: OrderKind = {
  origin: '',
  goesTo: 'buyer',
  hasInvoice: true,
  hasDiscounts: true,
  canBeCancelled: true,
  isReceived: true,
  isSettled: false,
  hasMemo: true,
}

const kinds: Record<number, Partial<OrderKind>> = {
  [OrderType.gift]: { goesTo: 'receiver' },
  [OrderType.live]: { origin: '直播订单' },
  [OrderType.video]: { origin: '视频订单' },
  [OrderType.shopWindow]: { origin: '橱窗订单' },
  [OrderType.sample]: { origin: '样品订单' },
  [OrderType.imagePost]: { origin: '图文订单' },
  [OrderType.points]: { hasDiscounts: false },
  [OrderType.couponPack]: {
    origin: '券包订单',
    goesTo: 'nobody',
    hasInvoice: false,
    hasDiscounts: false,
    hasMemo: false,
  },
  [OrderType.bound]: { hasInvoice: false, canBeCancelled: false },
  [OrderType.subscription]: { goesTo: 'nobody', hasInvoice: false, isReceived: false, hasMemo: false },
  [OrderType.till]: {
    goesTo: 'nobody',
    hasInvoice: false,
    canBeCancelled: false,
    isReceived: false,
    isSettled: true,
  },
}

const newest = Math.max(...Object.values(OrderType))

/** A type that the app does not know yet is told as a sample. */
export function kindOf({ order_type: type }: Pick<OrderState, 'order_type'>): OrderKind {
  return { ...usual, ...kinds[type > newest ? OrderType.sample : type] }
}
