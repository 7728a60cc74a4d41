import { expect, test } from 'vitest'
import { closedText, isComplete } from './questionnaire'

const at = (...parts: [number, number, number, number, number]) => new Date(...parts).getTime() / 1000
const window = {
  activity_start_at: at(2023, 6, 5, 9, 30),
  activity_end_at: at(2023, 10, 12, 18, 5),
  has_buy: 1,
  goods_id: 1,
}

test.each([
  ['Is closed before the start', window.activity_start_at - 1, '活动将在2023年7月05日 09:30开始'],
  ['Is open from the first second', window.activity_start_at, ''],
  ['Is open in the last second', window.activity_end_at - 1, ''],
  ['Is closed at the end', window.activity_end_at, '活动已于2023年11月12日 18:05结束'],
])('%s', (_when, now, text) => expect(closedText(window, now)).toBe(text))

test('requires a valid answer to each question', () => {
  const all = { sex: 2, age: 4, appearance: 5, taste: 1, buy_back: 4, advice: '淡一点' }
  expect(isComplete(all)).toBe(true)
  for (const gap of [{ sex: 0 }, { sex: 3 }, { age: 1.5 }, { advice: ' ' }])
    expect(isComplete({ ...all, ...gap })).toBe(false)
})
