/** Width in rpx of the window, and of a cell in the strip behind it. */
const WINDOW_WIDTH = 530
export const CELL_WIDTH = 140
/** Cells that are visible on each side of the middle one. */
const SIDE_CELLS = 2
/** The strip repeats the awards. A draw ends after this many repetitions. */
const REPETITIONS = 18

/** Distance in rpx by which the strip moves to the left to show a cell in the middle of the window. */
export const offsetOf = (cell: number) => (cell + 0.5) * CELL_WIDTH - WINDOW_WIDTH / 2

/** Cell at which a run starts. It has the same award as the current cell, so that the jump is invisible. */
export const startCell = (cell: number, count: number) =>
  (cell % count) + count * Math.ceil(SIDE_CELLS / count)

/** Cell at which a run ends, by the index of the award in the list. */
export const endCell = (index: number, count: number) => index + count * REPETITIONS

/** Number of cells in the strip: enough for a run and for those visible beside the last cell. */
export const cellCount = (count: number) => count * (REPETITIONS + 1) + SIDE_CELLS
