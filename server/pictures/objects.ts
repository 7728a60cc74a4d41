import { svgPathBbox } from 'svg-path-bbox'
import { iconSet } from './iconSet'
import { recolour } from './tone'

const emoji = iconSet('@iconify-json/fluent-emoji')

const upright = (id: string, stops: string[]) =>
  `<linearGradient id="${id}" x1="0" x2="1" y1="0" y2="0">${stops
    .map((colour, n) => `<stop offset="${n / (stops.length - 1)}" stop-color="${colour}"/>`)
    .join('')}</linearGradient>`

/** Things the icon set lacks, drawn in its size and in one red, for a tone to colour. */
const own: Record<string, string> = {
  cup: `<defs>${upright('a', ['#c9405f', '#e9597b', '#f27f9b', '#cf4666'])}</defs>
    <path d="M4 8c0 8.500 3.200 14.500 8 16.500h8c4.800-2 8-8 8-16.500z" fill="url(#a)"/>
    <path d="M11.300 24.300h9.400v1.500c0 .7-.6 1.200-1.300 1.200h-6.800c-.7 0-1.300-.5-1.300-1.200z" fill="#b93556"/>
    <ellipse cx="16" cy="8" rx="12" ry="3.200" fill="#f594ab"/><ellipse cx="16" cy="8.300" rx="10.800" ry="2.500" fill="#ad3450"/>
    <ellipse cx="16" cy="9.100" rx="9.300" ry="1.700" fill="#f7a6b8"/>`,
}

export interface Thing {
  /** Drawing, ready to be placed. */
  body: string
  /** Where its shapes lie in its own 32 × 32 units. */
  box: { x: number; y: number; width: number; height: number }
}

const number = (shape: string, name: string) => Number(new RegExp(` ${name}="([^"]+)"`).exec(shape)?.[1] ?? 0)

function outline(shape: string): [number, number, number, number] {
  const path = / d="([^"]+)"/.exec(shape)?.[1]
  if (path) return svgPathBbox(path)
  const [cx, cy] = [number(shape, 'cx'), number(shape, 'cy')]
  const rx = number(shape, 'rx') || number(shape, 'r')
  const ry = number(shape, 'ry') || number(shape, 'r')
  if (!shape.startsWith('<rect')) return [cx - rx, cy - ry, cx + rx, cy + ry]
  const [x, y] = [number(shape, 'x'), number(shape, 'y')]
  return [x, y, x + number(shape, 'width'), y + number(shape, 'height')]
}

function boxOf(drawing: string): Thing['box'] {
  const visible = drawing.replace(/<(defs|mask|clipPath)\b.*?<\/\1>/gs, '')
  const outlines = (visible.match(/<(path|rect|circle|ellipse)\b[^>]*>/g) ?? [])
    // A turned shape would need its matrix; its neighbours say enough.
    .filter((shape) => !shape.includes(' transform='))
    .map(outline)
  const x = Math.min(...outlines.map(([left]) => left))
  const y = Math.min(...outlines.map(([, top]) => top))
  return {
    x,
    y,
    width: Math.max(...outlines.map(([, , right]) => right)) - x,
    height: Math.max(...outlines.map(([, , , bottom]) => bottom)) - y,
  }
}

export function isObject(name: string) {
  return name in own || emoji(name) !== undefined
}

/** An object in a tone. `mark` keeps the names inside apart from those of other drawings in the same picture. */
export function thing(name: string, tone: string, mark: string): Thing {
  const drawing = own[name] ?? emoji(name) ?? ''
  return {
    body: recolour(drawing, tone)
      .replace(/\bid="/g, `id="${mark}`)
      .replace(/url\(#/g, `url(#${mark}`)
      .replace(/href="#/g, `href="#${mark}`),
    box: boxOf(drawing),
  }
}
