import { sum, type Cents, type Yuan } from '../money'

export const piecesOf = (lines: readonly { nums: number }[]) => sum(lines.map(({ nums }) => nums))

/** Amount per piece in yuan, with six decimals, so that `priceOfPieces` gives the exact total. */
export const pricePerPiece = (total: Cents, pieces: number) => (pieces ? total / pieces / 100 : 0).toFixed(6)

export const priceOfPieces = (piece: Yuan = 0, pieces: number): Cents =>
  Math.round((Math.round(Number(piece) * 1e6) * pieces) / 1e4)
