import { randomInt } from 'node:crypto'
import { toShortPrice } from '../../src/domain/money'
import { refuse } from '../call'
import { notify } from '../people/notify'
import { saveBeforeReply } from '../snapshot'
import { store } from '../store'
import { kindOf } from './kinds'
import { cancelOrder, linesOf, nextDue } from './orders'
import type { Order, Payment } from './records'

/** Starts the payment that is due. A repeated request returns the same payment, so that the order is not paid twice. */
export function startPayment(order: Order, code: string, now: number): Payment {
  const due = nextDue(order) ?? refuse(order.paidAt ? '订单已支付' : '订单已关闭，请重新下单')
  if (now < due.from) refuse('未到尾款支付时间')
  const { amount } = due
  const existing = [...store.payments.values()].find(
    (one) =>
      one.orderId === order.id &&
      one.code === code &&
      one.amount === amount &&
      !one.isPaid &&
      !one.isReturned,
  )
  if (existing) return existing
  const id = `P${order.id}${randomInt(1e9, 1e10)}`
  const payment = { id, orderId: order.id, code, amount, isPaid: false }
  store.payments.set(id, payment)
  return payment
}

function refundPayment(payment: Payment, order: Order, now: number) {
  payment.isReturned = true
  saveBeforeReply()
  const reason = nextDue(order) ? '金额有变化' : order.paidAt ? '已支付过' : '已关闭'
  notify(order.userId, {
    code: 'refund_success',
    title: '订单退款提醒',
    content: `“${linesOf(order)[0]!.name}”的订单${reason}，您刚付的 ${toShortPrice(payment.amount)} 元已原路退回`,
    at: now,
    jump: '',
  })
  return false
}

/** Called when the payment service reports a payment. Returns whether the order accepts it. */
export function completePayment(id: string, now: number): boolean {
  const payment = store.payments.get(id)
  const order = store.orders.find((one) => one.id === payment?.orderId)
  if (!payment || !order) return false
  if (payment.isPaid) return true
  if (payment.isReturned) return false
  const due = nextDue(order)
  if (due?.amount !== payment.amount) return refundPayment(payment, order, now)
  // Paid too late, for example when the hotel room is no longer available: refunds the payment and cancels the order.
  if (kindOf(order).beforePayment?.(order, now).code) {
    cancelOrder(order, '房间已无法预订，订单已自动关闭', now)
    return refundPayment(payment, order, now)
  }
  payment.isPaid = true
  saveBeforeReply()
  order.paymentCode = payment.code
  due.paidAt = now
  if (!nextDue(order)) markPaid(order, now)
  return true
}

export function markPaid(order: Order, now: number) {
  order.paidAt = now
  saveBeforeReply()
  for (const due of order.dues) due.paidAt ||= now
  kindOf(order).afterPayment(order, now)
}
