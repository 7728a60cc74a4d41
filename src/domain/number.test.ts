import { expect, test } from 'vitest'
import { countFloat, PrefixInteger, toDecimal2, toFixedFunc } from './number'

test.each([
  [5, undefined, '5.00'],
  [12.3, undefined, '12.30'],
  ['12.345元', undefined, '12.35'],
  [1.005, undefined, '1.00'],
  [2.675, undefined, '2.68'],
  [-0.125, undefined, '-0.12'],
  [12.3, 1, '12.3'],
  [1.234, 1, '1.23'],
  ['免费', undefined, 0],
  [undefined, undefined, 0],
])('toDecimal2(%j, %j) returns %j', (value, digits, text) => {
  expect(toDecimal2(value, digits)).toBe(text)
})

test('countFloat removes the rounding errors of sums', () => {
  expect(countFloat(0.1 + 0.2, 2)).toBe(0.3)
  expect(countFloat(3.5, 0)).toBe(4)
})

test('toFixedFunc does not change texts', () => {
  expect([2.675, 0.125, '12.3'].map(toFixedFunc)).toEqual(['2.67', '0.13', '12.3'])
})

test('PrefixInteger pads short numbers and keeps long ones', () => {
  expect([7, 123].map((hours) => PrefixInteger(hours, 2))).toEqual(['07', '123'])
})
