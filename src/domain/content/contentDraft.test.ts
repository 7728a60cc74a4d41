import { expect, test } from 'vitest'
import { emptyDraft, cleanText, toPublished } from './contentDraft'

test.each([
  ['Removes tags', '好<b>看</b>的<br/>', 20, '好看的'],
  ['Keeps a single bracket', '3 < 5', 20, '3 < 5'],
  ['Keeps brackets that are not a tag', '尺寸<10cm，水温>80度', 20, '尺寸<10cm，水温>80度'],
  ['Keeps a text of the maximum length', '12345', 5, '12345'],
  ['Truncates a longer text', '123456', 5, '12345'],
  ['Counts an emoji at the limit as one character', '1234🏺壶', 5, '1234🏺'],
  ['Counts an emoji before the limit as one character', '123🏺壶', 5, '123🏺壶'],
])('%s', (_, text, longest, clean) => {
  expect(cleanText(text, longest)).toBe(clean)
})

test('converts the sources of goods to the numbers of the server', () => {
  const goods = (selTab: 1 | 2) => toPublished({ ...emptyDraft(''), goods_id: [7], selTab }).goods_id
  expect([goods(1), goods(2)]).toEqual([[{ id: 7, type: 2 }], [{ id: 7, type: 1 }]])
})
