/*
 * Checks the shift of a point in Beijing, and that Paris, outside the rectangle, comes back
 * unchanged.
 */
import { expect, it } from 'vitest'
import { toGcj02 } from './gcj02'

it('shifts only positions within China', () => {
  const beijing = toGcj02({ latitude: 39.915, longitude: 116.404 })
  expect(beijing.latitude).toBeCloseTo(39.916404, 6)
  expect(beijing.longitude).toBeCloseTo(116.410244, 6)
  const paris = { latitude: 48.8566, longitude: 2.3522 }
  expect(toGcj02(paris)).toEqual(paris)
})
