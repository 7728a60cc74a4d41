import { OrderStatus } from '../../../src/contract/codes'
import { isFreeToCancel } from '../../../src/domain/hotel/order'
import { bookedHotel, bookedStay } from '../../hotel/wire'
import { store } from '../../store'
import { dateOf, DAY } from '../../time'
import { changeStatus, findOpenClaim } from '../orders'
import type { Order, OrderPart } from '../records'
import { unitsLeft } from '../supplies'
import { CANCELLING, type OrderKind } from './kind'

/** `code` of a payment that is refused because the room is no longer available. */
const ROOM_UNAVAILABLE = 10069

/** Whether the room is booked by other guests. */
const isRoomUnavailable = ({ parts: [part] }: Order) =>
  part!.lines.some(({ takes }) => takes.some((take) => unitsLeft(take) < 0))

const tips: Record<number, string | undefined> = {
  [OrderStatus.unpaid]: '房间已为您保留，请尽快完成支付',
  [OrderStatus.cancelled]: '订单已取消，期待下次为您留灯',
  [OrderStatus.closed]: '预订已取消，款项已原路退回',
  [OrderStatus.evaluated]: '谢谢您的点评，期待再次相见',
}

const hasLeft = ({ status, stay }: OrderPart, now: number) =>
  status === OrderStatus.done && now >= stay!.out_ts + DAY / 2

function tipOf(part: OrderPart, now: number) {
  const { status, merchantId, stay } = part
  if (status !== OrderStatus.done) return tips[status] ?? ''
  if (hasLeft(part, now)) return '感谢您的入住，期待再次相见'
  const { arriveAfter } = store.hotels.get(merchantId)!
  return `酒店已确认，请于${dateOf(stay!.in_ts)}${arriveAfter}后凭证件办理入住`
}

/** Hotel rooms for one or more nights. The hotel confirms them as soon as they are paid. */
export const hotel: OrderKind = {
  page: '/pages/hotel/order_details',
  beforePayment: (order) => (isRoomUnavailable(order) ? { code: ROOM_UNAVAILABLE } : {}),
  afterPayment(order, now) {
    for (const part of order.parts) changeStatus(part, OrderStatus.done, now)
  },
  labels: { [OrderStatus.done]: '预订成功', [OrderStatus.closed]: '已取消' },
  isUnderWay: (_order, { status, stay }, now) => status === OrderStatus.done && now < stay!.out_ts,
  describeOrder(order, part, now) {
    const hotel_order = bookedStay(part, part.stay!)
    const isCancelling = Boolean(findOpenClaim(part))
    const payments = [...store.payments.values()].filter(({ orderId }) => orderId === order.id)
    return {
      ...(hasLeft(part, now) && { state: { order_status_label: '已离店' } }),
      ...(isCancelling && { state: CANCELLING }),
      listed: { hotel: hotel_order },
      part: { order_status_tips: isCancelling ? '取消申请已提交，酒店正在处理' : tipOf(part, now) },
      details: {
        hotel: bookedHotel(part),
        hotel_order,
        paymentRelItem: payments.map(({ id, isPaid }) => ({
          payment_id: id,
          bill: { status: isPaid ? 2 : 1 },
        })),
      },
    }
  },
  isCancellable: (_order, part, now) =>
    part.status === OrderStatus.done && isFreeToCancel(part.stay!.cancelUntil, now),
  /** The app shows the button under the same condition, see `bookingButtons`. */
  canEvaluate: (part, now) =>
    part.status === OrderStatus.done && part.stay!.canCancel && !isFreeToCancel(part.stay!.cancelUntil, now),
}
