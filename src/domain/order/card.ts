import type { ListedOrder } from '@/contract/order'
import { timeLeft } from '../countdown'
import { timeTextOrEmpty } from '../time'
import { isOrderType, OrderStatus } from '@/contract/codes'
import {
  factsOfEntry,
  isBalanceDue,
  isDepositDue,
  isPresale,
  orderAmounts,
  teamEnd,
  type OrderEntry,
} from './state'

export interface CardLine {
  label: string
  text: string
  isAmount?: true
}

/** Lines below the goods on the card of an order: amounts first, then times and progress. */
export function cardLines(entry: OrderEntry, now: number): CardLine[] {
  const order = factsOfEntry(entry, now)
  const { presale, team, order_status } = order
  const { cost, pre_price = '', end_price = '' } = orderAmounts(entry, isPresale(order) ? presale : null)
  const lines: CardLine[] = []
  const isInParts = isDepositDue(order) || isBalanceDue(order)
  const hasTotal = team ? order_status > OrderStatus.toShip : !isInParts
  if (hasTotal) lines.push({ label: '合计：', text: cost, isAmount: true })
  if (isDepositDue(order)) lines.push({ label: '应付定金：', text: pre_price, isAmount: true })
  if (isBalanceDue(order)) {
    const times = [presale!.pay_start_at, presale!.pay_end_at].map(timeTextOrEmpty)
    lines.push({ label: '待付尾款（含运费）：', text: end_price, isAmount: true })
    lines.push({ label: '支付时间：', text: times.join('～') })
  }
  if (
    isOrderType(order, 'gift') &&
    order_status > OrderStatus.unpaid &&
    order_status < OrderStatus.cancelled
  ) {
    const text = order.ship_area_id
      ? '已被领取'
      : order.listed?.expired_time
        ? `有效期至${order.listed.expired_time}`
        : '待领取'
    lines.push({ label: '送礼状态：', text })
  }
  if (team && order_status < OrderStatus.shipped) lines.push({ label: '拼团进度：', text: teamText(team) })
  if (team?.status === 1) {
    const { allHours, minutes, seconds } = timeLeft(teamEnd(team) - now)
    lines.push({ label: '剩余时间：', text: `${allHours}:${minutes}:${seconds}` })
  }
  return lines
}

function teamText({ status, number, join_number }: NonNullable<ListedOrder['group_buy_info']>) {
  if (status === 1) return `还差${number - join_number}人成团`
  return status === 2 ? '已成团，等待商家发货' : '未能成团'
}
