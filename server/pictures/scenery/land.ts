import { n, oval, through, type Brush, type Point } from '../brush'
import { drawThings, UPRIGHT } from '../stillLife'
import { sceneOf } from '../scene'
import { at } from '../things/parts'

/** Width of all landscapes. */
export const WIDE = 750
/** Height of a landscape between two sections. */
export const VIEW = 400

/** A number that looks random, but is always the same for the same arguments. */
export const pseudoRandom = (index: number, seed = 1) =>
  (Math.sin(index * 127.1 + seed * 311.7) * 43758.5453) % 1
export const randomFraction = (index: number, seed = 1) => Math.abs(pseudoRandom(index, seed))

export const many = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, index) => draw(index)).join('')

export const sky = (b: Brush, height: number, colours: string[]) =>
  b.flat(`M0 0H${WIDE}V${height}H0z`, b.linear(colours, 0, 1))

export const disc = (x: number, y: number, r: number) => oval(x, y, r, r)

export const halo = (b: Brush, x: number, y: number, r: number, colour: string, strength = 0.9) =>
  b.flat(
    disc(x, y, r),
    b.radial([`${colour} 0 ${strength}`, `${colour} .55 ${n(strength * 0.4)}`, `${colour} 1 0`]),
  )

const ridgeHeight = (x: number, y: number, swing: number, seed: number) =>
  y + Math.sin(x / 120 + seed * 2.3) * swing + Math.sin(x / 61 + seed * 5.1) * swing * 0.35

/** A row of hills. By default it fades out downwards. */
export function ridge(b: Brush, { y, swing = 26, seed = 1, colour, depth = 300, from = 0.8, to = 0 }: Ridge) {
  const points = Array.from({ length: 16 }, (_, index): Point => {
    const x = -60 + index * 58
    return [x, ridgeHeight(x, y, swing, seed)]
  })
  const [[x, top]] = points as [Point]
  return b.flat(
    `M${n(x)} ${n(top)}${through(points)}V${n(y + depth)}H${n(x)}z`,
    b.linear(
      [
        `${colour} 0 ${from}`,
        `${colour} .2 ${from}`,
        `${colour} .5 ${n((from + to) / 2 + 0.1)}`,
        `${colour} 1 ${to}`,
      ],
      0,
      1,
    ),
  )
}
interface Ridge {
  y: number
  swing?: number
  seed?: number
  colour: string
  depth?: number
  /** Opacity at the top, and at the foot. */
  from?: number
  to?: number
}
/** Height of a ridge at x, for things that stand on it. */
export const onRidge = (x: number, { y, swing = 26, seed = 1 }: Pick<Ridge, 'y' | 'swing' | 'seed'>) =>
  n(ridgeHeight(x, y, swing, seed))

const placed = (x: number, y: number, size: number, content: string, isTurned = false) =>
  `<g transform="translate(${n(x)} ${n(y)})scale(${isTurned ? -size : size} ${size})">${content}</g>`

export const crane = (x: number, y: number, size = 1, isTurned = false) =>
  placed(
    x,
    y,
    size,
    '<path d="M0 0c10-16 26-24 44-22-10 6-18 14-22 24 10 0 20-3 30-9l16-2-14 6c-12 8-24 13-36 12-4 12-14 22-28 26 6-10 8-20 6-29C-12 6-24 10-34 10c10-4 22-10 34-10z" fill="#fffaf3"/><path d="M44-22c-8 1-16 4-23 9 6 0 14-2 23-9zM-10 35c6-4 10-9 13-15-6 3-10 8-13 15z" fill="#4a4544"/><circle cx="53" cy="-8" r="2.4" fill="#d8453f"/>',
    isTurned,
  )

export const pavilion = (x: number, y: number, size: number, colour: string) =>
  placed(
    x,
    y,
    size,
    `<path fill="${colour}" d="M-34-30c14-2 26-12 34-26 8 14 20 24 34 26l-2 5h-64zM-2-62h4v8h-4zM-24-25h4V0h-4zM20-25h4V0h-4zM-8-25h3V0h-3zM5-25h3V0H5zM-30-2h60v5h-60z"/>`,
  )

export const pine = (x: number, y: number, size: number, colour: string) =>
  placed(
    x,
    y,
    size,
    `<path fill="${colour}" d="M-3 0c2-22-6-34 0-58 4-16 14-24 12-40l6 2c0 18-10 26-12 42-3 20 4 34 3 54zM-38-52c4-10 16-12 22-8 6-8 20-8 26 2-8 8-40 14-48 6zM-12-92c4-12 18-14 24-8 8-6 24-4 28 6-10 8-46 10-52 2zM2-30c4-8 14-10 20-6 8-4 18-2 20 6-8 6-34 8-40 0z"/>`,
  )

export const boat = (x: number, y: number, size: number, colour: string) =>
  placed(
    x,
    y,
    size,
    `<path fill="${colour}" d="M-50 0c16 8 70 10 104-4-6 12-22 18-50 18-30 0-46-4-54-14z"/><path fill="${colour}" opacity=".8" d="M-16 2c0-18 10-24 22-24s20 6 20 22c-12 4-30 4-42 2z"/><path d="M-60 26h50M-20 32h70M20 24h52" stroke="${colour}" opacity=".3"/>`,
  )

export const ripples = (b: Brush, spots: [x: number, y: number, count: number][]) =>
  b.line(
    spots.map(([x, y, count]) => `M${x} ${y}c40-10 60 10 100 0${'s60 10 100 0'.repeat(count)}`).join(''),
    '#fff',
    1.6,
    0.7,
  )

export function fir(b: Brush, x: number, y: number, tall: number, colour: string, snow = '') {
  const branch = (index: number) => {
    const [top, w, h] = [-tall + index * tall * 0.24, tall * (0.16 + index * 0.08), tall * 0.38]
    const shape = `M0 ${n(top)}C${n(w * 0.25)} ${n(top + h * 0.5)} ${n(w * 0.7)} ${n(top + h * 0.85)} ${n(w)} ${n(top + h)}Q0 ${n(top + h * 0.84)} ${n(-w)} ${n(top + h)}C${n(-w * 0.7)} ${n(top + h * 0.85)} ${n(-w * 0.25)} ${n(top + h * 0.5)} 0 ${n(top)}z`
    const cap = `M0 ${n(top)}C${n(w * 0.2)} ${n(top + h * 0.4)} ${n(w * 0.42)} ${n(top + h * 0.62)} ${n(w * 0.62)} ${n(top + h * 0.78)}Q${n(w * 0.3)} ${n(top + h * 0.6)} ${n(w * 0.1)} ${n(top + h * 0.72)}Q${n(-w * 0.2)} ${n(top + h * 0.5)} ${n(-w * 0.42)} ${n(top + h * 0.7)}C${n(-w * 0.3)} ${n(top + h * 0.5)} ${n(-w * 0.1)} ${n(top + h * 0.3)} 0 ${n(top)}z`
    return b.flat(shape, colour) + (snow && b.flat(cap, snow, 0.92))
  }
  const trunk = b.flat(
    `M${n(-tall * 0.03)} ${n(-tall * 0.16)}h${n(tall * 0.06)}V0h${n(-tall * 0.06)}z`,
    '#5a4638',
  )
  return at(n(x), n(y), trunk + [2, 1, 0].map(branch).join(''))
}

/** Flat clouds, as in embroidery. */
export const mist = (b: Brush, x: number, y: number, wide: number, colour = '#fff', opacity = 0.5) => {
  const h = wide * 0.06
  const bar = (dx: number, dy: number, w: number) =>
    `M${n(x + dx)} ${n(y + dy)}h${n(w)}a${n(h / 2)} ${n(h / 2)} 0 0 1 0 ${n(h)}h${n(-w)}a${n(h / 2)} ${n(h / 2)} 0 0 1 0 ${n(-h)}z`
  return b.flat(
    bar(wide * 0.18, 0, wide * 0.42) + bar(0, h * 1.3, wide * 0.8) + bar(wide * 0.3, h * 2.6, wide * 0.55),
    colour,
    opacity,
  )
}

export const cloud = (b: Brush, x: number, y: number, size: number) =>
  at(
    x,
    y,
    b.flat(
      'M-70 0C-92 0-94-32-70-34C-72-60-36-70-24-50C-14-82 38-80 42-46C66-56 88-36 78-18C92-14 88 0 74 0z',
      b.linear(['#fff 0 1', '#fff 1 .55'], 0, 1),
      0.9,
    ),
    size,
  )

export const snowing = (b: Brush, height: number, count: number) =>
  b.flat(
    many(count, (index) => {
      const r = 1.4 + randomFraction(index, 3) * 3.6
      return disc(n(randomFraction(index, 1) * WIDE), n(randomFraction(index, 2) * height), r)
    }),
    '#fff',
    0.85,
  )

export const stars = (b: Brush, height: number, count: number) =>
  many(count, (index) =>
    b.flat(
      disc(
        n(randomFraction(index, 5) * WIDE),
        n(randomFraction(index, 6) ** 1.6 * height),
        0.8 + randomFraction(index, 7) * 1.6,
      ),
      '#fff4d8',
      n(0.4 + randomFraction(index, 8) * 0.6),
    ),
  )

export function lantern(
  b: Brush,
  x: number,
  y: number,
  r: number,
  colours = ['#ffe7a8', '#f2a04a', '#c4452c'],
) {
  const [w, h] = [r * 1.12, r]
  const ribs = [0.35, 0.75]
    .map(
      (part) =>
        `M0 ${n(-h)}C${n(w * part)} ${n(-h * 0.8)} ${n(w * part)} ${n(h * 0.8)} 0 ${n(h)}M0 ${n(-h)}C${n(-w * part)} ${n(-h * 0.8)} ${n(-w * part)} ${n(h * 0.8)} 0 ${n(h)}`,
    )
    .join('')
  const cap = `M${n(-r * 0.42)} ${n(-h * 1.1)}h${n(r * 0.84)}v${n(h * 0.18)}h${n(-r * 0.84)}zM${n(-r * 0.42)} ${n(h * 0.92)}h${n(r * 0.84)}v${n(h * 0.18)}h${n(-r * 0.84)}z`
  return at(
    n(x),
    n(y),
    halo(b, 0, 0, r * 2.4, colours[1]!, 0.4) +
      b.line(
        `M0 ${n(h * 1.1)}v${n(r * 0.7)}M${n(-r * 0.08)} ${n(h * 1.2)}v${n(r * 0.5)}M${n(r * 0.08)} ${n(h * 1.2)}v${n(r * 0.5)}`,
        colours[2]!,
        n(Math.max(1, r * 0.05)),
      ) +
      b.flat(oval(0, 0, w, h), b.radial([colours[0]!, `${colours[1]!} .55`, colours[2]!])) +
      b.line(ribs, '#fff1cf', n(Math.max(0.8, r * 0.025)), 0.45) +
      b.flat(cap, '#8a5a2c'),
  )
}

/** Lanterns on a cord from one side of the landscape to the other. */
export function lanterns(b: Brush, y: number, sag: number, count: number, r: number, colours?: string[]) {
  const height = (part: number) => y + sag * 4 * part * (1 - part)
  return (
    b.line(`M-10 ${y}Q${WIDE / 2} ${y + sag * 2} ${WIDE + 10} ${y}`, '#8a6a48', 1.6, 0.8) +
    many(count, (index) => {
      const part = (index + 0.5) / count
      return lantern(b, part * WIDE, height(part) + r * 1.3, r * (index % 2 ? 0.82 : 1), colours)
    })
  )
}

interface House {
  x: number
  y: number
  wide: number
  tall: number
  wall: string
  roof: string
  light?: string
  snow?: boolean
}

export function house(b: Brush, { x, y, wide, tall, wall, roof, light = '#ffd58a', snow }: House) {
  const w = wide / 2
  const eave = w * 1.22
  const peak = tall * 0.42
  const shape = `M${n(-eave)} ${n(-tall - peak * 0.2)}Q${n(-w * 0.9)} ${n(-tall - peak * 0.1)} ${n(-w * 0.55)} ${n(-tall - peak)}H${n(w * 0.55)}Q${n(w * 0.9)} ${n(-tall - peak * 0.1)} ${n(eave)} ${n(-tall - peak * 0.2)}L${n(w * 1.05)} ${n(-tall + peak * 0.14)}H${n(-w * 1.05)}z`
  const panes = Math.max(2, Math.round(wide / 42))
  const pane = (wide * 0.8) / panes
  return at(
    n(x),
    n(y),
    b.flat(`M${n(-w)} ${n(-tall)}h${n(wide)}V20h${n(-wide)}z`, wall) +
      many(panes, (index) => {
        const left = -wide * 0.4 + index * pane + pane * 0.1
        return (
          b.flat(
            `M${n(left)} ${n(-tall * 0.74)}h${n(pane * 0.8)}v${n(tall * 0.48)}h${n(-pane * 0.8)}z`,
            b.linear([`${light} 0 1`, `${light} 1 .55`], 0, 1),
          ) +
          b.line(
            `M${n(left + pane * 0.4)} ${n(-tall * 0.74)}v${n(tall * 0.48)}M${n(left)} ${n(-tall * 0.52)}h${n(pane * 0.8)}`,
            wall,
            1.6,
          )
        )
      }) +
      b.flat(shape, roof) +
      b.line(`M${n(-w * 0.6)} ${n(-tall - peak)}H${n(w * 0.6)}`, snow ? '#fff' : '#00000030', snow ? 7 : 4) +
      (snow
        ? b.flat(
            `M${n(-w * 0.55)} ${n(-tall - peak)}H${n(w * 0.55)}Q${n(w * 0.75)} ${n(-tall - peak * 0.5)} ${n(w * 0.9)} ${n(-tall - peak * 0.36)}Q0 ${n(-tall - peak * 0.7)} ${n(-w * 0.9)} ${n(-tall - peak * 0.36)}Q${n(-w * 0.75)} ${n(-tall - peak * 0.5)} ${n(-w * 0.55)} ${n(-tall - peak)}z`,
            '#fff',
            0.94,
          )
        : ''),
  )
}

export const lotusLeaf = (b: Brush, x: number, y: number, r: number, colour: string) =>
  b.flat(oval(x, y, r, r * 0.34), b.linear([`${colour} 0 1`, `${colour} 1 .75`], 0.4, 1)) +
  b.line(
    many(
      5,
      (index) =>
        `M${x} ${y}L${n(x + Math.cos(index * 1.26) * r * 0.82)} ${n(y + Math.sin(index * 1.26) * r * 0.28)}`,
    ),
    '#fff',
    1.2,
    0.3,
  )

export const lotus = (b: Brush, x: number, y: number, size: number, stem = 60) =>
  b.line(`M${x} ${y}q${n(size * 0.2)} ${stem / 2} 0 ${stem}`, '#5d8f70', 4) +
  at(
    x,
    y,
    [-58, 58, -30, 30, 0]
      .map(
        (turn) =>
          `<path transform="rotate(${turn})" fill="${b.linear(['#f0869a', '#f9c6cc .55', '#fff3ee'], 0, 1)}" d="M0 0C-18-14-16-40 0-58C16-40 18-14 0 0z"/>`,
      )
      .join(''),
    size / 58,
  )

export const tree = (b: Brush, x: number, y: number, size: number, colour: string) =>
  at(
    x,
    y,
    b.flat('M-4 0C-2-20-3-30-3-50H3C3-30 2-20 4 0z', '#8a6a4c') +
      b.flat('M0-118C34-118 48-90 40-70C52-48 28-30 0-32C-28-30-52-48-40-70C-48-90-34-118 0-118z', colour) +
      b.flat('M-10-108C-34-104-38-82-30-70C-24-90-14-98-10-108z', '#fff', 0.25),
    size,
  )

/** Draws the things of a scene above y. */
export function thing(words: string, x: number, y: number, wide: number, mark: string) {
  const scene = sceneOf(`${words}.${Math.round(wide)}x${Math.round(wide)}`)!
  return `<g transform="translate(${n(x - wide / 2)} ${n(y - wide * 0.94)})">${drawThings(scene, UPRIGHT, mark)}</g>`
}

export const firework = (b: Brush, x: number, y: number, r: number, colour: string) =>
  at(
    x,
    y,
    many(18, (index) => {
      const turn = (index / 18) * Math.PI * 2
      const reach = r * (index % 2 ? 0.72 : 1)
      return (
        b.line(
          `M${n(Math.cos(turn) * reach * 0.3)} ${n(Math.sin(turn) * reach * 0.3)}L${n(Math.cos(turn) * reach * 0.86)} ${n(Math.sin(turn) * reach * 0.86)}`,
          colour,
          2,
          0.65,
        ) + b.flat(disc(Math.cos(turn) * reach, Math.sin(turn) * reach, 2.6), colour)
      )
    }),
  )
