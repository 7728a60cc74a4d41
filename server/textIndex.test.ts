import { expect, test } from 'vitest'
import { bestMatches, createTextIndex, type SearchTexts } from './textIndex'

const rows: SearchTexts[] = [
  { name: '青瓷 提梁壶', kinds: ['茶壶', '提梁壶'], traits: ['青瓷', '竹'], description: '配月白小杯' },
  { name: '月白 盖碗', kinds: ['盖碗'], traits: ['白色'], description: '与青瓷同釉' },
  { name: '丝巾', kinds: ['围巾'], traits: ['白色'], details: ['半亩丝'], description: '一年四景' },
  { name: 'Moon 台历 150ml', kinds: ['日历'], description: '每月一张丝巾图案' },
  { name: '丝巾扣', kinds: ['扣子'] },
]
const index = createTextIndex(rows, (row) => row)
const found = (text: string) => index.find(text).map((row) => rows.indexOf(row))

test.each([
  ['', [0, 1, 2, 3, 4]],
  ['青瓷', [0, 1]],
  ['月白', [1, 0]],
  ['瓷提', [0]],
  ['壶配', []],
  ['moon台', [3]],
  ['１５０ＭＬ', [3]],
  ['？？', []],
  ['盖碗 提梁壶', [0, 1]],
  ['杯', [0]],
  ['杯盘', []],
  ['盖碗盖碗', [1]],
  // The thing itself, then another one with the word in its name, then a description.
  ['丝巾。', [2, 4, 3]],
  // Only the thing, although others are white, too.
  ['白色围巾', [2]],
  ['白色的围巾', [2]],
  ['白色 茶壶', [0]],
  ['白色 青瓷', [1, 0, 2]],
  ['复古茶壶', [0]],
  ['茶壶日式', [0]],
  ['青青瓷', [0, 1]],
  ['茶壶刷', []],
  // 扣 ends a name, but 巾扣 is no word.
  ['毛巾扣', []],
  // A single character counts only if all the others are known, too.
  ['竹茶壶', [0]],
  ['毛竹', []],
])('finds "%s" by any of its words, the best matches first', (text, expected) => {
  expect(found(text)).toEqual(expected)
})

test.each([
  ['丝巾', 0.5, [2, 4]],
  ['丝巾', 0.8, [2]],
  ['半亩丝', 0.8, [2]],
  ['一年四景', 0.8, [2]],
])('for "%s", leaves out what has less than %d of the best score', (text, share, expected) => {
  expect(bestMatches(index.match(text), share).map(({ row }) => rows.indexOf(row))).toEqual(expected)
})

test.each([
  ['青磁', '青瓷'],
  ['瓷青', '青瓷'],
  ['提粱虎', '提梁壶'],
  ['丝金', '丝巾'],
  ['青磁 盖碗', '青瓷 盖碗'],
  ['盖碗刷', '盖碗'],
  ['蓝色盖碗', undefined],
  ['碗子', undefined],
  ['青瓷', undefined],
  ['飞机', undefined],
  // 扣子 sounds the same, but has only 子 in common.
  ['寇子', undefined],
  // 四景 sounds the same, but is only in a description.
  ['四井', undefined],
  ['壶(+', undefined],
])('corrects "%s" to "%s"', (typed, meant) => {
  expect(index.correct(typed)).toBe(meant)
})
