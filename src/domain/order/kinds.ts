import { OrderType } from '@/contract/codes'
import type { OrderState } from '@/contract/order'

/** Differences between kinds of orders, in the order list and on their pages. */
export interface OrderKind {
  /** Text in place of the shop's name on the card of an order. */
  origin: string
  /** Receiver of the parcels. The receiver of a gift enters the address when accepting it. */
  goesTo: 'buyer' | 'receiver' | 'nobody'
  hasInvoice: boolean
  /** If false, the order's page shows no discounts of coupons and the red packet. */
  hasDiscounts: boolean
  canBeCancelled: boolean
  /** If false, the page of a shipped order offers neither to confirm the receipt nor to track parcels. */
  canBeReceived: boolean
  /** Whether the order was completed in a store: nothing is left to pay, to receive or to evaluate. */
  isSettled: boolean
}

const usual: OrderKind = {
  origin: '',
  goesTo: 'buyer',
  hasInvoice: true,
  hasDiscounts: true,
  canBeCancelled: true,
  canBeReceived: true,
  isSettled: false,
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
  },
  [OrderType.bound]: { hasInvoice: false, canBeCancelled: false },
  [OrderType.subscription]: { goesTo: 'nobody', hasInvoice: false, canBeReceived: false },
  [OrderType.till]: {
    goesTo: 'nobody',
    hasInvoice: false,
    canBeCancelled: false,
    canBeReceived: false,
    isSettled: true,
  },
}

const newest = Math.max(...Object.values(OrderType))

/** Types that are newer than this app are treated as samples. */
export function kindOf({ order_type: type }: Pick<OrderState, 'order_type'>): OrderKind {
  return { ...usual, ...kinds[type > newest ? OrderType.sample : type] }
}
