import { randomInt } from 'node:crypto'
import type { OrderRequest } from '../../src/contract/v2order'
import { Delivery } from '../../src/contract/delivery'
import { sum } from '../../src/domain/money'
import { OrderStatus, OrderType } from '../../src/contract/codes'
import { timeToDate } from '../../src/domain/time'
import { refuse } from '../call'
import { store, type User } from '../store'
import { couriers } from './logistics'
import type { Draft, DraftLine, DraftShop } from './pricing'
import type { Order, OrderLine, OrderPart, Payment, Way } from './records'
import { take } from './terms'

const MINUTE = 60
const DAY = 86400
const PAY_WITHIN = 30 * MINUTE
const SHIPS_AFTER = 5 * MINUTE
const RECEIVED_AFTER = 10 * DAY
const EXTENSION = 7 * DAY
export const GIFT_WAITS = 3 * DAY
/** Who does not collect his goods with their code until then gets the money back. */
export const CODE_HOLDS = 90 * DAY

export const linesOf = (order: Order) => order.parts.flatMap((part) => part.lines)

export function partAmount({ lines, freight }: OrderPart) {
  return (
    freight +
    sum(lines.map((line) => line.price * line.nums - line.shopOff - line.platformOff - line.redPacketOff))
  )
}

export const isUnpaid = (order: Order) => order.parts[0]!.status === OrderStatus.unpaid

/** The user's order with this number, or the one that a part with this number belongs to. */
export function findOrder(user: User, number: unknown): Order {
  const id = String(number)
  const own = store.orders.filter((order) => order.userId === user.id)
  return (
    own.find((order) => order.id === id || order.parts.some((part) => part.id === id)) ?? refuse('订单不存在')
  )
}

export function findPart(
  user: User,
  number: unknown,
  merchantId?: unknown,
): { order: Order; part: OrderPart } {
  const order = findOrder(user, number)
  const part =
    order.parts.find((one) => one.id === String(number)) ??
    order.parts.find((one) => !merchantId || one.merchantId === Number(merchantId))
  return { order, part: part ?? refuse('订单不存在') }
}

/** What makes two requests the same order: everything but who sent them and when. */
export function contentOf(request: OrderRequest) {
  const { goodsinfo, uship_id, order_type, platform_coupon_ids, is_use_red_pck, store_id, verify_mobile } =
    request
  return JSON.stringify([
    goodsinfo,
    uship_id,
    order_type,
    platform_coupon_ids,
    is_use_red_pck,
    store_id,
    verify_mobile,
  ])
}

/** The order that this purchase has led to, unless it fell through. A request that names no purchase has none. */
export function orderOfPurchase(user: User, startedAt: number): Order | undefined {
  if (!startedAt) return undefined
  return store.orders.find(
    (order) =>
      order.userId === user.id &&
      order.purchase.startedAt === startedAt &&
      order.parts[0]!.status !== OrderStatus.cancelled,
  )
}

function orderNumber(now: number) {
  return timeToDate(now).replace(/\D/g, '') + String(++store.lastId).padStart(6, '0').slice(-6)
}

/** Keeps the order. From now on its goods, coupons and red packet are its own until it is paid or falls through. */
export function placeOrder(
  draft: Draft,
  { purchase, source }: Pick<Order, 'purchase' | 'source'>,
  user: User,
  now: number,
): Order {
  const id = orderNumber(now)
  const parts = draft.shops.flatMap(partsOf)
  const presale = draft.shops[0]!.lines[0]!.goods.presale
  const pieces = draft.shops[0]!.lines[0]!.nums
  const order: Order = {
    id,
    userId: user.id,
    type: draft.type,
    at: now,
    purchase,
    source,
    parts: parts.map((part, at) => ({ ...part, id: parts.length > 1 ? id + (at + 1) : id, changedAt: now })),
    address: draft.address,
    couponIds: draft.couponIds,
    redPacket: draft.redPacket,
    payUntil: now + PAY_WITHIN,
    paidAt: 0,
    paymentCode: '',
    ...(presale?.deposit && {
      deposit: {
        amount: presale.deposit * pieces,
        counts: (presale.depositCounts || presale.deposit) * pieces,
        paidAt: 0,
      },
    }),
  }
  for (const line of linesOf(order)) take(line.skuId, line.supply, line.nums)
  for (const held of store.heldCoupons) if (order.couponIds.includes(held.id)) held.orderId = id
  moveRedPacket(user, -order.redPacket, '购物抵扣', now)
  const cartIds = draft.shops.flatMap((shop) => shop.lines.map((line) => line.cartId))
  store.cartLines = store.cartLines.filter((line) => line.userId !== user.id || !cartIds.includes(line.id))
  store.orders.push(order)
  return order
}

/** What a shop sends by parcel, what it sends as a card and what is collected there go separate ways. */
function partsOf({ merchantId, lines, freight, memo, invoice }: DraftShop): OrderPart[] {
  const ways = [...new Set(lines.map((line) => line.way))].sort()
  return ways.map((way) => {
    const own = lines.filter((line) => line.way === way)
    const collected = own[0]!.store
    return {
      id: '',
      merchantId,
      status: OrderStatus.unpaid,
      way,
      lines: own.map(orderLine),
      freight: way === Delivery.parcel ? freight : 0,
      memo,
      invoice,
      ...(collected && { store: { ...collected, code: '', collected: 0 } }),
      cards: [],
      receiveUntil: 0,
      isExtended: false,
      changedAt: 0,
      cancelReason: '',
      isDeleted: false,
    }
  })
}

function orderLine({ sku, price, nums, supply, isAddOn, shopOff, platformOff, redPacketOff }: DraftLine) {
  const id = ++store.lastId
  return { id, skuId: sku.id, price, nums, supply, isAddOn, shopOff, platformOff, redPacketOff, claimed: 0 }
}

export function moveRedPacket(user: User, amount: number, remark: string, now: number) {
  if (!amount) return
  user.redPacket += amount
  store.redPacketEntries.push({ userId: user.id, at: now, amount, remark })
}

/** What the red packet paid of so many pieces. */
export const redPacketOf = ({ redPacketOff, nums }: OrderLine, pieces: number) =>
  Math.floor((redPacketOff * pieces) / nums)

const ownerOf = (order: Order) => store.users.find((user) => user.id === order.userId)

/** Gives back what the parts hold, but for pieces refunded before. The coupons return when nothing is left of the order. */
function giveBack(order: Order, parts: OrderPart[], now: number) {
  const lines = parts.flatMap((part) => part.lines)
  for (const line of lines) take(line.skuId, line.supply, line.claimed - line.nums)
  const redPacket = lines.map((line) => line.redPacketOff - redPacketOf(line, line.claimed))
  const user = ownerOf(order)
  if (user) moveRedPacket(user, sum(redPacket), '订单取消退回', now)
  const isOver = order.parts.every(
    (part) => part.status === OrderStatus.cancelled || part.status === OrderStatus.closed,
  )
  for (const held of store.heldCoupons) if (isOver && held.orderId === order.id) delete held.orderId
}

export function move(part: OrderPart, status: number, now: number) {
  part.status = status
  part.changedAt = now
}

/** Ends an order that is not paid. */
export function cancelOrder(order: Order, reason: string, now: number) {
  if (!isUnpaid(order)) return
  for (const part of order.parts) {
    move(part, OrderStatus.cancelled, now)
    part.cancelReason = reason
  }
  giveBack(order, order.parts, now)
}

/** Ends a paid part before it was shipped; its money goes back. */
export function closePart(order: Order, part: OrderPart, now: number) {
  move(part, OrderStatus.closed, now)
  giveBack(order, [part], now)
}

/** What has to be paid now; 0 for nothing. */
export function amountDue(order: Order): number {
  if (!isUnpaid(order)) return 0
  const total = Math.max(sum(order.parts.map(partAmount)), 1)
  if (!order.deposit) return total
  return order.deposit.paidAt ? total - order.deposit.counts : order.deposit.amount
}

function presaleOf(order: Order) {
  return store.goods.get(store.skus.get(linesOf(order)[0]!.skuId)!.goodsId)!.presale
}

/** A payment for what is due. Asked for again, it is the same one: an order is never paid twice. */
export function startPayment(order: Order, code: string, now: number): Payment {
  const amount = amountDue(order)
  if (!amount) refuse(order.paidAt ? '订单已支付' : '订单已关闭，请重新下单')
  if (order.deposit?.paidAt && now < presaleOf(order)!.balanceFrom) refuse('未到尾款支付时间')
  const known = [...store.payments.values()].find(
    (one) => one.orderId === order.id && one.code === code && one.amount === amount && !one.isPaid,
  )
  if (known) return known
  const id = `P${order.id}${randomInt(1e9, 1e10)}`
  const payment = { id, orderId: order.id, code, amount, isPaid: false }
  store.payments.set(id, payment)
  return payment
}

/** The payment service reports that the money has come. False: the order has no use for it any more. */
export function completePayment(id: string, now: number): boolean {
  const payment = store.payments.get(id)
  const order = store.orders.find((one) => one.id === payment?.orderId)
  if (!payment || !order) return false
  if (payment.isPaid) return true
  if (amountDue(order) !== payment.amount) return false
  payment.isPaid = true
  order.paymentCode = payment.code
  if (order.deposit && !order.deposit.paidAt) {
    order.deposit.paidAt = now
    order.payUntil = presaleOf(order)!.balanceUntil
  } else markPaid(order, now)
  return true
}

export function markPaid(order: Order, now: number) {
  order.paidAt = now
  order.paymentCode ||= 'wechatpay'
  for (const line of linesOf(order)) store.goods.get(store.skus.get(line.skuId)!.goodsId)!.sold += line.nums
  const next: Record<Way, number> = {
    [Delivery.parcel]: OrderStatus.toShip,
    [Delivery.card]: OrderStatus.received,
    [Delivery.store]: OrderStatus.toCollect,
  }
  for (const part of order.parts) {
    move(part, next[part.way], now)
    const pieces = sum(part.lines.map((line) => line.nums))
    if (part.way === Delivery.card) part.cards = Array.from({ length: pieces }, newCard)
    if (part.store) part.store.code = digits(12)
  }
}

const digits = (length: number) => Array.from({ length }, () => randomInt(10)).join('')
const newCard = () => ({ code: `LH${digits(14)}`, pwd: digits(8) })

export function ship(part: OrderPart, now: number) {
  const { logi_code: company } = couriers[Number(part.id.slice(-2)) % couriers.length]!
  part.parcel = { company, number: `${company.slice(0, 2).toUpperCase()}${part.id.slice(-12)}`, at: now }
  part.receiveUntil = now + RECEIVED_AFTER
  move(part, OrderStatus.shipped, now)
}

export function receive(part: OrderPart, now: number) {
  if (part.status !== OrderStatus.shipped) refuse('订单状态已变化，请刷新后再试')
  move(part, OrderStatus.received, now)
}

export function extendReceipt(part: OrderPart) {
  if (part.status !== OrderStatus.shipped || part.isExtended) refuse('每笔订单只可延长一次')
  part.isExtended = true
  part.receiveUntil += EXTENSION
}

export const openCase = (part: OrderPart) =>
  store.cases.find((one) => one.partId === part.id && one.status === 1)

/** What happens to orders by themselves: they run out of time, are shipped, count as received. */
export function advanceOrders(now: number) {
  for (const order of store.orders) {
    if (isUnpaid(order) && now >= order.payUntil) cancelOrder(order, '超时未支付，订单已自动关闭', now)
    for (const part of order.parts) {
      const isWaitingGift = order.type === OrderType.gift && !order.address
      if (part.status === OrderStatus.toShip && isWaitingGift && now >= order.paidAt + GIFT_WAITS)
        closePart(order, part, now)
      if (part.status === OrderStatus.toShip && !isWaitingGift && !openCase(part)) {
        const shipsAt = Math.max(order.paidAt + SHIPS_AFTER, presaleOf(order)?.shipsBy ?? 0)
        if (now >= shipsAt) ship(part, shipsAt)
      }
      if (part.status === OrderStatus.toCollect && now >= order.paidAt + CODE_HOLDS)
        closePart(order, part, now)
      if (part.status === OrderStatus.shipped && now >= part.receiveUntil) receive(part, part.receiveUntil)
    }
  }
}

/** Brings an order to a state as if what leads there had happened. For trying things out. */
export function setStatus(number: string, status: number, now: number): boolean {
  const order = store.orders.find(
    ({ id, parts }) => id === number || parts.some((part) => part.id === number),
  )
  if (!order) return false
  if (status === OrderStatus.cancelled) cancelOrder(order, '系统取消', now)
  else if (isUnpaid(order)) markPaid(order, now)
  for (const part of order.parts.filter(({ id }) => order.id === number || id === number)) {
    if (status === OrderStatus.closed) closePart(order, part, now)
    else if (status === OrderStatus.shipped) ship(part, now)
    else if (status !== OrderStatus.cancelled) move(part, status, now)
  }
  return true
}
