import type { MarkupProgress } from '../../src/contract/cart'
import type { MarkupActivity } from '../../src/contract/v2coupon'
import { sum } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import { refuse } from '../call'
import { day } from '../seed/time'
import { store, type Goods, type Markup } from '../store'

/** What add-on activities look at: lines of a cart or of an order. */
export interface CountedLine {
  goods: Goods
  nums: number
  price: number
  isAddOn: boolean
  sku: { id: number }
}

/** How much is missing until add-ons may be chosen: cents or pieces; 0 when the activity's condition is met. */
export function missing({ id, rule, from }: Markup, lines: CountedLine[]): number {
  const counted = lines.filter((line) => !line.isAddOn && line.goods.markupId === id)
  const reached = sum(counted.map((line) => (rule === 'count' ? line.nums : line.nums * line.price)))
  return Math.max(0, from - reached)
}

const amountText = ({ rule }: Markup, value: number) => (rule === 'count' ? `${value}件` : `${value / 100}元`)

export function progress(markup: Markup, lines: CountedLine[]): MarkupProgress {
  const lacking = missing(markup, lines)
  return lacking
    ? {
        rule_result: `满${amountText(markup, markup.from)}可换购，还差${amountText(markup, lacking)}`,
        action_name: '去凑单',
        action: 1,
      }
    : { rule_result: `已满${amountText(markup, markup.from)}，可超值换购`, action_name: '去换购', action: 2 }
}

/** Whether all that comes from a shop are add-ons. It sends them free: its freight would cost as much as they do. */
export const isAddOnAlone = (lines: Pick<CountedLine, 'isAddOn'>[]) => lines.every(({ isAddOn }) => isAddOn)

/** An order may hold add-ons only with enough of the activity's goods, and no more than it allows. */
export function checkAddOns(lines: CountedLine[]) {
  for (const markup of store.markups.values()) {
    const skus = markup.offers.map((offer) => offer.skuId)
    const chosen = lines.filter((line) => line.isAddOn && skus.includes(line.sku.id))
    if (!chosen.length) continue
    if (missing(markup, lines)) refuse('换购条件未满足，请先凑单')
    if (sum(chosen.map((line) => line.nums)) > markup.limit) refuse(`换购商品最多可选${markup.limit}件`)
  }
}

/** Add-on activities go on from month to month. */
export const markupRecord = ({ id, rule, from }: Markup, now: number): MarkupActivity => ({
  id,
  rule: rule === 'count' ? 1 : 2,
  rule_value: rule === 'count' ? from : from / 100,
  start_ts: timeToDate(day(now, -15)),
  end_ts: timeToDate(day(now, 30) - 1),
})
