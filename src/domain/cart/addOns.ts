import type { CountedItem, MarkupStanding } from '@/contract/markupbuy'
import { sum, toCents, type Cents } from '../money'
import { dotted } from '../time'

/** An add-on activity as its pages tell it: its condition, and what the shopper has done for it. */
export interface AddOnStanding {
  id: number
  name: string
  /** "进行中" while it runs. */
  state: string
  /** From when to when. */
  time: string[]
  /** So many add-ons may be chosen. */
  limit: number
  /** In words, such as 300元 or 2件: what is asked for, and what is missing. */
  from: string
  missing: string
  isReached: boolean
  chosen: CountedItem[]
  amount: Cents
}

/** Null when the reply tells of no activity. */
export function readStanding(reply: MarkupStanding): AddOnStanding | null {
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
    time: [activity.start_ts, activity.end_ts].map((time) => dotted(time?.slice(0, -3) ?? '')),
    limit: activity.buy_limit,
    from: `${done.rule_value}${unit}`,
    missing: `${done.diff}${unit}`,
    isReached: done.action === 2,
    chosen,
    // Of each there is one.
    amount: sum(chosen.map(({ products }) => toCents(products.price))),
  }
}
