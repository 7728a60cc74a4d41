import { randomInt } from 'node:crypto'
import { refuse } from '../call'
import { owe } from '../snapshot'
import { store } from '../store'
import { kindOf } from './kinds'
import { cancelOrder, nextDue } from './orders'
import type { Order, Payment } from './records'

/** A payment for what is due. Asked for again, it is the same one: an order is never paid twice. */
export function startPayment(order: Order, code: string, now: number): Payment {
  const due = nextDue(order) ?? refuse(order.paidAt ? '订单已支付' : '订单已关闭，请重新下单')
  if (now < due.from) refuse('未到尾款支付时间')
  const { amount } = due
  const known = [...store.payments.values()].find(
    (one) => one.orderId === order.id && one.code === code && one.amount === amount && !one.isPaid,
  )
  if (known) return known
  const id = `P${order.id}${randomInt(1e9, 1e10)}`
  const payment = { id, orderId: order.id, code, amount, isPaid: false }
  store.payments.set(id, payment)
  return payment
}

/** The payment service reports that the money has come. False: the order has no use for it any more. */
export function completePayment(id: string, now: number): boolean {
  const payment = store.payments.get(id)
  const order = store.orders.find((one) => one.id === payment?.orderId)
  if (!payment || !order) return false
  if (payment.isPaid) return true
  const due = nextDue(order)
  if (due?.amount !== payment.amount) return false
  // What could not begin any more came too late: the money goes back, and nothing waits for another try.
  if (kindOf(order).beforePayment?.(order, now).code) {
    cancelOrder(order, '付款太迟，订单已自动关闭', now)
    return false
  }
  payment.isPaid = true
  owe()
  order.paymentCode = payment.code
  due.paidAt = now
  if (!nextDue(order)) markPaid(order, now)
  return true
}

/** All of it is paid: what follows is the matter of its kind. */
export function markPaid(order: Order, now: number) {
  order.paidAt = now
  owe()
  for (const due of order.dues) due.paidAt ||= now
  kindOf(order).paid(order, now)
}
