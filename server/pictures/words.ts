import { cropPainting } from './drawn'
import { grounds, isDark, mixed } from './grounds'
import { drawGround, drawThings, picture, type Frame } from './stillLife'
import { APP_LOGO_PATH } from './things/parts'
import type { Scene } from './scene'

export const SERIF = 'Songti SC,Noto Serif SC,Noto Serif CJK SC,Source Han Serif SC,serif'
/** The red of the app's buttons, because the logo appears beside them. */
export const RED = '#cf3339'
export const escape = (text: string) =>
  text.replace(/[<>&"]/g, (character) => `&#${character.charCodeAt(0)};`)

interface Ink {
  title: string
  note: string
}

const inkOn = (ground: string): Ink =>
  isDark(ground) ? { title: '#f6efe4', note: '#d8cfc2' } : { title: '#3a3a35', note: '#6d6c64' }

function line(text: string, x: number, y: number, size: number, fill: string, weight = 700) {
  return `<text x="${x}" y="${y}" font-size="${size}" font-weight="${weight}" letter-spacing="${size * 0.06}" fill="${fill}">${escape(text)}</text>`
}

/** Places the characters below each other: browsers differ in how they draw vertical text in SVG. */
function column(
  text: string,
  x: number,
  y: number,
  size: number,
  fill: string,
  weight: number,
  step: number,
) {
  return [...text]
    .map(
      (character, n) =>
        `<text x="${x}" y="${y + n * size * step}" text-anchor="middle" font-size="${size}" font-weight="${weight}" fill="${fill}">${escape(character)}</text>`,
    )
    .join('')
}

const HILLS = [
  'M0 322c52-18 86-74 132-92 40-15 62 30 104 38 52 10 78-62 128-74 48-11 74 52 120 64 50 13 82-34 128-38 56-5 90 50 138 60v180H0z',
  'M0 384c44-8 70-52 116-58 52-7 78 40 132 42 62 2 92-60 152-66 56-5 82 48 134 56 60 9 96-38 146-36 32 1 50 14 70 22v190H0z',
  'M0 452c60-34 118-44 176-24 66 23 108 38 182 18 66-18 122-52 196-34 74 18 126 38 196 10v190H0z',
]

/** Misty hills behind water, fading out at the lower edge. */
function landscape({ ground, width, height }: Scene) {
  const { wall, hills = '#8a8378' } = grounds[ground]!
  const dark = isDark(ground)
  const layers = HILLS.map(
    (path, n) =>
      `<linearGradient id="hill${n}" x2="0" y2="1"><stop stop-color="${hills}" stop-opacity="${[0.42, 0.66, 1][n]}"/><stop offset="${n === 2 ? 0.9 : 1}" stop-color="${wall}" stop-opacity="${n === 2 ? 0.2 : 0}"/></linearGradient><path fill="url(#hill${n})" d="${path}"/>`,
  )
  const [sun, glow] = dark ? ['#f7e6bd', '#f3d9a0'] : ['#e98a72', '#f2b79b']
  return `<defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="${dark ? hills : '#f4e9dc'}"/><stop offset=".6" stop-color="${wall}"/></linearGradient>
    <linearGradient id="sun" x2="0" y2="1"><stop stop-color="${sun}"/><stop offset="1" stop-color="${glow}" stop-opacity=".35"/></linearGradient>
    <linearGradient id="foot" x2="0" y2="1"><stop stop-color="#f4f4f4" stop-opacity="0"/><stop offset="1" stop-color="#f4f4f4"/></linearGradient></defs>
    <rect width="${width}" height="${height}" fill="url(#sky)"/>
    <svg width="${width}" height="${height}" viewBox="0 0 750 612" preserveAspectRatio="xMidYMax slice">
    <circle cx="436" cy="286" r="66" fill="url(#sun)"/>${layers.join('')}
    <g fill="none" stroke="#fff" stroke-opacity="${dark ? 0.14 : 0.55}" stroke-width="1.5"><path d="M40 520c40-10 60 10 100 0s60 10 100 0 60 10 100 0"/><path d="M420 548c40-10 60 10 100 0s60 10 100 0 60 10 100 0"/><path d="M-20 566c40-10 60 10 100 0s60 10 100 0"/></g>
    <path fill="url(#foot)" d="M0 500h750v112H0z"/></svg>`
}

const ON_HILLS: Frame = { x: 0.37, bottomMargin: 0.13, width: 0.56, height: 0.46 }
const AT_RIGHT: Frame = { x: 0.78, bottomMargin: 0.12, width: 0.36, height: 0.72 }
/** For a thing beside a long text. */
const AT_EDGE: Frame = { x: 0.84, bottomMargin: 0.14, width: 0.25, height: 0.66 }
/** For pictures whose lower part is covered on the page. */
const ABOVE_RIGHT: Frame = { x: 0.78, bottomMargin: 0.38, width: 0.32, height: 0.48 }
const BELOW: Frame = { x: 0.5, bottomMargin: 0.13, width: 0.76, height: 0.5 }

/** Draws a title and a note on a scene. "|" breaks the line of a horizontal title. */
export function campaign(scene: Scene, title: string, note: string) {
  const { width, height, extras } = scene
  const ink = inkOn(scene.ground)
  const lines = title.split('|')
  let words: string
  let frame: Frame
  const isRaised = extras.has('raised')
  if (extras.has('hills') && !isRaised) {
    const size = width / 15
    const [x, y] = [width - size * 1.95, height * 0.33 + size * 0.9]
    frame = ON_HILLS
    words =
      column(lines.join(''), x, y, size, ink.title, 700, 1.16) +
      column(note, x - size * 1.1, y - size * 0.36, size * 0.44, ink.note, 400, 1.3)
  } else if (width > height * 1.4 || isRaised) {
    // A picture as wide as the screen is 750 wide: text below 22 would be too small to read.
    const size = Math.min(64, height * 0.23, Math.max(40, width * 0.075))
    const small = Math.max(22, Math.min(size * 0.58, (width * 0.56) / (note.length * 1.06 || 1)))
    const y =
      height * (isRaised ? 0.4 : 0.5) -
      ((lines.length - 1) * size * 1.3) / 2 +
      (note ? -size * 0.1 : size * 0.36)
    const reach = Math.max(note.length * small * 1.06, ...lines.map((text) => text.length * size * 1.06))
    frame = isRaised ? ABOVE_RIGHT : reach > width * 0.5 ? AT_EDGE : AT_RIGHT
    words =
      lines.map((text, n) => line(text, width * 0.06, y + n * size * 1.3, size, ink.title)).join('') +
      line(note, width * 0.06, y + (lines.length - 1) * size * 1.3 + size * 1.05, small, ink.note, 400)
  } else {
    const size = width * 0.105
    const x = width * 0.08
    // Leaves more space at the top of tall pictures, because the screen may crop them.
    const top = height * (height > width * 2 ? 0.11 : 0.06)
    const foot = top + size * (lines.length * 1.35 + (note ? 0.75 : 0))
    // Keeps the things below the text.
    frame = { ...BELOW, height: Math.min(BELOW.height, 0.96 - BELOW.bottomMargin - foot / height) }
    words =
      lines.map((text, n) => line(text, x, top + size * (0.95 + n * 1.35), size, ink.title)).join('') +
      line(note, x, foot, size * 0.61, ink.note, 400)
  }
  const ground = scene.painting
    ? cropPainting(scene.painting, width, height)
    : extras.has('hills')
      ? landscape(scene)
      : drawGround(scene)
  return picture(scene, `${ground}${drawThings(scene, frame)}<g font-family="${SERIF}">${words}</g>`)
}

const SANS = 'PingFang SC,HarmonyOS Sans SC,MiSans,Noto Sans SC,Noto Sans CJK SC,sans-serif'

/** A slot of the tab bar, 150 × 100: its icon over its name. */
export function tabSlot(label: string, icon: string, ink: string) {
  return picture(
    { width: 150, height: 100 },
    `<svg x="52" y="14" width="46" height="46" viewBox="0 0 24 24">${icon}</svg><text x="75" y="83" text-anchor="middle" font-family="${SANS}" font-size="20" fill="${ink}">${escape(label)}</text>`,
  )
}

/** Logo of the app, for the middle of the tab bar. A ring shows that the tab is selected. */
export function tabLogo(isChosen = false) {
  const ring = `<rect x="32" y="7" width="86" height="86" rx="31" fill="none" stroke="${RED}" stroke-width="3"/>`
  return picture(
    { width: 150, height: 100 },
    `${isChosen ? ring : ''}<rect x="37" y="12" width="76" height="76" rx="26" fill="${RED}"/><path transform="translate(53.5 66.2)scale(.69)" fill="#fff" d="${APP_LOGO_PATH}"/>`,
  )
}

/** Shapes behind the characters of a seal, in a square of 200. */
const seals = {
  plain: () => '',
  ring: (ink) =>
    `<circle cx="100" cy="100" r="78" fill="none" stroke="${ink}" stroke-opacity=".6" stroke-width="4"/>`,
  moon: (ink) => `<circle cx="100" cy="100" r="74" fill="${ink}" fill-opacity=".16"/>`,
  flower: (ink) =>
    `<g fill="${ink}" fill-opacity=".16">${[0, 72, 144, 216, 288].map((turn) => `<circle cx="100" cy="56" r="42" transform="rotate(${turn} 100 100)"/>`).join('')}</g>`,
  hills: (ink) =>
    `<path fill="${ink}" fill-opacity=".16" d="M0 150C30 108 52 108 78 140C104 92 134 92 160 134C176 120 188 122 200 132V200H0z"/>`,
  frame: (ink) =>
    `<path fill="none" stroke="${ink}" stroke-opacity=".6" stroke-width="4" d="M44 26H156V44H174V156H156V174H44V156H26V44H44z"/>`,
} satisfies Record<string, (ink: string) => string>
export type SealForm = keyof typeof seals
export const isSealForm = (name: string): name is SealForm => Object.hasOwn(seals, name)

/** One or two characters, such as the logo of a shop. */
export function seal(character: string, ground: string, form: SealForm = 'plain') {
  const { wall, table, hills = '#5d5751' } = grounds[ground]!
  const ink = isDark(ground) ? '#f6efe4' : mixed(hills, '#4a4038')
  const size = character.length > 1 ? 62 : form === 'plain' ? 104 : 88
  return picture(
    { width: 200, height: 200 },
    `<rect width="200" height="200" fill="${isDark(ground) ? wall : table}"/>${seals[form](ink)}<text x="100" y="${100 + size * 0.35}" text-anchor="middle" font-family="${SERIF}" font-weight="700" font-size="${size}" fill="${ink}">${escape(character)}</text>`,
  )
}

/** A coupon with its amount in yuan, placed like the things in other pictures. */
export function ticket(yuan: number) {
  return picture(
    { width: 130, height: 130 },
    `<linearGradient id="card" x2="1" y2="1"><stop stop-color="#ec6a5c"/><stop offset="1" stop-color="#d93b41"/></linearGradient><path fill="#f6e9e3" d="M0 0h130v130H0z"/><path fill="#ebd4cb" d="M0 91h130v39H0z"/><ellipse cx="65" cy="103" rx="46" ry="5" fill="#7a3a30" opacity=".18"/><path d="M22 38a7 7 0 0 1 7-7h72a7 7 0 0 1 7 7v17a8 8 0 0 0 0 16v24a7 7 0 0 1-7 7H29a7 7 0 0 1-7-7V71a8 8 0 0 0 0-16z" fill="url(#card)"/><path d="M32 81.500h66" stroke="#fff" stroke-opacity=".5" stroke-dasharray="3 3"/><g text-anchor="middle" fill="#fff" font-family="${SANS}"><text x="65" y="67" font-weight="600" font-size="34"><tspan font-size="20">¥</tspan>${yuan}</text><text x="65" y="96" font-size="12.500">优惠券</text></g>`,
  )
}
