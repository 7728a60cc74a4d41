import type { ListedOrder, OrderDetails, OrderState, Presale, SubOrder, Team } from '@/contract/order'
import { sum, toCents, toYuan } from '../money'
import { dateStrToTimestamp, timeToDate, timeToDateObj, type DurationParts } from '../time'

/** What an order's buttons and texts go by, gathered alike from the order list and from the order's own page. */
export interface OrderFacts extends OrderState {
  presale?: Presale | null
  team?: Team | null
  /** Several of its lines are open to after-sales. */
  canBatch?: boolean
  /** Known to the list only. */
  listed?: ListedOrder
  /** Known to the order's own page only. */
  sub?: SubOrder
}

export type OrderEntry = [ListedOrder, ...ListedOrder[]]

/** An entry of the order list goes by its first order. When its team runs out of time, the order is cancelled. */
export function factsOfEntry([first]: OrderEntry, now: number): OrderFacts {
  const { group_buy_info: team } = first
  if (!team) return { ...first, listed: first }
  const status = teamStatus(team, now)
  const order_status = status === -1 ? 7 : first.order_status
  return { ...first, order_status, team: { ...team, status }, listed: first }
}

export function factsOfDetails({ orders, presale, group_buy }: OrderDetails): OrderFacts {
  const sub = orders[0]!
  const open = orders.flatMap((one) => one.products).filter((line) => line.can_add_aftersales === 1)
  return { ...sub, presale, team: group_buy, sub, canBatch: open.length > 1 && sub.order_status !== 2 }
}

const isPresale = (order: OrderFacts) => order.order_type === 4

/** Nothing of it is paid yet. The balance of a presale has its own way to be paid. */
export function isUnpaid(order: OrderFacts) {
  return (
    order.order_status === 1 && order.order_type !== 20 && (!isPresale(order) || order.presale?.status === 0)
  )
}

export function isDepositDue(order: OrderFacts) {
  return isPresale(order) && isUnpaid(order) && order.presale?.model === 1
}

export function isBalanceDue({ order_type, order_status, presale }: OrderFacts) {
  return order_type === 4 && order_status === 1 && presale?.status === 1 && presale.model === 1
}

/** Whether the balance can be paid at this time (Unix seconds). */
export function isBalanceOpen({ presale }: OrderFacts, now: number) {
  return !!presale && presale.pay_start_at < now && now < presale.pay_end_at
}

/** The amounts of a whole checkout, which may hold the orders of several shops. */
export function orderAmounts(orders: Pick<OrderState, 'order_amount'>[], presale?: Presale | null) {
  const total = sum(orders.map((order) => toCents(order.order_amount)))
  if (presale?.model !== 1) return { allPrice: toYuan(total) }
  const deposit = toCents(presale.pre_money) * orders.length
  const counted = presale.type === 1 ? toCents(presale.expend) * orders.length : deposit
  return { allPrice: toYuan(total), pre_price: toYuan(deposit), end_price: toYuan(total - counted) }
}

const NO_TIME: DurationParts = { day: '00', hour: '00', minute: '00', second: '00', msecond: 0 }

/** The parts of a countdown that never falls below zero; both times in milliseconds. */
export function timeLeft(end: number, now: number): DurationParts {
  return end > now ? timeToDateObj(end - now, true) : NO_TIME
}

/** Hours of a countdown that has no room for days. */
export const allHours = ({ day, hour }: DurationParts) =>
  String(Number(day) * 24 + Number(hour)).padStart(2, '0')

export const teamEnd = (team: Team) => dateStrToTimestamp(team.start_time) + team.group_buy_expired * 1000

/** 1 gathering, 2 complete, -1 out of time. */
export function teamStatus(team: Team, now: number) {
  return team.status === 1 && teamEnd(team) <= now ? -1 : team.status
}

/** What stands at the top of the order's page. */
export function headOf({ order_type, order_status, ship_method, team }: OrderFacts) {
  if (order_type === 4 && order_status < 3) return 'presale'
  if (team?.id && !(ship_method === 3 && team.status === 2)) return 'team'
  if (ship_method === 3 && (order_status === 4 || (order_status >= 9 && order_status <= 17)))
    return 'verification'
  return 'status'
}

/** The line under the state of an order. `left` is the time until it closes or counts as received. */
export function statusLine({ order_status, order_type, sub }: OrderFacts, left: DurationParts): string {
  const clock = `${left.minute}:${left.second}`
  switch (order_status) {
    case 1:
      return order_type === 20 ? '' : `订单还剩 ${allHours(left)}:${clock} 自动关闭`
    case 2:
      return '您的宝贝正在打包中~'
    case 3:
      return `订单还剩 ${left.day === '00' ? '' : `${left.day}天`}${left.hour}:${clock} 自动收货`
    case 7:
      return sub?.cancel_reason ?? ''
    case 8:
      return '因发货仓不同，商品可能会拆分多个包裹，给您带来不便敬请谅解！'
    default:
      return ''
  }
}

/** The state of an order as its card names it. */
export function statusText({
  order_type,
  order_status,
  order_status_label,
  ship_area_id,
  ...order
}: OrderFacts) {
  if (order_type === 4 && order_status === 1) {
    if (order.presale?.model !== 1) return ''
    return order.presale.status === 0 ? '待支付定金' : '待支付尾款'
  }
  if (order_type === 7 && order_status === 2 && !ship_area_id) return '待领取'
  return order_status === 7 && order.team?.status === -1 ? '拼团失败' : order_status_label
}

export interface CardLine {
  label: string
  text: string
  isAmount?: true
}

/** What the card says below the goods: amounts first, then what the order waits for. */
export function cardLines(entry: OrderEntry, now: number): CardLine[] {
  const order = factsOfEntry(entry, now)
  const { presale, team, order_type, order_status } = order
  const { allPrice, pre_price = '', end_price = '' } = orderAmounts(entry, isPresale(order) ? presale : null)
  const inParts = isPresale(order) && presale?.model === 1
  const lines: CardLine[] = []
  if (team ? order_status > 2 : !inParts) lines.push({ label: '合计：', text: allPrice, isAmount: true })
  if (inParts && presale?.status === 0) lines.push({ label: '应付定金：', text: pre_price, isAmount: true })
  if (inParts && presale?.status === 1) {
    const times = [presale.pay_start_at, presale.pay_end_at].map((time) => timeToDate(time))
    lines.push({ label: '待付尾款（含运费）：', text: end_price, isAmount: true })
    lines.push({ label: '支付时间：', text: times.join('～') })
  }
  if (order_type === 7 && order_status > 1 && order_status < 7) {
    const text = order.ship_area_id ? '已被领取' : `有效期至${order.listed?.expired_time}`
    lines.push({ label: '送礼状态：', text })
  }
  if (team && order_status < 3) lines.push({ label: '拼团进度：', text: teamText(team) })
  if (team?.status === 1) {
    const left = timeLeft(teamEnd(team), now)
    lines.push({ label: '剩余时间：', text: `${allHours(left)}:${left.minute}:${left.second}` })
  }
  return lines
}

function teamText({ status, number, join_number }: Team) {
  if (status === 1) return `还差${number - join_number}人成团`
  return status === 2 ? '已成团，等待商家发货' : '未能成团'
}
