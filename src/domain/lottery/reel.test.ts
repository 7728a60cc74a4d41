import { expect, test } from 'vitest'
import { CELL_WIDTH, cellCount, offsetOf, endCell, startCell } from './reel'

test.each([1, 2, 4, 6, 9])(
  'runs a reel of %i awards forward to the drawn one, without an empty part in its window',
  (count) => {
    for (let stands = 0; stands < count; stands++)
      for (let index = 0; index < count; index++) {
        const [start, rest] = [startCell(endCell(stands, count), count), endCell(index, count)]
        expect([start % count, rest % count]).toEqual([stands, index])
        expect(rest - start).toBeGreaterThan(10)
        expect(offsetOf(start)).toBeGreaterThanOrEqual(0)
        expect(offsetOf(rest) + 530).toBeLessThanOrEqual(cellCount(count) * CELL_WIDTH)
      }
  },
)
