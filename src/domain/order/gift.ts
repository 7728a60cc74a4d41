import type { GiftRow } from '@/contract/gift'

const PAID = 2
const PENDING = 1
const RECEIVED = 2
const EXPIRED = 3

export const SENT_GIFTS = 1
export const RECEIVED_GIFTS = 2

interface GiftStatus {
  text: string
  isDone?: boolean
  /** Whether the gift has expired or was refunded. */
  isPast?: boolean
  canGive?: boolean
  canTrack?: boolean
}

type Row = Pick<GiftRow, 'pay_status' | 'status' | 'ship_name' | 'deli'>

function sentGiftStatus({ status, ship_name }: Row): GiftStatus {
  if (status === EXPIRED) return { text: '订单超时', isPast: true }
  return ship_name ? { text: '已领取', isDone: true } : { text: '', canGive: status === PENDING }
}

function receivedGiftStatus({ status, deli }: Row): GiftStatus {
  if (status === RECEIVED) return { text: '已收货', isDone: true }
  return deli.length ? { text: '', canTrack: status === PENDING } : { text: '待发货' }
}

/** `status` of an accepted gift, in its details. */
export const CLAIMED = 1

/** Why a gift is no longer available, by the `status` of its details; empty while it is. */
export const unavailableReason = (status: number) => ['', '礼物已被领取', '商品已失效'][status] ?? ''

/** `box`: the list that shows the gift, `SENT_GIFTS` or `RECEIVED_GIFTS`. */
export function giftStatus(row: Row, box: number): GiftStatus {
  if (row.pay_status !== PAID) return { text: '已退款', isPast: true }
  return box === RECEIVED_GIFTS ? receivedGiftStatus(row) : sentGiftStatus(row)
}
