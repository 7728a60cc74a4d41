import { mouthOf, oval, spots, through, turned, type Brush, type Point, type Rings } from '../brush'
import { shades, type Material, type Shades } from '../shades'
import { at } from './parts'
import { onFeet, standing, type Thing } from './thing'

export const TEA = ['#c9892f', '#dca54a', '#b87424']
const GREEN_TEA = ['#c9c56a', '#dcd88c', '#b4ad4e']

const bare = shades('clay')

/** Unglazed clay at the foot of a vessel. */
const foot = (b: Brush, radius: number) => b.solid(turned(`${radius},-3 ${radius * 0.97},0!`), bare, 3, 0)

interface Vessel {
  rings: Rings
  tone: Shades
  depth?: number
  full?: string[]
  level?: number
  shine?: [path: string, width: number]
  decoration?: string
}

/** An open vessel: body, what is painted on it, mouth. */
export function vessel(b: Brush, { rings, tone, depth = 12, full, level, shine, decoration = '' }: Vessel) {
  const body = turned(rings)
  const [radius, top] = mouthOf(rings)
  return (
    b.solid(body, tone, depth, 0.8) +
    b.printed(body, tone, [0, top * 0.5, Math.min(radius * 1.1, -top * 0.8)], b.inside(body, decoration)) +
    b.mouth(radius, top, tone, full && { colours: full, level }) +
    (shine ? b.shine(...shine) : '')
  )
}

const teaBowl: Rings = '43,-42 38,-24 27,-8 17,-3! 16,0!'
const roundCup: Rings = '34,-52 35,-34 30,-14 18,-3! 17,0!'

function cup(full?: string[]): Thing['draw'] {
  return (b, tone) =>
    vessel(b, { rings: roundCup, tone, full, level: 0.3, shine: ['M-26 -38C-27 -28 -25 -20 -21 -14', 4] })
}

function hatCup(full?: string[]): Thing['draw'] {
  return (b, tone) =>
    vessel(b, { rings: teaBowl, tone, full, level: 0.35, shine: ['M-33 -30C-30 -22 -25 -14 -20 -10', 3.5] })
}

const PEAR: Rings = '21,-204 12,-186 10,-160 14,-132 36,-96 50,-58 42,-20 28,-6! 30,0!'
const potBody: Rings = '30,-92 46,-86 63,-66 67,-44 58,-18 40,-3! 38,0!'

/** A lid with a knob, its rim at y. */
function lid(b: Brush, tone: Shades, radius: number, y: number) {
  const parts =
    b.flat(oval(0, 1.5, 32.5), tone.deep, 0.45) +
    b.solid(turned('5,-17 19,-11 30,-1 30,0!'), tone, 6, 0.8) +
    b.solid(turned('3.5,-31 7.2,-26 4.5,-18 5.5,-15'), tone, 3, 0.8)
  return at(0, y, parts, radius / 30)
}

const spout = (b: Brush, tone: Shades) =>
  b.solid('M-50 -62C-72 -62 -78 -80 -88 -97L-101 -92C-96 -64 -82 -36 -46 -30z', tone, 6, 0.8) +
  b.flat('M-101 -92a7 2.6 -20 0 1 13 -5a7 2.6 -20 0 1 -13 5z', tone.deep)

const seasonCup = (b: Brush, x: number, y: number, tone: Material, full?: string[]) =>
  at(x, y, cup(full)(b, shades(tone), tone))

/** Two ranges of mountains painted around a vessel. They fade out downwards. */
function paintedHills(b: Brush, width: number, y: number, height: number, { main, soft }: Shades) {
  const at = (x: number, up: number): Point => [x * width, y - up * height]
  const far = through([
    at(-1.1, 0.2),
    at(-0.7, 1.1),
    at(-0.35, 0.35),
    at(0.05, 1.35),
    at(0.5, 0.3),
    at(0.8, 0.75),
    at(1.1, 0.1),
  ])
  const near = through([
    at(-1.1, -0.5),
    at(-0.6, 0.1),
    at(-0.15, -0.45),
    at(0.35, 0.35),
    at(0.75, -0.35),
    at(1.1, -0.1),
  ])
  const [x, top] = [-1.1 * width, y - 0.2 * height]
  const low = y + height * 2
  return (
    b.flat(
      `M${x} ${top}${far}V${low}H${x}z`,
      b.linear([`${soft} 0 .9`, `${soft} .55 .1`, `${soft} 1 0`], 0, 1),
    ) +
    b.flat(
      `M${x} ${y + 0.5 * height}${near}V${low}H${x}z`,
      b.linear([`${main} 0 .95`, `${main} .5 .3`, `${main} 1 0`], 0, 1),
    )
  )
}

export const ceramics: Record<string, Thing> = {
  teapot: standing(172, 158, 'celadon', (b, tone) => {
    const body = turned(potBody)
    return `<g transform="translate(16 0)">${
      b.tube('M44 -86C66 -170 -66 -170 -44 -86', 7.5, 'bamboo') +
      spout(b, tone) +
      foot(b, 37) +
      b.solid(body, tone, 17, 0.8) +
      b.printed(body, tone, [2, -44, 60]) +
      lid(b, tone, 29, -92) +
      b.tube('M46 -92L43 -82', 9, tone) +
      b.tube('M-46 -92L-43 -82', 9, tone) +
      b.shine('M-46 -66C-52 -54 -51 -42 -46 -31', 6)
    }</g>`
  }),
  kyusu: standing(170, 112, 'jade', (b, tone) => {
    const body = turned('34,-74 48,-68 57,-46 52,-20 38,-3! 37,0!')
    return `<g transform="translate(-14 0)">${
      b.solid('M36 -56L92 -74C99 -76 102 -62 95 -59L46 -38z', tone, 6, 0.8) +
      b.flat('M94 -74a4 7.6 -14 1 1 3 15a4 7.6 -14 1 1 -3 -15z', tone.deep) +
      b.solid('M-40 -56C-54 -58 -58 -68 -64 -78L-76 -74C-74 -56 -62 -38 -42 -34z', tone, 5, 0.8) +
      b.flat('M-76 -74a6.3 2.3 -18 0 1 12 -4a6.3 2.3 -18 0 1 -12 4z', tone.deep) +
      foot(b, 36) +
      b.solid(body, tone, 14, 0.8) +
      b.printed(body, tone, [0, -36, 52]) +
      lid(b, tone, 32, -74) +
      b.shine('M-40 -54C-44 -44 -43 -34 -39 -25', 5)
    }</g>`
  }),
  'ash-pot': standing(186, 128, 'tea', (b, tone) => {
    const body = turned(potBody)
    const ash = shades('ochre')
    return `<g transform="translate(6 0)">${
      b.tube('M56 -76C104 -86 104 -22 52 -24', 10, tone) +
      spout(b, tone) +
      b.solid(body, tone, 17, 0.35) +
      b.inside(
        body,
        b.flat(
          'M-80 -100H80V-60C66 -56 60 -72 50 -62C44 -54 40 -40 34 -56C26 -70 18 -58 10 -64C0 -70 -6 -36 -14 -54C-20 -66 -30 -50 -38 -60C-48 -68 -60 -52 -80 -60z',
          b.linear([`${ash.soft} 0 .85`, `${ash.main} .6 .75`, `${ash.dark} 1 .6`], 0.2, 1),
        ) + b.haze('M30 -26C42 -32 54 -28 60 -18', shades('olive').main, 14, 0.35),
      ) +
      lid(b, tone, 29, -92) +
      b.shine('M-46 -64C-52 -54 -51 -42 -46 -31', 5, 0.35)
    }</g>`
  }),
  cup: standing(72, 60, 'celadon', cup()),
  'cup-of-tea': standing(72, 60, 'celadon', cup(TEA)),
  'hat-cup': standing(88, 52, 'celadon', hatCup()),
  'hat-cup-of-tea': standing(88, 52, 'celadon', hatCup(GREEN_TEA)),
  'four-cups': onFeet(
    '-34,50,-13 38,50,-13 -76,50 2,50',
    standing(
      230,
      74,
      'porcelain',
      (b) =>
        seasonCup(b, -34, -13, 'jade') +
        seasonCup(b, 38, -13, 'blush') +
        seasonCup(b, -76, 0, 'ochre') +
        seasonCup(b, 2, 1, 'porcelain', TEA),
    ),
  ),
  gaiwan: standing(112, 96, 'porcelain', (b, tone) => {
    const rim: Rings = '48,-58 42,-40 28,-16 20,-10! 19,-7!'
    return (
      b.solid(turned('56,-8 40,-2 22,0!'), tone, 4, 0.8) +
      b.flat(oval(0, -8, 56), b.linear([tone.light, tone.pale, tone.soft])) +
      b.flat(oval(0, -7, 45, 8), b.linear([tone.main, tone.soft])) +
      b.solid(turned(rim), tone, 12, 0.8) +
      b.printed(turned(rim), tone, [0, -34, 44]) +
      b.flat(oval(0, -58, 48), b.linear([tone.light, tone.pale, tone.soft])) +
      b.flat(oval(0, -57.5, 45.5, 8.4), tone.dark) +
      b.solid(turned('10,-80 28,-74 42,-62 42,-59!'), tone, 7, 0.8) +
      b.solid(turned('10,-92 8,-85 10,-79!'), tone, 2.5, 0.8) +
      b.flat(oval(0, -92, 10), tone.light) +
      b.flat(oval(0, -92, 7.6), tone.main) +
      b.shine('M-34 -44C-32 -34 -28 -27 -23 -21', 4.5)
    )
  }),
  'rice-bowl': standing(132, 72, 'indigo', (b, tone) => {
    const white = shades('porcelain')
    return vessel(b, {
      rings: '64,-62 58,-40 40,-14 26,-6! 25,0!',
      tone: white,
      decoration:
        paintedHills(b, 64, -30, 13, tone) +
        b.line('M-66 -53C-40 -41 40 -41 66 -53', tone.main, 1.8, 0.8) +
        b.flat(oval(30, -41, 3.6, 3.6), shades('rouge').main, 0.75),
      shine: ['M-50 -46C-47 -36 -41 -28 -35 -22', 4.5],
    })
  }),
  'noodle-bowl': standing(186, 92, 'indigo', (b, tone) => {
    return (
      vessel(b, {
        rings: '82,-72 76,-50 52,-18 30,-7! 29,0!',
        tone: shades('porcelain'),
        decoration:
          paintedHills(b, 82, -34, 15, tone) + b.line('M-84 -61C-50 -47 50 -47 84 -61', tone.main, 2, 0.8),
        shine: ['M-64 -52C-60 -42 -53 -33 -45 -26', 5],
      }) + b.tube('M-96 -76L70 -90M-92 -70L74 -82', 4.6, 'lacquer', 0.7)
    )
  }),
  plate: standing(196, 34, 'indigo', (b, tone) => {
    const white = shades('porcelain')
    return (
      b.solid(turned('96,-22 60,-5 36,0!'), white, 6, 0.8) +
      b.flat(oval(0, -22, 96), b.linear([white.light, white.pale, white.soft])) +
      b.flat(oval(0, -21, 92, 17.5), b.linear([white.dark, white.soft, white.pale], 0.4, 1)) +
      b.line(oval(0, -21.5, 86, 16), tone.main, 1.8, 0.75) +
      b.flat(oval(0, -19.5, 62, 10.5), b.linear([white.soft, white.pale], 0.4, 1)) +
      b.inside(
        oval(0, -19.5, 62, 10.5),
        `<g transform="translate(0 -18)scale(.9 .35)">${paintedHills(b, 62, 0, 16, tone)}</g>`,
      ) +
      b.shine('M-82 -19C-76 -12 -60 -8 -46 -6', 2.5, 0.7)
    )
  }),
  'display-plate': standing(190, 204, 'jade', (b, tone) => {
    const stem = shades('walnut')
    const white = shades('porcelain')
    const petals = '-8,-142,15 26,-126,12 -34,-116,11 2,-108,9'
    return (
      b.tube('M-52 -2L-30 -46', 8, 'wood', 0.2) +
      b.tube('M52 -2L30 -46', 8, 'wood', 0.2) +
      b.solid('M-62 -9H62V-1H-62z', 'wood', 3, 0.1) +
      b.solid(oval(0, -108, 94, 94), tone, 9, 0.9) +
      b.flat(oval(0, -108, 70, 70), b.linear([tone.dark, tone.main], 0.6, 1)) +
      b.flat(oval(1.5, -106.5, 68, 68), b.linear(['#fdfcf7', '#f1efe6'], 0.6, 1)) +
      b.printed(
        oval(0, -108, 70, 70),
        white,
        [0, -108, 120],
        b.line(
          'M-52 -68C-34 -84 -18 -88 -2 -108C8 -122 24 -122 34 -142M-22 -88C-32 -98 -34 -106 -34 -116M6 -116C2 -126 -4 -132 -8 -142',
          stem.main,
          2.6,
        ) +
          b.leaf(-12, -92, 26, 110, 'leaf') +
          b.leaf(12, -120, 22, 78, 'leaf') +
          b.leaf(-30, -84, 22, -50, 'leaf') +
          spots(petals, (x, y, r) => b.blossom(x, y, r, 'rouge')),
      ) +
      b.solid('M-62 -9l-4 -12h9l5 12zM62 -9l4 -12h-9l-5 12z', 'wood', 2, 0.1) +
      b.shine('M-82 -124C-78 -150 -62 -172 -38 -184', 5, 0.5)
    )
  }),
  branch: standing(150, 250, 'clay', (b, tone) => {
    const wood = shades('walnut')
    const body = turned('13,-112 10,-102 16,-92 44,-72 55,-44 46,-14 32,0!')
    const flowers =
      '52,-244,11 40,-222,9 -44,-214,11 -30,-196,8 12,-190,10 64,-196,9 -8,-160,8 26,-168,7 -58,-194,7'
    return (
      b.line(
        'M2 -104C-2 -140 6 -160 22 -186C34 -206 44 -224 52 -244M8 -150C-8 -168 -30 -182 -44 -214M24 -188C40 -190 52 -190 64 -198M-30 -188C-40 -190 -50 -190 -58 -196',
        wood.main,
        3,
      ) +
      b.leaf(16, -176, 20, 64, 'leaf') +
      b.leaf(-20, -182, 18, -30, 'leaf') +
      b.leaf(46, -232, 16, 60, 'leaf') +
      spots(flowers, (x, y, r) => b.blossom(x, y, r, 'blush')) +
      b.solid(body, tone, 14, 0.45) +
      b.printed(body, tone, [0, -44, 56]) +
      b.flat(oval(0, -112, 13), tone.light) +
      b.flat(oval(0, -112, 10), tone.deep) +
      b.line('M2 -104L1 -113', wood.main, 3) +
      b.shine('M-38 -60C-44 -50 -43 -38 -38 -28', 5, 0.4)
    )
  }),
  amphora: standing(132, 190, 'celadon', (b, tone) => {
    const body = turned('24,-188 17,-172 18,-152 44,-126 54,-96 44,-50 26,-14 30,0!')
    const lotus = [-40, -20, 0, 20, 40]
      .map((x) => `M${x} -62C${x - 13} -78 ${x - 8} -92 ${x} -104C${x + 8} -92 ${x + 13} -78 ${x} -62z`)
      .join('')
    return (
      b.tube('M20 -166C52 -172 58 -140 42 -126', 7, tone, 0.8) +
      b.tube('M-20 -166C-52 -172 -58 -140 -42 -126', 7, tone, 0.8) +
      b.solid(body, tone, 14, 0.8) +
      b.printed(
        body,
        tone,
        [0, -86, 62],
        b.inside(
          body,
          b.line(lotus, tone.dark, 1.4, 0.55) +
            b.line('M-54 -112C-30 -104 30 -104 54 -112M-50 -58C-30 -50 30 -50 50 -58', tone.dark, 1.4, 0.5),
        ),
      ) +
      b.flat(oval(0, -188, 24), tone.light) +
      b.flat(oval(0, -187.5, 20, 3.6), b.linear([tone.deep, tone.dark])) +
      b.shine('M-36 -116C-44 -104 -42 -88 -38 -72', 5, 0.6)
    )
  }),
  vase: standing(
    112,
    206,
    'indigo',
    (b, tone) =>
      b.solid(turned(PEAR), tone, 14, 0.9) +
      b.printed(turned(PEAR), tone, [0, -56, 60]) +
      b.flat(oval(0, -204, 21), tone.pale) +
      b.flat(oval(0, -203.5, 17.5, 3), b.linear([tone.deep, tone.dark])) +
      b.shine('M-30 -82C-40 -66 -40 -48 -34 -34', 6, 0.6) +
      b.shine('M-5 -170V-146', 2.6, 0.5),
  ),
  'clay-jar': standing(150, 214, 'clay', (b, tone) => {
    const body = turned('30,-212 24,-196 26,-178 58,-146 66,-104 50,-44 32,-8 34,0!')
    const key = (x: number) => `M${x} -134v18h16v-12h-8v6`
    return (
      b.tube('M26 -190C66 -198 74 -158 58 -142', 9, tone, 0.1) +
      b.tube('M-26 -190C-66 -198 -74 -158 -58 -142', 9, tone, 0.1) +
      b.solid(body, tone, 18, 0.1) +
      b.inside(
        body,
        b.line([-64, -42, -20, 2, 24, 46].map(key).join(''), tone.deep, 2.6, 0.6) +
          b.line(
            'M-70 -142C-36 -132 36 -132 70 -142M-70 -112C-36 -102 36 -102 70 -112M-70 -84C-36 -75 36 -75 70 -84M-60 -66C-36 -58 36 -58 60 -66',
            tone.deep,
            1.5,
            0.45,
          ),
      ) +
      b.flat(oval(0, -212, 30), tone.soft) +
      b.flat(oval(0, -211.5, 25, 4.5), b.linear([tone.deep, tone.dark]))
    )
  }),
  sake: onFeet(
    '-46,96 38,34 70,34',
    standing(196, 130, 'porcelain', (b, tone) => {
      const small = (x: number, y: number, full?: string[]) =>
        `<g transform="translate(${x} ${y})">${vessel(b, {
          rings: '21,-32 20,-16 13,-3! 12,0!',
          tone,
          depth: 6,
          full,
          level: 0.3,
          shine: ['M-14 -24C-14 -18 -13 -13 -11 -10', 2.6],
        })}</g>`
      return (
        `<g transform="translate(-46 0)">${
          b.solid(turned('50,-72 50,-40 44,-8 40,0!'), tone, 12, 0.8) +
          b.mouth(50, -72, tone, { colours: ['#dfe9ea', '#c2d3d6'], level: 0.3 }) +
          b.solid(turned('15,-128 11,-118 13,-106 28,-88 32,-66'), tone, 8, 0.8) +
          b.flat(oval(0, -128, 15), tone.pale) +
          b.flat(oval(0, -127.7, 12, 2.2), tone.deep) +
          b.inside(
            turned('50,-72 50,-40 44,-8 40,0!'),
            b.solid(turned('50,-72 50,-40 44,-8 40,0!'), tone, 12, 0.8),
          ) +
          b.line('M-50 -72a50 10 0 0 0 100 0', tone.light, 2.2) +
          b.shine('M-38 -52C-39 -40 -37 -28 -33 -18', 5)
        }</g>` +
        small(38, -10) +
        small(70, 0, ['#e9dcb0', '#d9c78c'])
      )
    }),
  ),
  mortar: standing(170, 96, 'celadon', (b, tone) => {
    const grooves = [-50, -38, -26, -14, -2, 10, 22, 34, 46]
      .map((x) => `M${x} -66Q${x * 0.9} -58 ${x * 0.6} -52`)
      .join('')
    return (
      vessel(b, { rings: '72,-62 68,-40 50,-14 34,-4! 33,0!', tone, depth: 14 }) +
      b.line(grooves, tone.dark, 1.2, 0.6) +
      b.flat(oval(4, -57, 34, 6), b.linear(['#e8d9a8', '#cdb676'])) +
      b.tube('M10 -58L66 -90', 8, 'wood', 0.3) +
      b.solid('M-6 -56C-4 -66 18 -70 24 -62C26 -56 8 -48 -4 -51z', 'wood', 4, 0.3) +
      b.shine('M-58 -46C-55 -34 -48 -25 -40 -19', 5)
    )
  }),
}
