/** Colour treatments: each turns a drawing's own colours into one family, in OKLCH. */
interface Tone {
  /** The family's hue; without one each colour keeps its own. */
  hue?: number
  /** Chroma and lightness are multiplied, then lightness is raised. */
  chroma: number
  light: number
  lift: number
}

const tone = (hue: number | undefined, chroma: number, light: number, lift: number): Tone => ({
  hue,
  chroma,
  light,
  lift,
})

export const tones: Record<string, Tone> = {
  celadon: tone(172, 0.3, 0.72, 0.24),
  jade: tone(160, 0.5, 0.85, 0.1),
  indigo: tone(262, 0.55, 0.85, 0.02),
  sky: tone(245, 0.4, 0.75, 0.2),
  rouge: tone(22, 0.72, 0.95, 0),
  blush: tone(20, 0.36, 0.7, 0.26),
  ochre: tone(70, 0.6, 0.95, 0.04),
  clay: tone(48, 0.42, 0.9, 0.06),
  tea: tone(52, 0.34, 0.78, -0.04),
  porcelain: tone(240, 0.12, 0.45, 0.52),
  lilac: tone(300, 0.38, 0.8, 0.16),
  ink: tone(250, 0.1, 0.55, 0.06),
  faded: tone(undefined, 0.6, 0.86, 0.12),
}

/** How much of a colour's own distance from the drawing's main hue stays. */
const OWN_SHARE = 0.15

type Triple = [number, number, number]

const toLinear = (value: number) => (value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4)
const toGamma = (value: number) => (value <= 0.0031308 ? value * 12.92 : 1.055 * value ** (1 / 2.4) - 0.055)

function toOklch(rgb: Triple): Triple {
  const [r, g, b] = rgb.map(toLinear) as Triple
  const l = Math.cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b)
  const m = Math.cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b)
  const s = Math.cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b)
  const light = 0.2104542553 * l + 0.793617785 * m - 0.0040720468 * s
  const a = 1.9779984951 * l - 2.428592205 * m + 0.4505937099 * s
  const bb = 0.0259040371 * l + 0.7827717662 * m - 0.808675766 * s
  return [light, Math.hypot(a, bb), (Math.atan2(bb, a) * 180) / Math.PI]
}

function fromOklch([light, chroma, hue]: Triple): Triple {
  const a = chroma * Math.cos((hue * Math.PI) / 180)
  const b = chroma * Math.sin((hue * Math.PI) / 180)
  const l = (light + 0.3963377774 * a + 0.2158037573 * b) ** 3
  const m = (light - 0.1055613458 * a - 0.0638541728 * b) ** 3
  const s = (light - 0.0894841775 * a - 1.291485548 * b) ** 3
  const rgb: Triple = [
    4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s,
    -1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s,
    -0.0041960863 * l - 0.7034186147 * m + 1.707614701 * s,
  ]
  return rgb.map((value) => toGamma(Math.min(1, Math.max(0, value)))) as Triple
}

function parseHex(text: string): Triple {
  const full = text.length === 4 ? text.replace(/[0-9a-f]/gi, '$&$&') : text
  return [1, 3, 5].map((at) => parseInt(full.slice(at, at + 2), 16) / 255) as Triple
}

const hex = (rgb: Triple) =>
  `#${rgb.map((value) => Math.round(value * 255).toString(16).padStart(2, '0')).join('')}` // prettier-ignore

/** Signed distance on the colour circle. */
const between = (from: number, to: number) => ((((to - from) % 360) + 540) % 360) - 180

const HEX = /#[0-9a-f]{6}\b|#[0-9a-f]{3}\b/gi
/** The colour of an inner shadow stands in the last column of a matrix; one with 127 only cuts out the shape. */
const SHADOW = /values="0 0 0 0 (\S+) 0 0 0 0 (\S+) 0 0 0 0 (\S+) 0 0 0 (?!127)/g

/** The hue that most of a drawing has. */
function mainHue(drawing: string) {
  let x = 0
  let y = 0
  for (const [text] of drawing.matchAll(HEX)) {
    const [, chroma, hue] = toOklch(parseHex(text))
    x += chroma * Math.cos((hue * Math.PI) / 180)
    y += chroma * Math.sin((hue * Math.PI) / 180)
  }
  return (Math.atan2(y, x) * 180) / Math.PI
}

export function recolour(drawing: string, name: string) {
  const tone = tones[name]
  if (!tone) return drawing
  const main = mainHue(drawing)
  const toned = (rgb: Triple) => {
    const [light, chroma, hue] = toOklch(rgb)
    return fromOklch([
      Math.min(1, light * tone.light + tone.lift),
      chroma * tone.chroma,
      tone.hue === undefined ? hue : tone.hue + between(main, hue) * OWN_SHARE,
    ])
  }
  return drawing
    .replace(HEX, (text) => hex(toned(parseHex(text))))
    .replace(SHADOW, (_, r, g, b) => {
      const [red, green, blue] = toned([Number(r), Number(g), Number(b)]).map((value) => value.toFixed(3))
      return `values="0 0 0 0 ${red} 0 0 0 0 ${green} 0 0 0 0 ${blue} 0 0 0 `
    })
}
