import { advanceSubscriptions } from '../cards/subscriptions'
import { deleteClosedAccounts } from '../people/accountClosure'
import { completeDraws } from '../live/draws'
import { advanceSettlements } from '../live/settlements'
import { expirePoints } from '../points/points'
import { remindOfSignIn } from '../points/signIn'
import { remindOfSales } from '../shop/reminders'
import { updateOfferDates } from '../snapshot'
import { store } from '../store'
import { advanceClaims, refundExpired } from './claimDecisions'
import { kindOf } from './kinds'
import { cancelOrder, hasPayment, isUnpaid, nextDue } from './orders'
import { expireRedPackets } from './redPackets'

/** Makes the changes that are due, such as shipping parcels and cancelling unpaid orders. */
export function applyDueChanges(now: number) {
  updateOfferDates(now)
  advanceClaims(now)
  refundExpired(now)
  advanceSubscriptions(now)
  advanceOrders(now)
  expireRedPackets(now)
  expirePoints(now)
  remindOfSignIn(now)
  remindOfSales(now)
  deleteClosedAccounts(now)
  completeDraws(now)
  advanceSettlements(now)
}

/** Cancels unpaid orders that are overdue or no longer available, and makes the changes that are due in paid ones. */
export function advanceOrders(now: number) {
  for (const order of store.orders) {
    const reason = isUnpaid(order) && kindOf(order).closeReason?.(order, now)
    if (reason) {
      order.isLost = true
      cancelOrder(order, reason, now)
    }
    const until = nextDue(order)?.until
    if (until && now >= until) {
      const hasDeposit = hasPayment(order)
      if (hasDeposit) order.isLost = true
      cancelOrder(order, hasDeposit ? '尾款超时未支付，定金不退' : '超时未支付，订单已自动关闭', now)
    }
    if (!isUnpaid(order)) kindOf(order).advance?.(order, now)
  }
}
