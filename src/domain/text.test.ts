import { expect, test } from 'vitest'
import { containsSpecialCharacters, groupMobile, isPhoneNumber, mobileDigits, numberToChinese } from './text'

test.each([
  [0, '零'],
  [7, '七'],
  [11, '一十一'],
  [110, '一百一十'],
  [1001, '一千零一'],
  [10100, '一万零一百'],
  [99999, '九万九千九百九十九'],
  [100000, 100000],
])('writes %i in Chinese as %s', (value, text) => {
  expect(numberToChinese(value)).toBe(text)
})

test('accepts mobile numbers with 11 digits and a known prefix', () => {
  const numbers = ['13800138000', '12800138000', '1380013800', '138001380000', '1380013800a']
  expect(numbers.filter(isPhoneNumber)).toEqual(['13800138000'])
})

test.each([
  ['138 0000 0001', '13800000001'],
  ['+86 138-0000-0001', '13800000001'],
  ['008613800000001', '13800000001'],
  ['＋８６　１３８００００　０００１', '13800000001'],
  ['8613', '8613'],
])('reads the digits of %j', (text, digits) => expect(mobileDigits(text)).toBe(digits))

test.each([
  ['138', '138'],
  ['1380', '138 0'],
  ['13800000001', '138 0000 0001'],
])('shows %s in groups of digits', (digits, text) => expect(groupMobile(digits)).toBe(text))

test('treats spaces and Chinese characters as special characters', () => {
  expect(['abc123', 'ab c', '密码a1'].map(containsSpecialCharacters)).toEqual([false, true, true])
})
