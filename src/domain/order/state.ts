import type { Listed } from '@/contract/method'
import type { ListedOrder, ListedPresale, OrderState, Team } from '@/contract/order'
import type { OrderDetails, SubOrder } from './details'
import type { TimeLeft } from '../countdown'
import { Delivery } from '@/contract/delivery'
import { toRows } from '../lists/rows'
import { sum, toCents, toYuan } from '../money'
import { dateStrToTimestamp } from '../time'
import { ClaimType, isOrderType, OrderStatus, hasStatus } from '@/contract/codes'
import { hasOpenClaim } from './claimStatus'
import { kindOf } from './kinds'

/** Data that the buttons and texts of an order depend on, from the order list or from the order's page. */
export interface OrderFacts extends OrderState {
  /** Time at which the data are valid, in ms. */
  now: number
  presale?: ListedPresale | null
  team?: Team | null
  /** Whether the page offers an after-sales claim for several lines at once. */
  canClaimSeveral?: boolean
  /** Only in the order list. */
  listed?: ListedOrder
  /** Only on the order's own page. */
  sub?: SubOrder
}

export type OrderEntry = [ListedOrder, ...ListedOrder[]]

/** Entries on one page of the order list, the newest first. The server sends the newest last. */
export const orderEntries = (list: Listed<ListedOrder | ListedOrder[]>) =>
  toRows(list)
    .map((entry) => [entry].flat() as OrderEntry)
    .reverse()

/** Key of an order in a list. Orders of different shops could have the same number. */
export const orderKey = (order: { order_id: string; merchant_id?: number }) =>
  `${order.order_id} ${order.merchant_id}`

/** State of an entry of the order list, from its first order. */
export function factsOfEntry([first]: OrderEntry, now: number): OrderFacts {
  const { group_buy_info: team } = first
  if (!team?.id) return { ...first, now, listed: first }
  const status = teamStatus(team, now)
  // If the team expired after the reply, `order_status` is outdated: the server refunds such an order by itself.
  const order_status = status === team.status ? first.order_status : OrderStatus.cancelled
  return { ...first, now, order_status, team: { ...team, status }, listed: first }
}

export function factsOfDetails({ orders, presale, group_buy }: OrderDetails, now: number): OrderFacts {
  const sub = orders[0]!
  const open = orders.flatMap((one) => one.products).filter((line) => line.can_add_aftersales === 1)
  const team = group_buy && { ...group_buy, status: teamStatus(group_buy, now) }
  return { ...sub, now, presale, team, sub, canClaimSeveral: open.length > 1 && !hasStatus(sub, 'toShip') }
}

export const isPresale = (order: OrderFacts) => isOrderType(order, 'presale')

/** Whether the first payment is due. For the second one of a presale, see `isBalanceDue`. */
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

const UNSENT: number[] = [Delivery.store, Delivery.none]

export const isSentToBuyer = (order: OrderState) =>
  kindOf(order).goesTo === 'buyer' && !UNSENT.includes(order.ship_method)

const FINAL_STATUSES = [
  'evaluated',
  'done',
  'cancelled',
  'closed',
  'closedUncollected',
  'collected',
  'refundedLate',
  'expired',
] as const

export const isFinal = (order: OrderFacts) => hasStatus(order, ...FINAL_STATUSES)

/** Whether the period for the balance has begun at this time (Unix seconds). It can also be over. */
export const hasBalanceBegun = ({ presale }: Pick<OrderFacts, 'presale'>, now: number) =>
  (presale?.pay_start_at ?? 0) < now

/** Whether the balance can be paid at this time (Unix seconds). */
export const isBalanceOpen = (order: Pick<OrderFacts, 'presale'>, now: number) =>
  hasBalanceBegun(order, now) && now < (order.presale?.pay_end_at ?? 0)

/**
 * Whether the buyer has requested to cancel a paid order and the shop has not decided yet. Only known on the order's
 * own page.
 */
export const hasCancelRequest = ({ sub }: OrderFacts) =>
  hasOpenClaim(sub?.aftersales_list.filter(({ type }) => type === ClaimType.cancel))

/** Label of an order while the shop decides about its cancellation. A list shows nothing else of that. */
const CANCELLING = '取消中'

/** Whether somebody can still claim a gift, which has no address until then. */
export const isUnclaimedGift = (order: OrderFacts) =>
  isOrderType(order, 'gift') &&
  hasStatus(order, 'toShip') &&
  !order.ship_area_id &&
  order.order_status_label !== CANCELLING

export function statusText(order: OrderFacts) {
  if (isPresale(order) && hasStatus(order, 'unpaid')) {
    if (order.presale?.model !== 1) return ''
    return order.presale.status === 0 ? '待支付定金' : '待支付尾款'
  }
  if (isUnclaimedGift(order)) return '待领取'
  const hasFailed = hasStatus(order, 'cancelled') && order.team?.status === -1
  return hasFailed ? '拼团失败' : order.order_status_label
}

/** Amounts of all `orders` together. */
export function orderAmounts(orders: Pick<OrderState, 'order_amount'>[], presale?: ListedPresale | null) {
  const total = sum(orders.map((order) => toCents(order.order_amount)))
  if (presale?.model !== 1) return { allPrice: toYuan(total), cost: toYuan(total) }
  const deposit = toCents(presale.pre_money) * orders.length
  const counted = presale.type === 1 ? toCents(presale.expend) * orders.length : deposit
  return {
    allPrice: toYuan(total),
    /** Total that the buyer pays. A deposit may count for more than its amount. */
    cost: toYuan(total - counted + deposit),
    pre_price: toYuan(deposit),
    /** Amount by which the deposit reduces the balance. */
    counted: toYuan(counted),
    end_price: toYuan(total - counted),
  }
}

export const teamEnd = (team: Team) => dateStrToTimestamp(team.start_time) + team.group_buy_expired * 1000

/** 1 incomplete, 2 complete, -1 failed. */
export function teamStatus(team: Team, now: number) {
  return team.status === 1 && teamEnd(team) <= now ? -1 : team.status
}

export function isWaitingForTeam(order: OrderFacts) {
  return hasStatus(order, 'toShip') && order.sub?.status === 1 && !!order.team && order.team.status !== 2
}

const MAX_AVATARS = 5

/** Avatars of a team's members, then "?" for missing ones. Large teams are cut short and end with "…". */
export function teamAvatars({ number, join_number, join_users = [] }: Team): string[] {
  const faces = join_users.map(({ avatar }) => avatar)
  if (number <= MAX_AVATARS + 1)
    return [...faces, ...Array<string>(Math.max(0, number - join_number)).fill('?')]
  const missing = Array<string>(Math.max(0, MAX_AVATARS - join_number)).fill('?')
  return [...faces.slice(0, MAX_AVATARS), ...missing, '…']
}

export function isCollectedByCode(order: OrderFacts) {
  return !!order.sub?.is_virtual && !isOrderType(order, 'subscription') && !hasStatus(order, 'unpaid')
}

export function headerOf(order: OrderFacts) {
  const { order_status, team } = order
  const isCollected = order.ship_method === Delivery.store
  if (isPresale(order) && order.presale && order_status < OrderStatus.shipped) return 'presale'
  // With a complete team, the page has the usual header.
  if (team?.id && team.status !== 2) return 'team'
  const hasCode = order_status >= OrderStatus.inAfterSales && order_status <= OrderStatus.expired
  return isCollected && (hasCode || hasStatus(order, 'received')) ? 'verification' : 'status'
}

/** Text below the status of an order. `left`: time until the order closes or counts as received. */
export function statusLine(order: OrderFacts, left: TimeLeft): string {
  const { order_status, order_type, sub } = order
  const clock = `${left.minutes}:${left.seconds}`
  switch (order_status) {
    case OrderStatus.unpaid:
      return kindOf({ order_type }).isSettled ? '' : `订单还剩 ${left.allHours}:${clock} 自动关闭`
    case OrderStatus.toShip:
      if (hasCancelRequest(order)) return '取消申请已提交，商家正在处理'
      return isUnclaimedGift(order) ? '' : '您的宝贝正在打包中~'
    case OrderStatus.shipped:
      // The receipt is not confirmed automatically while an after-sales claim is open.
      if (!left.total) return ''
      return `订单还剩 ${left.days === '00' ? '' : `${left.days}天`}${left.hours}:${clock} 自动收货`
    case OrderStatus.cancelled:
      return sub?.cancel_reason ?? ''
    case OrderStatus.partlyShipped:
      return '因发货仓不同，商品可能会拆分多个包裹，给您带来不便敬请谅解！'
    default:
      return ''
  }
}
