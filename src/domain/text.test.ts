import { expect, test } from 'vitest'
import { containsSpecialCharacters, isPhoneNumber, numberToChinese } from './text'

test.each([
  [0, '零'],
  [7, '七'],
  [11, '一十一'],
  [110, '一百一十'],
  [1001, '一千零一'],
  [10100, '一万零一百'],
  [99999, '九万九千九百九十九'],
  [100000, 100000],
])('%i in Chinese is %s', (value, text) => {
  expect(numberToChinese(value)).toBe(text)
})

test('mobile numbers have 11 digits and a known beginning', () => {
  const numbers = ['13800138000', '12800138000', '1380013800', '138001380000', '1380013800a']
  expect(numbers.filter(isPhoneNumber)).toEqual(['13800138000'])
})

test('blanks and Chinese count as special characters', () => {
  expect(['abc123', 'ab c', '密码a1'].map(containsSpecialCharacters)).toEqual([false, true, true])
})
