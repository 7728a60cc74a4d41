import { api } from '@/config/api'
import type { PaymentMethod } from '@/contract/payments'
import { toCents, toYuan, type Cents } from '@/domain/money'
import { pay } from '@/kit/pay'
import { loading, modal } from '@/kit/ui'

const PAID = 2

/** The ways to pay that the shop takes now, or null when they could not be had. */
export async function offeredPayments(): Promise<PaymentMethod[] | null> {
  const reply = await api.payments_getlist()
  if (!reply) return null
  return reply.data.filter(({ status, is_online }) => Number(status) === 1 && Number(is_online) === 1)
}

/**
 * Has an order paid. Gives whether it is, or null when no payment could be started, which the shopper was told.
 * `agreed` is the amount the shopper has seen: another one is never charged without a word.
 */
export async function payOrder(order: string, code: string, agreed?: Cents): Promise<boolean | null> {
  const hideLoading = loading()
  const reply = await covered(
    api.user_pay({ ids: order, payment_code: code, payment_type: 1, params: { trade_type: 'APP' } }),
  )
  hideLoading()
  if (!reply) return null
  const { data } = reply
  const due = toCents(data.total_amount)
  if (agreed !== undefined && due !== agreed && !(await accepts(due))) return false
  const orderInfo = typeof data === 'string' ? data : JSON.stringify(data)
  const provider = code === 'wechatpay' ? 'wxpay' : code
  return (await pay({ provider, orderInfo })) || covered(isPaid(order))
}

/** No tap may lead away while a payment is under way. */
function covered<Result>(work: Promise<Result>) {
  const hide = loading('支付中')
  return work.finally(hide)
}

function accepts(due: Cents) {
  return modal({
    title: '订单金额有变化',
    content: `现在需支付￥${toYuan(due)}，是否继续？`,
    cancelText: '暂不支付',
    confirmText: '继续支付',
  })
}

/** The phone may have lost the answer of a payment that went through. */
async function isPaid(order_id: string) {
  const reply = await api.order_details({ order_id, show_full: 1 })
  return !!reply && reply.data.orders[0]?.pay_status === PAID
}
