import { readFileSync } from 'node:fs'
import type { Thing } from './things/thing'

/** Pictures that are stored as files in `drawn/`, because no code generates them. */

const files = new Map<string, string>()

/** Returns what the `<svg>` element of a file contains. */
function contentOf(name: string) {
  const known = files.get(name)
  if (known) return known
  const file = readFileSync(new URL(`drawn/${name}.svg`, import.meta.url), 'utf8')
  const content = file.slice(file.indexOf('>') + 1, file.lastIndexOf('</svg>'))
  files.set(name, content)
  return content
}

type Extent = [wide: number, top: number, foot: number]

/** Width, top and foot of each dish in its file, which shows 200 × 200. */
const extents: Record<string, Extent> = {
  'bamboo-shoots': [166, 66, 160],
  'dongpo-pork': [170, 36, 164],
  'lotus-root': [180, 64, 160],
  'meat-rice': [132, 38, 166],
  noodles: [170, 48, 164],
  'pork-noodles': [170, 48, 164],
  'scallion-noodles': [170, 48, 164],
  'shoot-noodles': [170, 48, 164],
  'shrimp-noodles': [170, 48, 164],
  'plum-drink': [110, 14, 172],
  'plum-ribs': [180, 56, 160],
  qingtuan: [176, 56, 160],
  rice: [132, 38, 166],
  'rice-balls': [154, 60, 164],
  'river-shrimp': [182, 56, 160],
  'soup-buns': [180, 44, 166],
  'tofu-pot': [196, 56, 168],
}

export const dishes: Record<string, Thing> = Object.fromEntries(
  Object.entries(extents).map(([name, [wide, top, foot]]) => [
    name,
    {
      wide,
      tall: foot - top,
      pose: 'served',
      tone: 'porcelain',
      draw: () => `<g transform="translate(-100 ${-foot})">${contentOf(name)}</g>`,
    } satisfies Thing,
  ]),
)

interface Painting {
  width: number
  height: number
  /** Vertical position of the middle of a cropped picture where possible, from 0 at the top to 1. */
  focus: number
}

const film = (focus: number, width = 390, height = 844): Painting => ({ width, height, focus })
const room: Painting = { width: 750, height: 560, focus: 0.56 }

/** Complete pictures, used in place of scenes. */
export const paintings: Record<string, Painting> = {
  potter: film(0.37, 390, 900),
  'clay-hands': film(0.45),
  'young-potter': film(0.36),
  'tea-master': film(0.5),
  'rainy-lake': film(0.46),
  'moon-gate': film(0.48),
  kiln: film(0.55, 360, 480),
  'dye-yard': film(0.45, 360, 480),
  'tea-hills': film(0.55, 360, 480),
  'room-dusk': room,
  'room-rain': room,
  'room-moon': room,
  'room-twin': room,
  feast: { width: 750, height: 440, focus: 0.55 },
  osmanthus: { width: 702, height: 212, focus: 0.5 },
  'lucky-reel': { width: 750, height: 1080, focus: 0.5 },
  'curio-cabinet': { width: 750, height: 1420, focus: 0.5 },
}

/** Draws the part of a painting that fills a picture of the given size. */
export function cropPainting(name: string, width: number, height: number) {
  const { focus, ...whole } = paintings[name]!
  const scale = Math.max(width / whole.width, height / whole.height)
  const [w, h] = [width / scale, height / scale]
  const x = (whole.width - w) / 2
  const y = Math.min(whole.height - h, Math.max(0, whole.height * focus - h / 2))
  const part = [x, y, w, h].map((value) => Math.round(value * 10) / 10).join(' ')
  return `<svg width="${width}" height="${height}" viewBox="${part}">${contentOf(name)}</svg>`
}
