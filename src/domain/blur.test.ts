import { expect, test } from 'vitest'
import { gaussBlur } from './blur'

const picture = (width: number, height: number, colour: (x: number, y: number) => number[]) => ({
  width,
  height,
  data: Uint8ClampedArray.from(
    Array.from({ length: width * height }, (_, index) =>
      colour(index % width, Math.floor(index / width)),
    ).flat(),
  ),
})

test('keeps an even colour, also at the edges', () => {
  const even = picture(7, 4, () => [10, 120, 230, 255])
  expect(gaussBlur(structuredClone(even), 15)).toEqual(even)
})

test('spreads a dot evenly in both directions', () => {
  const { data } = gaussBlur(
    picture(5, 5, (x, y) => [x === 2 && y === 2 ? 255 : 0, 0, 0, 255]),
    1,
  )
  const red = (x: number, y: number) => data[(y * 5 + x) * 4]!
  expect(red(2, 2)).toBeLessThan(100)
  expect(red(1, 2)).toBeGreaterThan(red(0, 2))
  expect(red(3, 2)).toBe(red(1, 2))
  expect(red(2, 3)).toBe(red(2, 1))
  expect(red(2, 1)).toBeGreaterThan(red(2, 0))
})
