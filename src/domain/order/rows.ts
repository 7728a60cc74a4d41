import type { AfterSalesInfo } from '@/contract/order'
import type { OrderDetails, SubOrder } from './details'
import { Delivery } from '@/contract/delivery'
import { sum, toCents, type Cents } from '../money'
import { timeToDate } from '../time'
import { isOrderType, OrderStatus, hasStatus } from '@/contract/codes'
import { kindOf } from './kinds'
import { orderAmounts } from './state'

export interface DetailRow {
  label: string
  cents?: Cents
  off?: Cents
  text?: string
  isTotal?: true
  copyText?: string
}

type AmountField =
  'order_amount' | 'goods_amount' | 'cost_freight' | 'platform_coupon_pmt' | 'coupon_pmt' | 'red_packet_pmt'

export const amountOf = ({ orders }: OrderDetails, field: AmountField) =>
  sum(orders.map((order) => toCents(order[field])))

/** False for a presale of which nothing has been paid. */
export const hasRows = ({ orders, presale }: OrderDetails) =>
  !(isOrderType(orders[0]!, 'presale') && presale?.status === 0)

export function amountRows(details: OrderDetails): DetailRow[] {
  const { orders, presale } = details
  const sub = orders[0]!
  const { goesTo, hasDiscounts } = kindOf(sub)
  const rows: DetailRow[] = [{ label: '商品金额', cents: amountOf(details, 'goods_amount') }]
  const add = (row: DetailRow) => rows.push(row)
  if (goesTo !== 'nobody') add({ label: '运费', cents: amountOf(details, 'cost_freight') })
  if (isOrderType(sub, 'presale')) {
    const { pre_price, end_price, counted } = orderAmounts(orders, presale)
    const isDepositShown = sub.order_status < OrderStatus.shipped && presale?.status === 1
    if (isDepositShown && pre_price) add({ label: '定金', cents: toCents(pre_price) })
    // A deposit can reduce the balance by more than was paid. Without this row the balance would look wrong.
    if (isDepositShown && counted !== pre_price) add({ label: '定金膨胀抵扣', off: toCents(counted) })
    if (hasStatus(sub, 'toShip') && end_price) add({ label: '尾款', cents: toCents(end_price) })
    return rows
  }
  if (hasDiscounts) {
    add({ label: '平台优惠', off: amountOf(details, 'platform_coupon_pmt') })
    add({ label: '店铺优惠', off: amountOf(details, 'coupon_pmt') })
    add({ label: '红包抵扣', off: amountOf(details, 'red_packet_pmt') })
  }
  const manualDiscount = toCents(sub.pos_hand_discount?.discount)
  if (isOrderType(sub, 'till') && manualDiscount) add({ label: '折扣减免', off: manualDiscount })
  if (isOrderType(sub, 'points')) add({ label: '澜禾汇积分抵扣', text: `-${sub.use_point}积分` })
  add({ label: '实付金额', cents: amountOf(details, 'order_amount'), isTotal: true })
  return rows
}

const PAYMENTS: Record<string, string> = { wechatpay: '微信支付', alipay: '支付宝支付' }

export const paymentText = ({ payment_code, payment_name }: SubOrder) =>
  PAYMENTS[payment_code] ?? (payment_name || '未知支付方式')

const INVOICES: Record<number, string> = { 2: '个人', 3: '企业' }

function invoiceText(invoice: OrderDetails['invoice']) {
  const kind = INVOICES[invoice?.type ?? 0]
  return kind ? `${kind}-${invoice!.title}` : '未开票'
}

function isShipped(sub: SubOrder) {
  if (kindOf(sub).goesTo === 'nobody' || sub.ship_method === Delivery.store) return false
  return (
    hasStatus(sub, 'shipped', 'received', 'evaluated', 'done') ||
    (hasStatus(sub, 'inAfterSales') && sub.ship_status === 2 && sub.confirm === 1)
  )
}

/** Facts such as the order number, times and the payment method; none for a presale. */
export function factRows({ order_id, orders, invoice }: OrderDetails): DetailRow[] {
  const sub = orders[0]!
  const { payment_time, refer_order_id } = sub
  if (isOrderType(sub, 'presale')) return []
  const rows: DetailRow[] = [
    { label: '订单编号', text: order_id, copyText: order_id },
    { label: '下单时间', text: sub.ctime },
  ]
  const add = (label: string, text: string) => rows.push({ label, text })
  if (kindOf(sub).hasInvoice) add('发票类型', invoiceText(invoice))
  if (payment_time > 0 && !isOrderType(sub, 'bound')) {
    add('付款时间', timeToDate(payment_time))
    add('支付方式', paymentText(sub))
  }
  if (isShipped(sub)) add('发货时间', sub.delivery[0]?.ctime ?? '')
  if (hasStatus(sub, 'done') || (hasStatus(sub, 'inAfterSales') && sub.status === 2))
    add('完成时间', sub.utime)
  if (refer_order_id) rows.push({ label: '换货原单号', text: refer_order_id, copyText: refer_order_id })
  return rows
}

/** Facts of an after-sales claim. */
export const claimRows = ({
  order_id,
  aftersales_id,
  ctime,
  type_name,
  reason,
  refund_way,
}: AfterSalesInfo['info']): DetailRow[] => [
  { label: '订单编号', text: order_id, copyText: order_id },
  { label: '售后单号', text: aftersales_id, copyText: aftersales_id },
  { label: '申请时间', text: ctime },
  { label: '售后类型', text: type_name },
  { label: '申请原因', text: reason },
  { label: '退款方式', text: refund_way },
]
