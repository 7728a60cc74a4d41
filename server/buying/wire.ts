import type {
  ListedOrder,
  OrderDetails,
  OrderLine as WireLine,
  OrderState,
  Parcel,
  Presale,
  StoreInfo,
  SubOrder,
} from '../../src/contract/order'
import { Delivery } from '../../src/contract/delivery'
import { sum, toYuan } from '../../src/domain/money'
import { OrderStatus, OrderType } from '../../src/contract/codes'
import { timeToDate } from '../../src/domain/time'
import { store, type Goods, type Sku } from '../store'
import { courierName } from './logistics'
import { CODE_HOLDS, GIFT_WAITS, isUnpaid, linesOf, openCase, partAmount } from './orders'
import type { Order, OrderLine, OrderPart, Way } from './records'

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
}

export const paymentMethods = [
  { code: 'wechatpay', name: '微信支付', status: 1, is_online: 1 },
  { code: 'alipay', name: '支付宝', status: 1, is_online: 1 },
]

/** "颜色:青,尺寸:大" */
export const specText = ({ specNames }: Goods, { specs }: Sku) =>
  specs.map((value, index) => `${specNames[index]}:${value}`).join(',')

export function goodsOf(skuId: number) {
  const sku = store.skus.get(skuId)!
  return { sku, goods: store.goods.get(sku.goodsId)! }
}

/** After-sales are open while the goods are on their way or freshly received, or still wait to be collected. */
const CLAIMABLE: Record<Way, number[]> = {
  [Delivery.parcel]: [OrderStatus.toShip, OrderStatus.shipped, OrderStatus.received, OrderStatus.evaluated],
  [Delivery.card]: [],
  [Delivery.store]: [OrderStatus.toCollect, OrderStatus.partlyCollected],
}

export function claimable(part: OrderPart, line: OrderLine) {
  if (!CLAIMABLE[part.way].includes(part.status)) return 0
  return Math.max(0, line.nums - (part.store?.collected ?? 0) - line.claimed)
}

/** Pieces that the code still brings. */
export function toCollect({ store: place, lines }: OrderPart) {
  return sum(lines.map((line) => line.nums - line.claimed)) - (place?.collected ?? 0)
}

function wireLine(part: OrderPart, line: OrderLine): WireLine {
  const { sku, goods } = goodsOf(line.skuId)
  const { nums, redPacketOff } = line
  const paid = line.price * nums - line.shopOff - line.platformOff - redPacketOff
  const count = claimable(part, line)
  const collected = part.store?.collected ?? 0
  return {
    id: line.id,
    product_id: sku.id,
    goods_id: goods.id,
    order_id: part.id,
    merchant_id: part.merchantId,
    name: goods.name,
    image_url: sku.image,
    price: toYuan(line.price),
    nums,
    addon: sku.specs.join(' '),
    is_markup_sku: line.isAddOn ? 1 : 0,
    ship_method: part.way,
    can_add_aftersales: count > 0 ? 1 : 0,
    can_aftersales_count: count,
    pay_price: toYuan(Math.floor(paid / nums)),
    aftersales_item_price: toYuan(Math.floor(paid / nums)),
    item_red_packet_pmt: toYuan(Math.floor(redPacketOff / nums)),
    red_packet_pmt: toYuan(redPacketOff),
    total_verify: part.way === Delivery.store ? nums : 0,
    wait_verify: part.way === Delivery.store ? Math.max(0, nums - collected) : 0,
    aftersales_total_verify: part.way === Delivery.store ? line.claimed : 0,
    aftersales_wait_verify: part.way === Delivery.store ? line.claimed : 0,
  }
}

function parcels(part: OrderPart): Parcel[] {
  if (!part.parcel) return []
  const { company, number, at } = part.parcel
  const items = part.lines.map((line) => wireLine(part, line))
  return [
    { logi_code: company, logi_name: courierName(company), logi_no: number, ctime: timeToDate(at), items },
  ]
}

function state(order: Order, part: OrderPart): OrderState {
  return {
    order_id: part.id,
    merchant_id: part.merchantId,
    merchant_name: store.merchants.get(part.merchantId)!.name,
    order_type: order.type,
    order_status: part.status,
    order_status_label: labels[part.status]!,
    ship_method: part.way,
    order_amount: toYuan(partAmount(part)),
    pay_status: order.paidAt ? 2 : 1,
    ship_area_id: order.address?.areaId ?? '',
    source_type: order.source?.type ?? 0,
  }
}

function presale(order: Order): Presale | undefined {
  const terms = order.type === OrderType.presale ? goodsOf(linesOf(order)[0]!.skuId).goods.presale : undefined
  if (!terms) return undefined
  const { deposit } = order
  return {
    order_id: order.id,
    model: deposit ? 1 : 0,
    status: deposit?.paidAt ? 1 : 0,
    type: deposit && deposit.counts !== deposit.amount ? 1 : 0,
    pre_money: toYuan(deposit?.amount ?? 0),
    expend: toYuan(deposit?.counts ?? 0),
    pre_start_at: terms.from,
    pre_end_at: terms.until,
    pay_start_at: deposit ? terms.balanceFrom : terms.from,
    pay_end_at: deposit ? terms.balanceUntil : terms.until,
    last_delivery_at: terms.shipsBy,
  }
}

export function listedOrder(order: Order, part: OrderPart): ListedOrder {
  return {
    ...state(order, part),
    expired_time: order.type === OrderType.gift && order.paidAt ? timeToDate(order.paidAt + GIFT_WAITS) : '',
    products: part.lines.map((line) => wireLine(part, line)),
    delivery: parcels(part),
    presale: presale(order),
  }
}

function remainingTime(order: Order, part: OrderPart, now: number) {
  if (part.status === OrderStatus.unpaid) return Math.max(0, order.payUntil - now)
  return part.status === OrderStatus.shipped ? Math.max(0, part.receiveUntil - now) : 0
}

function subOrder(order: Order, part: OrderPart, now: number): SubOrder {
  const off = (kind: 'shopOff' | 'platformOff' | 'redPacketOff') =>
    toYuan(sum(part.lines.map((line) => line[kind])))
  const cases = store.cases.filter((one) => one.partId === part.id)
  const { address } = order
  return {
    ...state(order, part),
    ship_status: part.parcel ? 2 : 1,
    status: part.status === OrderStatus.done ? 2 : 1,
    confirm: part.status >= OrderStatus.received && part.status <= OrderStatus.done ? 2 : 1,
    is_comment: part.status === OrderStatus.evaluated ? 2 : 1,
    remaining_time: remainingTime(order, part, now),
    extend: part.isExtended ? 1 : 0,
    goods_amount: toYuan(sum(part.lines.map((line) => line.price * line.nums))),
    cost_freight: toYuan(part.freight),
    platform_coupon_pmt: off('platformOff'),
    coupon_pmt: off('shopOff'),
    red_packet_pmt: off('redPacketOff'),
    payment_code: order.paymentCode,
    payment_name: paymentMethods.find((method) => method.code === order.paymentCode)?.name ?? '',
    payment_time: order.paidAt,
    ctime: timeToDate(order.at),
    utime: timeToDate(part.changedAt),
    ship_name: address?.name ?? '',
    ship_mobile: address?.mobile ?? '',
    ship_address: address?.address ?? '',
    memo: part.memo,
    is_virtual: part.way === Delivery.card ? 1 : 0,
    delivery: parcels(part),
    aftersales_count: cases.length,
    aftersales_list: cases.map(({ type, status }) => ({ type, status })),
    aftersales_id: openCase(part)?.id ?? '',
    refer_order_id: '',
    cancel_reason: part.cancelReason,
    sys_physical_card: '',
    electronic_voucher: part.cards,
    pos_hand_discount: null,
    use_point: 0,
    source_type_id: order.source?.id ?? 0,
    products: part.lines.map((line) => wireLine(part, line)),
  }
}

function storeInfo(part: OrderPart): StoreInfo | null {
  const place = store.stores.get(part.store?.id ?? 0)
  if (!place) return null
  const { name, address, coordinate, hours, mobile } = place
  const [mobile_zone = '', number = ''] = mobile.split('-')
  return {
    store_name: name,
    address,
    coordinate,
    work_info: JSON.stringify(hours),
    mobile_zone,
    mobile: number,
  }
}

function verification(order: Order, part: OrderPart): OrderDetails['verify'] {
  if (!part.store) return null
  const { code, mobile, collected } = part.store
  const pieces = sum(part.lines.map((line) => line.nums))
  return {
    id: code,
    wait_nums: toCollect(part),
    status_txt: collected < pieces ? '' : '已核销',
    name: store.users.find((user) => user.id === order.userId)?.nickname ?? '',
    mobile,
    start_time: timeToDate(order.paidAt),
    end_time: timeToDate(order.paidAt + CODE_HOLDS),
    can_refund: 1,
    timeout_auto_refund: 1,
  }
}

/** The order's own page: all parts while they wait to be paid together, then each part alone. */
export function orderDetails(order: Order, chosen: OrderPart, now: number): OrderDetails {
  const parts = isUnpaid(order) || chosen.status === OrderStatus.cancelled ? order.parts : [chosen]
  return {
    order_id: parts.length > 1 ? order.id : chosen.id,
    orders: parts.map((part) => subOrder(order, part, now)),
    presale: presale(order) ?? null,
    group_buy: null,
    invoice: { type: chosen.invoice?.type ?? 0, title: chosen.invoice?.title ?? '' },
    verify_log: [],
    verify: verification(order, chosen),
    store_info: storeInfo(chosen),
    pay_coupons: null,
  }
}
