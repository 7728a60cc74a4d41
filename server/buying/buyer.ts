import { sum } from '../../src/domain/money'
import { refuse } from '../call'
import { store, type User } from '../store'
import { heldCouponsOf, isUsable } from './coupons'
import { isCancelledOrRefunded, linesOf } from './orders'
import type { CartLine, HeldCoupon, Order, OrderLine, SupplyUnits } from './records'
import { left } from './supplies'

/**
 * Who buys, and the waiting order that this purchase replaces, if there is one. It lets go of what it holds only when
 * the new one is sure to take its place, so until then the new one counts with it.
 */
export interface Buyer {
  user: User
  now: number
  replaces?: Order
  /** The SKUs that are bought directly, not out of the cart. */
  directSkus?: number[]
}

export const redPacketOf = ({ user, replaces }: Buyer) => user.redPacket + (replaces?.redPacket ?? 0)

export function couponsOf({ user, now, replaces }: Buyer): HeldCoupon[] {
  const free = (held: HeldCoupon) =>
    replaces && held.orderId === replaces.id ? { ...held, orderId: undefined } : held
  return heldCouponsOf(user.id)
    .map(free)
    .filter((held) => isUsable(held, now))
}

type Taking = Pick<OrderLine, 'name' | 'nums' | 'takes'>

function taken(lines: Taking[], { from, id }: SupplyUnits) {
  const units = ({ nums, takes }: Taking) =>
    takes.map((one) => (one.from === from && one.id === id ? one.units * nums : 0))
  return sum(lines.flatMap(units))
}

/** What this buyer can have of a supply. */
export const unitsLeftFor = (take: SupplyUnits, { replaces }: Pick<Buyer, 'replaces'>) =>
  left(take) + taken(replaces ? linesOf(replaces) : [], take)

/** Refuses more than there is. */
export function checkSupplies(lines: Taking[], buyer: Buyer) {
  for (const { name, takes } of lines)
    for (const take of takes) if (taken(lines, take) > unitsLeftFor(take, buyer)) refuse(`“${name}”库存不足`)
}

/**
 * How many of these pieces the buyer has from orders of this type, placed since a certain time. What came in exchange
 * was bought before.
 */
export function boughtBefore(
  { user, replaces }: Buyer,
  type: number,
  isMeant: (line: OrderLine) => boolean,
  since = 0,
) {
  const orders = store.orders.filter(
    (order) =>
      order.userId === user.id &&
      order.type === type &&
      order.at >= since &&
      order !== replaces &&
      !order.exchangedFrom,
  )
  const parts = orders.flatMap((order) => order.parts).filter((part) => !isCancelledOrRefunded(part))
  return sum(parts.flatMap(({ lines }) => lines.filter(isMeant).map(({ nums }) => nums)))
}

/** The buyer's cart line of this id. Who has ordered it already is told by which order. */
export function cartLineOf({ user, replaces }: Buyer, id: number, skuId: number, nums: number): CartLine {
  const ordered = (order: Order) => linesOf(order).flatMap(({ cartLine }) => cartLine ?? [])
  const own = store.cartLines.filter((line) => line.userId === user.id)
  const line = [...own, ...(replaces ? ordered(replaces) : [])].find((one) => one.id === id)
  const placed = store.orders.find(
    (order) =>
      order.userId === user.id &&
      order !== replaces &&
      !order.parts.every(isCancelledOrRefunded) &&
      ordered(order).some((one) => one.id === id),
  )
  // Another phone may have ordered some pieces of the line: then no more can be ordered than are left in it.
  if (line?.skuId === skuId && !(placed && nums > line.nums)) return line
  return placed
    ? refuse('这些商品已经下单，请在我的订单中查看', null, { placed_order_id: placed.id })
    : refuse('商品已不在购物车中，请返回购物车重新结算')
}

/** Whoever has paid for nothing yet: some offers want friends who are new to the shop. */
export const isNewcomer = ({ id, isBack }: User) =>
  !isBack && !store.orders.some(({ userId, paidAt }) => userId === id && paidAt > 0)
