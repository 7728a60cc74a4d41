import { svgPathBbox } from 'svg-path-bbox'
import svgpath from 'svgpath'
import { drawings } from './drawings'
import { iconSet } from './iconSet'
import { recolour } from './tone'

const emoji = iconSet('@iconify-json/fluent-emoji')

export interface Thing {
  /** Drawing, ready to be placed. */
  body: string
  /** Where its shapes lie in its own 32 × 32 units. */
  box: { x: number; y: number; width: number; height: number }
}

const number = (shape: string, name: string) => Number(new RegExp(` ${name}="([^"]+)"`).exec(shape)?.[1] ?? 0)

/** A shape's outline; for all but paths the rectangle around it will do. */
function outline(shape: string) {
  const path = / d="([^"]+)"/.exec(shape)?.[1]
  if (path) return path
  if (shape.startsWith('<rect'))
    return `M${number(shape, 'x')} ${number(shape, 'y')}h${number(shape, 'width')}v${number(shape, 'height')}h-${number(shape, 'width')}z`
  const rx = number(shape, 'rx') || number(shape, 'r')
  const ry = number(shape, 'ry') || number(shape, 'r')
  return `M${number(shape, 'cx') - rx} ${number(shape, 'cy') - ry}h${rx * 2}v${ry * 2}h-${rx * 2}z`
}

function place(shape: string) {
  const turn = / transform="([^"]+)"/.exec(shape)?.[1]
  return svgPathBbox(turn ? svgpath(outline(shape)).transform(turn).toString() : outline(shape))
}

function boxOf(drawing: string): Thing['box'] {
  const visible = drawing.replace(/<(defs|mask|clipPath)\b.*?<\/\1>/gs, '')
  const outlines = (visible.match(/<(path|rect|circle|ellipse)\b[^>]*>/g) ?? []).map(place)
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
  return name in drawings || emoji(name) !== undefined
}

/** An object in a tone. `mark` keeps the names inside apart from those of other drawings in the same picture. */
export function thing(name: string, tone: string, mark: string): Thing {
  const drawing = drawings[name] ?? emoji(name) ?? ''
  return {
    body: recolour(drawing, tone)
      .replace(/\bid="/g, `id="${mark}`)
      .replace(/url\(#/g, `url(#${mark}`)
      .replace(/href="#/g, `href="#${mark}`),
    box: boxOf(drawing),
  }
}
