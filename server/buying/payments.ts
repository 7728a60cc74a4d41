import { randomInt } from 'node:crypto'
import { NoticeGroup } from '../../src/contract/codes'
import { refuse } from '../call'
import { notify } from '../people/notify'
import { saveBeforeReply } from '../snapshot'
import { store } from '../store'
import { kindOf } from './kinds'
import { cancelOrder, linesOf, nextDue } from './orders'
import type { Order, Payment } from './records'

/** A payment for what is due. Asked for again, it is the same one: an order is never paid twice. */
export function startPayment(order: Order, code: string, now: number): Payment {
  const due = nextDue(order) ?? refuse(order.paidAt ? '订单已支付' : '订单已关闭，请重新下单')
  if (now < due.from) refuse('未到尾款支付时间')
  const { amount } = due
  const known = [...store.payments.values()].find(
    (one) =>
      one.orderId === order.id &&
      one.code === code &&
      one.amount === amount &&
      !one.isPaid &&
      !one.isReturned,
  )
  if (known) return known
  const id = `P${order.id}${randomInt(1e9, 1e10)}`
  const payment = { id, orderId: order.id, code, amount, isPaid: false }
  store.payments.set(id, payment)
  return payment
}

/** The service hears that the shop does not want the money, and the buyer that he has it back. */
function sendBack(payment: Payment, order: Order, now: number) {
  payment.isReturned = true
  saveBeforeReply()
  const reason = nextDue(order) ? '金额有变化' : order.paidAt ? '已支付过' : '已关闭'
  notify(order.userId, {
    group: NoticeGroup.system,
    code: 'refund_success',
    title: '订单退款提醒',
    content: `「${linesOf(order)[0]!.name}」的订单${reason}，您刚付的 ${payment.amount / 100} 元已原路退回`,
    at: now,
    jump: '',
  })
  return false
}

/** The payment service reports that the money has come. False: the order has no use for it any more. */
export function completePayment(id: string, now: number): boolean {
  const payment = store.payments.get(id)
  const order = store.orders.find((one) => one.id === payment?.orderId)
  if (!payment || !order) return false
  if (payment.isPaid) return true
  if (payment.isReturned) return false
  const due = nextDue(order)
  if (due?.amount !== payment.amount) return sendBack(payment, order, now)
  // What could not begin any more came too late: the money goes back, and nothing waits for another try.
  if (kindOf(order).beforePayment?.(order, now).code) {
    cancelOrder(order, '付款太迟，订单已自动关闭', now)
    return sendBack(payment, order, now)
  }
  payment.isPaid = true
  saveBeforeReply()
  order.paymentCode = payment.code
  due.paidAt = now
  if (!nextDue(order)) markPaid(order, now)
  return true
}

/** All of it is paid: what follows is the matter of its kind. */
export function markPaid(order: Order, now: number) {
  order.paidAt = now
  saveBeforeReply()
  for (const due of order.dues) due.paidAt ||= now
  kindOf(order).paid(order, now)
}
