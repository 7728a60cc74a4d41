import { isDeepStrictEqual } from 'node:util'
import { ClaimType, OrderStatus } from '../../src/contract/codes'
import { sum } from '../../src/domain/money'
import { ClaimStatus } from '../../src/domain/order/claimStatus'
import { piecesOf, pricePerPiece, priceOfPieces } from '../../src/domain/order/pieces'
import { timeToDate } from '../../src/domain/time'
import { refuse } from '../call'
import { store, type User } from '../store'
import { unclaimedOfUse, unclaimedPieces } from './codes'
import { kindOf } from './kinds'
import { canBeReturned } from './kinds/goodsPart'
import { findOpenClaim, unclaimedShare, type FoundPart } from './orders'
import type { Claim, ClaimStep, Order, OrderLine, PaidShare } from './records'
import { readWantedSkus } from './wantedSkus'

/** After-sales claims: what users can do. `claimDecisions.ts` has the simulated shops, and what happens by itself. */

/** Next step of an open claim. With 2 and 3, pages warn that it closes unless the user returns the goods. */
export const Process = {
  /** The shop has to reply. */
  merchant: 1,
  /** The user has to return the goods. */
  user: 2,
  /** The goods are on their way back. */
  returning: 4,
} as const

/** Type of a step in the history. The app chooses the text of some details by it. */
export const Step = { asked: 1, sentBack: 2, inspected: 4, ended: 5, answered: 51 } as const
export const Role = { user: 0, merchant: 1, platform: 2 } as const

/** Statuses in which no rider or courier has the order yet. */
export const NOT_SENT: number[] = [OrderStatus.toShip, OrderStatus.preparing, OrderStatus.awaitingRider]
export const NOT_HANDED_OVER: number[] = [...NOT_SENT, OrderStatus.toCollect, OrderStatus.partlyCollected]

export const needsReturn = (type: number) => type === ClaimType.returnGoods || type === ClaimType.exchange

export const countClaimedPieces = (items: Claim['items'], line: OrderLine) =>
  sum(items.map(({ lineId, nums }) => (lineId === line.id ? nums : 0)))

/** When the simulated shop replies. */
const nextReplyTime = (now: number) => now + store.settings.shopAnswersIn

export function partOf({ partId }: Claim): FoundPart {
  const order = store.orders.find(({ parts }) => parts.some(({ id }) => id === partId))!
  return { order, part: order.parts.find(({ id }) => id === partId)! }
}

export function findClaim(user: User, id: unknown): Claim {
  return (
    store.claims.find((claim) => claim.userId === user.id && claim.id === String(id)) ??
    refuse('售后单不存在')
  )
}

type ClaimRequest = Pick<Claim, 'type' | 'reason' | 'items'>

export function submitClaim(found: FoundPart, entered: ClaimRequest, now: number): Claim {
  // A cancellation always applies to the whole part.
  const request = entered.type === ClaimType.cancel ? { ...entered, items: [] } : entered
  const { type, items } = request
  // An equal claim is taken for a repeated request, whose first reply was lost. If it is already done, this requires
  // pictures, since two claims without any can be equal.
  const canBeRepeated = ({ status }: Claim) =>
    status === ClaimStatus.open ||
    (status === ClaimStatus.done && items.some(({ images }) => images.length > 0))
  const existing = store.claims.find(
    (claim) =>
      claim.partId === found.part.id &&
      claim.type === type &&
      canBeRepeated(claim) &&
      isDeepStrictEqual(claim.items, items),
  )
  if (existing) return existing
  checkClaim(found, request, now)
  const wantedSkus = type === ClaimType.exchange ? readWantedSkus(found.part, items, now) : undefined
  const claim = createClaim(found, request, now)
  if (wantedSkus) claim.wantedSkus = wantedSkus
  return claim
}

function checkClaim({ order, part }: FoundPart, { type, items }: ClaimRequest, now: number) {
  const kind = kindOf(order)
  // A part cannot be cancelled while it has an open claim, nor get a claim while it is being cancelled.
  const other = findOpenClaim(part)
  if (other && [type, other.type].includes(ClaimType.cancel)) refuse('已有售后申请正在处理')
  if (needsReturn(type)) {
    if (!canBeReturned(part)) refuse('该商品无法寄回，请选择仅退款')
    const isHandedOver = !NOT_HANDED_OVER.includes(part.status) || items.every(({ useId }) => useId)
    if (!isHandedOver) refuse('商品还未到您手中，请选择仅退款')
  }
  if (type === ClaimType.exchange) {
    if (part.goods?.store) refuse('到店商品不支持换货，请选择退货退款')
    if (order.exchangedFrom) refuse('换货商品不支持再次换货，请选择退货退款')
  }
  if (type === ClaimType.cancel && part.status === OrderStatus.shipped) refuse('商品已寄出，无法取消')
  const isPossible = type === ClaimType.cancel ? kind.isCancellable?.(order, part, now) : items.length
  if (!isPossible) refuse('该订单暂不可申请售后')

  if (items.some((item) => !part.lines.some(({ id }) => id === item.lineId)))
    refuse('商品信息有变化，请返回后再试')
  for (const line of part.lines) {
    const claimable = kind.claimablePieces?.(part, line, order) ?? 0
    // Uncollected pieces and those of each collection are counted separately.
    const exceedsCollection = items.some(({ useId }) => {
      const ofSameUse = items.filter((item) => item.useId === useId)
      const unclaimed = useId ? unclaimedOfUse(part, line, useId) : unclaimedPieces(part, line).unused
      return countClaimedPieces(ofSameUse, line) > unclaimed
    })
    if (countClaimedPieces(items, line) > claimable || exceedsCollection)
      refuse(claimable ? '申请数量超过可售后数量' : '该商品已不能申请售后')
  }
}

/** Creates a claim without checking it. */
export function createClaim(
  { order, part }: FoundPart,
  { type, reason, items }: ClaimRequest,
  now: number,
): Claim {
  const shares = Object.fromEntries(
    part.lines.map((line) => [line.id, claimedShare(order, line, { type, items })]),
  )
  for (const line of part.lines) line.claimed += countClaimedPieces(items, line)
  const claim: Claim = {
    id: `SH${timeToDate(now).slice(2, 10).replaceAll('-', '')}${++store.lastId}`,
    userId: order.userId,
    partId: part.id,
    type,
    reason,
    items,
    shares,
    status: ClaimStatus.open,
    process: Process.merchant,
    at: now,
    stepUntil: nextReplyTime(now),
    steps: [],
  }
  addStep(claim, Step.asked, Role.user, '提交申请', now, { reason, remark: items[0]?.remark ?? '' })
  store.claims.push(claim)
  return claim
}

/** Amounts for the claimed pieces, rounded as on the page. A claim for the last pieces gets everything that is left. */
function claimedShare(
  order: Order,
  line: OrderLine,
  { type, items }: Pick<Claim, 'type' | 'items'>,
): PaidShare {
  const { pieces, paid, redPacket } = unclaimedShare(order, line)
  const share = (cents: number) =>
    priceOfPieces(pricePerPiece(cents, pieces), countClaimedPieces(items, line))
  // The page shows no amounts for an exchange, but in the order of the replacement they have to add up to the price. If
  // both were rounded, a cent could be missing there.
  if (type === ClaimType.exchange)
    return { paid: share(paid + redPacket) - share(redPacket), redPacket: share(redPacket) }
  return { paid: share(paid), redPacket: share(redPacket) }
}

export function returnGoods(claim: Claim, company: string, number: string, now: number) {
  // Entered already, for example by a request whose reply was lost.
  if (claim.parcel?.company === company && claim.parcel.number === number) return
  if (claim.status !== ClaimStatus.open || claim.process !== Process.user)
    refuse('售后单状态已变化，请刷新后再试')
  claim.process = Process.returning
  claim.parcel = { company, number, at: now }
  claim.stepUntil = nextReplyTime(now)
  addStep(claim, Step.sentBack, Role.user, '寄回商品', now, {
    nums: piecesOf(claim.items),
    logi_code: company,
    logi_no: number,
  })
}

export function withdrawClaim(claim: Claim, now: number) {
  // Closed already, for example by a request whose reply was lost.
  if (claim.status === ClaimStatus.over) return
  if (claim.status !== ClaimStatus.open) refuse('售后单状态已变化，请刷新后再试')
  if (claim.process === Process.returning) refuse('商品已寄回，请等待商家处理')
  closeWithoutResult(claim, ClaimStatus.over)
  addStep(claim, Step.ended, Role.user, '撤销申请', now)
}

/** The pieces of the claim no longer count as claimed. */
export function closeWithoutResult(claim: Claim, status: number) {
  claim.status = status
  for (const line of partOf(claim).part.lines) line.claimed -= countClaimedPieces(claim.items, line)
}

export function addStep(
  claim: Claim,
  process: number,
  role: number,
  name: string,
  at: number,
  content: ClaimStep['content'] = {},
) {
  claim.steps.unshift({ process, role, name, at, content })
}
