import { expect, test } from 'vitest'
import { redPacketDeduction } from './redPacket'

test.each([
  [10000, 500, 1, 0],
  [10000, 501, 1, 500],
  [1250, 3000, 2, 1250],
  [2000, 1000, 3, 997],
  [0, 3000, 1, 0],
])('a balance of %i reduces an order of %i from %i shops by %i', (balance, payable, shops, deduction) => {
  expect(redPacketDeduction(balance, payable, shops)).toBe(deduction)
})
