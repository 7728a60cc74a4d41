import { distance, type Spot } from './coordinates'

/** A straight street: how far east or north of the gate it passes, in metres, and its slope. */
interface Street {
  name: string
  position: number
  slope: number
}

/** Streets from north to south, the westernmost first. */
const northSouth: Street[] = [
  { name: '桂花路', position: -760, slope: 0.06 },
  { name: '澜园路', position: -40, slope: 0.02 },
  { name: '听雨巷', position: 520, slope: -0.04 },
  { name: '书院路', position: 1080, slope: 0.05 },
  { name: '柳荫路', position: 1690, slope: 0.03 },
  { name: '望河街', position: 2230, slope: 0.1 },
]

/** Streets from west to east, the northernmost first. */
const westEast: Street[] = [
  { name: '北塘路', position: 980, slope: -0.05 },
  { name: '临溪路', position: 390, slope: 0.04 },
  { name: '南市街', position: -330, slope: 0.03 },
  { name: '石桥路', position: -860, slope: -0.04 },
  { name: '码头路', position: -1480, slope: 0.02 },
]

const crossing = (one: Street, other: Street): Spot => [
  Math.round(one.position + one.slope * other.position),
  Math.round(other.position + other.slope * one.position),
]

/** All streets as lists of points. The points of 听雨巷 end before 北塘路. */
export const streets: { name: string; spots: Spot[] }[] = [
  ...northSouth.map((line) => ({
    name: line.name,
    spots: (line.name === '听雨巷' ? westEast.slice(1) : westEast).map((other) => crossing(line, other)),
  })),
  ...westEast.map((line) => ({ name: line.name, spots: northSouth.map((other) => crossing(other, line)) })),
]

type Section = [from: Spot, to: Spot]

const sections = streets.flatMap(({ spots }) => spots.slice(1).map((to, at): Section => [spots[at]!, to]))

function nearestPoint([from, to]: Section, spot: Spot): Spot {
  const [dx, dy] = [to[0] - from[0], to[1] - from[1]]
  const along = ((spot[0] - from[0]) * dx + (spot[1] - from[1]) * dy) / (dx * dx + dy * dy)
  const part = Math.min(1, Math.max(0, along))
  return [from[0] + part * dx, from[1] + part * dy]
}

function findEntry(spot: Spot) {
  const entries = sections.map((piece) => ({ piece, at: nearestPoint(piece, spot) }))
  return entries.reduce((best, one) => (distance(one.at, spot) < distance(best.at, spot) ? one : best))
}

export function findRoute(from: Spot, to: Spot): { metres: number; spots: Spot[] } {
  const [start, end] = [findEntry(from), findEntry(to)]
  const links: Section[] = [
    ...sections,
    ...[start, end].flatMap(({ piece, at }) => piece.map((corner): Section => [corner, at])),
    ...(start.piece === end.piece ? [[start.at, end.at] as Section] : []),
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
