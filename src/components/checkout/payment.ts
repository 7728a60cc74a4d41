import { api } from '@/config/api'
import type { ReplyOf } from '@/config/api/client'
import { stands } from '@/contract/codes'
import type { PaymentMethod, PaymentInfo } from '@/contract/payments'
import { toCents, toYuan, type Cents } from '@/domain/money'
import { pay } from '@/kit/pay'
import { route } from '@/kit/route'
import { modal } from '@/kit/ui'
import { covered } from './covered'

const PAID = 2

/** The ways to pay that the shop takes now, or null when they could not be had. */
export async function offeredPayments(): Promise<PaymentMethod[] | null> {
  const reply = await api.payments_getlist()
  if (!reply) return null
  return reply.data.filter(({ status, is_online }) => Number(status) === 1 && Number(is_online) === 1)
}

/** Whether an order is paid, waits to be paid, or has come to its end. */
type Standing = 'paid' | 'open' | 'closed'

export interface Payment {
  /** Null: no payment could be started. The shopper was told why, or the reply has a `code` that says it. */
  standing: Standing | null
  /** What was asked for, as far as that is known. */
  amount?: Cents
  /** What the server said to the wish to pay. */
  reply: ReplyOf<'user.pay'> | false
  /** The order's team, where there is no reply to tell it. */
  team?: number
}

/**
 * How an order's payment stands, by the order itself; no standing without an answer. A deposit is all that a checkout
 * asks for, but says nothing of the balance.
 */
export async function standingOf(order_id: string, isBalance = false): Promise<Payment> {
  const reply = await api.order_details({ order_id, show_full: 1 })
  const order = reply && reply.data.orders[0]
  if (!reply || !order) return { standing: null, reply: false }
  const { presale, group_buy } = reply.data
  const isOpen = stands(order, 'unpaid')
  const isPaid = order.pay_status === PAID || (isOpen && !isBalance && presale?.status === 1)
  return {
    standing: isPaid ? 'paid' : isOpen ? 'open' : 'closed',
    reply: false,
    ...(group_buy?.id && { team: group_buy.id, amount: toCents(order.order_amount) }),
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
  const reply = await covered(api.user_pay(fields), '支付中')
  if (!reply || reply.code) return { standing: null, reply }
  const { data } = reply
  // The amount is in the payment service's record, if at all.
  const { total_amount } = Object(data) as Partial<PaymentInfo>
  const due = total_amount === undefined ? agreed : toCents(total_amount)
  if (agreed !== undefined && due !== agreed && !(await accepts(due!))) return { standing: 'open', reply }
  const provider = code === 'wechatpay' ? 'wxpay' : code
  const isPaid = await pay({ provider, orderInfo: typeof data === 'string' ? data : JSON.stringify(data) })
  // The phone may have lost the answer of a payment that went through, and an order may end meanwhile.
  const standing = isPaid
    ? 'paid'
    : ((await covered(standingOf(order, isBalance), '支付中')).standing ?? 'open')
  return { standing, amount: due, reply }
}

function accepts(due: Cents) {
  return modal({
    title: '订单金额有变化',
    content: `现在需支付￥${toYuan(due)}，是否继续？`,
    cancelText: '暂不支付',
    confirmText: '继续支付',
  })
}

/** The page that tells how it went. `place` says where the order was made, where that is not the shop. */
export function resultPage(
  { standing }: Payment,
  place: { from?: string; merchant_id?: string | number } = {},
) {
  return route('/pages/order/pay_result', {
    payStatus: standing === 'paid',
    ...(standing === 'closed' && { isClosed: 1 }),
    ...place,
  })
}

/** What a shopper accepts who pays a deposit. */
export const acceptsDeposit = () =>
  modal({
    title: '定金不可退',
    content: '预售商品定金不支持退款\n同意后可继续下单',
    cancelText: '我再想想',
    confirmText: '同意下单',
  })
