import { expect, test } from 'vitest'
import { createTextIndex } from './textIndex'

const names = [
  ['青瓷 提梁壶', '配月白小杯'],
  ['月白 盖碗', '与青瓷同釉'],
  ['丝巾', '一年四景'],
  ['Moon 台历 150ml', ''],
]
const index = createTextIndex(names.entries(), ([, fields]) => fields)
const found = (text: string) => index.find(text).map(([n]) => n)

test.each([
  ['', [0, 1, 2, 3]],
  ['青瓷', [0, 1]],
  ['月白', [1, 0]],
  ['瓷提', [0]],
  ['壶配', []],
  ['moon台', [3]],
  ['１５０ＭＬ', [3]],
  ['丝巾。', [2]],
  ['？？', []],
  ['盖碗 青瓷', [1, 0]],
  ['杯', [0]],
  ['杯盘', []],
  ['碗子', [1]],
  ['蓝色盖碗', [1]],
])('finds "%s" by any of its words, and lists matches in names first', (text, expected) => {
  expect(found(text)).toEqual(expected)
})

test.each([
  ['青磁', '青瓷'],
  ['瓷青', '青瓷'],
  ['提粱虎', '提梁壶'],
  ['青青瓷', '青瓷'],
  ['丝金', '丝巾'],
  ['青磁 盖碗', '青瓷 盖碗'],
  ['蓝色盖碗', '盖碗'],
  ['碗子', undefined],
  ['青瓷', undefined],
  ['飞机', undefined],
  ['壶(+', undefined],
])('corrects "%s" to "%s"', (typed, meant) => {
  expect(index.correct(typed)).toBe(meant)
})
