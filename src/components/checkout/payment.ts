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
const MAX_OLDER_PAYMENTS = 9

export async function fetchPaymentMethods() {
  const reply = await api.payments_getlist()
  const isOffered = ({ status, is_online }: PaymentMethod) => Number(status) === 1 && Number(is_online) === 1
  return reply && { data: reply.data.filter(isOffered) }
}

/** `coming`: the phone has paid, but the app has no confirmation from the server yet. */
type PaymentStatus = 'paid' | 'coming' | 'open' | 'closed'

export interface Payment {
  order: string
  /** The second payment of a presale. */
  isBalance: boolean
  /** Null after an error. If there is a `reply`, its `code` is the reason. */
  status: PaymentStatus | null
  /** Amount of the payment, if it is known. */
  amount?: Cents
  /** Current total of an order at a restaurant table. Users who pay at the end can order more during the payment. */
  bill?: Cents
  reply: ReplyOf<'user.pay'> | false
  /** Id of the team that the order belongs to, if it is known. */
  team?: number
}

const paymentName = (order: string, isBalance: boolean) => (isBalance ? `${order} balance` : order)
const sentPayments = () => db.get('sentPayments') || []
/** With `due`, a payment of another amount does not count, because the server refunds it. */
export const hasSentPayment = (order: string, isBalance: boolean, due?: Cents) =>
  sentPayments().some(
    ({ name, amount = due }) => name === paymentName(order, isBalance) && amount === (due ?? amount),
  )

/**
 * The status is null if the request failed. If only the deposit of an open presale order is paid, it is `paid` unless
 * `isBalance` is set.
 */
export async function fetchPaymentStatus(order_id: string, isBalance = false): Promise<Payment> {
  const reply = await api.order_details({ order_id, show_full: 1 })
  const order = reply && reply.data.orders[0]
  const common = { order: order_id, isBalance, reply: false } as const
  if (!reply) return { ...common, status: null }
  if (!order) return { ...common, status: 'closed' }
  const { order_id: fullOrderId, presale, group_buy } = reply.data
  const isOpen = hasStatus(order, 'unpaid')
  const isPaid = order.pay_status === PAID || (isOpen && !isBalance && presale?.status === 1)
  const bill = order.food?.table_no ? toCents(order.order_amount) : undefined
  // Parts of an order have ids of their own, but are paid together.
  const unpaid = hasSentPayment(fullOrderId, isBalance, bill) ? 'coming' : 'open'
  return {
    ...common,
    status: isPaid ? 'paid' : isOpen ? unpaid : 'closed',
    ...(group_buy?.id && { team: group_buy.id, amount: toCents(order.order_amount) }),
    bill,
  }
}

/** `agreed` is the amount that the user has seen: another amount needs their consent. */
export async function payOrder(
  order: string,
  code: string,
  agreed?: Cents,
  isBalance = false,
): Promise<Payment> {
  const fields = { ids: order, payment_code: code, payment_type: 1, params: { trade_type: 'APP' } } as const
  const reply = await withLoading(api.user_pay(fields), '支付中')
  const common = { order, isBalance, reply }
  if (!reply || reply.code) return { ...common, status: null }
  const { data } = reply
  // The reply may lack the amount, and the one on the page may be outdated.
  const { total_amount } = Object(data) as Partial<PaymentInfo>
  const amount = total_amount === undefined ? undefined : toCents(total_amount)
  const due = amount ?? agreed
  if (
    hasSentPayment(order, isBalance, amount) &&
    !(await confirmWhilePaymentPending('再付一次可能重复扣款', '继续支付'))
  )
    return { ...common, status: 'coming' }
  if (agreed !== undefined && due !== agreed && !(await confirmAmount(due!)))
    return { ...common, status: 'open' }
  const provider = code === 'wechatpay' ? 'wxpay' : code
  const orderInfo = typeof data === 'string' ? data : JSON.stringify(data)
  const isSent = (await pay({ provider, orderInfo })) !== false
  const payment = { name: paymentName(order, isBalance), amount }
  if (isSent) db.set('sentPayments', [...sentPayments().slice(-MAX_OLDER_PAYMENTS), payment])
  // Only the server knows the result: the phone may have lost the reply to a successful payment, or may know of it
  // before the server does, and the order may have been closed meanwhile.
  const result = await withLoading(fetchPaymentStatus(order, isBalance), '支付中')
  const status = result.status ?? (isSent ? 'coming' : 'open')
  return { ...result, status, amount: due, reply }
}

/** Asks before the user pays again or cancels while the server has not confirmed the last payment. */
export const confirmWhilePaymentPending = (risk: string, confirmText: string) =>
  modal({
    title: '付款正在确认',
    content: `这笔订单刚刚付过款，支付结果还在确认中。${risk}，是否继续？`,
    cancelText: '等待确认',
    confirmText,
  })

/** `hasPaid`: the user has paid an outdated amount, which is returned. */
export function confirmAmount(amount: Cents, hasPaid = false) {
  const returned = hasPaid ? '刚付的款项将原路退回，' : ''
  return confirmAmountChange(`${returned}现在需支付￥${toYuan(amount)}`, '暂不支付', '继续支付')
}

export const confirmAmountChange = (now: string, cancelText = '再想想', confirmText = '继续') =>
  modal({ title: '订单金额有变化', content: `${now}，是否继续？`, cancelText, confirmText })

/**
 * The page that shows the result and waits for a payment that is not confirmed yet. `place` is for orders of a
 * restaurant or a hotel.
 */
export function resultPage(
  { status, order, isBalance }: Payment,
  place: { from?: string; merchant_id?: string | number } = {},
) {
  const isClosed = status === 'closed'
  // With the id of a closed order, the page says that the money is returned.
  const hasPaid = status === 'coming' || (isClosed && hasSentPayment(order, isBalance))
  return route('/pages/order/pay_result', {
    payStatus: status === 'paid',
    ...(isClosed && { isClosed: 1 }),
    ...(hasPaid && { order_id: order, ...(isBalance && { isBalance: 1 }) }),
    ...place,
  })
}
