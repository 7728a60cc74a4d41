/** In rpx: the window, and one cell of the strip behind it. */
const WINDOW = 530
export const CELL = 140
/** The awards come three times to a block; a draw runs past six of them. */
const COPIES = 3
const BLOCKS = 6

/** How far the strip lies to the left when a cell is in the middle of the window. */
export const offsetOf = (cell: number) => (cell + 0.5) * CELL - WINDOW / 2

/** Where the strip begins a run: another cell with the award that it stands on, so that nobody sees it jump. */
export const startOf = (cell: number, count: number) => (cell % count) + count * Math.ceil(2 / count)

/** The cell where it comes to rest, by the award's place in the list. */
export const restOf = (place: number, count: number) => place + count * COPIES * BLOCKS

/** So many cells are needed for every run, with some beyond the one in the middle. */
export const lengthOf = (count: number) => count * COPIES * (BLOCKS + 1) + 2
