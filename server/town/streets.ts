import { distance, type Spot } from './ground'

/** A straight street through the whole town: its distance from the gate in metres, and its slope. */
interface Line {
  name: string
  at: number
  leans: number
}

/** Streets from north to south, the westernmost first. */
const upright: Line[] = [
  { name: '桂花路', at: -760, leans: 0.06 },
  { name: '澜园路', at: -40, leans: 0.02 },
  { name: '听雨巷', at: 520, leans: -0.04 },
  { name: '书院路', at: 1080, leans: 0.05 },
  { name: '柳荫路', at: 1690, leans: 0.03 },
  { name: '望河街', at: 2230, leans: 0.1 },
]

/** Streets from west to east, the northernmost first. */
const level: Line[] = [
  { name: '北塘路', at: 980, leans: -0.05 },
  { name: '临溪路', at: 390, leans: 0.04 },
  { name: '南市街', at: -330, leans: 0.03 },
  { name: '石桥路', at: -860, leans: -0.04 },
  { name: '码头路', at: -1480, leans: 0.02 },
]

const crossing = (one: Line, other: Line): Spot => [
  Math.round(one.at + one.leans * other.at),
  Math.round(other.at + other.leans * one.at),
]

/** All streets as lists of their crossings. 听雨巷 has one less, because the garden lies in its way. */
export const streets: { name: string; spots: Spot[] }[] = [
  ...upright.map((line) => ({
    name: line.name,
    spots: (line.name === '听雨巷' ? level.slice(1) : level).map((other) => crossing(line, other)),
  })),
  ...level.map((line) => ({ name: line.name, spots: upright.map((other) => crossing(other, line)) })),
]

type Piece = [from: Spot, to: Spot]

const pieces = streets.flatMap(({ spots }) => spots.slice(1).map((to, at): Piece => [spots[at]!, to]))

/** The point of a section that is closest to `spot`. */
function nearest([from, to]: Piece, spot: Spot): Spot {
  const [dx, dy] = [to[0] - from[0], to[1] - from[1]]
  const along = ((spot[0] - from[0]) * dx + (spot[1] - from[1]) * dy) / (dx * dx + dy * dy)
  const part = Math.min(1, Math.max(0, along))
  return [from[0] + part * dx, from[1] + part * dy]
}

function entryOf(spot: Spot) {
  const entries = pieces.map((piece) => ({ piece, at: nearest(piece, spot) }))
  return entries.reduce((best, one) => (distance(one.at, spot) < distance(best.at, spot) ? one : best))
}

/** Finds the shortest route through the streets. */
export function wayBetween(from: Spot, to: Spot): { metres: number; spots: Spot[] } {
  const [start, end] = [entryOf(from), entryOf(to)]
  const links: Piece[] = [
    ...pieces,
    ...[start, end].flatMap(({ piece, at }) => piece.map((corner): Piece => [corner, at])),
    ...(start.piece === end.piece ? [[start.at, end.at] as Piece] : []),
  ]
  const key = (spot: Spot) => spot.join()
  const open = new Map([[key(start.at), { metres: 0, spots: [start.at] }]])
  const done = new Set<string>()
  for (;;) {
    const next = [...open.values()].reduce((best, one) => (one.metres < best.metres ? one : best))
    const here = next.spots.at(-1)!
    if (key(here) === key(end.at)) {
      const metres = distance(from, start.at) + next.metres + distance(end.at, to)
      return { metres: Math.round(metres), spots: [from, ...next.spots, to] }
    }
    open.delete(key(here))
    done.add(key(here))
    for (const [one, other] of links) {
      const there = key(one) === key(here) ? other : key(other) === key(here) ? one : null
      if (!there || done.has(key(there))) continue
      const metres = next.metres + distance(here, there)
      if (metres < (open.get(key(there))?.metres ?? Infinity))
        open.set(key(there), { metres, spots: [...next.spots, there] })
    }
  }
}
