/** Cells around the button in clockwise order. Cells are numbered in reading order. */
const CLOCKWISE_CELLS = [0, 1, 2, 5, 8, 7, 6, 3]
const CELLS = 9
const BUTTON = 4

/**
 * Milliseconds for which the light stays on a cell: `FIRST` at the start, about `FASTEST` at full speed, at least
 * `SLOWEST` before it stops. `CHANGE`: difference from one cell to the next.
 */
const FIRST = 300
const FASTEST = 50
const SLOWEST = 200
const CHANGE = 15
/** Milliseconds after which the light slows down. */
const SLOWDOWN_START = 5000

/** Cell of an award by its place, counted from 1. An award that is not on the board gets the last cell. */
export function cellOf(place: unknown) {
  const key = Number(place)
  if (!Number.isInteger(key) || key < 1 || key >= CELLS) return CELLS - 1
  return key <= BUTTON ? key - 1 : key
}

/** The awards in reading order, with null for the button. */
export function boardOf<Award>(awards: Award[]): (Award | null)[] {
  return [...awards.slice(0, BUTTON), null, ...awards.slice(BUTTON, CELLS - 1)]
}

export interface Step {
  cell: number
  /** Milliseconds since the start. */
  at: number
}

/**
 * Steps of the light from a cell to that of the award. `from` is -1 if no cell is lit. The light speeds up, runs,
 * slows down and stops at the award.
 */
export function lightSteps(from: number, to: number): Step[] {
  const steps: Step[] = []
  let wait = FIRST
  let at = 0
  let ring = CLOCKWISE_CELLS.indexOf(from)
  for (;;) {
    at += wait
    ring = (ring + 1) % CLOCKWISE_CELLS.length
    const cell = CLOCKWISE_CELLS[ring]!
    steps.push({ cell, at })
    if (at < SLOWDOWN_START) {
      if (wait > FASTEST) wait -= CHANGE
    } else if (wait < SLOWEST) wait += CHANGE
    else if (cell === to) return steps
  }
}
