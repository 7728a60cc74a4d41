import { OrderStatus } from '../../src/contract/codes'
import type * as Wire from '../../src/contract/userlive'
import { toYuan } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import { refuse, type Handlers } from '../call'
import { pageOf } from '../paging'
import { payoutAccount } from './payouts'
import type { Earning, Settlement } from './records'
import { earningsOf, requestSettlement, settlementsOf } from './settlements'

/** Anchors see ten statuses. Others are shown as the most similar one. */
const anchorStatuses: Record<number, number | undefined> = {
  [OrderStatus.closedUncollected]: OrderStatus.closed,
  [OrderStatus.refundedLate]: OrderStatus.closed,
  [OrderStatus.expired]: OrderStatus.closed,
  [OrderStatus.balanceDue]: OrderStatus.unpaid,
  [OrderStatus.toCollect]: OrderStatus.toShip,
  [OrderStatus.partlyCollected]: OrderStatus.partlyShipped,
  [OrderStatus.collected]: OrderStatus.received,
}

const orderRow = ({ orderId, type, name, image, price, nums, paid, rate }: Earning): Wire.AnchorOrder => ({
  order_sn: orderId,
  image_url: image,
  order_type: type,
  name,
  amount: toYuan(price),
  nums,
  order_amount: toYuan(paid),
  commission: toYuan(rate * 100),
})

const settlementRow = ({ sn, status, earnings, amount, tax, at }: Settlement): Wire.Settlement => ({
  sn,
  status,
  order_nums: earnings.length,
  received_amount: toYuan(amount - tax),
  tax: toYuan(tax),
  create_at: timeToDate(at),
})

export const bills: Handlers = {
  'userlive.orders'(fields, call) {
    const all = earningsOf(call.requireUser(), call.now)
    const due = all.filter(({ isDue }) => isDue)
    // Not paged: the page adds up all orders that can be settled.
    const rows = Number(fields.is_settle) === 1 ? due : pageOf(all, fields, 15)
    const list = rows.map((row) => ({
      ...orderRow(row),
      order_status_gather: anchorStatuses[row.status] ?? row.status,
      platform_coupon_pmt: toYuan(row.platformOff),
      create_at: timeToDate(row.at),
    }))
    return { list, count: rows === due ? due.length : all.length }
  },

  'userlive.settle'(_fields, call) {
    const user = call.requireUser()
    if (!payoutAccount(user)) return { status: 0 }
    if (!requestSettlement(user, call.now)) refuse('暂无可结算的订单')
    return { status: 1 }
  },

  'userlive.bill': (fields, call) => pageOf(settlementsOf(call.requireUser()), fields, 15).map(settlementRow),

  'userlive.bill_detail'({ sn }, call) {
    const found = settlementsOf(call.requireUser()).find((one) => one.sn === sn) ?? refuse('账单不存在')
    return {
      ...settlementRow(found),
      id: found.id,
      amount: toYuan(found.amount),
      update_at: found.changedAt > found.at ? timeToDate(found.changedAt) : '',
      review_remark: found.remarks.review,
      settle_remark: found.remarks.payment,
      orders: found.earnings.map(orderRow),
    }
  },
}
