import { randomInt } from 'node:crypto'
import { OrderStatus, OrderType } from '../../src/contract/codes'
import { splitAmount, sum } from '../../src/domain/money'
import { ClaimStatus } from '../../src/domain/order/claimStatus'
import { piecesOf } from '../../src/domain/order/pieces'
import { timeToDate } from '../../src/domain/time'
import { refuse } from '../call'
import { isSameChoice } from '../food/records'
import { refundExpiry } from '../expiry'
import { saveBeforeReply } from '../snapshot'
import { findUser, store, type User } from '../store'
import type { Buyer } from './buyer'
import {
  isOpenOrDone,
  isSameLine,
  type CartLine,
  type Claim,
  type Due,
  type HeldCoupon,
  type Order,
  type OrderLine,
  type OrderPart,
  type PaidShare,
} from './records'
import { changeRedPacket, returnRedPacket } from './redPackets'
import { movePoints } from '../points/points'
import { takePieces } from './supplies'

/** Rules for orders of all kinds, from placing to closing them. Each kind adds its own rules in `kinds`. */

const PAYMENT_TIMEOUT = 30 * 60

/** Until when a new order has to be paid. `end`: when its offer ends, if it cannot be paid after that. */
export const paymentDeadline = (now: number, end = Infinity) => Math.min(now + PAYMENT_TIMEOUT, end)

export const linesOf = (order: Pick<Order, 'parts'>) => order.parts.flatMap((part) => part.lines)

type WithoutId<Record> = Omit<Record, 'id'>

export const lineAmount = ({
  price,
  nums,
  packing = 0,
  shopOff,
  platformOff,
  redPacketOff,
}: WithoutId<OrderLine>) => price * nums + packing - shopOff - platformOff - redPacketOff

export const partAmount = ({ lines, freight }: { lines: WithoutId<OrderLine>[]; freight: number }) =>
  freight + sum(lines.map(lineAmount))

/**
 * Amount charged for some pieces of a line. A deposit can take off more than was paid for it: that part of the price is
 * never charged.
 */
export function paidFor(order: Order, line: OrderLine, pieces: number) {
  const lines = linesOf(order)
  const uncharged = sum(order.parts.map(partAmount)) - sum(order.dues.map(({ amount }) => amount))
  const unchargedOfLine = uncharged ? splitAmount(uncharged, lines.map(lineAmount))[lines.indexOf(line)]! : 0
  return Math.round(((lineAmount(line) - unchargedOfLine) * pieces) / line.nums)
}

export const isUnpaid = (order: Order) => order.parts[0]!.status === OrderStatus.unpaid
export const hasPayment = (order: Order) => order.dues.some(({ paidAt }) => paidAt > 0)
export const nextDue = (order: Order): Due | undefined =>
  isUnpaid(order) ? order.dues.find(({ paidAt }) => !paidAt) : undefined

/** Finds a user's order by its own number or by the number of one of its parts. */
export function findOrder(user: User, number: unknown): Order {
  const id = String(number)
  const own = store.orders.filter((order) => order.userId === user.id)
  return (
    own.find((order) => order.id === id || order.parts.some((part) => part.id === id)) ?? refuse('订单不存在')
  )
}

export interface FoundPart {
  order: Order
  part: OrderPart
}

export function findPart(user: User, number: unknown, merchantId?: unknown): FoundPart {
  const order = findOrder(user, number)
  const part =
    order.parts.find((one) => one.id === String(number)) ??
    order.parts.find((one) => !merchantId || one.merchantId === Number(merchantId))
  return { order, part: part ?? refuse('订单不存在') }
}

interface PlannedPart extends Omit<
  OrderPart,
  'id' | 'status' | 'lines' | 'changedAt' | 'cancelReason' | 'isDeleted'
> {
  lines: WithoutId<OrderLine>[]
}

/** An order that has been checked and priced, but not saved. */
export interface Plan extends Omit<
  Order,
  'id' | 'userId' | 'at' | 'purchase' | 'parts' | 'paidAt' | 'paymentCode'
> {
  parts: PlannedPart[]
}

const RANDOM_DIGITS = 6
/** Anybody who knows the number of a gift can receive it, so the number must be hard to guess. */
const GIFT_RANDOM_DIGITS = 14

function createOrderNumber(type: number, now: number): string {
  const digits = type === OrderType.gift ? GIFT_RANDOM_DIGITS : RANDOM_DIGITS
  const number = timeToDate(now).replace(/\D/g, '') + String(randomInt(10 ** digits)).padStart(digits, '0')
  return store.orders.some(({ id }) => id === number) ? createOrderNumber(type, now) : number
}

/** Removes the ordered pieces from their line of the cart. Pieces that another phone has added meanwhile stay. */
function removeFromCart({ cartLine, nums }: Pick<OrderLine, 'cartLine' | 'nums'>) {
  const line = store.cartLines.find(({ id }) => id === cartLine?.id)
  if (!line) return cartLine
  const taken = { ...line, nums: Math.min(nums, line.nums) }
  line.nums -= taken.nums
  if (!line.nums) store.cartLines = store.cartLines.filter((one) => one !== line)
  return taken
}

/** Saves the order and reserves its goods, coupons and red packet, until it is paid or cancelled. */
export function placeOrder(plan: Plan, purchase: Order['purchase'], buyer: Buyer): Order {
  replaceOrder(buyer)
  const { user, now } = buyer
  const id = createOrderNumber(plan.type, now)
  const order: Order = {
    ...plan,
    id,
    userId: user.id,
    at: now,
    purchase,
    paidAt: 0,
    paymentCode: '',
    parts: plan.parts.map((part, index) => ({
      ...part,
      id: plan.parts.length > 1 ? id + (index + 1) : id,
      status: OrderStatus.unpaid,
      lines: part.lines.map((line) => ({ ...line, id: ++store.lastId, cartLine: removeFromCart(line) })),
      changedAt: now,
      cancelReason: '',
      isDeleted: false,
    })),
  }
  const lines = linesOf(order)
  for (const line of lines) takePieces(line, line.nums)
  for (const held of store.heldCoupons) if (order.couponIds.includes(held.id)) held.orderId = id
  order.redPacketFrom = changeRedPacket(user, -order.redPacket, '购物抵扣', now)
  if (order.points)
    order.pointsFrom = movePoints(user, -order.points, 'exchange', `兑换“${lines[0]!.name}”`, now)
  store.orders.push(order)
  return order
}

export function unclaimedShare(order: Order, line: OrderLine): PaidShare & { pieces: number } {
  const claimed = store.claims.filter(isOpenOrDone).flatMap(({ shares }) => shares[line.id] ?? [])
  return {
    pieces: line.nums - line.claimed,
    paid: paidFor(order, line, line.nums) - sum(claimed.map(({ paid }) => paid)),
    redPacket: line.redPacketOff - sum(claimed.map(({ redPacket }) => redPacket)),
  }
}

/** The order that was paid, for one that replaces exchanged goods; otherwise the order itself. */
export const originalOrderOf = (order: Order) =>
  (order.exchangedFrom &&
    store.orders.find(({ parts }) => parts.some(({ id }) => id === order.exchangedFrom))) ||
  order

export const isCancelledOrRefunded = ({ status, lines }: OrderPart) =>
  status === OrderStatus.cancelled ||
  status === OrderStatus.closed ||
  (status === OrderStatus.refundedLate && lines.every(({ nums, claimed }) => claimed === nums))

/** Whether all parts of a paid order were closed before anything was shipped. */
export const isCancelledBeforeShipping = ({ parts }: Order) =>
  parts.every(({ status, goods }) => status === OrderStatus.closed && !goods?.parcel)

/** Whether all parts that the coupon may have made cheaper were cancelled or refunded. */
function canReturnCoupon({ couponId }: HeldCoupon, { parts }: Order) {
  const shop = store.coupons.get(couponId)!.merchant_id
  const isCheaper = ({ merchantId, lines }: OrderPart) =>
    lines.some(({ shopOff, platformOff }) => (shop ? merchantId === shop && shopOff : platformOff))
  return parts.filter(isCheaper).every(isCancelledOrRefunded)
}

/**
 * Returns the stock and red packet of all pieces that were not refunded before, and the points that were spent. Returns
 * coupons only when no part needs them any more.
 */
function releaseResources(order: Order, parts: OrderPart[], now: number) {
  const lines = parts.flatMap((part) => part.lines)
  for (const line of lines) takePieces(line, line.claimed - line.nums)
  const redPacket = lines.map((line) => unclaimedShare(order, line).redPacket)
  const user = findUser(order.userId)
  returnRedPacket(originalOrderOf(order), sum(redPacket), '订单取消退回', now)
  // An order for points has a single piece, so all its points are returned together.
  const latestEntry = order.pointsFrom?.at(-1)
  if (user && order.points && !order.exchangedFrom)
    movePoints(
      user,
      order.points,
      'refund',
      `订单退回“${lines[0]!.name}”`,
      now,
      latestEntry && refundExpiry(latestEntry, now),
    )
  for (const held of store.heldCoupons)
    if (held.orderId === order.id && canReturnCoupon(held, order)) delete held.orderId
}

export function changeStatus(part: OrderPart, status: number, now: number) {
  part.status = status
  part.changedAt = now
}

/**
 * Cancels an unpaid order and returns its goods, but no dishes, to the cart that they came from. Lines that had left the
 * cart are only selected if `isSelected` returns true: the next checkout would include them.
 */
export function cancelOrder(
  order: Order,
  reason: string,
  now: number,
  isSelected: (line: CartLine) => boolean = () => false,
) {
  if (!isUnpaid(order)) return
  for (const part of order.parts) {
    changeStatus(part, OrderStatus.cancelled, now)
    part.cancelReason = reason
  }
  releaseResources(order, order.parts, now)
  for (const line of linesOf(order).flatMap(({ cartLine }) => cartLine ?? [])) {
    const existingLine = store.cartLines.find(({ id }) => id === line.id)
    if (existingLine) existingLine.nums += line.nums
    // Skipped if the user has added the same goods to the cart again.
    else if (!store.cartLines.some((one) => isSameLine(one, line)))
      store.cartLines.push({ ...line, isSelected: isSelected(line) })
  }
}

/**
 * Cancels the unpaid order that this purchase replaces, if there is one. The new order can take the same goods and
 * dishes from the carts.
 */
export function replaceOrder({ replaces, now, directSkus = [] }: Buyer) {
  if (!replaces) return
  const isStillSelected = ({ isSelected, skuId }: CartLine) => isSelected && !directSkus.includes(skuId)
  cancelOrder(replaces, '已重新提交订单', now, isStillSelected)
  const dishes = linesOf(replaces).flatMap(({ dish }) => dish?.cartLine ?? [])
  store.foodLines.push(...dishes.filter((line) => !store.foodLines.some((one) => isSameChoice(one, line))))
}

/** Closes a part that was paid and is completely refunded. */
export function closePart(order: Order, part: OrderPart, now: number) {
  changeStatus(part, OrderStatus.closed, now)
  releaseResources(order, [part], now)
  saveBeforeReply()
}

export const claimsOf = ({ id }: OrderPart) => store.claims.filter(({ partId }) => partId === id)

export const findOpenClaim = (part: OrderPart) =>
  store.claims.find((claim) => claim.partId === part.id && claim.status === ClaimStatus.open)

/** Number of pieces of a line that were refunded, directly or after an exchange. */
export function refundedPieces({ id: partId }: OrderPart, line: OrderLine) {
  const isReplacementKept = ({ replacement }: Claim) =>
    store.orders.some(({ parts }) =>
      parts.some((part) => part.id === replacement && part.status !== OrderStatus.closed),
    )
  const refunded = store.claims.filter(
    (claim) => claim.partId === partId && claim.status === ClaimStatus.done && !isReplacementKept(claim),
  )
  return piecesOf(refunded.flatMap(({ items }) => items.filter(({ lineId }) => lineId === line.id)))
}
