import { picture } from './stillLife'
import { escape, SERIF } from './words'

const SIZE = { width: 900, height: 640 }
const INK = '#3b3a34'
const GOLD = '#b08d57'
const SEAL = '#c8342f'

const STAR = Array.from({ length: 10 }, (_, index) => {
  const [radius, angle] = [index % 2 ? 8 : 20, (index * Math.PI) / 5]
  return `${(radius * Math.sin(angle)).toFixed(1)},${(-radius * Math.cos(angle)).toFixed(1)}`
}).join(' ')

/** Fine lines, as they protect official documents against copying. */
const WAVES = Array.from(
  { length: 22 },
  (_, row) => `<path d="M40 ${70 + row * 24}q41-18 82 0t82 0 82 0 82 0 82 0 82 0 82 0 82 0 82 0 82 0"/>`,
).join('')

const row = (label: string, value: string, y: number) =>
  `<text x="130" y="${y}" fill="${GOLD}">${label}</text><text x="290" y="${y}" fill="${INK}">${escape(value)}</text>`

export function licence(kind: string, holder: string) {
  return picture(
    SIZE,
    `<defs><linearGradient id="paper" x2="1" y2="1"><stop stop-color="#fffdf6"/><stop offset="1" stop-color="#f6eedb"/></linearGradient></defs>
    <rect width="900" height="640" fill="url(#paper)"/>
    <g fill="none" stroke="${GOLD}" stroke-opacity=".16">${WAVES}</g>
    <g fill="none" stroke="${GOLD}"><rect x="22" y="22" width="856" height="596" rx="6" stroke-width="9"/><rect x="38" y="38" width="824" height="564" rx="3" stroke-width="2"/><rect x="46" y="46" width="808" height="548" rx="2" stroke-dasharray="2 7" stroke-width="5" stroke-opacity=".5"/></g>
    <g font-family="${SERIF}"><text x="450" y="168" text-anchor="middle" font-size="60" font-weight="700" letter-spacing="10" fill="${INK}">${escape(kind)}</text>
    <g font-size="27">${row('名　　称', holder, 268)}${row('经营场所', '澜禾汇文创园区', 326)}${row('有 效 期', '长期', 384)}${row('登记编号', '样张 0000 0000', 442)}</g>
    <g transform="rotate(-8 690 470)" fill="${SEAL}" fill-opacity=".86"><circle cx="690" cy="470" r="76" fill="none" stroke="${SEAL}" stroke-opacity=".86" stroke-width="6"/><polygon transform="translate(690 456)" points="${STAR}"/><text x="690" y="512" text-anchor="middle" font-size="23" font-weight="700">登记专用</text></g></g>`,
  )
}
