/** The light runs clockwise around the button in the middle; these are the cells, in reading order. */
const RING = [0, 1, 2, 5, 8, 7, 6, 3]
const CELLS = 9
const BUTTON = 4

/** How long the light stays on a cell, in ms: at first, while it runs, and before it may stop. */
const FIRST = 300
const FASTEST = 50
const SLOWEST = 200
const CHANGE = 15
/** So long after the start it begins to slow down. */
const SLOWS = 5000

/** The cell of an award, by its place from 1. What is not on the board lies on the last cell. */
export function cellOf(place: unknown) {
  const key = Number(place)
  if (!Number.isInteger(key) || key < 1 || key >= CELLS) return CELLS - 1
  return key <= BUTTON ? key - 1 : key
}

/** The awards with the button among them, as null. */
export function boardOf<Award>(awards: Award[]): (Award | null)[] {
  return [...awards.slice(0, BUTTON), null, ...awards.slice(BUTTON, CELLS - 1)]
}

export interface Step {
  cell: number
  /** In ms from the start. */
  at: number
}

/**
 * The way of the light from the cell where it stands (-1: from nowhere) to the award: it gathers speed, runs, and
 * slows down until a step falls on the award's cell.
 */
export function lap(from: number, to: number): Step[] {
  const steps: Step[] = []
  let wait = FIRST
  let at = 0
  let ring = RING.indexOf(from)
  for (;;) {
    at += wait
    ring = (ring + 1) % RING.length
    const cell = RING[ring]!
    steps.push({ cell, at })
    if (at < SLOWS) {
      if (wait > FASTEST) wait -= CHANGE
    } else if (wait < SLOWEST) wait += CHANGE
    else if (cell === to) return steps
  }
}
