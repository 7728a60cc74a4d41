import { replacePage } from '@/config/common/navigation'
import { events } from '@/config/events'
import { isOrderType, hasStatus } from '@/contract/codes'
import { remoteData } from '@/domain/lists/remoteData'
import type { OrderDetails } from '@/domain/order/details'
import type { Query } from '@/kit/route'
import { back } from '@/kit/stack'
import { fetchOrder } from './fetchOrder'
import { orderClock } from './clock'

/**
 * An order on the page of its own: what is known of it, how long it stays as it is, and whether it is being paid. Kept
 * in the data of the page, which stops its clock when it closes.
 */
export function shownOrder() {
  return {
    details: remoteData<OrderDetails>(),
    clock: orderClock(),
    /** Whether the payment sheet is open. */
    isPaying: false,
    /** Asks for the order that the page was opened for. When its time is up the page asks again. */
    async load({ id: order_id = '', merchant_id }: Query, again: () => unknown) {
      const shop = Number(merchant_id)
      const reply = await this.details.load(fetchOrder({ order_id, ...(shop && { merchant_id: shop }) }))
      if (!reply) return false
      const first = reply.data.orders[0]!
      // What is left to a meal or a room after its payment is none of the shopper's time.
      const isCounted = hasStatus(first, 'unpaid') || !isOrderType(first, 'food', 'hotel')
      // A balance that cannot be paid yet is looked at again as soon as it can.
      const { status, pay_start_at = 0 } = reply.data.presale ?? {}
      const opensIn = status === 1 ? pay_start_at + 1 - reply.now : 0
      this.clock.set(isCounted ? (opensIn > 0 ? opensIn : first.remaining_time) : 0, () => {
        this.isPaying = false
        again()
      })
      return reply
    },
  }
}

/** Away from an order of which nothing is left to be seen. */
export function leaveOrder() {
  if (!back()) replacePage('/pages/order/my_order')
}

/** The same, where the list has to hear of it. */
export function leaveCancelled() {
  events.emit('orderDetails', { type: 'cancel' })
  leaveOrder()
}
