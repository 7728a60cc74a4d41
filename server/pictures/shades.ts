/** The shades of one material, from its shadow to its light. */
export interface Shades {
  deep: string
  dark: string
  main: string
  soft: string
  light: string
  pale: string
}

type Colour = [light: number, chroma: number, hue: number]

const toGamma = (value: number) => (value <= 0.0031308 ? value * 12.92 : 1.055 * value ** (1 / 2.4) - 0.055)

/** Converts a colour from OKLCH to hex, for SVG. */
function hexOf([light, chroma, hue]: Colour) {
  const a = chroma * Math.cos((hue * Math.PI) / 180)
  const b = chroma * Math.sin((hue * Math.PI) / 180)
  const l = (light + 0.3963377774 * a + 0.2158037573 * b) ** 3
  const m = (light - 0.1055613458 * a - 0.0638541728 * b) ** 3
  const s = (light - 0.0894841775 * a - 1.291485548 * b) ** 3
  const rgb = [
    4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s,
    -1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s,
    -0.0041960863 * l - 0.7034186147 * m + 1.707614701 * s,
  ]
  const parts = rgb.map((value) => Math.round(toGamma(Math.min(1, Math.max(0, value))) * 255))
  return `#${parts.map((part) => part.toString(16).padStart(2, '0')).join('')}`
}

/** Colours of goods, then materials that always have the same colour. All are in OKLCH. */
const colours = {
  celadon: [0.74, 0.06, 172],
  jade: [0.56, 0.078, 160],
  indigo: [0.44, 0.088, 262],
  sky: [0.76, 0.062, 238],
  rouge: [0.55, 0.145, 24],
  blush: [0.8, 0.062, 18],
  ochre: [0.74, 0.105, 78],
  olive: [0.53, 0.062, 104],
  clay: [0.6, 0.078, 45],
  tea: [0.43, 0.058, 50],
  porcelain: [0.94, 0.009, 225],
  lilac: [0.73, 0.062, 302],
  ink: [0.35, 0.014, 262],

  wood: [0.68, 0.07, 66],
  walnut: [0.44, 0.05, 52],
  bamboo: [0.79, 0.08, 88],
  brass: [0.77, 0.1, 86],
  silver: [0.82, 0.008, 250],
  paper: [0.955, 0.014, 88],
  kraft: [0.74, 0.055, 72],
  dough: [0.84, 0.075, 74],
  cream: [0.92, 0.035, 88],
  leaf: [0.58, 0.105, 140],
  straw: [0.85, 0.07, 92],
  lacquer: [0.42, 0.13, 26],
} satisfies Record<string, Colour>

export type Material = keyof typeof colours

const cache = new Map<string, Shades>()

/**
 * Shadows and lights turn in opposite directions of the hue circle. The shadows of yellow things turn to brown, not to
 * green.
 */
function shadesOf([light, chroma, hue]: Colour): Shades {
  const way = hue > 35 && hue < 120 ? -1.4 : 1
  const at = (l: number, c: number, turn: number) => hexOf([l, chroma * c, hue + turn * way])
  // The shadows of bright things are less dark.
  const bright = Math.max(0, light - 0.6) / 2
  const up = (share: number) => light + (1 - light) * share
  return {
    deep: at(light * (0.56 + bright * 1.15), 1.02, 8),
    dark: at(light * (0.8 + bright * 0.55), 1.08, 5),
    main: at(light, 1, 0),
    soft: at(up(0.24), 0.88, -3),
    light: at(up(0.5), 0.62, -5),
    pale: at(up(0.8), 0.3, -6),
  }
}

export const isMaterial = (name: string): name is Material => Object.hasOwn(colours, name)

export function shades(name: Material): Shades {
  const known = cache.get(name) ?? shadesOf(colours[name])
  cache.set(name, known)
  return known
}
