import { expect, test } from 'vitest'
import { splitAmount, sum, toCents, toShortPrice, toShortYuan, toYuan } from './money'

test.each([
  [2.675, 268],
  ['1.005', 101],
  [0.1 + 0.2, 30],
  ['12', 1200],
  ['.5', 50],
  [-1.5, -150],
  ['0.994', 99],
  ['', 0],
  ['面议', 0],
  [null, 0],
])('converts %j yuan to %s cents', (yuan, cents) => expect(toCents(yuan)).toBe(cents))

test.each([
  [0, '0.00', '0', '0'],
  [5, '0.05', '0.05', '0.05'],
  [1050, '10.50', '10.50', '10.5'],
  [100000, '1000.00', '1000', '1000'],
  [-150, '-1.50', '-1.50', '-1.5'],
])('shows %s cents as %s, as a short price %s and in a sentence %s', (cents, full, price, short) => {
  expect(toYuan(cents)).toBe(full)
  expect(toShortPrice(cents)).toBe(price)
  expect(toShortYuan(cents)).toBe(short)
})

test('divides an amount exactly, and gives no line more than its price', () => {
  expect(splitAmount(100, [1, 1, 1])).toEqual([33, 34, 33])
  expect(splitAmount(10, [0, 0])).toEqual([0, 0])
  for (let round = 0; round < 500; round++) {
    const weights = Array.from({ length: 1 + (round % 7) }, () => Math.floor(Math.random() * 300))
    const amount = Math.floor(Math.random() * (sum(weights) + 1))
    const shares = splitAmount(amount, weights)
    expect(sum(shares)).toBe(amount)
    expect(shares.every((share, line) => share >= 0 && share <= weights[line]!)).toBe(true)
  }
})
