import { grounds, isDark, mixed } from './grounds'
import { picture } from './stillLife'
import { escape, SERIF } from './words'

const SIZE = /^(\d{2,4})x(\d{2,4})$/

/** Leaves space for a button: at the right, or at the foot of a narrow coupon. */
export function voucher(worth: string, condition: string, last: string) {
  const [name = '', ground = '', size = ''] = last.split('.')
  const [, width, height] = (SIZE.exec(size) ?? []).map(Number)
  if (!Object.hasOwn(grounds, ground) || !width || !height) return null
  const { wall, table } = grounds[ground]!
  const [ink, note] = isDark(ground) ? ['#fbeccf', '#ecdcc6'] : ['#7a2a26', '#6b5a4e']
  const words = (text: string, x: number, y: number, size: number, more = '') =>
    `<text x="${x}" y="${y}" font-size="${size}" fill="${note}" ${more}>${escape(text)}</text>`
  const [, sign = '', figures = ''] = /^(¥?)(.*)$/.exec(worth)!
  const sum = (x: number, y: number, size: number, more = '') =>
    `<text x="${x}" y="${y}" font-size="${size}" font-weight="700" fill="${ink}" ${more}><tspan font-size="${size * 0.5}">${sign}</tspan>${escape(figures)}</text>`
  const centred = 'text-anchor="middle"'

  const isWide = width > height * 3
  const isNarrow = width < height * 1.2
  const split = isWide ? height * 1.3 : 0
  let text: string
  if (isWide) {
    text =
      sum(split / 2, height * 0.62, height * 0.42, centred) +
      words(name, split + height * 0.2, height * 0.46, height * 0.2, `font-weight="700"`) +
      words(condition, split + height * 0.2, height * 0.74, height * 0.15)
  } else if (isNarrow) {
    text =
      words(name, width / 2, height * 0.18, 20, centred) +
      sum(width / 2, height * 0.46, height * 0.26, centred) +
      words(condition, width / 2, height * 0.62, 20, centred)
  } else {
    const x = width * 0.07
    text =
      sum(x, height * 0.4, height * 0.28) +
      words(condition, x, height * 0.6, Math.max(18, height * 0.11)) +
      words(name, x, height * 0.84, Math.max(18, height * 0.11))
  }
  const perforation = split
    ? `<path d="M${split} 14V${height - 14}" stroke="${ink}" stroke-opacity=".35" stroke-width="2" stroke-dasharray="4 7"/>`
    : ''
  return picture(
    { width, height },
    `<defs><linearGradient id="paper" x2="1" y2="1"><stop stop-color="${mixed(wall, isDark(ground) ? wall : '#ffffff')}"/><stop offset="1" stop-color="${table}"/></linearGradient></defs>
    <rect width="${width}" height="${height}" rx="16" fill="url(#paper)"/>
    <circle cx="${width * 0.88}" cy="${height * 0.1}" r="${height * 0.55}" fill="${ink}" fill-opacity=".06"/>
    <rect x="7" y="7" width="${width - 14}" height="${height - 14}" rx="10" fill="none" stroke="${ink}" stroke-opacity=".3"/>
    ${perforation}<g font-family="${SERIF}">${text}</g>`,
  )
}
