import { OrderType } from '../../src/contract/codes'
import { sum } from '../../src/domain/money'
import { piecesOf } from '../../src/domain/order/pieces'
import { refuse } from '../call'
import { store, type User } from '../store'
import { heldCouponsOf, isUsable } from './coupons'
import { isCancelledBeforeShipping, isCancelledOrRefunded, linesOf, refundedPieces } from './orders'
import type { CartLine, HeldCoupon, Order, OrderLine, SupplyUnits } from './records'
import { unitsLeft } from './supplies'

/**
 * The user who buys, and the unpaid order that the request replaces, if any. The old order is cancelled only after the
 * request has been checked, so until then its goods, coupons and red packet count as available.
 */
export interface Buyer {
  user: User
  now: number
  replaces?: Order
  /** The SKUs that are bought directly, not out of the cart. */
  directSkus?: number[]
}

/** Maximum number of pieces in the unpaid orders of one user: other users cannot buy these pieces. */
export const MAX_UNPAID_PIECES = 200

export const availableRedPacket = ({ user, replaces }: Buyer) => user.redPacket + (replaces?.redPacket ?? 0)

export function usableCouponsOf({ user, now, replaces }: Buyer): HeldCoupon[] {
  const withoutReplacedOrder = (held: HeldCoupon) =>
    replaces && held.orderId === replaces.id ? { ...held, orderId: undefined } : held
  return heldCouponsOf(user.id)
    .map(withoutReplacedOrder)
    .filter((held) => isUsable(held, now))
}

type OrderedSupplies = Pick<OrderLine, 'name' | 'nums' | 'takes'>

function countUnits(lines: OrderedSupplies[], { from, id }: SupplyUnits) {
  const units = ({ nums, takes }: OrderedSupplies) =>
    takes.map((one) => (one.from === from && one.id === id ? one.units * nums : 0))
  return sum(lines.flatMap(units))
}

export const unitsLeftFor = (take: SupplyUnits, { replaces }: Pick<Buyer, 'replaces'>) =>
  unitsLeft(take) + countUnits(replaces ? linesOf(replaces) : [], take)

export function checkSupplies(lines: OrderedSupplies[], buyer: Buyer) {
  for (const { name, takes } of lines)
    for (const take of takes)
      if (countUnits(lines, take) > unitsLeftFor(take, buyer)) refuse(`“${name}”库存不足`)
}

/**
 * Pieces that the user has ordered, without refunded ones. Those from an exchange do not count, because they were
 * bought before.
 */
export function boughtPieces(
  { user, replaces }: Buyer,
  type: number,
  isCounted: (line: OrderLine) => boolean,
  since = 0,
) {
  return store.orders
    .filter(
      (order) =>
        order.userId === user.id &&
        order.type === type &&
        order.at >= since &&
        order !== replaces &&
        !order.exchangedFrom,
    )
    .flatMap((order) =>
      order.parts
        .filter((part) => !isCancelledOrRefunded(part))
        .flatMap((part) =>
          part.lines
            .filter(isCounted)
            .map((line) => ({ order, nums: line.nums - refundedPieces(part, line) })),
        ),
    )
    .filter(({ nums }) => nums > 0)
}

/**
 * Refuses more pieces than one user may buy. If none is left, the refusal contains the number of the last order with
 * such pieces, which may still be unpaid.
 */
export function checkUserLimit(
  pieces: number,
  limit: number,
  problem: string,
  bought: ReturnType<typeof boughtPieces>,
) {
  const count = piecesOf(bought)
  if (pieces + count <= limit) return
  refuse(problem, null, count >= limit ? { placed_order_id: bought.at(-1)!.order.id } : {})
}

/** The refusal contains the number of the line's order, unless that was cancelled or refunded. */
export function findCartLine({ user, replaces }: Buyer, id: number, skuId: number, nums: number): CartLine {
  const orderedCartLines = (order: Order) => linesOf(order).flatMap(({ cartLine }) => cartLine ?? [])
  const own = store.cartLines.filter((line) => line.userId === user.id)
  const line = [...own, ...(replaces ? orderedCartLines(replaces) : [])].find((one) => one.id === id)
  const existingOrder = store.orders.find(
    (order) =>
      order.userId === user.id &&
      order !== replaces &&
      !order.parts.every(isCancelledOrRefunded) &&
      orderedCartLines(order).some((one) => one.id === id),
  )
  // Another phone may have ordered some pieces of the line: then only the others can be ordered.
  if (line?.skuId === skuId && !(existingOrder && nums > line.nums)) return line
  return existingOrder
    ? refuse('这些商品已经下单，请在我的订单中查看', null, { placed_order_id: existingOrder.id })
    : refuse('商品已不在购物车中，请返回购物车重新结算')
}

/**
 * Whether the user has no paid order, and the mobile number had no earlier account. Some offers require friends who are
 * new customers. The deliveries of a subscription card do not count: the card may have been a gift.
 */
export const isNewcomer = ({ id, isBack }: User) =>
  !isBack &&
  !store.orders.some(
    (order) =>
      order.userId === id &&
      order.paidAt > 0 &&
      order.type !== OrderType.bound &&
      !isCancelledBeforeShipping(order),
  )
