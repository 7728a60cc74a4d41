/** Width in rpx of the window, and of a cell in the strip behind it. */
const WINDOW_WIDTH = 530
export const CELL_WIDTH = 140
/** The strip repeats the awards. A block has three copies, and a draw ends after six blocks. */
const COPIES = 3
const BLOCKS = 6

/** Distance in rpx by which the strip moves to the left to show a cell in the middle of the window. */
export const offsetOf = (cell: number) => (cell + 0.5) * CELL_WIDTH - WINDOW_WIDTH / 2

/** Cell at which a run starts. It has the same award as the current cell, so that the jump is invisible. */
export const startCell = (cell: number, count: number) => (cell % count) + count * Math.ceil(2 / count)

/** Cell at which a run ends, by the place of the award in the list. */
export const endCell = (place: number, count: number) => place + count * COPIES * BLOCKS

/** Number of cells in the strip: enough for a run and for those visible beside the last cell. */
export const cellCount = (count: number) => count * COPIES * (BLOCKS + 1) + 2
