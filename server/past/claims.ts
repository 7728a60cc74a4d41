import { ClaimType } from '../../src/contract/codes'
import { advanceClaims } from '../buying/claimDecisions'
import { submitClaim, returnGoods, withdrawClaim } from '../buying/claims'
import type { Order } from '../buying/records'
import { DAY, HOUR } from '../time'

/** An after-sales claim for the first line of an order. */
export interface ClaimPlan {
  /** 1: refund, 2: return and refund, 3: exchange. */
  type: number
  nums?: number
  reason: string
  remark: string
  /** How many seconds ago the claim was made. */
  ago: number
  /** Status of the claim. Without it, the shop has replied, and nothing has happened since. */
  status?: 'asked' | 'withdrawn' | 'returning' | 'returned'
}

export function seedClaim(order: Order, plan: ClaimPlan, now: number) {
  const { type, nums = 1, reason, remark, ago, status } = plan
  const at = now - ago
  const [part] = order.parts
  const items = [{ lineId: part!.lines[0]!.id, nums, reason, remark, images: [] }]
  const claim = submitClaim({ order, part: part! }, { type, reason, items }, at)
  const answerAt = (time: number) => {
    claim.stepUntil = time
    advanceClaims(Math.min(time, now))
  }
  if (status === 'asked') return answerAt(now + 20 * HOUR)
  if (status === 'withdrawn') return withdrawClaim(claim, at + 0.4 * HOUR)
  answerAt(at + 3 * HOUR)
  if (!status) return
  returnGoods(claim, 'shunfeng', `SF14${order.id.slice(-11)}`, at + DAY)
  answerAt(status === 'returning' ? now + 30 * HOUR : at + 3.2 * DAY)
}

/** Cancels the first part of a paid order on behalf of the buyer. */
export function seedCancellation(order: Order, at: number, reason = '商品选错了') {
  submitClaim({ order, part: order.parts[0]! }, { type: ClaimType.cancel, reason, items: [] }, at)
  advanceClaims(at + 60)
}
