import { n, oval, spots, type Brush, type Print } from './brush'
import type { Shades } from './shades'

const LEFT = -130
const TOP = -230
const BOTTOM = 80

/** Repeats a mark in rows. Every second row is shifted by half a step. */
function repeat(stepX: number, stepY: number, mark: (x: number, y: number, count: number) => string) {
  let marks = ''
  let count = 0
  for (let row = 0; TOP + row * stepY < BOTTOM; row++)
    for (let x = LEFT - (row % 2) * (stepX / 2); x < -LEFT + stepX; x += stepX)
      marks += mark(n(x), n(TOP + row * stepY), count++)
  return marks
}

/** For patterns that are dark on pale things, and light on others. */
const isPale = ({ main }: Shades) => parseInt(main.slice(3, 5), 16) > 168
const inkOn = (tone: Shades) => (isPale(tone) ? tone.deep : tone.light)

const repeats = {
  waves: (b, tone) =>
    b.line(
      repeat(40, 12, (x, y) => `M${x - 20} ${y}a20 20 0 0 1 40 0M${x - 11} ${y}a11 11 0 0 1 22 0`),
      inkOn(tone),
      1.1,
      0.55,
    ),
  dotted: (b, tone) =>
    b.flat(
      repeat(17, 12, (x, y) => oval(x, y, 2.6, 2.6)),
      inkOn(tone),
      0.7,
    ),
  striped: (b, tone) =>
    b.line(
      Array.from({ length: 22 }, (_, index) => `M${LEFT + index * 12} ${TOP}V${BOTTOM}`).join(''),
      inkOn(tone),
      3.4,
      0.5,
    ),
  checked: (b, tone) => {
    const lines = Array.from(
      { length: 13 },
      (_, index) => `M${LEFT + index * 25} ${TOP}V${BOTTOM}M${LEFT} ${TOP + index * 25}H130`,
    )
    return b.line(lines.join(''), inkOn(tone), 8, 0.3) + b.line(lines.join(''), inkOn(tone), 1.2, 0.7)
  },
  blossoming: (b) => repeat(46, 30, (x, y, at) => b.blossom(x, y + (at % 3) * 5, 7 + (at % 3) * 1.6)),
  leafy: (b, tone) =>
    repeat(38, 26, (x, y, at) => b.leaf(x, y, 19, (at * 67) % 360, isPale(tone) ? 'leaf' : 'straw')),
  clouded: (b, tone) =>
    b.line(
      repeat(52, 28, (x, y) => `M${x - 19} ${y}h34a6 6 0 0 0 -3 -11a9 9 0 0 0 -17 -2a6 6 0 0 0 -9 8`),
      inkOn(tone),
      1.5,
      0.6,
    ),
  /** Fine cracks in a glaze. */
  crackled: (b, { deep }) =>
    b.line(
      repeat(
        26,
        20,
        (x, y, at) =>
          `M${x} ${y}l${9 + (at % 4) * 3} ${-8 + (at % 3) * 3}l${8 - (at % 3) * 4} ${12 + (at % 2) * 4}M${x} ${y}l${-5 + (at % 5)} ${14 + (at % 4) * 2}l-9 5`,
      ),
      deep,
      0.55,
      0.5,
    ),
} satisfies Record<string, Print['draw']>

const stem = (b: Brush, path: string, width = 2.6) => b.line(path, '#5b4030', width)

const motifs = {
  'plum-branch': (b) =>
    stem(b, 'M-44 34C-20 26 -8 8 2 -6S30 -24 40 -40M-6 8C-16 -8 -26 -14 -30 -30M14 -18C10 -28 8 -34 10 -44') +
    spots('40,-40,11 10,-44,9 -30,-30,11 26,-22,9 -18,-8,8 -2,-4,10', (x, y, r) =>
      b.blossom(x, y, r, 'rouge'),
    ),
  'bamboo-spray': (b) =>
    b.line('M-12 50L-8 18M-7 14L-3 -16M-2 -20L2 -50M16 50L18 26M18 22L20 -4', '#4f7a4a', 4) +
    spots(
      '2,-34,-70,30 2,-32,60,32 -3,-6,-110,26 -4,-8,80,30 20,-2,40,28 20,0,100,26 0,-48,-30,22 2,-48,24,24',
      (x, y, turn, length) => b.leaf(x, y, length, turn, 'leaf'),
    ),
  lotus: (b) =>
    stem(b, 'M-2 50C-6 30 0 16 0 0M-2 50C-20 40 -30 34 -34 24', 2.2) +
    b.flat(
      'M-56 22C-44 6 -22 8 -12 24C-24 34 -46 34 -56 22zM8 36C20 24 44 24 54 36C44 46 18 46 8 36z',
      '#5f9a77',
    ) +
    ['-62', '-34', '62', '34', '0']
      .map(
        (turn) =>
          `<path transform="rotate(${turn})" fill="${b.linear(['#fdeef0', '#e58fa0'], 0, 1)}" d="M0 4C-17 -10 -14 -34 0 -46C14 -34 17 -10 0 4z"/>`,
      )
      .join(''),
  koi: (b) =>
    b.flat(
      'M-34 26C-22 -2 -2 -30 26 -34C38 -34 42 -24 34 -12C20 10 -8 24 -34 26zM-30 24C-44 22 -52 28 -56 40C-42 38 -34 42 -28 52C-24 42 -24 34 -30 24zM2 -18C-6 -28 -16 -30 -24 -26C-18 -18 -10 -12 -4 -10zM20 4C30 10 34 18 30 28C20 24 14 18 12 10z',
      b.linear(['#f7a06a', '#d9492f'], 0.5, 1),
    ) +
    b.flat('M-14 8C-6 -6 6 -16 16 -18C12 -4 0 8 -14 8z', '#fff4ea', 0.85) +
    b.flat(oval(29, -25, 2.2, 2.2), '#2b201d'),
  crane: (b) =>
    b.flat(
      'M-50 -20C-30 -34 -10 -30 4 -10C14 -34 34 -44 54 -42C42 -28 34 -8 14 6C2 16 -12 14 -18 6C-26 -6 -38 -14 -50 -20z',
      '#fffdf8',
    ) +
    b.flat(
      'M54 -42C42 -28 34 -8 20 0L26 -12C34 -24 42 -36 54 -42zM-50 -20C-38 -14 -28 -8 -22 0L-18 -6C-28 -14 -38 -18 -50 -20z',
      '#5f6d79',
    ) +
    b.line('M-14 10C-26 20 -34 20 -42 32M10 8L34 34M14 6L40 28', '#5f6d79', 2.2) +
    b.flat(oval(-43, 33, 3.6, 3.6), '#d2452f') +
    b.line('M-45 35L-54 42', '#5f6d79', 1.8),
  mountains: (b) =>
    b.flat(oval(20, -26, 13, 13), '#df7a63') +
    b.flat('M-60 16C-44 -20 -34 -26 -20 2C-6 -40 8 -44 24 -4C34 -18 46 -16 60 14V24H-60z', '#6f9a92', 0.75) +
    b.flat('M-60 34C-34 10 -16 12 2 26C20 10 42 12 60 30V40H-60z', '#40706a', 0.85),
  moonrise: (b) =>
    b.flat(oval(0, 0, 40, 40), '#fbeec0') +
    b.flat('M-40 12C-20 2 -8 14 6 10S30 4 40 10C36 28 20 40 0 40S-36 30 -40 12z', '#8aa7ad', 0.8) +
    stem(b, 'M40 -30C24 -24 10 -22 -6 -8') +
    spots('30,-27,7 12,-20,8 -4,-10,7', (x, y, r) => b.blossom(x, y, r, 'rouge')),
} satisfies Record<string, Print['draw']>

export type PrintName = keyof typeof repeats | keyof typeof motifs

const asPrints = (drawings: Record<string, Print['draw']>, isRepeat: boolean) =>
  Object.entries(drawings).map(([name, draw]): [string, Print] => [name, { draw, isRepeat }])

/** Prints on things. Repeats are for whole surfaces; a motif is about 100 wide, with its middle at x = 0, y = 0. */
export const prints: Record<string, Print> = Object.fromEntries([
  ...asPrints(repeats, true),
  ...asPrints(motifs, false),
])
