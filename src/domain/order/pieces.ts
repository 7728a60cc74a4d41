import type { Cents, Yuan } from '../money'

/** One of so many pieces, in yuan: so finely that the pieces together come to the whole again, to the cent. */
export const pricePerPiece = (whole: Cents, pieces: number) => (pieces ? whole / pieces / 100 : 0).toFixed(6)

/** What so many of them come to. */
export const priceOfPieces = (piece: Yuan = 0, pieces: number): Cents =>
  Math.round((Math.round(Number(piece) * 1e6) * pieces) / 1e4)
