import { n, type Brush } from './brush'
import { shades } from './shades'
import { things as allThings, type Pose } from './things'
import { at, appLogo } from './things/parts'
import type { Thing } from './things/thing'

/** A thing with its position among others. */
export interface Piece {
  thing: Thing
  body: string
  x: number
  y: number
  scale: number
}

export const boundsOf = (pieces: Piece[]) => {
  const edges = pieces.map(({ thing, x, y, scale }) => ({
    left: x - (thing.wide * scale) / 2,
    right: x + (thing.wide * scale) / 2,
    top: y - thing.tall * scale,
    bottom: y,
  }))
  return {
    left: Math.min(...edges.map(({ left }) => left)),
    right: Math.max(...edges.map(({ right }) => right)),
    top: Math.min(...edges.map(({ top }) => top)),
    bottom: Math.max(...edges.map(({ bottom }) => bottom)),
  }
}

/** Puts the things into a cardboard box, with paper around them. */
export function packThings(b: Brush, pieces: Piece[], pose: Pose): Piece[] {
  const { left, right, top } = boundsOf(pieces)
  const kraft = shades('kraft')
  const paper = shades('paper')
  const content = pieces.map(({ body, x, y, scale }) => at(x, y, body, scale)).join('')
  const [middle, width, tall] = [(left + right) / 2, right - left, -top]
  if (pose === 'lies') {
    const [w, h] = [width / 2 + 22, tall + 44]
    const tray = (k: number) =>
      `M${-w * k} ${-h / 2 - (h / 2) * k}H${w * k}V${-h / 2 + (h / 2) * k}H${-w * k}z`
    const folds = `M${-w} ${-h * 0.8}L${-w * 0.3} ${-h * 0.9}L${w * 0.2} ${-h * 0.78}L${w} ${-h * 0.92}M${-w} ${-h * 0.2}L${-w * 0.2} ${-h * 0.08}L${w * 0.4} ${-h * 0.2}L${w} ${-h * 0.1}`
    const body =
      at(
        w * 0.42,
        -h * 0.16,
        b.resting(b.solid(tray(1), kraft, 6, 0), tray(1)) +
          appLogo(0, -h / 2, Math.min(w, h) * 0.4, kraft.deep),
        0.98,
        9,
      ) +
      b.resting(b.solid(tray(1), kraft, 5, 0), tray(1)) +
      b.flat(tray(0.94), b.linear([paper.dark, paper.main, '#fff'], 0.7, 1)) +
      b.line(folds, paper.dark, 2.4, 0.7) +
      at(-middle, -22, content)
    return [
      {
        thing: { ...allThings.badge!, wide: w * 2.9, tall: h * 1.24 },
        body: at(-w * 0.2, -h * 0.02, body),
        x: 0,
        y: 0,
        scale: 1,
      },
    ]
  }
  const w = width / 2 + 18
  const front = Math.min(tall * 0.46, w * 0.9)
  const lid = front * 0.62
  const step = w / 5
  const crumpled = Array.from(
    { length: 9 },
    (_, index) => `L${n(-w + (index + 1) * step)} ${n(-front + (index % 2 ? -12 : 4) - (index % 3) * 4)}`,
  ).join('')
  const body =
    b.solid(`M${-w} ${-front - lid}H${w}V${-front}H${-w}z`, kraft, 6, 0) +
    b.flat(`M${-w} ${-front}L${-w + 10} ${-front - 16}H${w - 10}L${w} ${-front}z`, kraft.deep) +
    at(-middle, -front * 0.24, content) +
    b.solid(`M${-w + 2} ${-front + 6}V${-front - 10}${crumpled}L${w - 2} ${-front + 6}z`, paper, 5, 0) +
    b.solid(`M${-w} ${-front}H${w}V0H${-w}z`, kraft, 8, 0) +
    b.line(`M${-w} ${-front}H${w}`, kraft.light, 1.6) +
    appLogo(0, -front / 2, front * 0.46, kraft.deep)
  return [
    {
      thing: { ...allThings.parcel!, wide: w * 2, tall: Math.max(front + lid, front * 0.24 + tall) },
      body,
      x: 0,
      y: 0,
      scale: 1,
    },
  ]
}
