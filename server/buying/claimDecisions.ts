import { ClaimType, OrderStatus, OrderType } from '../../src/contract/codes'
import { Delivery } from '../../src/contract/delivery'
import { sum, toYuan } from '../../src/domain/money'
import { ClaimStatus } from '../../src/domain/order/claimStatus'
import { piecesOf } from '../../src/domain/order/pieces'
import { saveBeforeReply } from '../snapshot'
import { findUser, store, type User } from '../store'
import { DAY } from '../time'
import {
  addStep,
  closeWithoutResult,
  countClaimedPieces,
  createClaim,
  needsReturn,
  NOT_HANDED_OVER,
  NOT_SENT,
  partOf,
  Process,
  Role,
  Step,
} from './claims'
import { piecesToCollect, unclaimedPieces } from './codes'
import { canReceiveGift, giftExpiry } from './kinds/gift'
import { canBeReturned, codeExpiry, isOfGoods, ship } from './kinds/goodsPart'
import {
  changeStatus,
  closePart,
  findOpenClaim,
  lineAmount,
  originalOrderOf,
  placeOrder,
  refundedPieces,
  unclaimedShare,
  type FoundPart,
} from './orders'
import { isOpenOrDone, type Claim, type Order, type OrderPart } from './records'
import { NOT_RECEIVED, UNWANTED } from './reasons'
import { returnRedPacket } from './redPackets'
import { isReplacementInStock, replacementLines } from './replacements'
import { takePieces } from './supplies'

/** Simulated replies of the shops to after-sales claims, `shopAnswersIn` seconds later (see the settings), and timeouts. */

const RETURN_TIMEOUT = 7 * DAY

const AGREED = { status: 2 }
const REFUSED = { status: 3 }

export function advanceClaims(now: number) {
  for (const claim of store.claims) {
    if (claim.status !== ClaimStatus.open || now < claim.stepUntil) continue
    const at = claim.stepUntil
    if (claim.process === Process.merchant) decideClaim(claim, at)
    else if (claim.process === Process.returning) receiveReturn(claim, at)
    else {
      closeWithoutResult(claim, ClaimStatus.over)
      addStep(claim, Step.ended, Role.platform, '超时未寄回，售后关闭', at)
    }
  }
}

// ---- replies of the shop ----

function decideClaim(claim: Claim, now: number) {
  const { part } = partOf(claim)
  const remark = refusals.find(([applies]) => applies(claim, part))?.[1]
  if (remark) {
    closeWithoutResult(claim, ClaimStatus.refused)
    return addStep(claim, Step.answered, Role.merchant, '拒绝申请', now, { ...REFUSED, remark })
  }
  const address = needsReturn(claim.type) && { address: returnAddress(part).address, change_address: 0 }
  addStep(claim, Step.answered, Role.merchant, '同意申请', now, { ...AGREED, ...address })
  if (!address) return refund(claim, now)
  claim.process = Process.user
  claim.stepUntil = now + RETURN_TIMEOUT
}

const refusals: [applies: (claim: Claim, part: OrderPart) => boolean, remark: string][] = [
  [
    (claim, part) =>
      isUnwanted(claim) && canBeReturned(part) && (hasArrived(part) || isCollectedOrServed(claim, part)),
    '订单已确认收货，不想要时请申请退货退款，我们收到商品后马上退款。',
  ],
  [
    (claim, part) => isUnwanted(claim) && isCollectedOrServed(claim, part),
    '已经核销或送达，不想要时无法退款。如果是质量问题，请重新申请并说明情况。',
  ],
  [
    ({ type, reason }, part) => type === ClaimType.refund && reason === NOT_RECEIVED && hasArrived(part),
    '订单已确认收货。如果没有找到包裹，请先查看物流和快递柜，或问问家人和门卫。',
  ],
  [
    (claim) => claim.type === ClaimType.exchange && !isReplacementInStock(claim),
    '要换的商品暂时没有库存，换不了。您可以申请退货退款。',
  ],
]

const isUnwanted = ({ type, reason }: Claim) => type === ClaimType.refund && reason === UNWANTED

const ARRIVED: number[] = [OrderStatus.received, OrderStatus.evaluated, OrderStatus.done]
const hasArrived = ({ way, status }: OrderPart) => way === Delivery.parcel && ARRIVED.includes(status)

const isCollectedOrServed = ({ items }: Claim, { goods, meal, status }: OrderPart) =>
  meal ? ARRIVED.includes(status) : Boolean(goods?.store) && items.some(({ useId }) => useId)

export const returnAddress = ({ merchantId }: OrderPart) => {
  const { id, name, shipFrom, mobile } = store.merchants.get(merchantId)!
  return { id, address: `${shipFrom}百工路 ${id} 号 ${name}退货仓`, name: `${name}售后组`, mobile }
}

function receiveReturn(claim: Claim, now: number) {
  const user = findUser(claim.userId)
  const isExchange = claim.type === ClaimType.exchange
  const canExchange = isExchange && user && isReplacementInStock(claim)
  addStep(claim, Step.inspected, Role.merchant, '商家收货', now, {
    is_goods_back: 1,
    ...AGREED,
    nums: piecesOf(claim.items),
    remark: isExchange && !canExchange ? '要换的商品刚刚售罄，为您改为退款，抱歉。' : '',
  })
  if (canExchange) exchange(claim, user, now)
  else refund(claim, now)
}

// ---- results ----

/** Ships the replacement as a new order. */
function exchange(claim: Claim, user: User, now: number) {
  const { order, part } = partOf(claim)
  const lines = replacementLines(claim)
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
  const placed = placeOrder(plan, { startedAt: 0, content: claim.id }, { user, now })
  const [sent] = placed.parts
  Object.assign(placed, { paidAt: now, paymentCode: order.paymentCode })
  // The new order only shows the points: if it is returned, the original order refunds them.
  if (order.points) Object.assign(placed, { type: order.type, points: order.points })
  if (isOfGoods(sent!)) ship(sent, now)
  claim.replacement = sent!.id
  claim.status = ClaimStatus.done
  const { company = '', number = '' } = sent!.goods?.parcel ?? {}
  addStep(claim, Step.ended, Role.merchant, '换货发出', now, {
    new_order_id: sent!.id,
    logi_code: company,
    logi_no: number,
  })
}

function refund(claim: Claim, now: number) {
  const { order, part } = partOf(claim)
  claim.status = ClaimStatus.done
  const isCancelled = claim.type === ClaimType.cancel
  const isOver = isCancelled || isCompletelyRefunded(part)
  const shares = part.lines.map((line) =>
    isCancelled ? unclaimedShare(order, line) : claim.shares[line.id]!,
  )
  // Freight is refunded with the last pieces, if the part was not sent or never arrived.
  const freight = isOver && (NOT_SENT.includes(part.status) || hasNeverArrived(part)) ? part.freight : 0
  claim.refund = freight + sum(shares.map(({ paid }) => paid))
  saveBeforeReply()
  addStep(claim, Step.ended, Role.platform, '退款完成', now, { s_refund: toYuan(claim.refund) })
  const redPacket = sum(Object.values(claim.shares).map((share) => share.redPacket))
  returnRedPacket(originalOrderOf(order), redPacket, '退款退回', now)
  // Pieces that have not left the shop return to the stock.
  const unsent = NOT_HANDED_OVER.includes(part.status) ? claim.items.filter(({ useId }) => !useId) : []
  for (const line of part.lines) takePieces(line, -countClaimedPieces(unsent, line))
  if (isOver) closeWithOriginal(order, part, now)
}

const isCompletelyRefunded = (part: OrderPart) =>
  part.lines.every((line) => refundedPieces(part, line) === line.nums)

/** Whether all open or settled claims on a part since it was shipped say that the goods never arrived. */
function hasNeverArrived({ id, goods }: OrderPart) {
  const sentAt = goods?.parcel?.at ?? 0
  return store.claims
    .filter((claim) => claim.partId === id && isOpenOrDone(claim) && claim.at >= sentAt)
    .every(({ items }) => items.every(({ reason }) => reason === NOT_RECEIVED))
}

/** Closes a part. If its goods replaced others, also closes the original part when nothing else of that is left. */
function closeWithOriginal(order: Order, part: OrderPart, now: number) {
  closePart(order, part, now)
  const originalOrder = originalOrderOf(order)
  const exchanged = originalOrder.parts.find(({ id }) => id === order.exchangedFrom)
  if (exchanged && isCompletelyRefunded(exchanged)) closePart(originalOrder, exchanged, now)
}

// ---- goods that nobody has collected ----

const COLLECTABLE: number[] = [OrderStatus.toCollect, OrderStatus.partlyCollected]

/** Refunds goods whose code has expired before they were collected, and gifts that nobody has received in time. */
export function refundExpired(now: number) {
  for (const order of store.orders) {
    const isUnreceivedGift =
      order.type === OrderType.gift && canReceiveGift(order) && now >= giftExpiry(order)
    const reason = isUnreceivedGift ? '超时无人领取，自动退款' : '过期未核销，自动退款'
    for (const part of order.parts) {
      const isCodeExpired =
        COLLECTABLE.includes(part.status) && now >= codeExpiry(order) && piecesToCollect(part) > 0
      if ((isUnreceivedGift || isCodeExpired) && !findOpenClaim(part))
        refundUncollected({ order, part }, reason, now)
    }
  }
}

function refundUncollected({ order, part }: FoundPart, reason: string, now: number) {
  const items = part.lines
    .map((line) => ({ line, nums: unclaimedPieces(part, line).unused }))
    .filter(({ nums }) => nums)
    .map(({ line, nums }) => ({ lineId: line.id, nums, reason, remark: '', images: [] }))
  refund(createClaim({ order, part }, { type: ClaimType.refund, reason, items }, now), now)
  changeStatus(part, OrderStatus.refundedLate, now)
}
