import { hasStatus } from '@/contract/codes'
import type { BookedStay } from '@/contract/hotel'
import type { AfterSalesInfo, OrderLine } from '@/contract/order'
import type { OrderDetails, SubOrder } from '../order/details'
import type { ButtonBar } from '../order/actions'
import { paymentText, type DetailRow } from '../order/rows'
import { timestampToDatetime, timeToDate } from '../time'

export type BookingCommand = 'cancel' | 'pay' | 'claims' | 'giveBack' | 'evaluate'

export type BookedRoom = Pick<OrderLine, 'name' | 'image_url' | 'merchant_id' | 'goods_id'>

export function roomOfClaim(order: AfterSalesInfo['info']['order_info']): BookedRoom | null {
  const [line] = order?.orders?.[0]?.products ?? []
  if (!line || !order?.hotel_order) return null
  const { room_name: name, merchant_id } = order.hotel_order
  return { name, merchant_id, image_url: line.image_url, goods_id: line.goods_id }
}

const minute = (seconds: number) => Math.floor(seconds / 60)

/** Whether the deadline for a free cancellation has not passed. Its minute is included. */
export const isFreeToCancel = (until: number, now: number) => minute(until) >= minute(now)

/** `now`: server time in Unix seconds. */
export function bookingButtons(
  order: Pick<SubOrder, 'order_status' | 'aftersales_count'>,
  stay: Pick<BookedStay, 'can_cancel' | 'cancel_before_ts'> | null | undefined,
  now: number,
): ButtonBar<BookingCommand>['bar'] {
  const button = (cmd: BookingCommand, name: string, isPrimary = false) => ({ cmd, name, isPrimary })
  if (hasStatus(order, 'unpaid')) return [button('cancel', '取消订单'), button('pay', '立即支付', true)]
  const isConfirmed = hasStatus(order, 'done') && stay?.can_cancel === 1
  const canCancel = isFreeToCancel(stay?.cancel_before_ts ?? 0, now)
  return [
    ...(order.aftersales_count ? [button('claims', '售后记录')] : []),
    ...(isConfirmed && canCancel ? [button('giveBack', '取消预订')] : []),
    ...(isConfirmed && !canCancel ? [button('evaluate', '评价', true)] : []),
  ]
}

export function deadlineText(stay: BookedStay | null | undefined) {
  if (stay?.can_cancel !== 1) return '不可取消'
  const deadline = timestampToDatetime(stay.cancel_before_ts * 1000, 'm月d日 hh:mm')
  return `${deadline}前 免费取消，${deadline}后 不可取消`
}

const SETTLED = 2

export function bookingRows({ order_id, orders, paymentRelItem = [] }: OrderDetails): DetailRow[] {
  const [order] = orders as [SubOrder]
  const number = { label: '订单编号', text: order_id, copyText: order_id }
  if (order.payment_time <= 0) return [number]
  const settled = paymentRelItem.findLast(({ bill }) => bill.status === SETTLED)
  return [
    number,
    { label: '支付方式', text: paymentText(order) },
    { label: '支付流水号', text: settled?.payment_id ?? '' },
    { label: '支付时间', text: timeToDate(order.payment_time) },
  ]
}
