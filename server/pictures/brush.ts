import { shades, type Material, type Shades } from './shades'

export type Point = [x: number, y: number]
/** A turned body from top to foot as "radius,height" pairs: "43,-42 38,-24 16,0!". "!" makes an edge, not a curve. */
export type Rings = string

const ringsOf = (text: Rings) =>
  text.split(' ').map((ring) => {
    const [radius, y] = ring.split(',').map((part) => parseFloat(part)) as Point
    return { radius, y, isEdge: ring.endsWith('!') }
  })

/** Radius and height of the upper edge. */
export const mouthOf = (rings: Rings): Point => {
  const { radius, y } = ringsOf(rings)[0]!
  return [radius, y]
}

/** Ratio of height to width of a horizontal circle, which is seen from a little above. */
const TILT = 0.2

/** Rounds a length to one decimal place. */
export const n = (value: number) => Math.round(value * 10) / 10

const apart = ([ax, ay]: Point, [bx, by]: Point) => Math.hypot(bx - ax, by - ay)

/** A smooth curve through all points; those named in `edges` are corners. */
export function through(points: Point[], edges: Set<number> = new Set()) {
  /** Direction of the curve at a point. */
  const heading = (at: number): Point => {
    const [before, here, after] = [points[at - 1], points[at]!, points[at + 1]]
    if (!before || !after || edges.has(at)) return [0, 0]
    const [near, far] = [apart(before, here), apart(here, after)]
    const x = ((here[0] - before[0]) / near) * far + ((after[0] - here[0]) / far) * near
    const y = ((here[1] - before[1]) / near) * far + ((after[1] - here[1]) / far) * near
    return [x / (near + far), y / (near + far)]
  }
  return points
    .slice(1)
    .map((to, index) => {
      const from = points[index]!
      const reach = apart(from, to) / 3
      const [a, b] = [heading(index), heading(index + 1)]
      return `C${n(from[0] + a[0] * reach)} ${n(from[1] + a[1] * reach)} ${n(to[0] - b[0] * reach)} ${n(to[1] - b[1] * reach)} ${n(to[0])} ${n(to[1])}`
    })
    .join('')
}

/** The outline of a turned body around x = 0. */
export function turned(text: Rings) {
  const falling = ringsOf(text)
  const rising = [...falling].reverse()
  const side = (rings: typeof falling, sign: number) =>
    through(
      rings.map(({ radius, y }): Point => [radius * sign, y]),
      new Set(rings.flatMap(({ isEdge }, index) => (isEdge ? [index] : []))),
    )
  const [top, foot] = [falling[0]!, rising[0]!]
  return `M${n(top.radius)} ${n(top.y)}${side(falling, 1)}A${n(foot.radius)} ${n(foot.radius * TILT)} 0 0 1 ${n(-foot.radius)} ${n(foot.y)}${side(rising, -1)}A${n(top.radius)} ${n(top.radius * TILT)} 0 0 1 ${n(top.radius)} ${n(top.y)}z`
}

export const oval = (x: number, y: number, rx: number, ry = rx * TILT) =>
  `M${n(x - rx)} ${n(y)}a${n(rx)} ${n(ry)} 0 1 0 ${n(rx * 2)} 0a${n(rx)} ${n(ry)} 0 1 0 ${n(-rx * 2)} 0z`

/**
 * Minimum `depth` for a real blur. Blurring is the slowest part of a picture, most of all with a small radius, so
 * smaller soft edges consist of several strokes.
 */
const BLURRED_FROM = 8

/** Opacity of each of `steps` layers that have `opacity` together. */
const layered = (opacity: number, steps: number) =>
  Math.round((1 - (1 - opacity) ** (1 / steps)) * 1000) / 1000

const toShades = (material: Material | Shades) => (typeof material === 'string' ? shades(material) : material)

/** Draws the same for each group of numbers, such as "x,y,size x,y,size". */
export const spots = (text: string, draw: (...numbers: [number, number, number, number]) => string) =>
  text
    .split(' ')
    .map((spot) => draw(...(spot.split(',').map(Number) as [number, number, number, number])))
    .join('')

export interface Print {
  draw(brush: Brush, tone: Shades): string
  isRepeat: boolean
}

/**
 * Draws shapes, with light from the upper left. `mark` is part of the ids of its gradients, so that they are unique in
 * the picture.
 */
export class Brush {
  private defs: string[] = []
  private known = new Map<string, string>()
  /** Replaces the thing's own decoration. */
  print?: Print

  constructor(
    private mark: string,
    /** Whether candles, incense and some lamps are lit. */
    readonly isLit = true,
  ) {}

  private define(make: (id: string) => string, key = '') {
    const known = key && this.known.get(key)
    if (known) return known
    const id = `${this.mark}${this.defs.length}`
    this.defs.push(make(id))
    this.known.set(key, id)
    return id
  }

  private stops = (colours: string[]) =>
    colours
      .map((text, index) => {
        const [colour, place, opacity] = text.split(' ')
        return `<stop offset="${place ?? n((index / (colours.length - 1)) * 100) / 100}" stop-color="${colour}"${opacity ? ` stop-opacity="${opacity}"` : ''}/>`
      })
      .join('')

  /** A fill from one colour to the next: "#fff", or "#fff .3" with its place, or "#fff .3 .5" with its opacity. */
  linear(colours: string[], x = 1, y = 0) {
    const key = `l${colours.join()}${x} ${y}`
    return `url(#${this.define((id) => `<linearGradient id="${id}" x2="${x}" y2="${y}">${this.stops(colours)}</linearGradient>`, key)})`
  }

  radial(colours: string[], cx = 0.5, cy = 0.5, r = 0.5) {
    const key = `r${colours.join()}${cx} ${cy} ${r}`
    return `url(#${this.define((id) => `<radialGradient id="${id}" cx="${cx}" cy="${cy}" r="${r}">${this.stops(colours)}</radialGradient>`, key)})`
  }

  blurred(amount: number) {
    const id = this.define(
      (id) =>
        `<filter id="${id}" x="-15%" y="-15%" width="130%" height="130%" color-interpolation-filters="sRGB"><feGaussianBlur stdDeviation="${n(amount)}"/></filter>`,
      `b${n(amount)}`,
    )
    return ` filter="url(#${id})"`
  }

  inside(path: string, content: string) {
    const id = this.define((id) => `<clipPath id="${id}"><path d="${path}"/></clipPath>`, `c${path}`)
    return `<g clip-path="url(#${id})">${content}</g>`
  }

  /** The print on a surface; without one, `own`. A motif is about `size` wide, with its middle at x, y. */
  printed(surface: string, tone: Shades, [x, y, size]: [x: number, y: number, size: number], own = '') {
    if (!this.print) return own
    const drawn = this.print.draw(this, tone)
    return this.inside(
      surface,
      this.print.isRepeat
        ? drawn
        : `<g transform="translate(${n(x)} ${n(y)})scale(${n(size) / 100})">${drawn}</g>`,
    )
  }

  flat(path: string, fill: string, opacity = 1) {
    return `<path d="${path}" fill="${fill}"${opacity < 1 ? ` fill-opacity="${opacity}"` : ''}/>`
  }

  line(path: string, colour: string, width = 1, opacity = 1, dashes = '') {
    const more =
      (opacity < 1 ? ` stroke-opacity="${opacity}"` : '') + (dashes && ` stroke-dasharray="${dashes}"`)
    return `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"${more}/>`
  }

  /**
   * A body with its light and shadow side. `depth`: how far both reach into it; `gloss`: from cloth, 0, to glaze, 1.
   */
  solid(path: string, material: Material | Shades, depth = 9, gloss = 0.5) {
    const { deep, dark, main, soft, light } = toShades(material)
    const edges: [colour: string, width: number, shift: number, opacity: number][] = [
      [deep, depth * 1.5, -depth * 0.22, 0.55],
      [light, depth * 0.7, depth * 0.7, 0.4 + gloss * 0.4],
    ]
    const stroke = (width: number) => `<path d="${path}" stroke-width="${n(width)}"/>`
    const shading = edges.map(([colour, width, shift, opacity]) => {
      const isBlurred = depth >= BLURRED_FROM
      const steps = isBlurred ? 1 : Math.ceil(depth) + 2
      const strokes = Array.from({ length: steps }, (_, index) =>
        stroke(isBlurred ? width : (width * 2 * (index + 0.7)) / steps),
      )
      return `<g stroke="${colour}" stroke-opacity="${layered(opacity, steps)}" transform="translate(${n(shift)} ${n(shift * 0.85)})">${strokes.join('')}</g>`
    })
    const blur = depth >= BLURRED_FROM ? this.blurred(depth * 0.45) : ''
    return (
      this.flat(path, this.linear([soft, main, `${main} .55`, dark], 1, 0.25)) +
      this.inside(
        path,
        `<g fill="none"${blur}>${shading.join('')}</g>${
          // Glossy things have a light edge.
          gloss > 0.4 ? this.line(path, light, n(depth * 0.16), 0.3) : ''
        }`,
      )
    )
  }

  /** A line with soft edges. */
  haze(path: string, colour: string, width: number, opacity: number) {
    const steps = 4
    const strokes = Array.from(
      { length: steps },
      (_, index) => `<path d="${path}" stroke-width="${n(width * (0.35 + (index * 1.1) / (steps - 1)))}"/>`,
    )
    return `<g fill="none" stroke="${colour}" stroke-opacity="${layered(opacity, steps)}" stroke-linecap="round" stroke-linejoin="round">${strokes.join('')}</g>`
  }

  /** A shape with a soft edge, for light or a shadow. */
  soft(path: string, colour: string, reach: number, opacity: number) {
    const steps = 6
    const layers = Array.from(
      { length: steps },
      (_, index) =>
        `<path d="${path}" stroke-width="${n((reach * 2 * index) / (steps - 1))}" opacity="${layered(opacity, steps)}"/>`,
    )
    return `<g fill="${colour}" stroke="${colour}" stroke-linejoin="round">${layers.join('')}</g>`
  }

  /** Adds a shadow behind `content`. The larger `far` is, the softer is the shadow. */
  resting(content: string, outline: string, far = 3.5) {
    const shadow = this.soft(outline, '#3c3024', far, far > 6 ? 0.16 : 0.3)
    return `<g transform="translate(${n(far * 0.8)} ${n(far)})">${shadow}</g>${content}`
  }

  /** A thick, round line, such as a handle, a cord or a branch. */
  tube(path: string, width: number, material: Material | Shades, gloss = 0.5) {
    const { deep, dark, main, light } = toShades(material)
    const lit = (part: number, line: string) =>
      `<g transform="translate(${n(-width * part)} ${n(-width * part)})">${line}</g>`
    return (
      this.line(path, this.linear([dark, deep], 0, 1), width) +
      lit(0.07, this.line(path, main, n(width * 0.72))) +
      lit(0.17, this.line(path, light, n(width * 0.2), 0.3 + gloss * 0.5))
    )
  }

  /** The mouth of a vessel: its rim, its inner wall and, where `full`, what it holds. */
  mouth(
    radius: number,
    y: number,
    material: Material | Shades,
    full?: { colours: string[]; level?: number },
  ) {
    const { deep, dark, main, soft, light, pale } = toShades(material)
    const wall = Math.max(1.2, radius * 0.05)
    const inner = oval(0, y, radius - wall, (radius - wall * 1.3) * TILT)
    const level = full?.level ?? 0.25
    return (
      this.flat(oval(0, y, radius), this.linear([light, pale, soft])) +
      this.flat(inner, this.linear([dark, main, light], 0.3, 1)) +
      this.inside(
        inner,
        full
          ? this.flat(
              oval(0, y + radius * TILT * level * 2, (radius - wall) * (1 - level * 0.12)),
              this.linear(full.colours, 0.6, 1),
            )
          : this.flat(oval(0, y - radius * TILT * 0.9, radius), deep, 0.28),
      )
    )
  }

  /** A spot of window light on something glossy. */
  shine(path: string, width: number, opacity = 0.6) {
    return this.haze(path, '#fff', width, opacity)
  }

  /** A leaf from its stem at x, y; turned by degrees, 0 pointing up. */
  leaf(x: number, y: number, length: number, turn: number, material: Material = 'leaf') {
    const { deep, dark, main, light } = shades(material)
    const [w, l] = [length * 0.27, length]
    return `<g transform="translate(${n(x)} ${n(y)})rotate(${n(turn)})">${
      this.flat(
        `M0 0C${n(-w)} ${n(-l * 0.3)} ${n(-w)} ${n(-l * 0.72)} 0 ${n(-l)}C${n(w)} ${n(-l * 0.72)} ${n(w)} ${n(-l * 0.3)} 0 0z`,
        this.linear([light, main, `${dark} .52`, dark]),
      ) + this.line(`M0 0V${n(-l * 0.85)}`, deep, n(Math.max(0.4, l * 0.025)), 0.5)
    }</g>`
  }

  blossom(x: number, y: number, radius: number, material: Material = 'blush') {
    const { main, pale, deep } = shades(material)
    const petals = [0, 72, 144, 216, 288].map(
      (turn) =>
        `<ellipse cy="${n(-radius * 0.56)}" rx="${n(radius * 0.42)}" ry="${n(radius * 0.5)}" transform="rotate(${turn})"/>`,
    )
    return `<g transform="translate(${n(x)} ${n(y)})rotate(${n((x * 37 + y * 11) % 72)})"><g fill="${this.radial([main, `${pale} .55`, '#fff'], 0.5, 1, 1)}">${petals.join('')}</g><circle r="${n(radius * 0.2)}" fill="${deep}"/></g>`
  }

  done(content: string) {
    return `<defs>${this.defs.join('')}</defs>${content}`
  }
}
