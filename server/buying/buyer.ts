import { sum } from '../../src/domain/money'
import { refuse } from '../call'
import { store, type User } from '../store'
import { heldCouponsOf, isUsable } from './coupons'
import { isCancelledOrRefunded, linesOf } from './orders'
import type { CartLine, HeldCoupon, Order, OrderLine, SupplyUnits } from './records'
import { left } from './supplies'

/**
 * The user who buys, and the unpaid order that the new one replaces, if any. The old order is cancelled only when the
 * new one is certain to be placed, so until then its goods, coupons and red packet count as available.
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

export const unitsLeftFor = (take: SupplyUnits, { replaces }: Pick<Buyer, 'replaces'>) =>
  left(take) + taken(replaces ? linesOf(replaces) : [], take)

export function checkSupplies(lines: Taking[], buyer: Buyer) {
  for (const { name, takes } of lines)
    for (const take of takes) if (taken(lines, take) > unitsLeftFor(take, buyer)) refuse(`“${name}”库存不足`)
}

/**
 * Number of pieces that the buyer has ordered since a certain time, in orders of this type. Pieces from an exchange do
 * not count, because they were bought before.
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

/**
 * Finds the buyer's cart line by id. If the line was ordered already, the refusal contains the number of that order.
 */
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
  // Another phone may have ordered some pieces of the line: then only the others can be ordered.
  if (line?.skuId === skuId && !(placed && nums > line.nums)) return line
  return placed
    ? refuse('这些商品已经下单，请在我的订单中查看', null, { placed_order_id: placed.id })
    : refuse('商品已不在购物车中，请返回购物车重新结算')
}

/** Whether the user has never paid for an order. Some offers require friends who are new customers. */
export const isNewcomer = ({ id, isBack }: User) =>
  !isBack && !store.orders.some(({ userId, paidAt }) => userId === id && paidAt > 0)
