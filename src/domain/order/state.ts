import type { Listed } from '@/contract/method'
import type { ListedOrder, ListedPresale, OrderState, Team } from '@/contract/order'
import type { OrderDetails, SubOrder } from './details'
import type { TimeLeft } from '../countdown'
import { Delivery } from '@/contract/delivery'
import { toRows } from '../lists/rows'
import { sum, toCents, toYuan } from '../money'
import { dateStrToTimestamp } from '../time'
import { ClaimType, isOrderType, OrderStatus, hasStatus } from '@/contract/codes'
import { kindOf } from './kinds'

/** What an order's buttons and texts go by, gathered alike from the order list and from the order's own page. */
export interface OrderFacts extends OrderState {
  /** When it was so, in milliseconds. */
  now: number
  presale?: ListedPresale | null
  team?: Team | null
  /** Several of its lines are open to after-sales. */
  canBatch?: boolean
  /** Known to the list only. */
  listed?: ListedOrder
  /** Known to the order's own page only. */
  sub?: SubOrder
}

export type OrderEntry = [ListedOrder, ...ListedOrder[]]

/** The entries of the order list, the newest first: the server gives it last. */
export const orderEntries = (list: Listed<ListedOrder | ListedOrder[]>) =>
  toRows(list)
    .map((entry) => [entry].flat() as OrderEntry)
    .reverse()

/** What tells an order from the others of a list: the parts of one checkout may share their number. */
export const orderKey = (order: { order_id: string; merchant_id?: number }) =>
  `${order.order_id} ${order.merchant_id}`

/** An entry of the order list goes by its first order. When its team runs out of time, the order is cancelled. */
export function factsOfEntry([first]: OrderEntry, now: number): OrderFacts {
  const { group_buy_info: team } = first
  if (!team?.id) return { ...first, now, listed: first }
  const status = teamStatus(team, now)
  // Only if that has come since the answer: the server closes the order itself.
  const order_status = status === team.status ? first.order_status : OrderStatus.cancelled
  return { ...first, now, order_status, team: { ...team, status }, listed: first }
}

export function factsOfDetails({ orders, presale, group_buy }: OrderDetails, now: number): OrderFacts {
  const sub = orders[0]!
  const open = orders.flatMap((one) => one.products).filter((line) => line.can_add_aftersales === 1)
  const team = group_buy && { ...group_buy, status: teamStatus(group_buy, now) }
  return { ...sub, now, presale, team, sub, canBatch: open.length > 1 && !hasStatus(sub, 'toShip') }
}

export const isPresale = (order: OrderFacts) => isOrderType(order, 'presale')

/** Nothing of it is paid yet. The balance of a presale has its own way to be paid. */
export function isUnpaid(order: OrderFacts) {
  return (
    hasStatus(order, 'unpaid') &&
    !kindOf(order).isSettled &&
    (!isPresale(order) || order.presale?.status === 0)
  )
}

export function isDepositDue(order: OrderFacts) {
  return isPresale(order) && isUnpaid(order) && order.presale?.model === 1
}

export function isBalanceDue(order: OrderFacts) {
  return (
    isPresale(order) && hasStatus(order, 'unpaid') && order.presale?.status === 1 && order.presale.model === 1
  )
}

const UNSENT: number[] = [Delivery.card, Delivery.store, Delivery.nowhere]

/** Whether the order is on its way to an address that the buyer gave. */
export const isSentToBuyer = (order: OrderState) =>
  kindOf(order).goesTo === 'buyer' && !UNSENT.includes(order.ship_method)

const OVER = [
  'evaluated',
  'done',
  'cancelled',
  'closed',
  'closedUncollected',
  'collected',
  'refundedLate',
  'expired',
] as const

/** Nothing will happen to it any more. */
export const isOver = (order: OrderFacts) => hasStatus(order, ...OVER)

/** Whether the balance can be paid at this time (Unix seconds). */
export function isBalanceOpen({ presale }: Pick<OrderFacts, 'presale'>, now: number) {
  const { pay_start_at: start = 0, pay_end_at: end = 0 } = presale ?? {}
  return start < now && now < end
}

/** Paid, and to be cancelled as soon as the shop agrees. Only the order's own page is told. */
export const asksForRefund = ({ sub }: OrderFacts) =>
  !!sub?.aftersales_list.some((one) => one.type === ClaimType.cancel && one.status === 1)

/** Paid, but nobody has told yet where the gift is to go. */
export const isUnclaimedGift = (order: OrderFacts) =>
  isOrderType(order, 'gift') && hasStatus(order, 'toShip') && !order.ship_area_id

/** The state of an order in words. */
export function statusText(order: OrderFacts) {
  if (isPresale(order) && hasStatus(order, 'unpaid')) {
    if (order.presale?.model !== 1) return ''
    return order.presale.status === 0 ? '待支付定金' : '待支付尾款'
  }
  if (isUnclaimedGift(order)) return '待领取'
  const hasFailed = hasStatus(order, 'cancelled') && order.team?.status === -1
  return hasFailed ? '拼团失败' : order.order_status_label
}

/** The amounts of a whole checkout, which may hold the orders of several shops. */
export function orderAmounts(orders: Pick<OrderState, 'order_amount'>[], presale?: ListedPresale | null) {
  const total = sum(orders.map((order) => toCents(order.order_amount)))
  if (presale?.model !== 1) return { allPrice: toYuan(total), cost: toYuan(total) }
  const deposit = toCents(presale.pre_money) * orders.length
  const counted = presale.type === 1 ? toCents(presale.expend) * orders.length : deposit
  return {
    allPrice: toYuan(total),
    /** What the buyer pays in the end: a deposit may count for more than it is. */
    cost: toYuan(total - counted + deposit),
    pre_price: toYuan(deposit),
    /** What the deposit counts for against the balance. */
    counted: toYuan(counted),
    end_price: toYuan(total - counted),
  }
}

export const teamEnd = (team: Team) => dateStrToTimestamp(team.start_time) + team.group_buy_expired * 1000

/** 1 gathering, 2 complete, -1 out of time. */
export function teamStatus(team: Team, now: number) {
  return team.status === 1 && teamEnd(team) <= now ? -1 : team.status
}

/** Paid, but nothing can be done with it before its team is complete. */
export function isWaitingForTeam(order: OrderFacts) {
  return hasStatus(order, 'toShip') && order.sub?.status === 1 && !!order.team && order.team.status !== 2
}

const FACES = 5

/** Who is shown of a team: its members' pictures, and a mark for each one who is missing or has no room. */
export function teamFaces({ number, join_number, join_users = [] }: Team): string[] {
  const faces = join_users.map(({ avatar }) => avatar)
  if (number <= FACES + 1) return [...faces, ...Array<string>(Math.max(0, number - join_number)).fill('?')]
  const missing = Array<string>(Math.max(0, FACES - join_number)).fill('?')
  return [...faces.slice(0, FACES), ...missing, '…']
}

/** The goods are codes to be read, not things to be sent. */
export function isCollectedByCode(order: OrderFacts) {
  return !!order.sub?.is_virtual && !isOrderType(order, 'subscription') && !hasStatus(order, 'unpaid')
}

/** What stands at the top of the order's page. */
export function headOf(order: OrderFacts) {
  const { order_status, team } = order
  const isCollected = order.ship_method === Delivery.store
  if (isPresale(order) && order.presale && order_status < OrderStatus.shipped) return 'presale'
  // A complete team has nothing more to say: from then on it is an order like any other.
  if (team?.id && team.status !== 2) return 'team'
  const hasCode = order_status >= OrderStatus.inAfterSales && order_status <= OrderStatus.expired
  return isCollected && (hasCode || hasStatus(order, 'received')) ? 'verification' : 'status'
}

/** The line under the state of an order. `left` is the time until it closes or counts as received. */
export function statusLine(order: OrderFacts, left: TimeLeft): string {
  const { order_status, order_type, sub } = order
  const clock = `${left.minutes}:${left.seconds}`
  switch (order_status) {
    case OrderStatus.unpaid:
      return kindOf({ order_type }).isSettled ? '' : `订单还剩 ${left.allHours}:${clock} 自动关闭`
    case OrderStatus.toShip:
      if (asksForRefund(order)) return '取消申请已提交，商家正在处理'
      return isUnclaimedGift(order) ? '' : '您的宝贝正在打包中~'
    case OrderStatus.shipped:
      return `订单还剩 ${left.days === '00' ? '' : `${left.days}天`}${left.hours}:${clock} 自动收货`
    case OrderStatus.cancelled:
      return sub?.cancel_reason ?? ''
    case OrderStatus.partlyShipped:
      return '因发货仓不同，商品可能会拆分多个包裹，给您带来不便敬请谅解！'
    default:
      return ''
  }
}
