import { OrderStatus } from '../../src/contract/codes'
import type { OrderReply } from '../../src/contract/order'
import { sum } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import { store } from '../store'
import { changeStatus, findOpenClaim } from './orders'
import { isOpenOrDone, type CodeUse, type OrderLine, type OrderPart } from './records'

/** Goods that are collected in a store with a code, all at once or in several visits. */

const usesOf = ({ goods }: OrderPart) => (goods?.store?.uses ?? []).filter(({ isRevoked }) => !isRevoked)

const countCollected = (uses: CodeUse[], { id }: OrderLine) => sum(uses.map(({ pieces }) => pieces[id] ?? 0))

/** Collected pieces with an open or settled after-sales claim. */
const countClaimed = (uses: CodeUse[], { id }: OrderLine) =>
  sum(
    store.claims
      .filter(isOpenOrDone)
      .flatMap(({ items }) => items)
      .filter(({ lineId, useId }) => lineId === id && uses.some((use) => use.id === useId))
      .map(({ nums }) => nums),
  )

/** Pieces of a line without an open or settled after-sales claim: not collected yet, and collected. */
export function unclaimedPieces(part: OrderPart, line: OrderLine) {
  const uses = usesOf(part)
  const used = countCollected(uses, line) - countClaimed(uses, line)
  return { unused: line.nums - line.claimed - used, used }
}

/** Pieces of one collection without an open or settled after-sales claim. */
export function unclaimedOfUse(part: OrderPart, line: OrderLine, useId: number) {
  const uses = usesOf(part).filter(({ id }) => id === useId)
  return countCollected(uses, line) - countClaimed(uses, line)
}

export const piecesToCollect = (part: OrderPart) =>
  part.status === OrderStatus.closed ? 0 : sum(part.lines.map((line) => unclaimedPieces(part, line).unused))

/** Records that a clerk has handed over up to `maxPieces` pieces, beginning with those of the first line. */
export function collect(part: OrderPart, maxPieces: number, now: number, by: Pick<CodeUse, 'clerkId'> = {}) {
  const pieces: CodeUse['pieces'] = {}
  let rest = maxPieces
  for (const line of part.lines) {
    const nums = Math.min(rest, unclaimedPieces(part, line).unused)
    if (nums) pieces[line.id] = nums
    rest -= nums
  }
  const use: CodeUse = { id: ++store.lastId, at: now, pieces, ...by }
  part.goods!.store!.uses.push(use)
  // The user may withdraw an open claim for uncollected pieces, and collect them after all.
  const isOver = !piecesToCollect(part) && !findOpenClaim(part)
  changeStatus(part, isOver ? OrderStatus.collected : OrderStatus.partlyCollected, now)
  return use
}

export const countCollectedPieces = ({ pieces }: CodeUse) => sum(Object.values(pieces))

const REVOCABLE: number[] = [OrderStatus.partlyCollected, OrderStatus.collected]

/**
 * Whether the clerk can still undo a collection: only while the part counts as partly or completely collected, and none
 * of the pieces has an open or settled after-sales claim.
 */
export const isRevocable = (part: OrderPart, use: CodeUse) =>
  !use.isRevoked && REVOCABLE.includes(part.status) && part.lines.every((line) => !countClaimed([use], line))

export function undoCollection(part: OrderPart, use: CodeUse, now: number) {
  use.isRevoked = true
  changeStatus(part, usesOf(part).length ? OrderStatus.partlyCollected : OrderStatus.toCollect, now)
}

export function collectionCounts(part: OrderPart, line: OrderLine) {
  if (!part.goods?.store) return { total: 0, waiting: 0, claimed: 0, claimedWaiting: 0 }
  const uses = usesOf(part)
  return {
    total: line.nums,
    waiting: line.nums - countCollected(uses, line),
    claimed: line.claimed,
    claimedWaiting: line.claimed - countClaimed(uses, line),
  }
}

export const collectionLog = (part: OrderPart): OrderReply['verify_log'] =>
  (part.goods?.store?.uses ?? []).map((use) => ({
    id: use.id,
    status: use.isRevoked ? 2 : 1,
    ctime: timeToDate(use.at),
    nums: countCollectedPieces(use),
    remark: use.isRevoked ? '已撤回' : '门店核销',
    aftersales_nums: sum(part.lines.map((line) => countClaimed([use], line))),
    open_items: part.lines.map((line) => ({ id: line.id, nums: unclaimedOfUse(part, line, use.id) })),
  }))
