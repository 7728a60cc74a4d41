import { ClaimType } from '../../src/contract/codes'
import { advanceCases, openCaseOf, sendBack, withdraw } from '../buying/cases'
import type { Order } from '../buying/records'

const HOUR = 3600
const DAY = 86400

/** An after-sales claim for the first line of an order. */
export interface ClaimPlan {
  /** 1: refund, 2: return and refund, 3: exchange. */
  type: number
  nums?: number
  reason: string
  remark: string
  /** How many seconds ago the claim was made. */
  ago: number
  /** Status of the claim. Without it, the shop has answered and the claim is closed. */
  stands?: 'asked' | 'withdrawn' | 'returning' | 'returned'
}

export function seedClaim(order: Order, plan: ClaimPlan, now: number) {
  const { type, nums = 1, reason, remark, ago, stands } = plan
  const at = now - ago
  const [part] = order.parts
  const items = [{ lineId: part!.lines[0]!.id, nums, reason, remark, images: [] }]
  const one = openCaseOf({ order, part: part! }, { type, reason, items }, at)
  const answersAt = (time: number) => {
    one.stepUntil = time
    advanceCases(Math.min(time, now))
  }
  if (stands === 'asked') return answersAt(now + 20 * HOUR)
  if (stands === 'withdrawn') return withdraw(one, at + 0.4 * HOUR)
  answersAt(at + 3 * HOUR)
  if (!stands) return
  sendBack(one, 'shunfeng', `SF14${order.id.slice(-11)}`, at + DAY)
  answersAt(stands === 'returning' ? now + 30 * HOUR : at + 3.2 * DAY)
}

/** Seeds a part that its buyer cancels before it is shipped. */
export function seedCancelling(order: Order, at: number, reason = '商品选错了') {
  openCaseOf({ order, part: order.parts[0]! }, { type: ClaimType.cancel, reason, items: [] }, at)
  advanceCases(at + 60)
}
