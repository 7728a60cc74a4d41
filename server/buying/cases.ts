import { isDeepStrictEqual } from 'node:util'
import { ClaimType, OrderStatus, OrderType } from '../../src/contract/codes'
import { Delivery } from '../../src/contract/delivery'
import { sum, toYuan } from '../../src/domain/money'
import { piecesOf, pricePerPiece, priceOfPieces } from '../../src/domain/order/pieces'
import { timeToDate } from '../../src/domain/time'
import { refuse } from '../call'
import { saveBeforeReply } from '../snapshot'
import { store, type User } from '../store'
import { unclaimedOfUse, unclaimedPieces, piecesToCollect } from './codes'
import { kindOf } from './kinds'
import { giftExpiry, canReceiveGift } from './kinds/gift'
import { canBeReturned, codeExpiry, isOfGoods, ship } from './kinds/goodsPart'
import {
  closePart,
  lineAmount,
  changeStatus,
  findOpenCase,
  originalOrderOf,
  placeOrder,
  unclaimedShare,
} from './orders'
import type { Case, CaseStep, Order, OrderLine, OrderPart, PaidShare } from './records'
import { returnRedPacket } from './redPackets'
import { unitsLeft, takePieces } from './supplies'

/** After-sales claims. The shops' side is simulated: a shop replies after `shopAnswersIn` seconds, see the settings. */

const RETURN_TIMEOUT = 7 * 86400

/** Next step of an open claim. With 2 and 3, pages warn that it closes unless the user returns the goods. */
export const Process = { merchant: 1, user: 2, returning: 4 } as const
export const Outcome = { open: 1, done: 2, refused: 3, over: 4 } as const
export const Role = { user: 0, merchant: 1, platform: 2 } as const

/** Type of a step in the history. The app chooses the text of some details by it. */
const Step = { asked: 1, sentBack: 2, inspected: 4, ended: 5, answered: 51 } as const
const AGREED = { status: 2 }
const REFUSED = { status: 3 }

const needsReturn = (type: number) => type === ClaimType.returnGoods || type === ClaimType.exchange
/** Statuses in which no rider or courier has the order yet. */
const NOT_SENT: number[] = [OrderStatus.toShip, OrderStatus.preparing, OrderStatus.awaitingRider]
const NOT_HANDED_OVER: number[] = [...NOT_SENT, OrderStatus.toCollect, OrderStatus.partlyCollected]
const ARRIVED: number[] = [OrderStatus.received, OrderStatus.evaluated, OrderStatus.done]

export function partOf({ partId }: Case) {
  const order = store.orders.find(({ parts }) => parts.some(({ id }) => id === partId))!
  return { order, part: order.parts.find(({ id }) => id === partId)! }
}

const nextReplyTime = (now: number) => now + store.settings.shopAnswersIn

function addStep(
  one: Case,
  process: number,
  role: CaseStep['role'],
  name: string,
  at: number,
  content: CaseStep['content'] = {},
) {
  one.steps.unshift({ process, role, name, at, content })
}

const countClaimedPieces = (items: Case['items'], line: OrderLine) =>
  sum(items.map(({ lineId, nums }) => (lineId === line.id ? nums : 0)))

export function submitClaim(
  { order, part }: { order: Order; part: OrderPart },
  { type, reason, items }: Pick<Case, 'type' | 'reason' | 'items'>,
  now: number,
): Case {
  // An equal claim is taken for a repeated request, whose first reply was lost. If it is already done, this requires
  // pictures, since two claims without any can be equal.
  const canBeSameClaim = ({ status }: Case) =>
    status === Outcome.open || (status === Outcome.done && items.some(({ images }) => images.length))
  const existing = store.cases.find(
    (one) =>
      one.partId === part.id &&
      one.type === type &&
      canBeSameClaim(one) &&
      isDeepStrictEqual(one.items, items),
  )
  if (existing) return existing
  // A part cannot be cancelled while it has an open claim, nor get a claim while it is being cancelled.
  const other = findOpenCase(part)
  if (other && [type, other.type].includes(ClaimType.cancel)) refuse('已有售后申请正在处理')
  if (needsReturn(type) && !canBeReturned(part)) refuse('该商品无法寄回，请选择仅退款')
  const isHandedOver = !NOT_HANDED_OVER.includes(part.status) || items.every(({ useId }) => useId)
  if (needsReturn(type) && !isHandedOver) refuse('商品还未到您手中，请选择仅退款')
  if (type === ClaimType.exchange && part.goods?.store) refuse('到店商品不支持换货，请选择退货退款')
  if (type === ClaimType.exchange && order.exchangedFrom) refuse('换货商品不支持再次换货，请选择退货退款')
  const kind = kindOf(order)
  const isOpen = type === ClaimType.cancel ? kind.isCancellable?.(order, part, now) : items.length
  if (type === ClaimType.cancel && part.status === OrderStatus.shipped) refuse('商品已寄出，无法取消')
  if (!isOpen) refuse('该订单暂不可申请售后')
  if (items.some((item) => !part.lines.some(({ id }) => id === item.lineId)))
    refuse('商品信息有变化，请返回后再试')
  const exceedsClaimable = (line: OrderLine) =>
    countClaimedPieces(items, line) > (kind.claimablePieces?.(part, line, order) ?? 0) ||
    exceedsCollections(part, line, items)
  if (part.lines.some(exceedsClaimable)) refuse('申请数量超过可售后数量')

  return createCase({ order, part }, { type, reason, items }, now)
}

function createCase(
  { order, part }: { order: Order; part: OrderPart },
  { type, reason, items }: Pick<Case, 'type' | 'reason' | 'items'>,
  now: number,
): Case {
  const shares = Object.fromEntries(part.lines.map((line) => [line.id, claimedShare(order, line, items)]))
  for (const line of part.lines) line.claimed += countClaimedPieces(items, line)
  const one: Case = {
    id: `SH${timeToDate(now).slice(2, 10).replaceAll('-', '')}${++store.lastId}`,
    userId: order.userId,
    partId: part.id,
    type,
    reason,
    items,
    shares,
    status: Outcome.open,
    process: Process.merchant,
    at: now,
    stepUntil: nextReplyTime(now),
    steps: [],
  }
  addStep(one, Step.asked, Role.user, '提交申请', now, { reason, remark: items[0]?.remark ?? '' })
  store.cases.push(one)
  return one
}

/**
 * Whether more pieces are claimed than are left. Uncollected pieces and those of each collection are counted
 * separately.
 */
function exceedsCollections(part: OrderPart, line: OrderLine, items: Case['items']) {
  return items.some(({ useId }) => {
    const same = items.filter((item) => item.useId === useId)
    return (
      countClaimedPieces(same, line) >
      (useId ? unclaimedOfUse(part, line, useId) : unclaimedPieces(part, line).unused)
    )
  })
}

export function findCase(user: User, id: unknown): Case {
  return store.cases.find((one) => one.userId === user.id && one.id === String(id)) ?? refuse('售后单不存在')
}

/** The pieces of the claim no longer count as claimed. */
function closeWithoutResult(one: Case, status: number) {
  one.status = status
  const { part } = partOf(one)
  for (const line of part.lines) line.claimed -= countClaimedPieces(one.items, line)
}

export function withdrawClaim(one: Case, now: number) {
  // Closed already, for example by a request whose reply was lost.
  if (one.status === Outcome.over) return
  if (one.status !== Outcome.open) refuse('售后单状态已变化，请刷新后再试')
  if (one.process === Process.returning) refuse('商品已寄回，请等待商家处理')
  closeWithoutResult(one, Outcome.over)
  addStep(one, Step.ended, Role.user, '撤销申请', now)
}

export function returnGoods(one: Case, company: string, number: string, now: number) {
  // Entered already, for example by a request whose reply was lost.
  if (one.parcel?.company === company && one.parcel.number === number) return
  if (one.status !== Outcome.open || one.process !== Process.user) refuse('售后单状态已变化，请刷新后再试')
  one.process = Process.returning
  one.parcel = { company, number, at: now }
  one.stepUntil = nextReplyTime(now)
  addStep(one, Step.sentBack, Role.user, '寄回商品', now, {
    nums: piecesOf(one.items),
    logi_code: company,
    logi_no: number,
  })
}

const countSettledPieces = (line: OrderLine, cases: Case[]) =>
  sum(
    cases.filter(({ status }) => status === Outcome.done).map(({ items }) => countClaimedPieces(items, line)),
  )

/** Amounts for the claimed pieces, rounded as on the page. A claim for the last pieces gets everything that is left. */
function claimedShare(order: Order, line: OrderLine, items: Case['items']): PaidShare {
  const { pieces, paid, redPacket } = unclaimedShare(order, line)
  const part = (cents: number) => priceOfPieces(pricePerPiece(cents, pieces), countClaimedPieces(items, line))
  return { paid: part(paid), redPacket: part(redPacket) }
}

/**
 * Whether a whole line was refunded by claims for its pieces, directly or after an exchange. Counts `one` as done,
 * although it is still open.
 */
export function isLineRefunded({ id }: OrderPart, line: OrderLine, one?: Case) {
  const isReplacementKept = ({ replacement }: Case) =>
    store.orders.some(({ parts }) =>
      parts.some((part) => part.id === replacement && part.status !== OrderStatus.closed),
    )
  const returned = store.cases.filter((other) => other.partId === id && !isReplacementKept(other))
  return countSettledPieces(line, returned) + (one ? countClaimedPieces(one.items, line) : 0) === line.nums
}

const isCompletelyRefunded = (part: OrderPart, one?: Case) =>
  part.lines.every((line) => isLineRefunded(part, line, one))

/** Closes a part. If its goods replaced others, also closes the original part when nothing else of that is left. */
function closeWithOriginal(order: Order, part: OrderPart, now: number) {
  closePart(order, part, now)
  const originalOrder = originalOrderOf(order)
  const exchanged = originalOrder.parts.find(({ id }) => id === order.exchangedFrom)
  if (exchanged && isCompletelyRefunded(exchanged)) closePart(originalOrder, exchanged, now)
}

const NOT_RECEIVED = '未收到货'

/** Whether all open or settled claims on a part since it was shipped say that the goods never arrived. */
function hasNeverArrived({ id, goods }: OrderPart) {
  const sentAt = goods?.parcel?.at ?? 0
  return store.cases
    .filter(({ partId, status, at }) => partId === id && status <= Outcome.done && at >= sentAt)
    .every(({ items }) => items.every(({ reason }) => reason === NOT_RECEIVED))
}

function refund(one: Case, now: number) {
  const { order, part } = partOf(one)
  const isCancelled = one.type === ClaimType.cancel
  const isOver = isCancelled || isCompletelyRefunded(part, one)
  const shares = part.lines.map((line) => (isCancelled ? unclaimedShare(order, line) : one.shares[line.id]!))
  // Freight is refunded with the last pieces, if the part was not sent or never arrived.
  const freight = isOver && (NOT_SENT.includes(part.status) || hasNeverArrived(part)) ? part.freight : 0
  one.refund = freight + sum(shares.map(({ paid }) => paid))
  one.status = Outcome.done
  saveBeforeReply()
  addStep(one, Step.ended, Role.platform, '退款完成', now, { s_refund: toYuan(one.refund) })
  returnRedPacket(
    originalOrderOf(order),
    sum(Object.values(one.shares).map(({ redPacket }) => redPacket)),
    '退款退回',
    now,
  )
  // Pieces that have not left the shop return to the stock.
  const unsent = NOT_HANDED_OVER.includes(part.status) ? one.items.filter(({ useId }) => !useId) : []
  for (const line of part.lines) takePieces(line, -countClaimedPieces(unsent, line))
  if (isOver) closeWithOriginal(order, part, now)
}

/** Ships the replacement as a new order. Its price is what was paid for the returned pieces. */
function exchange(one: Case, user: User, now: number) {
  const { order, part } = partOf(one)
  const lines = part.lines
    .filter((line) => countClaimedPieces(one.items, line))
    .map((line) => {
      const nums = countClaimedPieces(one.items, line)
      const { paid, redPacket: redPacketOff } = one.shares[line.id]!
      const shopOff = line.price * nums - paid - redPacketOff
      const taken = { takes: stockOf(line), cartLine: undefined, claimed: 0 }
      return { ...line, ...taken, nums, shopOff, platformOff: 0, redPacketOff }
    })
  const { merchantId, way } = part
  const goods = { cards: [], receiveUntil: 0, isExtended: false }
  const plan = {
    // The replacement for a gift is a gift, too, so that the giver does not see the receiver's address.
    type: order.gift ? order.type : OrderType.normal,
    ...(order.gift && { gift: order.gift }),
    parts: [{ merchantId, way, lines, freight: 0, memo: '', goods }],
    address: order.address,
    couponIds: [],
    redPacket: 0,
    dues: [{ amount: sum(lines.map(lineAmount)), from: 0, until: 0, paidAt: now }],
    exchangedFrom: part.id,
    source: order.source,
  }
  const placed = placeOrder(plan, { startedAt: 0, content: one.id }, { user, now })
  const [sent] = placed.parts
  Object.assign(placed, { paidAt: now, paymentCode: order.paymentCode })
  // The new order only shows the points: if it is returned, the original order refunds them.
  if (order.points) Object.assign(placed, { type: order.type, points: order.points })
  if (isOfGoods(sent!)) ship(sent, now)
  one.replacement = sent!.id
  one.status = Outcome.done
  const { company = '', number = '' } = sent!.goods?.parcel ?? {}
  addStep(one, Step.ended, Role.merchant, '换货发出', now, {
    new_order_id: sent!.id,
    logi_code: company,
    logi_no: number,
  })
}

const stockOf = ({ skuId }: OrderLine): OrderLine['takes'] => [{ from: 'stock', id: skuId, units: 1 }]

const isInStock = (one: Case, part: OrderPart) =>
  part.lines.every((line) =>
    stockOf(line).every((take) => unitsLeft(take) >= countClaimedPieces(one.items, line)),
  )

const UNWANTED = '多拍、错拍、不想要'

const isCollectedOrServed = ({ items }: Case, { goods, meal, status }: OrderPart) =>
  meal ? ARRIVED.includes(status) : Boolean(goods?.store) && items.some(({ useId }) => useId)

const refusals: [applies: (one: Case, part: OrderPart) => boolean, reply: string][] = [
  [
    (one, part) =>
      one.type === ClaimType.refund &&
      one.reason === UNWANTED &&
      canBeReturned(part) &&
      (hasArrived(part) || isCollectedOrServed(one, part)),
    '订单已确认收货，不想要时请申请退货退款，我们收到商品后马上退款。',
  ],
  [
    (one, part) => one.type === ClaimType.refund && one.reason === UNWANTED && isCollectedOrServed(one, part),
    '已经核销或送达，不想要时无法退款。如果是质量问题，请重新申请并说明情况。',
  ],
  [
    ({ type, reason }, part) => type === ClaimType.refund && hasArrived(part) && reason === NOT_RECEIVED,
    '订单已确认收货。如果没有找到包裹，请先查看物流和快递柜，或问问家人和门卫。',
  ],
  [
    (one, part) => one.type === ClaimType.exchange && !isInStock(one, part),
    '同款暂时没有库存，换不了。您可以申请退货退款。',
  ],
]

const hasArrived = ({ way, status }: OrderPart) => way === Delivery.parcel && ARRIVED.includes(status)

export const returnAddress = ({ merchantId }: OrderPart) => {
  const { id, name, shipFrom, mobile } = store.merchants.get(merchantId)!
  return { id, address: `${shipFrom}百工路 ${id} 号 ${name}退货仓`, name: `${name}售后组`, mobile }
}

function decideClaim(one: Case, now: number) {
  const { part } = partOf(one)
  const reply = refusals.find(([applies]) => applies(one, part))?.[1]
  if (reply) {
    closeWithoutResult(one, Outcome.refused)
    return addStep(one, Step.answered, Role.merchant, '拒绝申请', now, { ...REFUSED, remark: reply })
  }
  const agree = (back = {}) =>
    addStep(one, Step.answered, Role.merchant, '同意申请', now, { ...AGREED, ...back })
  if (!needsReturn(one.type)) {
    agree()
    return refund(one, now)
  }
  agree({ address: returnAddress(part).address, change_address: 0 })
  one.process = Process.user
  one.stepUntil = now + RETURN_TIMEOUT
}

function receiveReturn(one: Case, now: number) {
  const { order, part } = partOf(one)
  const user = store.users.find(({ id }) => id === order.userId)
  const canExchange = one.type === ClaimType.exchange && user && isInStock(one, part)
  const remark = one.type === ClaimType.exchange && !canExchange ? '同款刚刚售罄，为您改为退款，抱歉。' : ''
  addStep(one, Step.inspected, Role.merchant, '商家收货', now, {
    is_goods_back: 1,
    ...AGREED,
    nums: piecesOf(one.items),
    remark,
  })
  if (canExchange) exchange(one, user, now)
  else refund(one, now)
}

const COLLECTABLE: number[] = [OrderStatus.toCollect, OrderStatus.partlyCollected]

/** Refunds goods whose code has expired before they were collected, and gifts that nobody has received in time. */
export function refundExpired(now: number) {
  for (const order of store.orders) {
    const isUnreceivedGift =
      order.type === OrderType.gift && canReceiveGift(order) && now >= giftExpiry(order)
    for (const part of order.parts) {
      const isCodeExpired = COLLECTABLE.includes(part.status) && now >= codeExpiry(order)
      if (!(isUnreceivedGift || (isCodeExpired && piecesToCollect(part))) || findOpenCase(part)) continue
      const reason = isUnreceivedGift ? '超时无人领取，自动退款' : '过期未核销，自动退款'
      const items = part.lines.map((line) => {
        const { unused: nums } = unclaimedPieces(part, line)
        return { lineId: line.id, nums, reason, remark: '', images: [] }
      })
      refund(
        createCase(
          { order, part },
          { type: ClaimType.refund, reason, items: items.filter(({ nums }) => nums) },
          now,
        ),
        now,
      )
      changeStatus(part, OrderStatus.refundedLate, now)
    }
  }
}

export function advanceCases(now: number) {
  for (const one of store.cases) {
    if (one.status !== Outcome.open || now < one.stepUntil) continue
    const at = one.stepUntil
    if (one.process === Process.merchant) decideClaim(one, at)
    else if (one.process === Process.returning) receiveReturn(one, at)
    else {
      closeWithoutResult(one, Outcome.over)
      addStep(one, Step.ended, Role.platform, '超时未寄回，售后关闭', at)
    }
  }
}
