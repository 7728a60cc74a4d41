import type { CountedItem, MarkupStanding } from '@/contract/markupbuy'
import { sum, toCents, type Cents } from '../money'
import { withDots } from '../time'

export interface AddOnProgress {
  id: number
  name: string
  /** Status as a text, such as "进行中". */
  state: string
  /** Start and end. */
  time: string[]
  /** Maximum number of add-ons. */
  limit: number
  /** Required and missing amount or quantity, with its unit: "300元" or "2件". */
  required: string
  missing: string
  isReached: boolean
  chosen: CountedItem[]
  amount: Cents
}

/** Returns null if the reply has no activity. */
export function readAddOnProgress(reply: MarkupStanding): AddOnProgress | null {
  const { markupbuy_activity: activity, markupbuy_activity_logic: logic } = reply
  if (!activity) return null
  const { id, rule_value } = activity
  const done = logic?.data.markupbuy_acts?.[id] ?? { ...activity, action: 1, diff: rule_value }
  const unit = done.rule === 1 ? '件' : '元'
  const chosen = (logic?.data.list ?? []).filter((line) => line.is_markup_sku === 1 && line.markup_id === id)
  return {
    id,
    name: activity.rule_name ?? '',
    state: activity.status_txt ?? '',
    time: [activity.start_ts, activity.end_ts].map((time) => withDots(time?.slice(0, -3) ?? '')),
    limit: activity.buy_limit,
    required: `${done.rule_value}${unit}`,
    missing: `${done.diff}${unit}`,
    isReached: done.action === 2,
    chosen,
    // The quantity of an add-on is always 1.
    amount: sum(chosen.map(({ products }) => toCents(products.price))),
  }
}
