import { expect, test } from 'vitest'
import type { SlotItem } from '@/contract/v4homepage'
import { dateStrToTimestamp } from '../time'
import { sideSlots } from './slots'

const base = { id: 1, template_id: 1, image: '' }
const batch = (start: string, end: string, ...prices: number[]) => ({
  start,
  end,
  skus: prices.map((kill_price) => ({ goods_image_slide_url: '', kill_price })),
})
const sale = (...pici_list: ReturnType<typeof batch>[]): SlotItem => ({
  ...base,
  ad_position: 2,
  ad_type: 'kill',
  kill_list: { pici_list },
})
const picture: SlotItem = { ...base, id: 2, ad_position: 2, ad_type: 'jump' }

const pricesAt = (time: string, ...items: SlotItem[]) => {
  const [slot] = sideSlots(items, dateStrToTimestamp(`2026-05-01 ${time}:00`))
  return slot && 'pages' in slot ? slot.pages.map((page) => page.map(({ price }) => price)) : slot?.kind
}

const day = [batch('10:00', '12:00', 1), batch('14:00', '16:00', 2)]

test.each([
  ['the open batch', '10:30', day, [[1]]],
  ['a batch until the end of its last minute', '12:00', day, [[1]]],
  ['the next batch after that', '12:01', day, [[2]]],
  ['the last batch after all have ended', '17:00', day, [[2]]],
  ['no batch without goods', '11:00', [batch('10:00', '12:00'), day[1]!], [[2]]],
  [
    'pages of two items, the last one filled up',
    '10:00',
    [batch('10:00', '12:00', 1, 2, 3)],
    [
      [1, 2],
      [3, 1],
    ],
  ],
])('the flash sale shows %s', (_, time, batches, pages) => {
  expect(pricesAt(time, sale(...batches))).toEqual(pages)
})

test('fills a slot with the next item if the first has no content', () => {
  expect(pricesAt('11:00', sale(batch('10:00', '12:00')), picture)).toBe('picture')
  expect(pricesAt('11:00', sale())).toBeUndefined()
})
