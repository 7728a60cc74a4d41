import { OrderStatus, OrderType } from '../../src/contract/codes'
import { Delivery } from '../../src/contract/delivery'
import { toShortYuan } from '../../src/domain/money'
import { needsReturn } from '../buying/claims'
import { kindOf } from '../buying/kinds'
import { wireTeam } from '../buying/kinds/groupBuy'
import { courierName, TRANSIT_TIME, trackParcel } from '../buying/logistics'
import { findOpenClaim, hasPayment, isCancelledOrRefunded, nextDue } from '../buying/orders'
import type { OrderPart } from '../buying/records'
import { statusLabelOf } from '../buying/wire'
import { HOTLINE } from '../hotline'
import { NO_RETURNS } from '../seed/goods/stock'
import { store, type Goods } from '../store'
import { dateOf } from '../time'
import type { AnswerContext } from './context'
import {
  balancePeriod,
  describeDispatch,
  describePrice,
  describeShipping,
  describeTransit,
  describeUse,
  explainFreight,
} from './shopAnswers'

/** Answers about the order in the conversation, or about orders in general if there is none. */

const COLLECTABLE: number[] = [OrderStatus.toCollect, OrderStatus.partlyCollected]

/** Empty without an open claim. Users who return goods ask where to send them, and who pays the postage. */
function describeClaim(part: OrderPart, userId: number) {
  const claim = findOpenClaim(part)
  // The receiver of a gift does not see the claims of its giver.
  if (claim?.userId !== userId) return ''
  const way = needsReturn(claim.type) ? '商家同意后，在那里看寄回地址、填快递单号，运费请先自行支付。' : ''
  return `您的售后申请正在处理，进度在“我的-售后/退货”里看。${way}`
}

/** Describes where the goods of the order are, or when they will be sent. */
export function describeOrder(context: AnswerContext): string {
  const { merchant, ordered, userId, now } = context
  if (!ordered) return '请在“我的订单”里点“联系客服”，再点“发送订单”，我帮您查。'
  const { order, part } = ordered
  const { presale, type, address } = order
  if (part.goods?.parcel) {
    const { company, number, at } = part.goods.parcel
    const [latest] = trackParcel(userId, company, number, now)
    const arrival = at + TRANSIT_TIME
    const isUnderWay = part.status === OrderStatus.shipped
    return [
      `包裹${dateOf(at)}交给了${courierName(company)}，单号 ${number}。`,
      latest && `最新物流：${latest.context}。`,
      isUnderWay && now < arrival && `预计${dateOf(arrival)}送到。`,
      isUnderWay && now >= arrival && `没收到的，请拨打客服热线 ${HOTLINE}。`,
      describeClaim(part, userId),
    ]
      .filter(Boolean)
      .join('')
  }
  if (presale && hasPayment(order) && part.status === OrderStatus.unpaid) {
    const balance = toShortYuan(nextDue(order)!.amount)
    return `定金已经付了，尾款 ${balance} 元，${balancePeriod(presale)}支付，最迟${dateOf(presale.shipsBy)}寄出。`
  }
  if (part.status === OrderStatus.unpaid) return `这笔订单还没有付款。${describeShipping(context)}`
  if (part.status !== OrderStatus.toShip) {
    const isUsable =
      part.way === Delivery.card ? !isCancelledOrRefunded(part) : COLLECTABLE.includes(part.status)
    const use = isUsable ? (describeUse(context) ?? '凭订单里的核销码到店取。') : ''
    return `这笔订单的状态是“${statusLabelOf(order, part)}”。${use}`
  }
  if (findOpenClaim(part)) return '这笔订单正在取消。'
  if (presale) return `这笔订单是预售，已经付清，最迟${dateOf(presale.shipsBy)}寄出。`
  if (type === OrderType.gift && !address) return '收礼人填好地址后，礼物才会寄出。'
  if (type === OrderType.groupBuy && wireTeam(order, now).status === 1) return '拼团成功后才会寄出。'
  const goods = part.lines.flatMap(({ goodsId }) => store.goods.get(goodsId) ?? [])
  return `这笔订单还没有寄出。${describeDispatch(merchant, goods)}。${describeTransit(merchant)}`
}

export const describeDelivery = (context: AnswerContext) =>
  context.ordered ? describeOrder(context) : describeShipping(context)

export function describeFreight(context: AnswerContext) {
  const part = context.ordered?.part
  return part
    ? describeClaim(part, context.userId) || `这笔订单的运费是 ${toShortYuan(part.freight)} 元。`
    : explainFreight(context)
}

/** The dates of a presale are those of the order: the item can be offered again with later ones. */
export function describePayment(context: AnswerContext) {
  const order = context.ordered?.order
  return order?.presale && hasPayment(order)
    ? `${describeOrder(context)}预售不能用优惠券。`
    : describePrice(context)
}

const DEPOSIT = '定金不退，付清尾款前也不能取消订单。'
const RETURNS =
  '还没寄出的，可以在订单里点“取消订单”（拼团的要先成团，拼不成会自动退款），要改地址的再重新下单。签收后 7 天内，完好的可以点“申请售后”退换，运费自付，定制的、拆封的食品等除外；破损或有质量问题的请拍照，运费由商家承担。'

function explainRule(goods?: Goods) {
  if (goods?.shipMethod === Delivery.card) return NO_RETURNS
  if (goods?.shipMethod === Delivery.store)
    return `${goods.facts.退改 ?? '没用过的可以退'}，在订单里点“申请售后”；过期没用的会自动退款。`
  return `${goods?.presale?.deposit ? DEPOSIT : ''}${RETURNS}`
}

/** Names the button of the order that cancels it, or that makes a claim. Without an order, explains the rule. */
export function explainReturn(context: AnswerContext) {
  const { goods, ordered, userId, now } = context
  if (!ordered) return explainRule(goods)
  const { order, part } = ordered
  const kind = kindOf(order)
  const isUnpaid = part.status === OrderStatus.unpaid
  if (order.userId !== userId) return '礼物的退换，要请送礼的人在订单里申请。'
  if (findOpenClaim(part)) return describeClaim(part, userId)
  if (isUnpaid && hasPayment(order)) return DEPOSIT
  if (isUnpaid || kind.isCancellable?.(order, part, now))
    return '您可以在订单里点“取消订单”，要改地址或规格的请重新下单。'
  if (part.lines.some((line) => kind.claimablePieces?.(part, line, order)))
    return '您可以在订单里点“申请售后”。有质量问题的请拍照，运费由商家承担；其他的退换运费自付。地址现在改不了。'
  return part.way === Delivery.card ? NO_RETURNS : '这笔订单现在不能取消，也不能申请售后。'
}

export function explainInvoice({ ordered }: AnswerContext) {
  const invoice = ordered?.part.invoice
  return invoice
    ? `这笔订单已经申请了发票，抬头是“${invoice.title}”。`
    : '电子发票只能在下单时申请：点“发票信息”，填好抬头和邮箱。下单以后不能补开。'
}
