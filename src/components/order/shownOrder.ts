import { closePage } from '@/config/common/navigation'
import { events } from '@/config/events'
import { isOrderType, hasStatus } from '@/contract/codes'
import { remoteData } from '@/domain/lists/remoteData'
import type { OrderDetails } from '@/domain/order/details'
import type { Query } from '@/kit/route'
import { fetchOrder } from './fetchOrder'
import { orderClock } from './clock'

/** Data for the page of an order: the order, its countdown, and whether the user is paying. */
export function shownOrder() {
  return {
    details: remoteData<OrderDetails>(),
    clock: orderClock(),
    /** Whether the payment sheet is open. */
    isPaying: false,
    /** Loads the order of the page. `reload` is called when its countdown ends. */
    async load({ id: order_id = '', merchant_id }: Query, reload: () => unknown) {
      const shop = Number(merchant_id)
      const reply = await this.details.load(fetchOrder({ order_id, ...(shop && { merchant_id: shop }) }))
      if (!reply) return false
      const first = reply.data.orders[0]!
      // A paid meal or booking has no countdown: the user does not have to do anything in that time.
      const hasCountdown = hasStatus(first, 'unpaid') || !isOrderType(first, 'food', 'hotel')
      // An order whose balance cannot be paid yet reloads when it can.
      const { status, pay_start_at = 0 } = reply.data.presale ?? {}
      const secondsToBalance = status === 1 ? pay_start_at + 1 - reply.now : 0
      this.clock.start(
        hasCountdown ? (secondsToBalance > 0 ? secondsToBalance : first.remaining_time) : 0,
        () => {
          this.isPaying = false
          reload()
        },
      )
      return reply
    },
  }
}

/** Closes the page of an order. If no other page is open, the order list replaces it. */
export function leaveOrder() {
  closePage('/pages/order/my_order')
}

export function leaveCancelledOrder() {
  events.emit('orderDetails', { type: 'cancel' })
  leaveOrder()
}
