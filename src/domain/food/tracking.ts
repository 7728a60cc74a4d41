import { hasStatus } from '@/contract/codes'
import { Delivery } from '@/contract/delivery'
import type { FoodRecord, StoreInfo } from '@/contract/order'
import type { SubOrder } from '../order/details'
import type { MealPoint } from '@/contract/foodsorder'
import { parseRecord } from '../json'
import { sum, toCents, type Cents } from '../money'
import type { DetailRow } from '../order/rows'
import { arrivalWindow } from './delivery'

type Order = Pick<SubOrder, 'order_status' | 'ship_method'>

export const isDelivery = ({ ship_method }: Pick<Order, 'ship_method'>) => ship_method === Delivery.courier

export const isDeliveryPending = (order: Order) =>
  isDelivery(order) && hasStatus(order, 'preparing', 'ready', 'beingDelivered', 'awaitingRider')

export const canCancelDelivery = (order: Order) =>
  isDeliveryPending(order) && !hasStatus(order, 'beingDelivered')

/** Status, number and code of a meal. */
export type MealCode = Pick<
  FoodRecord,
  'id' | 'status' | 'status_txt' | 'ship_method' | 'ship_method_name' | 'food_no_txt' | 'user_qrcode'
>

/** Whether a meal that is handed over in the restaurant is unpaid, being prepared or ready. */
export const isAwaited = ({ ship_method, status }: Pick<FoodRecord, 'ship_method' | 'status'>) =>
  !isDelivery({ ship_method }) && (status === 1 || status === 2)

export const codeName = ({ ship_method }: Pick<Order, 'ship_method'>) =>
  ship_method === Delivery.takeaway ? '取餐码' : '出餐码'

/** Expected time of delivery: "12:35~12:45". Empty if there is none. */
export const deliveryTimeText = (food: FoodRecord | undefined, store: StoreInfo | null | undefined) =>
  food?.pre_time ? arrivalWindow(food.pre_time, store?.waimai_rider_float_time ?? 0) : ''

/** The fixed point to which a meal is delivered; null if it goes elsewhere. */
export function pointOfMeal(food: FoodRecord | undefined): Partial<MealPoint> | null {
  return food?.position ? parseRecord(food.position) : null
}

export const isCancelled = (order: Order) => hasStatus(order, 'cancelled', 'closed', 'inAfterSales')

/** Place of the meal in the picture: on the stove, on its way or at the counter. */
export function sceneOf(order: Order) {
  if (hasStatus(order, 'unpaid', 'preparing') || isCancelled(order)) return 'stove'
  return isDelivery(order) ? 'way' : 'counter'
}

/** Progress of the rider from 0 to 1. */
export function progressOf(order: Order) {
  if (hasStatus(order, 'beingDelivered')) return 0.5
  return hasStatus(order, 'done', 'received', 'evaluated') ? 1 : 0
}

const totalOf = (
  orders: SubOrder[],
  field: 'order_amount' | 'coupon_pmt' | 'platform_coupon_pmt' | 'red_packet_pmt',
) => sum(orders.map((order) => toCents(order[field])))

/** Amount of one restaurant's meal without the discounts of the platform. */
export const amountBeforePlatform = (order: SubOrder): Cents =>
  totalOf([order], 'order_amount') +
  totalOf([order], 'platform_coupon_pmt') +
  totalOf([order], 'red_packet_pmt')

export function mealRows(order: SubOrder): DetailRow[] {
  const { goods_amount, bag_price, cost_freight, pos_hand_discount, memo } = order
  const byHand = toCents(pos_hand_discount?.discount)
  const redPacket = toCents(order.red_packet_pmt)
  return [
    { label: '商品小计', cents: toCents(goods_amount) },
    ...(order.ship_method === Delivery.dineIn ? [] : [{ label: '打包费', cents: toCents(bag_price) }]),
    ...(isDelivery(order) ? [{ label: '配送费', cents: toCents(cost_freight) }] : []),
    { label: '店铺优惠', off: toCents(order.coupon_pmt) },
    { label: '平台优惠', off: toCents(order.platform_coupon_pmt) },
    ...(byHand ? [{ label: '折扣减免', off: byHand }] : []),
    ...(redPacket ? [{ label: '红包抵扣', off: redPacket }] : []),
    ...(memo ? [{ label: '备注', text: memo }] : []),
  ]
}

/** Rows for one restaurant in an order for a fixed point. */
export function partRows(order: SubOrder): DetailRow[] {
  return [
    ...(order.ship_method === Delivery.dineIn ? [] : [{ label: '打包费', cents: toCents(order.bag_price) }]),
    ...(isDelivery(order) ? [{ label: '配送费', cents: toCents(order.cost_freight) }] : []),
    { label: '店铺优惠券', off: toCents(order.coupon_pmt) },
    ...(order.memo ? [{ label: '备注', text: order.memo }] : []),
  ]
}

/** Rows with the totals of all restaurants. */
export function settlementRows(orders: SubOrder[]): DetailRow[] {
  const coupons = totalOf(orders, 'coupon_pmt')
  const redPacket = totalOf(orders, 'red_packet_pmt')
  return [
    { label: `共${orders.length}单 小计`, cents: sum(orders.map(amountBeforePlatform)) + coupons },
    { label: '店铺优惠券', off: coupons },
    { label: '平台优惠券', off: totalOf(orders, 'platform_coupon_pmt') },
    ...(redPacket ? [{ label: '红包抵扣', off: redPacket }] : []),
    { label: '合计支付', cents: totalOf(orders, 'order_amount'), isTotal: true },
  ]
}

export function mealFacts(order: SubOrder): DetailRow[] {
  const { order_id, ctime, payment_time, payment_name, ship_method_name = '', food } = order
  return [
    { label: '订单编号', text: order_id, copyText: order_id },
    { label: '下单时间', text: ctime },
    ...(payment_time > 0 ? [{ label: '支付方式', text: payment_name }] : []),
    { label: '用餐方式', text: ship_method_name },
    ...(food?.table_no ? [{ label: '桌号', text: food.table_no }] : []),
  ]
}
