import { expect, test } from 'vitest'
import { getDistance, isIn } from './geo'

test('calculates distances, also between equal points', () => {
  expect(getDistance(121, 31, 121, 32)).toBe(111.3195)
  // The calculated cosine for these equal points is above 1.
  expect(getDistance('121', '8', '121', '8')).toBe(0)
})

test('includes the lower and right border of a square, but not the others', () => {
  const square = [
    [0, 0],
    [4, 0],
    [4, 4],
    [0, 4],
  ].map(([lng, lat]) => ({ lng: lng!, lat: lat! }))
  const inside = (lng: number, lat: number) => isIn({ lng, lat }, square)
  expect([inside(2, 2), inside(2, 0), inside(4, 2), inside(4, 0)]).toEqual([true, true, true, true])
  expect([inside(2, 4), inside(0, 2), inside(0, 0), inside(5, 2)]).toEqual([false, false, false, false])
  expect(isIn({ lng: 1, lat: 0 }, square.slice(0, 2))).toBe(false)
})
