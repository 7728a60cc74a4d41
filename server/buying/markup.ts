import type { MarkupProgress } from '../../src/contract/cart'
import type { MarkupActivity } from '../../src/contract/v2coupon'
import { sum } from '../../src/domain/money'
import { piecesOf } from '../../src/domain/order/pieces'
import { timeToDate } from '../../src/domain/time'
import { refuse } from '../call'
import { store, type Goods, type Markup } from '../store'
import { day } from '../time'

export interface CountedLine {
  goods: Goods
  nums: number
  price: number
  isAddOn: boolean
  sku: { id: number }
}

/** Cents or pieces that are missing before add-ons can be chosen; 0 if the condition is met. */
export function missingForAddOns({ id, rule, from }: Markup, lines: CountedLine[]): number {
  const counted = lines.filter((line) => !line.isAddOn && line.goods.markupId === id)
  const reached = sum(counted.map((line) => (rule === 'count' ? line.nums : line.nums * line.price)))
  return Math.max(0, from - reached)
}

const amountText = ({ rule }: Markup, value: number) => (rule === 'count' ? `${value}件` : `${value / 100}元`)

export function addOnProgress(markup: Markup, lines: CountedLine[]): MarkupProgress {
  const lacking = missingForAddOns(markup, lines)
  return lacking
    ? {
        rule_result: `满${amountText(markup, markup.from)}可换购，还差${amountText(markup, lacking)}`,
        action_name: '去凑单',
        action: 1,
      }
    : { rule_result: `已满${amountText(markup, markup.from)}，可超值换购`, action_name: '去换购', action: 2 }
}

/** Whether a shop delivers nothing but add-ons. It ships them free. */
export const hasOnlyAddOns = (lines: Pick<CountedLine, 'isAddOn'>[]) => lines.every(({ isAddOn }) => isAddOn)

const addOnsOf = <Line extends CountedLine>({ offers }: Markup, lines: Line[]) =>
  lines.filter(({ isAddOn, sku }) => isAddOn && offers.some(({ skuId }) => skuId === sku.id))

/** Leaves out the add-ons whose condition the other lines do not meet. */
export function withEarnedAddOns<Line extends CountedLine>(lines: Line[]) {
  const lacking = [...store.markups.values()].filter((markup) => missingForAddOns(markup, lines))
  const unearned = lacking.flatMap((markup) => addOnsOf(markup, lines))
  return lines.filter((line) => !unearned.includes(line))
}

export function checkAddOns(lines: CountedLine[]) {
  for (const markup of store.markups.values()) {
    const chosen = addOnsOf(markup, lines)
    if (!chosen.length) continue
    if (missingForAddOns(markup, lines)) refuse('换购条件未满足，请先凑单')
    if (piecesOf(chosen) > markup.limit) refuse(`换购商品最多可选${markup.limit}件`)
  }
}

/** Add-on activities have no end, so the record has dates around today. */
export const markupRecord = ({ id, rule, from }: Markup, now: number): MarkupActivity => ({
  id,
  rule: rule === 'count' ? 1 : 2,
  rule_value: rule === 'count' ? from : from / 100,
  start_ts: timeToDate(day(now, -15)),
  end_ts: timeToDate(day(now, 30) - 1),
})
