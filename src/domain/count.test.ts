import { expect, test } from 'vitest'
import { digitsNum, liveCount, sizeText } from './count'

test.each([
  [9999, '9999', '9999'],
  [10000, '1w', '1w'],
  [12345, '1.23w', '1.23w'],
  [15050, '1.51w', '1.5w'],
  [99999, '10w', '9.99w'],
])('shows %d as %s, and as %s in live rooms', (count, text, inRooms) => {
  expect([digitsNum(count), liveCount(count)]).toEqual([text, inRooms])
})

test.each([
  [0, '0B'],
  [1023, '1023B'],
  [1024, '1.00KB'],
  [1048575, '1024.00KB'],
  [1048576, '1.00MB'],
  [5 * 1024 ** 4, '5120.00GB'],
])('shows %d bytes as %s', (bytes, text) => {
  expect(sizeText(bytes)).toBe(text)
})
