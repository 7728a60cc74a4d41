import { openInstead } from '@/config/common/navigation'
import { events } from '@/config/events'
import { isA, stands } from '@/contract/codes'
import { loaded } from '@/domain/lists/loaded'
import type { OrderDetails } from '@/domain/order/details'
import type { Query } from '@/kit/route'
import { back } from '@/kit/stack'
import { askOrder } from './askOrder'
import { orderClock } from './clock'

/**
 * An order on the page of its own: what is known of it, how long it stays as it is, and whether it is being paid. Kept
 * in the data of the page, which stops its clock when it closes.
 */
export function shownOrder() {
  return {
    details: loaded<OrderDetails>(),
    clock: orderClock(),
    /** Whether the payment sheet is open. */
    isPaying: false,
    /** Asks for the order that the page was opened for. When its time is up the page asks again. */
    async load({ id: order_id = '', merchant_id }: Query, again: () => unknown) {
      const shop = Number(merchant_id)
      const reply = await this.details.load(askOrder({ order_id, ...(shop && { merchant_id: shop }) }))
      if (!reply) return false
      const first = reply.data.orders[0]!
      // What is left to a meal or a room after its payment is none of the shopper's time.
      const isCounted = stands(first, 'unpaid') || !isA(first, 'food', 'hotel')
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
  if (!back()) openInstead('/pages/order/my_order')
}

/** The same, where the list has to hear of it. */
export function leaveCancelled() {
  events.emit('orderDetails', { type: 'cancel' })
  leaveOrder()
}
