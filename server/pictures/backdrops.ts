import { Brush, n, oval } from './brush'
import { grounds, isDark, mixed } from './grounds'
import { shades } from './shades'

/** Size and light of the room behind the things. */
interface Place {
  width: number
  height: number
  /** Distance from the top to the foot of an arch. */
  foot: number
  /** Length of the shorter side, to which the drawings are scaled. */
  size: number
  /** From 0 to 1. */
  light: number
}

type Backdrop = (brush: Brush, place: Place) => string

/** Draws at places all over the picture that look random, but are always the same. */
const scatter = (
  count: number,
  { width, height }: Place,
  draw: (x: number, y: number, at: number) => string,
) =>
  Array.from({ length: count }, (_, index) =>
    draw(n(((index * 0.7549 + 0.07) % 1) * width), n(((index * 0.5698 + 0.11) % 1) * height), index),
  ).join('')

/** Backdrops, by the word that requests them in an address. */
export const backdrops = {
  arch: (b, { width, height, foot, size, light }) => {
    const r = size * 0.3
    const x = width / 2
    return b.flat(`M${x - r} ${foot}V${height * 0.13 + r}a${r} ${r} 0 0 1 ${r * 2} 0V${foot}z`, '#fff', light)
  },
  moon: (b, { width, height, size, light }) => {
    const r = size * 0.28
    return b.flat(oval(width / 2, height * 0.13 + r, r, r), '#fff', light)
  },
  window: (b, { width, height, size, light }) => {
    const pane = (column: number, row: number) => {
      const [w, h, lean] = [size * 0.17, size * 0.19, size * 0.05]
      const [x, y] = [
        width * 0.12 + column * w * 1.1 + row * lean,
        height * 0.07 + row * h * 1.1 + column * lean * 0.4,
      ]
      return `M${n(x)} ${n(y)}l${n(w)} ${n(lean * 0.4)}l${n(lean)} ${n(h)}l${n(-w)} ${n(-lean * 0.4)}z`
    }
    const panes = [0, 1, 2].flatMap((row) => [0, 1, 2].map((column) => pane(column, row)))
    return b.soft(panes.join(''), '#fff', size * 0.01, light * 1.2)
  },
  petals: (b, place) =>
    scatter(18, place, (x, y, at) => {
      const size = place.size * (0.016 + (at % 4) * 0.006)
      return `<path transform="translate(${x} ${y})rotate(${at * 67})scale(${n(size)})" fill="${shades('blush')[at % 2 ? 'main' : 'light']}" fill-opacity=".8" d="M0 1C-1 .4 -.9 -.7 0 -1C.9 -.7 1 .4 0 1z"/>`
    }),
  snowfall: (b, place) =>
    b.flat(
      scatter(46, place, (x, y, at) =>
        oval(x, y, place.size * (0.004 + (at % 5) * 0.0024), place.size * (0.004 + (at % 5) * 0.0024)),
      ),
      '#fff',
      0.85,
    ),
  /** For festivals: lanterns on a cord. */
  festoon: (b, { width, size }) => {
    const count = Math.max(4, Math.round((width / size) * 4))
    const step = width / count
    const sag = size * 0.045
    const cord = Array.from(
      { length: count },
      (_, index) => `M${n(index * step)} 0q${n(step / 2)} ${n(sag * 2)} ${n(step)} 0`,
    ).join('')
    const lamps = Array.from({ length: count }, (_, index) => {
      const r = size * (index % 2 ? 0.042 : 0.054)
      const [x, y] = [(index + 0.5) * step, sag + size * (index % 2 ? 0.075 : 0.05)]
      return (
        b.line(`M${n(x)} ${n(sag)}V${n(y + r * 1.9)}`, shades('brass').main, size * 0.004) +
        b.flat(
          oval(x, y, r * 1.15, r),
          b.radial([shades('rouge').soft, shades('rouge').main, shades('lacquer').main]),
        ) +
        b.line(
          `M${n(x - r * 0.5)} ${n(y - r * 0.86)}q${n(-r * 0.5)} ${n(r * 0.86)} 0 ${n(r * 1.72)}M${n(x + r * 0.5)} ${n(y - r * 0.86)}q${n(r * 0.5)} ${n(r * 0.86)} 0 ${n(r * 1.72)}`,
          shades('ochre').soft,
          size * 0.003,
          0.7,
        ) +
        b.flat(
          `M${n(x - r * 0.45)} ${n(y - r * 1.1)}h${n(r * 0.9)}v${n(r * 0.2)}h${n(-r * 0.9)}zM${n(x - r * 0.45)} ${n(y + r * 0.9)}h${n(r * 0.9)}v${n(r * 0.2)}h${n(-r * 0.9)}z`,
          shades('brass').main,
        )
      )
    })
    return b.line(cord, shades('brass').dark, size * 0.004) + lamps.join('')
  },
} satisfies Record<string, Backdrop>

const isBackdrop = (word: string): word is keyof typeof backdrops => Object.hasOwn(backdrops, word)

interface Room {
  ground: string
  width: number
  height: number
  extras: Set<string>
  /** The part of the height that is above the table. Null without a table: then there is only one surface. */
  horizon: number | null
  isFromAbove: boolean
}

/** Draws the background in the light of a window at the upper left, with the backdrops; for `round`, a disc. */
export function drawRoom({ ground, width, height, extras, horizon, isFromAbove }: Room) {
  const { wall, table } = grounds[ground]!
  if (extras.has('round'))
    return `<circle cx="${width / 2}" cy="${height / 2}" r="${width / 2}" fill="${wall}"/>`
  const b = new Brush('g')
  const all = `M0 0H${width}V${height}H0z`
  const place: Place = {
    width,
    height,
    foot: height * (horizon ?? 0.7),
    size: Math.min(width, height),
    light: isDark(ground) ? 0.16 : 0.42,
  }
  // The table grows lighter towards the viewer, as if the gradient went on below the picture.
  const colours = horizon
    ? b.linear(
        [`${wall} 0`, `${wall} ${horizon}`, `${table} ${horizon + 0.004}`, `${mixed(table, wall)} 1`],
        0,
        1,
      )
    : b.linear([wall, table], isFromAbove ? 0.8 : 0.25, 1)
  const daylight = extras.has('window')
    ? ''
    : b.flat(all, b.radial([`#fff 0 ${place.light}`, '#fff 1 0'], 0.16, 0.06, 0.85))
  const behind = [...extras].filter(isBackdrop).map((word) => backdrops[word](b, place))
  return b.done(b.flat(all, colours) + daylight + behind.join(''))
}
