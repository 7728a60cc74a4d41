import { OrderStatus, OrderType } from '../../src/contract/codes'
import { Delivery } from '../../src/contract/delivery'
import { kindOf } from '../buying/kinds'
import { wireTeam } from '../buying/kinds/groupBuy'
import { courierName, couriers, TRANSIT_TIME, trackParcel } from '../buying/logistics'
import { findOpenClaim, hasPayment, nextDue } from '../buying/orders'
import { statusLabelOf } from '../buying/wire'
import { NO_RETURNS } from '../seed/goods/stock'
import { store } from '../store'
import { isSent, type AnswerContext } from './context'
import { dateOf, describeDispatch, describeShipping } from './places'

/** Answers about the order in the conversation, or about orders in general if there is none. */

type Ordered = NonNullable<AnswerContext['ordered']>

const COLLECTABLE: number[] = [OrderStatus.toCollect, OrderStatus.partlyCollected]

function describeUnpaid(context: AnswerContext, { order }: Ordered) {
  const due = nextDue(order)
  if (!due || !hasPayment(order)) return `这笔订单还没有付款。${describeShipping(context)}`
  const ships = order.presale ? `，最迟${dateOf(order.presale.shipsBy)}寄出` : ''
  return `定金已经付了，尾款${dateOf(due.from)}至${dateOf(due.until)}支付${ships}。`
}

function describeUnsent({ merchant, now }: AnswerContext, { order, part }: Ordered) {
  if (findOpenClaim(part)) return '这笔订单正在取消。'
  if (order.presale) return `这笔订单是预售，最迟${dateOf(order.presale.shipsBy)}寄出。`
  if (order.type === OrderType.gift && !order.address) return '收礼人填好地址后，礼物才会寄出。'
  if (order.type === OrderType.groupBuy && wireTeam(order, now).status === 1) return '拼团成功后才会寄出。'
  const goods = part.lines.flatMap(({ goodsId }) => store.goods.get(goodsId) ?? [])
  return `这笔订单还没有寄出。${describeDispatch(merchant, goods)}`
}

/** Describes where the goods of the order are, or when they will be sent. */
export function describeOrder(context: AnswerContext): string {
  const { ordered, userId, now } = context
  if (!ordered) return '请在“我的订单”里点“联系客服”，再点“发送订单”，我帮您查。'
  const { order, part } = ordered
  const parcel = part.goods?.parcel
  if (parcel) {
    const { company, number, at } = parcel
    const [latest] = trackParcel(userId, company, number, now)
    const isUnderWay = part.status === OrderStatus.shipped && now < at + TRANSIT_TIME
    return [
      `包裹${dateOf(at)}交给了${courierName(company)}，单号 ${number}`,
      ...(latest ? [`最新物流：${latest.context}`] : []),
      ...(isUnderWay ? [`预计${dateOf(at + TRANSIT_TIME)}送到`] : []),
      '',
    ].join('。')
  }
  if (part.status === OrderStatus.unpaid) return describeUnpaid(context, ordered)
  if (part.status === OrderStatus.toShip) return describeUnsent(context, ordered)
  if (COLLECTABLE.includes(part.status)) return '凭核销码到店使用，核销码在订单里。'
  if (part.way === Delivery.card && order.paidAt) return '卡号和密码在订单里，点开订单就能看到。'
  return `这笔订单的状态是“${statusLabelOf(order, part)}”。`
}

export const describeCourier = (context: AnswerContext) =>
  context.ordered?.part.goods?.parcel
    ? describeOrder(context)
    : `快递由店里安排，可能是${couriers.map(({ logi_name }) => logi_name).join('、')}，不能指定。`

/** Names the button of the order that cancels it, or that makes a claim. */
function explainOrderReturn({ userId, now }: AnswerContext, { order, part }: Ordered) {
  if (order.userId !== userId) return '礼物的退换，要请送礼的人在订单里申请。'
  if (findOpenClaim(part)) return '您的售后申请正在处理，进度可以在“我的-售后/退货”里查看。'
  const kind = kindOf(order)
  const isUnpaid = part.status === OrderStatus.unpaid
  if (isUnpaid && hasPayment(order)) return '定金付了以后，订单不能取消。'
  if (isUnpaid || kind.isCancellable?.(order, part, now)) return '您可以在订单里点“取消订单”。'
  if (part.lines.some((line) => kind.claimablePieces?.(part, line, order)))
    return '您可以在订单里点“申请售后”。'
  return part.way === Delivery.card ? NO_RETURNS : '这笔订单现在不能取消，也不能申请售后。'
}

/** Explains how to get a refund. `rule` is for parcels, if there is no order in the conversation. */
const explainRefund = (rule: string) => (context: AnswerContext) => {
  const { goods, ordered } = context
  if (ordered) return explainOrderReturn(context, ordered)
  if (!goods || isSent(goods)) return rule
  if (goods.shipMethod === Delivery.card) return NO_RETURNS
  const { 退改: limit } = goods.facts
  return `${limit ? `${limit}。` : ''}没用过的，在订单里点“申请售后”退款；过期没用的会自动退款。`
}

export const explainCancellation = explainRefund(
  '还没寄出的，在订单里点“取消订单”；已经寄出的，点“申请售后”。',
)
export const explainReturn = explainRefund(
  '签收后 7 天内，商品完好的可以退换，在订单里点“申请售后”。定制的、拆封的食品等除外。',
)
export const explainDamage = explainRefund('请尽快拍照，在订单里点“申请售后”，可以退款，也可以换货。')

export const explainLateParcel = (context: AnswerContext) =>
  context.ordered?.part.goods?.parcel
    ? `让您久等了。${describeOrder(context)}${explainOrderReturn(context, context.ordered)}`
    : describeOrder(context)

export const explainAddress = (context: AnswerContext) =>
  `下单后地址改不了。${
    context.ordered
      ? explainOrderReturn(context, context.ordered)
      : '还没寄出的，可以在订单里点“取消订单”，再重新下单。'
  }`

export function explainInvoice({ ordered }: AnswerContext) {
  if (!ordered) return '下单时点“发票信息”，填好抬头和邮箱，就能收到电子发票。下单以后不能补开。'
  const { invoice } = ordered.part
  return invoice
    ? `这笔订单已经申请了发票，抬头是“${invoice.title}”。`
    : '发票只能在下单时申请，这笔订单不能补开了。'
}
