import type {
  ListedLine,
  ListedOrder,
  OrderReply,
  OrderLine as WireLine,
  OrderState,
  PartReply,
} from '../../src/contract/order'
import { OrderStatus } from '../../src/contract/codes'
import { sum, toYuan } from '../../src/domain/money'
import { pricePerPiece } from '../../src/domain/order/pieces'
import { timeToDate } from '../../src/domain/time'
import { store } from '../store'
import { collectionCounts } from './codes'
import { kindOf } from './kinds'
import { courierName } from './logistics'
import { claimsOf, isUnpaid, nextDue, findOpenClaim, paidFor, partAmount, unclaimedShare } from './orders'
import type { Order, OrderLine, OrderPart } from './records'

const labels: Record<number, string> = {
  [OrderStatus.unpaid]: '待付款',
  [OrderStatus.toShip]: '待发货',
  [OrderStatus.shipped]: '待收货',
  [OrderStatus.received]: '待评价',
  [OrderStatus.evaluated]: '已评价',
  [OrderStatus.done]: '已完成',
  [OrderStatus.cancelled]: '已取消',
  [OrderStatus.closed]: '已关闭',
  [OrderStatus.toCollect]: '待核销',
  [OrderStatus.partlyCollected]: '部分核销',
  [OrderStatus.collected]: '核销完毕',
  [OrderStatus.refundedLate]: '过期退款',
}

export const paymentMethods = [
  { code: 'wechatpay', name: '微信支付', status: 1, is_online: 1 },
  { code: 'alipay', name: '支付宝', status: 1, is_online: 1 },
]

const listedLine = (line: OrderLine): ListedLine => ({
  product_id: line.skuId,
  goods_id: line.goodsId,
  name: line.name,
  image_url: line.image,
  price: toYuan(line.price),
  nums: line.nums,
  addon: line.spec,
  is_markup_sku: line.isAddOn ? 1 : 0,
})

export function wireLine(order: Order, part: OrderPart, line: OrderLine): WireLine {
  const rest = unclaimedShare(order, line)
  const count = kindOf(order).claimablePieces?.(part, line, order) ?? 0
  const codes = collectionCounts(part, line)
  return {
    ...listedLine(line),
    id: line.id,
    order_id: part.id,
    merchant_id: part.merchantId,
    ship_method: part.way,
    can_add_aftersales: count > 0 ? 1 : 0,
    can_aftersales_count: count,
    pay_price: toYuan(paidFor(order, line, 1)),
    aftersales_item_price: pricePerPiece(rest.paid, rest.pieces),
    item_red_packet_pmt: pricePerPiece(rest.redPacket, rest.pieces),
    red_packet_pmt: toYuan(line.redPacketOff),
    total_verify: codes.total,
    wait_verify: codes.waiting,
    aftersales_total_verify: codes.claimed,
    aftersales_wait_verify: codes.claimedWaiting,
  }
}

export const statusLabelOf = (order: Order, { status }: OrderPart) =>
  kindOf(order).labels?.[status] ?? labels[status]!

function stateOf(order: Order, part: OrderPart): OrderState {
  return {
    order_id: part.id,
    merchant_id: part.merchantId,
    merchant_name: store.merchants.get(part.merchantId)!.name,
    order_type: order.type,
    order_status: part.status,
    order_status_label: statusLabelOf(order, part),
    ship_method: part.way,
    order_amount: toYuan(partAmount(part)),
    pay_status: order.paidAt ? 2 : 1,
    ship_area_id: order.address?.areaId ?? '',
    source_type: order.source?.type ?? 0,
    aftersales_list: claimsOf(part).map(({ type, status }) => ({ type, status })),
  }
}

/** Reply fields that the kind of order adds, with the products and parcels of the part. */
function describePart(order: Order, part: OrderPart, now: number) {
  const { parcels = [], ...description } = kindOf(order).describeOrder?.(order, part, now) ?? {}
  const products = part.lines.map((line) => wireLine(order, part, line))
  const delivery = parcels.map(({ company, number, at, lines }) => ({
    logi_code: company,
    logi_name: courierName(company),
    logi_no: number,
    ctime: timeToDate(at),
    items: products.filter(({ id }) => lines.some((line) => line.id === id)),
  }))
  return { ...description, products, delivery }
}

export function listedOrder(order: Order, part: OrderPart, now: number): ListedOrder {
  const { delivery, listed, state } = describePart(order, part, now)
  return {
    ...stateOf(order, part),
    ...state,
    products: part.lines.map(listedLine),
    delivery: delivery.map(({ logi_code, logi_no }) => ({ logi_code, logi_no })),
    ...listed,
  }
}

function partReply(order: Order, part: OrderPart, now: number): PartReply {
  const discountOf = (kind: 'shopOff' | 'platformOff' | 'redPacketOff') =>
    toYuan(sum(part.lines.map((line) => line[kind])))
  const { address } = order
  const { products, delivery, part: ownFields, state } = describePart(order, part, now)
  return {
    ...stateOf(order, part),
    ...state,
    ship_status: 1,
    status: part.status === OrderStatus.done ? 2 : 1,
    confirm: part.status >= OrderStatus.received && part.status <= OrderStatus.done ? 2 : 1,
    is_comment: part.status === OrderStatus.evaluated ? 2 : 1,
    remaining_time: Math.max(0, (nextDue(order)?.until ?? 0) - now),
    extend: 0,
    goods_amount: toYuan(sum(part.lines.map((line) => line.price * line.nums))),
    cost_freight: toYuan(part.freight),
    platform_coupon_pmt: discountOf('platformOff'),
    coupon_pmt: discountOf('shopOff'),
    red_packet_pmt: discountOf('redPacketOff'),
    payment_code: order.paymentCode,
    payment_name: paymentMethods.find((method) => method.code === order.paymentCode)?.name ?? '',
    payment_time: order.paidAt,
    ctime: timeToDate(order.at),
    utime: timeToDate(part.changedAt),
    ship_name: address?.name ?? '',
    ship_mobile: address?.mobile ?? '',
    ship_address: address?.address ?? '',
    memo: part.memo,
    is_virtual: 0,
    delivery,
    aftersales_count: claimsOf(part).length,
    aftersales_id: findOpenClaim(part)?.id ?? '',
    refer_order_id: order.exchangedFrom ?? '',
    cancel_reason: part.cancelReason,
    sys_physical_card: '',
    electronic_voucher: [],
    pos_hand_discount: null,
    use_point: 0,
    source_type_id: order.source?.id ?? 0,
    products,
    ...ownFields,
  }
}

/** Details of all parts of an order that was never paid, otherwise only of the chosen one. */
export function orderDetails(order: Order, chosen: OrderPart, now: number): OrderReply {
  const parts = isUnpaid(order) || chosen.status === OrderStatus.cancelled ? order.parts : [chosen]
  const { type = 0, title = '' } = parts.find(({ invoice }) => invoice)?.invoice ?? {}
  return {
    order_id: parts.length > 1 ? order.id : chosen.id,
    orders: parts.map((part) => partReply(order, part, now)),
    presale: null,
    group_buy: null,
    invoice: { type, title },
    verify_log: [],
    verify: null,
    store_info: null,
    pay_coupons: null,
    ...kindOf(order).describeOrder?.(order, chosen, now).details,
  }
}
