import { expect, test } from 'vitest'
import { blankWriting, cleanText, published } from './writing'

test.each([
  ['a tag', '好<b>看</b>的<br/>', 20, '好看的'],
  ['a lone bracket', '3 < 5', 20, '3 < 5'],
  ['what stands between two', '尺寸<10cm，水温>80度', 20, '尺寸<10cm，水温>80度'],
  ['what fits', '12345', 5, '12345'],
  ['what is too long', '123456', 5, '12345'],
  ['an emoji at the edge', '1234🏺壶', 5, '1234🏺'],
  ['an emoji that fits', '123🏺壶', 5, '123🏺壶'],
])('%s', (_, text, longest, clean) => {
  expect(cleanText(text, longest)).toBe(clean)
})

test('bought goods and goods of the author travel under their own numbers', () => {
  const goods = (selTab: 1 | 2) => published({ ...blankWriting(''), goods_id: [7], selTab }).goods_id
  expect([goods(1), goods(2)]).toEqual([[{ id: 7, type: 2 }], [{ id: 7, type: 1 }]])
})
