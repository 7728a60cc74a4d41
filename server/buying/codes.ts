import { OrderStatus } from '../../src/contract/codes'
import type { OrderReply } from '../../src/contract/order'
import { sum } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import { store } from '../store'
import { changeStatus, openCase } from './orders'
import type { CodeUse, OrderLine, OrderPart } from './records'

/** Goods that are collected with a code, some now and some later. What was collected can be claimed as well. */

const [OPEN, DONE] = [1, 2]

const usesOf = ({ goods }: OrderPart) => (goods?.store?.uses ?? []).filter(({ isRevoked }) => !isRevoked)

const collectedOf = (uses: CodeUse[], { id }: OrderLine) => sum(uses.map(({ pieces }) => pieces[id] ?? 0))

/** Pieces that were claimed after they had been collected. */
const claimedOf = (uses: CodeUse[], { id }: OrderLine) =>
  sum(
    store.cases
      .filter(({ status }) => status === OPEN || status === DONE)
      .flatMap(({ items }) => items)
      .filter(({ lineId, useId }) => lineId === id && uses.some((use) => use.id === useId))
      .map(({ nums }) => nums),
  )

/** Pieces of a line that nobody has claimed: those still to be handed over, and those that were collected. */
export function unclaimedPieces(part: OrderPart, line: OrderLine) {
  const uses = usesOf(part)
  const used = collectedOf(uses, line) - claimedOf(uses, line)
  return { unused: line.nums - line.claimed - used, used }
}

/** The same, of those that were collected at one time. */
export function unclaimedOfUse(part: OrderPart, line: OrderLine, useId: number) {
  const uses = usesOf(part).filter(({ id }) => id === useId)
  return collectedOf(uses, line) - claimedOf(uses, line)
}

/** Pieces that the code still brings. Nothing once all the money went back. */
export const piecesToCollect = (part: OrderPart) =>
  part.status === OrderStatus.closed ? 0 : sum(part.lines.map((line) => unclaimedPieces(part, line).unused))

/** A clerk reads the code and hands over so many pieces. */
export function collect(
  part: OrderPart,
  most: number,
  now: number,
  by: Pick<CodeUse, 'clerkId' | 'tapId'> = {},
) {
  const pieces: CodeUse['pieces'] = {}
  let rest = most
  for (const line of part.lines) {
    const nums = Math.min(rest, unclaimedPieces(part, line).unused)
    if (nums) pieces[line.id] = nums
    rest -= nums
  }
  part.goods!.store!.uses.push({ id: ++store.lastId, at: now, pieces, ...by })
  // What somebody wants his money for may be withdrawn, and waits to be collected again.
  const isOver = !piecesToCollect(part) && !openCase(part)
  changeStatus(part, isOver ? OrderStatus.collected : OrderStatus.partlyCollected, now)
}

export const piecesIn = ({ pieces }: CodeUse) => sum(Object.values(pieces))

const REVOCABLE: number[] = [OrderStatus.partlyCollected, OrderStatus.collected]

/** Until the buyer has said how it was, or wants money back for what he was handed. */
export const isRevocable = (part: OrderPart, use: CodeUse) =>
  !use.isRevoked && REVOCABLE.includes(part.status) && part.lines.every((line) => !claimedOf([use], line))

/** Nothing was handed over after all. */
export function revoke(part: OrderPart, use: CodeUse, now: number) {
  use.isRevoked = true
  changeStatus(part, usesOf(part).length ? OrderStatus.partlyCollected : OrderStatus.toCollect, now)
}

/** What pages are told of a line. */
export function codeCounts(part: OrderPart, line: OrderLine) {
  if (!part.goods?.store) return { total: 0, waiting: 0, claimed: 0, claimedWaiting: 0 }
  const uses = usesOf(part)
  return {
    total: line.nums,
    waiting: line.nums - collectedOf(uses, line),
    claimed: line.claimed,
    claimedWaiting: line.claimed - claimedOf(uses, line),
  }
}

export const useLog = (part: OrderPart): OrderReply['verify_log'] =>
  (part.goods?.store?.uses ?? []).map((use) => ({
    id: use.id,
    status: use.isRevoked ? 2 : 1,
    ctime: timeToDate(use.at),
    nums: piecesIn(use),
    remark: use.isRevoked ? '已撤回' : '门店核销',
    aftersales_nums: sum(part.lines.map((line) => claimedOf([use], line))),
  }))
