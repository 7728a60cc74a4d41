import { api } from '@/config/api'
import { db } from '@/config/db'
import type { ReplyOf } from '@/config/api/client'
import { hasStatus } from '@/contract/codes'
import type { PaymentMethod, PaymentInfo } from '@/contract/payments'
import { toCents, toYuan, type Cents } from '@/domain/money'
import { pay } from '@/kit/pay'
import { route } from '@/kit/route'
import { modal } from '@/kit/ui'
import { withLoading } from './withLoading'

const PAID = 2
/** So many payments are remembered beside the last. */
const MOST_SENT = 9

/** The ways to pay that the shop takes now, or null when they could not be had. */
export async function offeredPayments(): Promise<PaymentMethod[] | null> {
  const reply = await api.payments_getlist()
  if (!reply) return null
  return reply.data.filter(({ status, is_online }) => Number(status) === 1 && Number(is_online) === 1)
}

/**
 * Whether an order is paid, waits to be paid, or has come to its end. `coming`: the phone has paid, and the shop does not
 * know of it yet.
 */
type PaymentStatus = 'paid' | 'coming' | 'open' | 'closed'

export interface Payment {
  order: string
  /** The second payment of a presale. */
  isBalance: boolean
  /** Null: no payment could be started. The shopper was told why, or the reply has a `code` that says it. */
  status: PaymentStatus | null
  /** What was asked for, as far as that is known. */
  amount?: Cents
  /** What a table has to pay by now: it goes on ordering while somebody pays. */
  bill?: Cents
  /** What the server said to the wish to pay. */
  reply: ReplyOf<'user.pay'> | false
  /** The order's team, where there is no reply to tell it. */
  team?: number
}

const nameOf = (order: string, isBalance: boolean) => (isBalance ? `${order} balance` : order)
const sent = () => db.get('sentPayments') || []
/**
 * Whether the phone has sent a payment for an order; with `due`, whether it can have been this amount. A table can order
 * more while it pays: a payment of another amount is refunded.
 */
export const hasSent = (order: string, isBalance: boolean, due?: Cents) =>
  sent().some(({ name, amount = due }) => name === nameOf(order, isBalance) && amount === (due ?? amount))

/**
 * How an order's payment stands, by the order itself; no standing without an answer. A deposit is all that a checkout
 * asks for, but says nothing of the balance.
 */
export async function fetchPaymentStatus(order_id: string, isBalance = false): Promise<Payment> {
  const reply = await api.order_details({ order_id, show_full: 1 })
  const order = reply && reply.data.orders[0]
  const asked = { order: order_id, isBalance, reply: false } as const
  if (!reply) return { ...asked, status: null }
  // It was deleted.
  if (!order) return { ...asked, status: 'closed' }
  const { order_id: whole, presale, group_buy } = reply.data
  const isOpen = hasStatus(order, 'unpaid')
  const isPaid = order.pay_status === PAID || (isOpen && !isBalance && presale?.status === 1)
  const bill = order.food?.table_no ? toCents(order.order_amount) : undefined
  // Parts of an order have numbers of their own, and are paid together.
  const unpaid = hasSent(whole, isBalance, bill) ? 'coming' : 'open'
  return {
    ...asked,
    status: isPaid ? 'paid' : isOpen ? unpaid : 'closed',
    ...(group_buy?.id && { team: group_buy.id, amount: toCents(order.order_amount) }),
    bill,
  }
}

/**
 * Has an order paid. `agreed` is the amount the shopper has seen: another one is never charged without a word.
 */
export async function payOrder(
  order: string,
  code: string,
  agreed?: Cents,
  isBalance = false,
): Promise<Payment> {
  const fields = { ids: order, payment_code: code, payment_type: 1, params: { trade_type: 'APP' } } as const
  const reply = await withLoading(api.user_pay(fields), '支付中')
  const asked = { order, isBalance, reply }
  if (!reply || reply.code) return { ...asked, status: null }
  const { data } = reply
  // Only some payment services have a record that tells it. The page may show an amount that is out of date.
  const { total_amount } = Object(data) as Partial<PaymentInfo>
  const amount = total_amount === undefined ? undefined : toCents(total_amount)
  const due = amount ?? agreed
  if (
    hasSent(order, isBalance, amount) &&
    !(await confirmWhilePaymentPending('再付一次可能重复扣款', '继续支付'))
  )
    return { ...asked, status: 'coming' }
  if (agreed !== undefined && due !== agreed && !(await confirmAmount(due!)))
    return { ...asked, status: 'open' }
  const provider = code === 'wechatpay' ? 'wxpay' : code
  const isSent = await pay({ provider, orderInfo: typeof data === 'string' ? data : JSON.stringify(data) })
  const payment = { name: nameOf(order, isBalance), amount }
  if (isSent) db.set('sentPayments', [...sent().slice(-MOST_SENT), payment])
  // Only the shop knows. The phone may have lost the answer of a payment that went through, hears of one before the shop
  // does, and an order may end meanwhile.
  const known = await withLoading(fetchPaymentStatus(order, isBalance), '支付中')
  const standing = known.status ?? (isSent ? 'coming' : 'open')
  return { ...known, status: standing, amount: due, reply }
}

/** Whoever finds his order unpaid right after he has paid it would pay twice, or cancel it. */
export const confirmWhilePaymentPending = (risk: string, confirmText: string) =>
  modal({
    title: '付款正在确认',
    content: `这笔订单刚刚付过款，商家还在确认。${risk}，是否继续？`,
    cancelText: '等待确认',
    confirmText,
  })

export const confirmAmount = (amount: Cents) =>
  confirmAmountChange(`现在需支付￥${toYuan(amount)}`, '暂不支付', '继续支付')

/** Whoever has seen another amount is asked before this one is taken, be it in money or in points. */
export const confirmAmountChange = (now: string, cancelText = '再想想', confirmText = '继续') =>
  modal({ title: '订单金额有变化', content: `${now}，是否继续？`, cancelText, confirmText })

/**
 * The page that tells how it went, and watches a payment that is still coming. `place` says where the order was made, where
 * that is not the shop.
 */
export function resultPage(
  { status, order, isBalance }: Payment,
  place: { from?: string; merchant_id?: string | number } = {},
) {
  return route('/pages/order/pay_result', {
    payStatus: status === 'paid',
    ...(status === 'closed' && { isClosed: 1 }),
    ...(status === 'coming' && { order_id: order, ...(isBalance && { isBalance: 1 }) }),
    ...place,
  })
}
