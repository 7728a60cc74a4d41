import { correction, generate } from 'lean-qr'
import { drawGround, drawThings, picture, type Frame } from './stillLife'
import { sceneOf } from './scene'
import { APP_LOGO_PATH } from './things/parts'
import { escape, RED, SERIF } from './words'

interface Code {
  /** Path on the H5 site, for which the scanner of the app opens a page of the app. */
  page: string
  title: string
  place: string
  note: string
  /** Things in front of the card, and the background. */
  scene: string
}

/** Cards with a QR code, by name. */
const codes: Record<string, Code> = {
  'noodle-table': {
    page: '/pages/food/shop_home?s_id=203&row_no=A3',
    title: '桥头面馆',
    place: 'A3 桌',
    note: '扫一扫，坐着点',
    scene: 'noodle-bowl.porcelain.sand',
  },
  'pavilion-meals': {
    page: '/pages/food/dish_fixed_set?fpid=1',
    title: '澜园 东门',
    place: '取餐点',
    note: '扫一扫，饭送到这里',
    scene: 'tierbox.rouge.mist',
  },
}

const SIZE = { width: 702, height: 860 }
const CARD = { x: 131, y: 56, width: 440, height: 690 }
const CODE = { x: 181, y: 300, size: 340 }
const BEFORE: Frame = { x: 0.84, bottomMargin: 0.07, width: 0.27, height: 0.155 }
const INK = '#2b2926'

/** The dark squares of a QR code that can be read even with a logo over its middle. */
function squares(text: string) {
  const code = generate(text, { minCorrectionLevel: correction.Q })
  let path = ''
  for (let y = 0; y < code.size; y++)
    for (let x = 0; x < code.size; x++) if (code.get(x, y)) path += `M${x} ${y}h1v1h-1z`
  return `<path transform="translate(${CODE.x} ${CODE.y})scale(${CODE.size / code.size})" fill="${INK}" d="${path}"/>`
}

/** Draws the card with this name on its table; null if there is none. `site` is the origin of the H5 site. */
export function codeCard(name: string, site: string) {
  if (!Object.hasOwn(codes, name)) return null
  const { page, title, place, note, scene: words } = codes[name]!
  const scene = { ...sceneOf(words)!, ...SIZE }
  const middle = CARD.x + CARD.width / 2
  const mark = { size: 64, x: middle - 32, y: CODE.y + CODE.size / 2 - 32 }
  const write = (text: string, y: number, size: number, fill: string, weight: number, spacing: number) =>
    `<text x="${middle + spacing / 2}" y="${y}" font-size="${size}" font-weight="${weight}" letter-spacing="${spacing}" fill="${fill}">${escape(text)}</text>`
  return picture(
    SIZE,
    `${drawGround(scene)}
    <defs><filter id="soft" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="16"/></filter>
    <linearGradient id="paper" x2="1" y2="1"><stop stop-color="#fffefb"/><stop offset="1" stop-color="#f7f1e6"/></linearGradient></defs>
    <rect x="${CARD.x + 14}" y="${CARD.y + 26}" width="${CARD.width}" height="${CARD.height}" rx="20" fill="#3c3024" fill-opacity=".26" filter="url(#soft)"/>
    <rect x="${CARD.x - 26}" y="${CARD.y + CARD.height - 12}" width="${CARD.width + 52}" height="30" rx="8" fill="#8f6a48"/>
    <rect x="${CARD.x - 26}" y="${CARD.y + CARD.height - 12}" width="${CARD.width + 52}" height="9" rx="4" fill="#b58c64"/>
    <rect x="${CARD.x}" y="${CARD.y}" width="${CARD.width}" height="${CARD.height - 8}" rx="20" fill="url(#paper)"/>
    <g font-family="${SERIF}" text-anchor="middle">${write(title, 146, 34, '#6d6c64', 500, 6)}${write(place, 226, 66, INK, 700, 4)}${write(note, 696, 28, '#6d6c64', 500, 3)}</g>
    ${squares(site + page)}
    <rect x="${mark.x - 7}" y="${mark.y - 7}" width="${mark.size + 14}" height="${mark.size + 14}" rx="16" fill="#fffdf8"/>
    <rect x="${mark.x}" y="${mark.y}" width="${mark.size}" height="${mark.size}" rx="12" fill="${RED}"/>
    <path transform="translate(${mark.x + 7.5} ${mark.y + 48})scale(.8)" fill="#fff" d="${APP_LOGO_PATH}"/>
    ${drawThings(scene, BEFORE)}`,
  )
}
