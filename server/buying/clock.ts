import { advanceSubscriptions } from '../cards/subscriptions'
import { endAccounts } from '../people/leaving'
import { drawDue } from '../live/draws'
import { advanceSettlements } from '../live/settlements'
import { endPoints } from '../points/points'
import { remindOfSignIn } from '../points/signIn'
import { remindOfSales } from '../shop/reminders'
import { renewShop } from '../snapshot'
import { store } from '../store'
import { advanceCases, refundLapsed } from './cases'
import { kindOf } from './kinds'
import { cancelOrder, isUnpaid, nextDue } from './orders'
import { endRedPackets } from './redPackets'

/**
 * Makes all changes that are due, such as shipping parcels and cancelling unpaid orders. Called before each request.
 */
export function advance(now: number) {
  renewShop(now)
  advanceCases(now)
  refundLapsed(now)
  advanceSubscriptions(now)
  advanceOrders(now)
  endRedPackets(now)
  endPoints(now)
  remindOfSignIn(now)
  remindOfSales(now)
  endAccounts(now)
  drawDue(now)
  advanceSettlements(now)
}

/** Cancels unpaid orders that are overdue or no longer available, and makes the changes that are due in paid ones. */
export function advanceOrders(now: number) {
  for (const order of store.orders) {
    const until = nextDue(order)?.until
    if (until && now >= until) cancelOrder(order, '超时未支付，订单已自动关闭', now)
    const reason = isUnpaid(order) && kindOf(order).closeReason?.(order, now)
    if (reason) {
      order.isLost = true
      cancelOrder(order, reason, now)
    }
    if (!isUnpaid(order)) kindOf(order).advance?.(order, now)
  }
}
