/*
 * Checks the path of the light round the board and the mapping from award places to cells.
 */
import { expect, test } from 'vitest'
import { boardOf, cellOf, lightSteps } from './lightSteps'

// Award 6 lies seven steps beyond award 4 on the ring, at 210 ms each: 6525 + 7 × 210 = 7995.
test.each([
  { place: 4, steps: 72, at: 6525, cell: 3 },
  { place: 6, steps: 79, at: 7995, cell: 6 },
])('stops the light on award $place after $steps steps', ({ place, steps, at, cell }) => {
  const way = lightSteps(-1, cellOf(place))
  expect(way[0]).toEqual({ cell: 0, at: 300 })
  expect([way.length, way.at(-1)]).toEqual([steps, { cell, at }])
})

test('moves the light from cell to cell around the button until it reaches the award', () => {
  const next: Record<number, number> = { 0: 1, 1: 2, 2: 5, 5: 8, 8: 7, 7: 6, 6: 3, 3: 0 }
  for (const from of Object.keys(next).map(Number))
    for (const to of Object.keys(next).map(Number)) {
      const way = lightSteps(from, to)
      expect(way.at(-1)!.cell).toBe(to)
      // The accumulator is the previous cell, beginning with `from`; the comma expression checks
      // the step and passes the present cell on.
      way.reduce((before, { cell }) => (expect(cell).toBe(next[before]), cell), from)
    }
})

test('gives each award its own cell, and an unknown one the last cell', () => {
  // The ninth award finds no room, because the button takes the middle cell; so place 5 lies on
  // cell 5, not 4.
  const board = boardOf([1, 2, 3, 4, 5, 6, 7, 8, 9])
  expect(board).toHaveLength(9)
  expect([1, 2, 3, 4, 5, 6, 7, 8].map((place) => board[cellOf(place)])).toEqual([1, 2, 3, 4, 5, 6, 7, 8])
  for (const odd of ['', 0, 9, -1, undefined, 'x', 2.5]) expect(cellOf(odd)).toBe(8)
})
