import { OrderStatus } from '../../src/contract/codes'
import { SettlementStatus } from '../../src/domain/live/bill'
import { percentOf } from '../../src/domain/live/commission'
import { sum } from '../../src/domain/money'
import { ClaimStatus } from '../../src/domain/order/claimStatus'
import { timeToDate } from '../../src/domain/time'
import { isCancelledOrRefunded, findOpenClaim, paidFor, refundedPieces } from '../buying/orders'
import type { Order, OrderLine, OrderPart } from '../buying/records'
import { typeBySource } from '../buying/kinds/orderSources'
import { latestFirst } from '../paging'
import { store, type User } from '../store'
import { DAY } from '../time'
import { commissionRate } from './ownGoods'
import type { Earning, Settlement } from './records'

/**
 * Seconds from the end of an order until its commission is due. Most orders end 15 days after the goods were received,
 * so that their commission is due after 21 days.
 */
const DUE_DELAY = 6 * DAY
const REVIEW_DELAY = 3 * DAY
const PAYMENT_DELAY = 5 * DAY

const CANCELLED: number[] = [
  OrderStatus.cancelled,
  OrderStatus.closed,
  OrderStatus.closedUncollected,
  OrderStatus.refundedLate,
  OrderStatus.expired,
]

const { requested, approved, paid, refused, unpaid } = SettlementStatus
const isPaidOrPending = ({ status }: Settlement) => status !== refused && status !== unpaid

export const settlementsOf = ({ id }: User) => store.settlements.filter(({ userId }) => userId === id)

export interface ListedEarning extends Earning {
  status: number
  platformOff: number
  isDue: boolean
}

/**
 * Ids of the lines that count as samples. Of each item, that is the first line that was not cancelled or completely
 * refunded, if it is a single piece, and its replacement. Nothing else that anchors buy from themselves earns
 * commission.
 */
function samplesOf(user: User, orders: Order[]): Set<number> {
  const first = new Map<number, string>()
  const samples = new Set<number>()
  for (const { userId, parts, exchangedFrom } of orders)
    for (const part of userId === user.id ? parts.filter((one) => !isCancelledOrRefunded(one)) : [])
      for (const line of part.lines) {
        const { id, goodsId, skuId, returnedSkuId = skuId, nums } = line
        if (refundedPieces(part, line) === line.nums) continue
        const piece = `${exchangedFrom ?? part.id} ${returnedSkuId}`
        if (!first.has(goodsId)) first.set(goodsId, nums === 1 ? piece : '')
        if (first.get(goodsId) === piece) samples.add(id)
      }
  return samples
}

/** Order lines that were ordered because of a user, the latest first. */
export function earningsOf(user: User, now: number): ListedEarning[] {
  const settled = new Set(
    settlementsOf(user)
      .filter(isPaidOrPending)
      .flatMap(({ earnings }) => earnings.map(({ lineId }) => lineId)),
  )
  const orders = store.orders.filter(({ source }) => source?.sellerId === user.id)
  const samples = samplesOf(user, orders)
  return orders
    .toReversed()
    .sort(latestFirst)
    .flatMap((order) =>
      order.parts.flatMap((part) =>
        part.lines.map((line) => {
          const earning = earningOf(order, part, line)
          if (order.userId === user.id && !samples.has(line.id)) earning.rate = 0
          const isOld = part.status === OrderStatus.done && now >= part.changedAt + DUE_DELAY
          return { ...earning, isDue: isOld && earning.rate > 0 && !settled.has(line.id) }
        }),
      ),
    )
}

function earningOf(order: Order, part: OrderPart, line: OrderLine): Omit<ListedEarning, 'isDue'> {
  const isCancelled = CANCELLED.includes(part.status)
  const hasOpenClaim = store.claims.some(
    ({ partId, status, items }) =>
      partId === part.id && status === ClaimStatus.open && items.some(({ lineId }) => lineId === line.id),
  )
  const isReturned = !hasOpenClaim && line.claimed === line.nums
  const isLost = isCancelled || isReturned
  // A line without remaining pieces is listed with its original number.
  const nums = isLost ? line.nums : line.nums - line.claimed || line.nums
  const { id: lineId, name, image, price, platformOff } = line
  return {
    orderId: part.id,
    lineId,
    type: typeBySource(order),
    at: order.at,
    name,
    image,
    price,
    nums,
    paid: paidFor(order, line, nums),
    platformOff: Math.round((platformOff * nums) / line.nums),
    rate: isLost ? 0 : commissionRate(part),
    status: isReturned ? OrderStatus.closed : findOpenClaim(part) ? OrderStatus.inAfterSales : part.status,
  }
}

export function monthlyTax(earned: number) {
  if (earned >= 4000_00) return percentOf(earned, 20)
  return percentOf(Math.max(0, earned - 800_00), 20)
}

const monthOf = (at: number) => timeToDate(at).slice(0, 7)

const totalCommission = (earnings: Earning[]) => sum(earnings.map(({ paid, rate }) => percentOf(paid, rate)))

const dueEarnings = (user: User, now: number) => earningsOf(user, now).filter(({ isDue }) => isDue)

export const dueCommission = (user: User, now: number) => totalCommission(dueEarnings(user, now))

/** Returns undefined if no commission is due. */
export function requestSettlement(user: User, now: number): Settlement | undefined {
  const earnings = dueEarnings(user, now).map(
    ({ status: _, platformOff: _off, isDue: _due, ...earning }) => earning,
  )
  if (!earnings.length) return
  const amount = totalCommission(earnings)
  const before = settlementsOf(user).filter((one) => isPaidOrPending(one) && monthOf(one.at) === monthOf(now))
  const additionalTax =
    monthlyTax(sum(before.map((one) => one.amount)) + amount) - sum(before.map(({ tax }) => tax))
  const id = ++store.lastId
  const settlement: Settlement = {
    id,
    sn: `JS${timeToDate(now, true, '')}${id}`,
    userId: user.id,
    at: now,
    status: requested,
    changedAt: now,
    earnings,
    amount,
    // When the total of the month reaches 4000 yuan, the additional tax can exceed this amount.
    tax: Math.min(amount, Math.max(0, additionalTax)),
    remarks: { review: '', payment: '' },
  }
  store.settlements.unshift(settlement)
  return settlement
}

/** Saves the decision of the platform: the result of its review, or of the payment. */
export function decideSettlement(settlement: Settlement, status: number, remark: string, now: number) {
  const isReview = status === refused || status === approved
  Object.assign(settlement, { status, changedAt: now })
  settlement.remarks[isReview ? 'review' : 'payment'] = remark
}

export function advanceSettlements(now: number) {
  for (const one of store.settlements) {
    if (one.status === requested && now >= one.at + REVIEW_DELAY)
      decideSettlement(one, approved, '订单核对无误，审核通过。', one.at + REVIEW_DELAY)
    if (one.status === approved && now >= one.changedAt + PAYMENT_DELAY)
      decideSettlement(one, paid, '税后所得已转入您的银行账户。', one.changedAt + PAYMENT_DELAY)
  }
}
