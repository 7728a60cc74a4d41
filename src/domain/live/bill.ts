import type { DataOf } from '@/contract'
import { OrderType } from '@/contract/codes'
import type { AnchorOrder, ListedAnchorOrder } from '@/contract/userlive'
import { sum, toCents, type Cents } from '../money'
import { percentOf } from './commission'

/** Statuses of an anchor's orders by `order_status_gather`. */
export const orderStatusTexts: Record<number, string | undefined> = {
  1: '待付款',
  2: '待发货',
  3: '待收货',
  4: '待评价',
  5: '已评价',
  6: '已完成',
  7: '已取消',
  8: '部分发货',
  9: '售后中',
  10: '交易关闭',
}

const origins: Record<number, string | undefined> = {
  [OrderType.imagePost]: '图文订单',
  [OrderType.sample]: '样品订单',
  [OrderType.video]: '视频订单',
  [OrderType.shopWindow]: '橱窗订单',
}

export const originOf = ({ order_type }: AnchorOrder) => origins[order_type] ?? '直播订单'

/** The orders of a reply, which may also contain their count. */
export const ordersIn = (data: DataOf<'userlive.orders'>): ListedAnchorOrder[] =>
  Array.isArray(data) ? data : data.list

/** Status of a request for commission. */
export const SettlementStatus = { unpaid: -2, refused: -1, requested: 0, approved: 1, paid: 2 } as const

const settlementStatusTexts: Record<number, string | undefined> = {
  [SettlementStatus.unpaid]: '结算失败',
  [SettlementStatus.refused]: '审核失败',
  [SettlementStatus.requested]: '待审核',
  [SettlementStatus.approved]: '审核成功',
}

export const settlementStatusText = (status: number) => settlementStatusTexts[status] ?? '已结算'

/** Commission rate in percent. The server may send it as a text with decimals, or not at all. */
export const commissionRate = ({ commission }: AnchorOrder) => Number(commission) || 0

/** Order amount, including the discount of platform coupons if the row has it. */
export const totalOf = (row: AnchorOrder & Partial<ListedAnchorOrder>): Cents =>
  toCents(row.order_amount) + toCents(row.platform_coupon_pmt)

/**
 * Calculated from the order total that is shown beside it. That can include the discount of a platform coupon, for
 * which no commission is paid.
 */
export const shownCommission = (row: AnchorOrder & Partial<ListedAnchorOrder>): Cents =>
  percentOf(totalOf(row), commissionRate(row))

/** The discount of platform coupons earns no commission. */
export const payableCommission = (rows: AnchorOrder[]): Cents =>
  sum(rows.map((row) => percentOf(toCents(row.order_amount), commissionRate(row))))
