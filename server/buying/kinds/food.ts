import { ClaimType, OrderStatus } from '../../../src/contract/codes'
import { Delivery } from '../../../src/contract/delivery'
import type { FoodRecord } from '../../../src/contract/order'
import { labelOf } from '../../../src/domain/food/diningOptions'
import { sum, toYuan } from '../../../src/domain/money'
import { toMealRequest } from '../../food/firstGeneration'
import { planMeal } from '../../food/order'
import { isPaidAtEnd } from '../../food/tables'
import { foodStore, mealPoint, restaurantOf } from '../../food/wire'
import { store } from '../../store'
import { readEntries } from '../input'
import { isUnpaid, changeStatus, findOpenClaim } from '../orders'
import type { OrderPart } from '../records'
import { claimsUntil } from './goodsPart'
import { CANCELLING, type OrderKind } from './kind'

const { preparing, ready, awaitingRider, beingDelivered, done, evaluated } = OrderStatus

const HANDED_OVER: number[] = [done, evaluated]

/** Statuses of a meal, by seconds after the payment: slow enough to watch each one, but without a long wait. */
const PICKUP_STAGES: [status: number, after: number][] = [
  [preparing, 0],
  [ready, 40],
  [done, 160],
]
const DELIVERY_STAGES: typeof PICKUP_STAGES = [
  [preparing, 0],
  [awaitingRider, 30],
  [beingDelivered, 45],
  [done, 120],
]
const stagesOf = ({ way }: OrderPart) => (way === Delivery.courier ? DELIVERY_STAGES : PICKUP_STAGES)

/** Status of the meal, not of the order: 1 unpaid or being prepared, 2 ready, 3 handed over or cancelled. */
function mealStatus(part: OrderPart) {
  if (part.status === preparing || part.status === OrderStatus.unpaid) return 1
  return part.status === ready || part.status === awaitingRider ? 2 : 3
}

const STATUS_NAMES = { 1: '制作中', 2: '待取餐', 3: '已完成' }
const RIDER = '13900002100'

const WITHOUT_PICKUP_NUMBER: number[] = [OrderStatus.unpaid, OrderStatus.cancelled, OrderStatus.closed]

export function foodRecord(part: OrderPart): FoodRecord {
  const { number, code, table, until, pointId } = part.meal!
  const status = mealStatus(part)
  const hasPickupNumber = !WITHOUT_PICKUP_NUMBER.includes(part.status)
  return {
    id: part.lines[0]!.id,
    status,
    status_txt: STATUS_NAMES[status],
    ship_method: part.way,
    ship_method_name: labelOf(part.way),
    food_no: hasPickupNumber ? number : '',
    food_no_txt: hasPickupNumber ? number : '',
    user_qrcode: hasPickupNumber ? code : '',
    table_no: table,
    rider_mobile: part.status === beingDelivered || part.status === awaitingRider ? RIDER : '',
    pre_time: until,
    position: pointId ? JSON.stringify(mealPoint(pointId)) : '',
  }
}

function restaurantInfo({ merchantId }: OrderPart) {
  const { location, address, hours, mobile, window } = store.restaurants.get(merchantId)!
  return {
    store_name: store.merchants.get(merchantId)!.name,
    address,
    coordinate: location,
    work_info: JSON.stringify(hours),
    mobile_zone: '',
    mobile,
    waimai_rider_float_time: window,
  }
}

/**
 * A meal, which is eaten at a table, picked up or delivered. It is prepared after the payment, except for tables that
 * pay at the end.
 */
export const food: OrderKind = {
  page: '/pages/food/order_details',
  // Only the old checkout uses the general method for orders; the new one has its own.
  plan: ({ request, ...buyer }) => planMeal(toMealRequest(request), buyer, true),
  preview({ request, now }) {
    const [meal] = readEntries(request.goodsinfo)
    return {
      jd_api_check: {},
      is_seckill: 0,
      platform_coupon: 1,
      redpacket: 1,
      store_coupon: 1,
      store: foodStore(restaurantOf(meal?.merchant_id), now),
    }
  },
  whyNotCancellable: (order) => (isPaidAtEnd(order) ? '菜品已下单，如需取消请联系服务员' : ''),
  afterPayment(order, now) {
    for (const part of order.parts) {
      // A delivery is prepared after its payment, so it arrives later.
      if (part.meal!.until) part.meal!.until += now - order.at
      changeStatus(part, isPaidAtEnd(order) ? done : preparing, now)
    }
  },
  advance(order, now) {
    for (const part of order.parts) {
      const { isSettled } = part.meal!
      if (!isSettled && HANDED_OVER.includes(part.status) && now >= claimsUntil(part))
        part.meal!.isSettled = true
      const stages = stagesOf(part)
      const at = stages.findIndex(([status]) => status === part.status)
      // No further stage begins while an after-sales claim is open.
      if (at < 0 || findOpenClaim(part)) continue
      for (const [status, after] of stages.slice(at + 1))
        if (now >= order.paidAt + after) changeStatus(part, status, order.paidAt + after)
    }
  },
  labels: {
    [preparing]: '制作中',
    [ready]: '待取餐',
    [awaitingRider]: '待骑手取餐',
    [beingDelivered]: '配送中',
  },
  describeOrder(order, part, now) {
    const record = foodRecord(part)
    // A delivery is prepared after its payment, so it arrives later for as long as it is unpaid.
    if (record.pre_time && part.status === OrderStatus.unpaid) record.pre_time += now - order.at
    const { id, status, food_no_txt, user_qrcode } = record
    const place = restaurantInfo(part)
    const isCancelling = findOpenClaim(part)?.type === ClaimType.cancel
    return {
      ...(isCancelling && { state: CANCELLING }),
      listed: { food: { id, status, food_no_txt, user_qrcode } },
      part: {
        ...(isCancelling && { order_status_tips: '取消申请已提交，商家正在处理' }),
        food: record,
        bag_price: toYuan(sum(part.lines.map(({ packing = 0 }) => packing))),
        ship_method_name: labelOf(part.way),
        store_info: place,
      },
      details: { store_info: place },
    }
  },
  claimablePieces: (part, line) =>
    part.way === Delivery.courier &&
    !part.meal!.isSettled &&
    (part.status === beingDelivered || HANDED_OVER.includes(part.status))
      ? line.nums - line.claimed
      : 0,
  canEvaluate: (part) => part.status === done,
  isCancellable: (order, part) =>
    part.way === Delivery.courier &&
    !isUnpaid(order) &&
    (part.status === preparing || part.status === awaitingRider),
}
