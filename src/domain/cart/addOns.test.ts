import { expect, test } from 'vitest'
import type { MarkupStanding } from '@/contract/markupbuy'
import { readAddOnProgress } from './addOns'

const activity = { id: 7, rule: 2, rule_value: 300, buy_limit: 2, status_txt: '进行中' }
const line = (markup_id: number, is_markup_sku: number, price: string) => ({
  markup_id,
  is_markup_sku,
  nums: 1,
  products: { price },
})
const standing = (data: object) =>
  readAddOnProgress({
    markupbuy_activity: activity,
    markupbuy_activity_logic: { data },
  } as unknown as MarkupStanding)

test('reads the progress of an activity, and only the add-ons that belong to it', () => {
  const acts = { 7: { action: 2, diff: 0, rule: 2, rule_value: 300 } }
  const list = [line(7, 1, '9.90'), line(7, 1, '12.90'), line(7, 0, '368.00'), line(8, 1, '5.00')]
  const { isReached, chosen, amount } = standing({ markupbuy_acts: acts, list })!
  expect([isReached, chosen.length, amount]).toEqual([true, 2, 2280])
})

test('shows the full amount as missing if the reply has no progress', () => {
  expect(standing({ markupbuy_acts: {}, list: [] })).toMatchObject({ isReached: false, missing: '300元' })
  expect(readAddOnProgress({})).toBeNull()
})
