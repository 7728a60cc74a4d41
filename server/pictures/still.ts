import { grounds, isDark } from './grounds'
import { thing } from './objects'
import type { Scene } from './scene'

/** Place of an object: its middle and foot, and the room it may fill, all as shares of the picture. */
export interface Place {
  x: number
  foot: number
  width: number
  height: number
}

const ALONE: Place[] = [{ x: 0.5, foot: 0.17, width: 0.48, height: 0.56 }]
const NEAR: Place[] = [{ x: 0.5, foot: 0.08, width: 0.82, height: 0.8 }]
/** Leaves room for a line of text across the foot of the picture. */
const RAISED: Place[] = [{ x: 0.5, foot: 0.28, width: 0.56, height: 0.46 }]
const IN_CIRCLE: Place[] = [{ x: 0.5, foot: 0.2, width: 0.6, height: 0.6 }]
const HANGING: Place[] = [{ x: 0.5, foot: 0.36, width: 0.7, height: 0.44 }]
const PAIR: Place[] = [
  { x: 0.36, foot: 0.2, width: 0.27, height: 0.4 },
  { x: 0.65, foot: 0.14, width: 0.27, height: 0.4 },
]
const GROUP: Place[] = [
  { x: 0.43, foot: 0.22, width: 0.44, height: 0.42 },
  { x: 0.75, foot: 0.17, width: 0.17, height: 0.2 },
  { x: 0.6, foot: 0.12, width: 0.13, height: 0.15 },
]

function placesOf({ things, extras }: Scene) {
  if (extras.has('round')) return IN_CIRCLE
  if (extras.has('pair')) return PAIR
  if (extras.has('raised') && !extras.has('hang')) return RAISED
  if (extras.has('near')) return NEAR
  if (extras.has('hang')) return HANGING
  return things.length > 1 ? GROUP : ALONE
}

const HORIZON = 0.7
const rounded = (value: number) => Math.round(value * 10) / 10

/** Wall and table, and the light shape behind the object. */
export function drawGround({ ground, extras, width, height }: Scene) {
  const { wall, table } = grounds[ground]!
  const light = isDark(ground) ? 0.16 : 0.4
  if (extras.has('round'))
    return `<circle cx="${width / 2}" cy="${height / 2}" r="${width / 2}" fill="${wall}"/>`
  // The table grows lighter towards the viewer, as if the gradient went on below the picture.
  const reach = 1.3
  const parts = [
    `<defs><linearGradient id="ground" x2="0" y2="${reach}"><stop offset="${HORIZON / reach}" stop-color="${wall}"/>
    <stop offset="${(HORIZON + 0.005) / reach}" stop-color="${table}"/><stop offset="1" stop-color="${wall}"/></linearGradient></defs>`,
    `<rect width="${width}" height="${height}" fill="url(#ground)"/>`,
  ]
  if (extras.has('glow'))
    parts.push(
      `<defs><radialGradient id="glow"><stop stop-color="#ffc478" stop-opacity=".42"/><stop offset="1" stop-color="#ffc478" stop-opacity="0"/></radialGradient></defs>`,
      `<circle cx="${width / 2}" cy="${height * 0.44}" r="${Math.min(width, height) * 0.62}" fill="url(#glow)"/>`,
    )
  const behind = Math.min(width, height)
  if (extras.has('moon'))
    parts.push(
      `<circle cx="${width / 2}" cy="${height * 0.13 + behind * 0.28}" r="${behind * 0.28}" fill="#fff" fill-opacity="${light}"/>`,
    )
  if (extras.has('arch')) {
    const radius = behind * 0.3
    const [left, top, foot] = [width / 2 - radius, height * 0.13, height * HORIZON]
    parts.push(
      `<path d="M${left} ${foot}V${top + radius}a${radius} ${radius} 0 0 1 ${radius * 2} 0V${foot}z" fill="#fff" fill-opacity="${light}"/>`,
    )
  }
  return parts.join('')
}

export function drawThings(scene: Scene, places: Place[]) {
  const { extras, width, height, ground } = scene
  const hangs = extras.has('hang')
  const parts = [
    `<defs><radialGradient id="shade"><stop stop-color="${isDark(ground) ? '#000' : '#3c3024'}" stop-opacity=".32"/><stop offset="1" stop-color="#3c3024" stop-opacity="0"/></radialGradient></defs>`,
  ]
  const [first] = scene.things
  const things = extras.has('pair') && first ? [first, scene.things.at(-1)!] : scene.things
  things.slice(0, places.length).forEach(({ name, tone }, n) => {
    const place = places[n]!
    const { body, box } = thing(name, tone, `${'abc'[n]}-`)
    const scale = Math.min((place.width * width) / box.width, (place.height * height) / box.height)
    const foot = height * (1 - place.foot)
    const left = place.x * width - (box.width * scale) / 2
    const top = foot - box.height * scale
    if (hangs)
      parts.push(`<path d="M${width / 2} 0V${rounded(top + 2)}" stroke="#000" stroke-opacity=".28"/>`)
    else
      parts.push(
        `<ellipse cx="${rounded(place.x * width)}" cy="${rounded(foot)}" rx="${rounded(box.width * scale * 0.52)}" ry="${rounded(box.width * scale * 0.07)}" fill="url(#shade)"/>`,
      )
    const [x, y] = [rounded(left - box.x * scale), rounded(top - box.y * scale)]
    parts.push(`<g transform="translate(${x} ${y})scale(${Math.round(scale * 1000) / 1000})">${body}</g>`)
  })
  return parts.join('')
}

export function picture({ width, height }: Pick<Scene, 'width' | 'height'>, body: string) {
  return `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${body}</svg>`
}

/** A still life: one or a few things on a two-tone ground. */
export function still(scene: Scene) {
  return picture(scene, drawGround(scene) + drawThings(scene, placesOf(scene)))
}
