import { expect, test } from 'vitest'
import { digitsNum } from './count'

test.each([
  [9999, '9999'],
  [10000, '1w'],
  [12345, '1.23w'],
  [15050, '1.51w'],
  [99999, '10w'],
])('%d is shown as %s', (count, text) => {
  expect(digitsNum(count)).toBe(text)
})
