import { mouthOf, oval, turned, type Brush, type Rings } from '../brush'
import { shades, type Material, type Shades } from '../shades'

/**
 * The app's logo: the character 禾 as an outline, so that it looks the same without the font. Its middle is at 31,
 * -23.5.
 */
export const APP_LOGO_PATH =
  'M2.6 -30.1L3.1 -28.4L22.9 -28.4C18.9 -18.2 11 -6.9 1.4 0.3L2 0.9C12.6 -4.1 21.1 -11.2 27 -19.6L27 5.6L28.3 5.6C32.2 5.6 34.4 4 34.4 3.5L34.4 -28.4L34.5 -28.4C38.2 -15.2 44.6 -6 54.3 -0.4C55.3 -4.2 57.7 -6.7 60.8 -7.3L61 -8.1C51.1 -11.3 40.9 -18.5 35.6 -28.4L57.9 -28.4C58.8 -28.4 59.5 -28.7 59.6 -29.4C56.7 -31.9 51.8 -35.5 51.8 -35.5L47.5 -30.1L34.4 -30.1L34.4 -42.9C40.1 -43.6 45.4 -44.5 49.7 -45.5C51.8 -44.7 53.3 -44.8 53.9 -45.5L46.4 -52.5C37.6 -48.5 20.3 -44 6.1 -41.9L6.2 -41C13 -41 20.1 -41.4 27 -42L27 -30.1Z'

export const appLogo = (x: number, y: number, size: number, colour: string) =>
  `<path transform="translate(${x} ${y})scale(${size / 62})translate(-31 23.5)" fill="${colour}" d="${APP_LOGO_PATH}"/>`

/** Moves, scales and rotates a part; `turn` is in degrees. */
export const at = (x: number, y: number, content: string, scale = 1, turn = 0) =>
  `<g transform="translate(${x} ${y})${turn ? `rotate(${turn})` : ''}${scale === 1 ? '' : `scale(${scale.toFixed(3)})`}">${content}</g>`

/** Lines of writing too small to read. */
export function writing(
  b: Brush,
  x: number,
  y: number,
  width: number,
  lines: number,
  step: number,
  colour: string,
) {
  const rows = Array.from({ length: lines }, (_, n) => {
    const length = n === lines - 1 && lines > 1 ? width * 0.55 : width * (1 - ((n * 7) % 3) * 0.06)
    return `M${x} ${y + n * step}h${length}`
  })
  return b.line(rows.join(''), colour, step * 0.22, 0.6)
}

/** Logo of a maker. The colour of its ink decides which one. */
function emblem(b: Brush, y: number, size: number, ink: Shades) {
  const signs = [
    () => appLogo(0, y, size, ink.dark),
    () => b.blossom(0, y, size * 0.5, 'rouge'),
    () => b.leaf(-1, y + size * 0.45, size * 0.9, -28) + b.leaf(1, y + size * 0.45, size * 0.8, 26),
    () =>
      b.flat(oval(size * 0.1, y - size * 0.12, size * 0.2, size * 0.2), shades('rouge').soft) +
      b.flat(
        `M${-size * 0.6} ${y + size * 0.4}q${size * 0.3} ${-size * 0.75} ${size * 0.6} 0q${size * 0.3} ${-size * 0.5} ${size * 0.6} 0z`,
        ink.main,
      ),
  ]
  return signs[parseInt(ink.main.slice(1), 16) % signs.length]!()
}

/** A paper label around a round body, with a logo and a line of text. */
export function label(b: Brush, width: number, top: number, height: number, ink: Shades) {
  const [w, s] = [width / 2, width * 0.1]
  const shape = `M${-w} ${top}q${w} ${s * 2} ${width} 0v${height}q${-w} ${s * 2} ${-width} 0z`
  const middle = top + height / 2 + s
  return (
    b.flat(shape, b.linear(['#fffdf6', '#f8f3e7', '#ddd4c2'])) +
    emblem(b, middle - height * 0.1, Math.min(width, height) * 0.5, ink) +
    writing(b, -w * 0.42, middle + height * 0.28, w * 0.84, 1, height * 0.09, ink.main)
  )
}

/** A closed box, seen from a little above. `back` is the visible height of its top. */
export function crate(
  b: Brush,
  [x, y, width, height, back]: [x: number, y: number, width: number, height: number, back: number],
  material: Material | Shades,
  gloss = 0.15,
) {
  const { main, light, soft, dark } = typeof material === 'string' ? shades(material) : material
  const inset = back * 0.5
  return (
    b.flat(
      `M${x} ${y - height}l${inset} ${-back}h${width - inset * 2}l${inset} ${back}z`,
      b.linear([light, soft, main], 0.7, 1),
    ) +
    b.solid(
      `M${x} ${y - height}h${width}v${height}h${-width}z`,
      material,
      Math.min(8, height * 0.16),
      gloss,
    ) +
    b.line(`M${x} ${y - height}h${width}`, light, 0.9, 0.8) +
    b.line(`M${x} ${y}h${width}`, dark, 1, 0.5)
  )
}

interface Glass {
  rings: Rings
  /** Contents of the glass. `y`: position of the surface, negative above the ground. */
  drink?: { colours: string[]; y: number; radius: number }
  inside?: string
}

/** A glass with visible contents and light edges. */
export function glass(b: Brush, { rings, drink, inside = '' }: Glass) {
  const body = turned(rings)
  const [radius, top] = mouthOf(rings)
  const base = radius * 0.8
  return (
    b.flat(body, b.linear(['#fff 0 .55', '#eef5f3 .2 .25', '#e6efee .75 .25', '#cfdcdb 1 .6'])) +
    b.inside(
      body,
      (drink
        ? b.flat(`M-200 ${drink.y}H200V20H-200z`, b.linear(drink.colours, 1, 0.3)) +
          b.flat(oval(0, drink.y, drink.radius), b.linear([drink.colours[0]!, '#fff8'], 0.2, 1), 0.8)
        : '') +
        inside +
        b.line(body, '#fff', 5, 0.45) +
        b.line(oval(0, -2, base * 0.9), '#fff', 2, 0.5),
    ) +
    b.line(body, '#9fb2b0', 0.7, 0.55) +
    b.line(oval(0, top, radius), '#fff', 1.6, 0.9)
  )
}
