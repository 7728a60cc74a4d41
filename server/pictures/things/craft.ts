import { oval, spots, turned, type Brush } from '../brush'
import { shades, type Material, type Shades } from '../shades'
import { vessel } from './ceramics'
import { at, crate, appLogo, writing } from './parts'
import { lying, onFeet, standing, standingFlat, type Thing } from './thing'

const tool = (b: Brush, x: number, turn: number, tip: string) =>
  at(
    x,
    -95,
    b.resting(
      b.solid('M-6 -8C-9 20 -8 50 -5 74H5C8 50 9 20 6 -8z', 'wood', 4, 0.4) +
        b.solid(tip, 'silver', 2, 0.9) +
        b.solid('M-6.500 -14H6.500V-4H-6.500z', 'brass', 2, 0.9),
      `M-6 -14H6V74H-6z${tip}`,
    ),
    1,
    turn,
  )

const bow = (b: Brush, x: number, y: number, k: number, tone: Shades) =>
  at(
    x,
    y,
    b.solid(
      'M0 0C-12 -22 -42 -26 -42 -8C-42 8 -16 8 0 0zM0 0C12 -22 42 -26 42 -8C42 8 16 8 0 0z',
      tone,
      5,
      0.5,
    ) +
      b.solid('M-4 2L-24 34L-14 32L-10 40L3 4zM4 2L24 34L14 32L10 40L-3 4z', tone, 3, 0.5) +
      b.solid(oval(0, 0, 8, 7), tone, 3, 0.5),
    k,
  )

/** Simple characters by their strokes: 大吉, 千山日出, 万户平安. */
const GREAT = 'M-10 -3H10M0 -11C0 0 -4 7 -10 11M1 -2C4 5 6 8 10 11'
const LUCK = 'M-10 -7H10M0 -12V0M-7 0H7M-7 4H7V11H-7z'
const SUNRISE = [
  'M6 -12C2 -10 -3 -9 -8 -9M-10 -1H10M0 -10V11',
  'M0 -11V9M-9 -4V9H9V-4',
  'M-7 -11H7V11H-7zM-7 0H7',
  'M0 -12V10M-7 -9V-1H7V-9M-9 2V10H9V2',
]
const PEACE = [
  'M-10 -10H10M-2 -10C-2 0 -5 7 -10 11M-2 -3H7C7 4 6 9 3 11L-1 9',
  'M-1 -13L2 -10M-6 -7H8V1H-6M-6 -7C-6 3 -7 7 -10 11',
  'M-8 -10H8M-6 -7L-4 -3M6 -7L4 -3M-10 1H10M0 -10V12',
  'M0 -13V-10M-9 -6V-9H9V-6M-1 -6C-2 -1 -4 2 -6 4C0 6 5 8 9 11M5 0C4 6 -1 10 -9 11M-10 0H10',
]

export const craft: Record<string, Thing> = {
  'embroidery-hoop': lying(200, 220, 'cream', (b, tone) => {
    const cloth = oval(0, -94, 80, 80)
    return (
      b.resting(
        b.flat('M-84 -170L84 -162L92 -24L-90 -16z', b.linear([tone.light, tone.soft])),
        'M-84 -170L84 -162L92 -24L-90 -16z',
      ) +
      b.flat(cloth, b.linear([tone.pale, tone.light], 0.6, 1)) +
      b.printed(
        cloth,
        tone,
        [0, -94, 118],
        b.line(
          'M-34 -44C-14 -60 -6 -90 10 -112M-12 -72C-30 -84 -40 -90 -48 -108M2 -96C20 -92 30 -90 44 -100',
          shades('leaf').dark,
          3,
          1,
          '5 2',
        ) +
          spots('12,-118,19 -48,-112,14 46,-102,15', (x, y, r) => b.blossom(x, y, r, 'rouge')) +
          b.leaf(-22, -62, 26, -70) +
          b.leaf(0, -84, 22, 90),
      ) +
      b.line(cloth, shades('wood').deep, 11) +
      b.line(cloth, shades('wood').soft, 7.5) +
      b.solid('M-10 -186H10V-172H-10z', 'brass', 3, 0.9) +
      b.line('M30 -60L62 -28', '#8d949c', 2.6) +
      b.line('M30 -60C20 -40 40 -30 20 -20', shades('rouge').main, 1.8)
    )
  }),
  loom: onFeet(
    '-85,34 85,34',
    standing(210, 180, 'indigo', (b, tone) => {
      const rows = Array.from({ length: 14 }, (_, n) => `M-70 ${-28 - n * 5.5}H70`).join('')
      return (
        b.line(
          Array.from({ length: 29 }, (_, n) => `M${-70 + n * 5} -160V-22`).join(''),
          shades('cream').dark,
          1.8,
        ) +
        b.flat('M-71 -102H71V-24H-71z', tone.main) +
        b.line(rows, tone.light, 2, 0.6, '5 5') +
        b.flat('M-71 -82H71V-72H-71zM-71 -52H71V-44H-71z', shades('ochre').main) +
        b.flat('M-71 -64H71V-58H-71z', shades('rouge').main) +
        b.solid('M-92 -176H-78V0H-92zM78 -176H92V0H78z', 'wood', 4, 0.2) +
        b.solid('M-98 -172H98V-156H-98zM-98 -22H98V-8H-98z', 'wood', 4, 0.2) +
        at(
          16,
          -118,
          b.solid('M-50 0C-20 -12 20 -12 50 0C20 12 -20 12 -50 0z', 'walnut', 4, 0.4) +
            b.flat('M-22 -3H22V3H-22z', shades('rouge').main),
          1,
          -5,
        )
      )
    }),
  ),
  'dye-vat': standing(216, 150, 'indigo', (b, tone) => {
    const cloth =
      'M-20 -92C-14 -120 24 -124 40 -104C60 -96 80 -70 84 -28C72 -22 62 -26 54 -20C50 -50 40 -72 10 -84z'
    return (
      b.solid(turned('88,-90 84,-40 70,0!'), 'wood', 14, 0.2) +
      b.line('M-60 -78L-50 4M-30 -74L-24 8M0 -72V10M30 -74L24 8M60 -78L50 4', shades('wood').deep, 1.4, 0.6) +
      b.line('M-87 -62C-50 -46 50 -46 87 -62M-78 -22C-40 -8 40 -8 78 -22', shades('brass').dark, 4) +
      b.mouth(88, -90, 'wood', { colours: [tone.main, tone.deep], level: 0.3 }) +
      b.solid(cloth, tone, 7, 0.1) +
      b.inside(
        cloth,
        spots('10,-102,8 36,-92,8 56,-66,8 70,-42,7', (x, y, r) =>
          b.line(oval(x, y, r, r) + oval(x, y, r * 0.4, r * 0.4), '#eef2f8', 2.2),
        ),
      )
    )
  }),
  'carving-tools': lying(230, 190, 'tea', (b, tone) => {
    const roll = 'M-106 -42H106V70H-106z'
    return (
      at(
        0,
        -86,
        b.resting(b.solid(roll, tone, 6, 0.1), roll) +
          b.line('M-98 -4H98V62H-98z', tone.light, 1.2, 0.8, '4 3'),
      ) +
      tool(b, -74, -4, 'M-4 -14L-5 -70L5 -78L4 -14z') +
      tool(b, -37, 2, 'M-3 -14L-8 -66Q0 -78 8 -66L3 -14z') +
      tool(b, 0, -2, 'M-3 -14L-3 -54L-9 -76H9L3 -54V-14z') +
      tool(b, 37, 3, 'M-2 -14V-62L0 -80L2 -62V-14z') +
      tool(b, 74, -3, 'M-4 -14V-76L4 -66V-14z') +
      at(
        0,
        -86,
        b.solid('M-106 6H106V38H-106z', { ...tone, main: tone.soft }, 4, 0.1) +
          b.line('M-56 6V38M-18 6V38M18 6V38M56 6V38', tone.deep, 1.4),
      )
    )
  }),
  'clay-figures': standing(210, 92, 'clay', (b, tone) => {
    const bird = (x: number, y: number, k: number, ownTone: Shades) =>
      at(
        x,
        y,
        b.solid(
          'M-34 -22C-34 -48 -8 -54 6 -48C10 -74 40 -74 42 -50L56 -44L42 -40C42 -14 24 0 0 0S-34 -6 -34 -22z',
          ownTone,
          9,
          0.1,
        ) +
          b.flat(oval(28, -54, 3, 3), '#2c211d') +
          b.line('M-22 -24C-10 -12 10 -14 16 -28', ownTone.deep, 2.4, 0.6) +
          b.solid('M-32 -26L-58 -46L-36 -8z', ownTone, 4, 0.1),
        k,
      )
    return (
      b.solid('M-98 -14H98V0H-98z', 'wood', 4, 0.2) +
      bird(-42, -14, 1, tone) +
      bird(44, -14, 0.7, shades('cream')) +
      at(78, -14, b.solid(turned('12,-34 18,-16 10,0!'), 'celadon', 5, 0.6))
    )
  }),
  'candle-kit': onFeet(
    '-44,76 22,58 76,58',
    standingFlat(220, 132, 'blush', (b, tone) => {
      const jar = (x: number, ownTone: Shades) =>
        at(
          x,
          -6,
          b.solid(turned('24,-48 24,0!'), ownTone, 6, 0.6) +
            b.mouth(24, -48, ownTone, { colours: ['#fff6de', '#f4dcae'], level: 0.3 }) +
            b.line('M0 -46V-62', '#6a5a48', 1.8),
        )
      return (
        b.line('M-70 -84C-104 -88 -104 -40 -72 -42', shades('silver').dark, 6) +
        at(
          -44,
          0,
          b.solid(turned('30,-98 34,0!'), 'silver', 9, 0.9) +
            b.mouth(30, -98, 'silver', { colours: ['#fff2cd', '#f3d797'], level: 0.4 }) +
            b.solid('M26 -100L46 -108L30 -84z', 'silver', 2, 0.9),
        ) +
        jar(22, tone) +
        jar(76, shades('celadon')) +
        spots('2,-4 50,-3 104,-4', (x, y) => b.blossom(x, y, 7, 'lilac'))
      )
    }),
  ),
  'round-box': standing(200, 128, 'rouge', (b, tone) => {
    const lid = turned('88,-98 90,-86 90,-58!')
    return (
      b.solid(turned('86,-62 86,-6 82,0!'), tone, 12, 0.4) +
      b.solid(lid, tone, 8, 0.4) +
      b.flat(oval(0, -98, 88), b.linear([tone.soft, tone.light, tone.main], 0.7, 1)) +
      b.line(oval(0, -98, 74), shades('brass').soft, 1.6) +
      b.printed(
        turned('86,-62 86,-6 82,0!'),
        tone,
        [0, -24, 50],
        b.line('M-88 -26C-40 -10 40 -10 88 -26', shades('brass').soft, 2),
      ) +
      b.tube('M-34 -112V2', 9, 'brass', 0.5) +
      bow(b, -34, -108, 0.95, shades('brass'))
    )
  }),
  'gift-bag': standingFlat(156, 200, 'jade', (b, tone) => {
    const body = 'M-70 -136H70V0H-70z'
    return (
      b.line('M-26 -134C-28 -196 28 -196 26 -134', shades('brass').dark, 4) +
      b.solid('M-24 -150C-14 -172 20 -170 34 -148L40 -130H-34z', 'paper', 4, 0) +
      b.solid(body, tone, 8, 0.15) +
      b.flat('M48 -136H70V0H48z', tone.deep, 0.25) +
      b.printed(
        body,
        tone,
        [-8, -66, 92],
        b.flat(oval(-8, -70, 34, 34), shades('brass').light) + appLogo(-8, -71, 46, tone.deep),
      ) +
      b.line('M-26 -126V-136C-28 -190 28 -190 26 -136V-126', shades('brass').light, 4)
    )
  }),
  'gift-tower': standingFlat(170, 196, 'rouge', (b, tone) => {
    const box = (y: number, w: number, h: number, ownTone: Shades) => {
      const front = `M${-w / 2} ${y - h}h${w}v${h}h${-w}z`
      return crate(b, [-w / 2, y, w, h, 12], ownTone) + b.printed(front, ownTone, [0, y - h / 2, h * 0.8])
    }
    return (
      box(0, 156, 62, tone) +
      box(-70, 126, 50, shades('cream')) +
      box(-126, 94, 38, shades('jade')) +
      b.tube('M0 -168V0', 8, 'brass', 0.5) +
      bow(b, 0, -176, 0.8, shades('brass'))
    )
  }),
  /** Red papers for a door. */
  couplets: lying(200, 220, 'rouge', (b, tone) => {
    const line = (words: string[], x: number, y: number, stepX: number, stepY: number) =>
      words.map((sign, n) => at(x + n * stepX, y + n * stepY, b.line(sign, '#2a1c18', 2.8))).join('')
    const strip = (x: number, words: string[]) => {
      const path = `M${x - 21} -170h42v160h-42z`
      return (
        b.resting(b.solid(path, tone, 3, 0.1), path) +
        b.line(`M${x - 16} -165h32v150h-32z`, shades('brass').soft, 1.6) +
        line(words, x, -142, 0, 36)
      )
    }
    const square = 'M0 -32L32 0L0 32L-32 0z'
    return (
      strip(-72, PEACE) +
      strip(72, SUNRISE) +
      at(
        0,
        -92,
        b.resting(b.solid(square, tone, 3, 0.1), square) + appLogo(0, 0, 32, shades('brass').light),
      ) +
      at(
        0,
        -200,
        b.resting(b.solid('M-70 -17H70V17H-70z', tone, 3, 0.1), 'M-70 -17H70V17H-70z') +
          line([GREAT, LUCK], -24, 0, 48, 0),
      )
    )
  }),
  /** A place in a calligraphy class: paper with writing, and a brush. */
  calligraphy: lying(
    240,
    190,
    'ink',
    (b, tone) =>
      at(
        -14,
        -88,
        b.resting(
          b.flat('M-84 -78H84V78H-84z', b.linear(['#fffdf7', '#f3ecdd'], 0.5, 1)),
          'M-84 -78H84V78H-84z',
        ) +
          appLogo(-12, -4, 104, tone.main) +
          writing(b, 60, -50, 6, 6, 11, tone.main) +
          b.flat('M56 40h13v13h-13z', '#b8382f') +
          b.solid('M-92 -84H92V-72H-92z', 'brass', 3, 0.9),
        1,
        -4,
      ) +
      at(
        86,
        -84,
        b.resting(
          b.tube('M18 -90L-6 26', 8, 'bamboo', 0.3) +
            b.solid('M-10 26C-16 40 -14 52 -12 64C-2 56 4 40 1 27z', 'ink', 3, 0.3),
          'M14 -90L-12 40H0L22 -90z',
        ),
      ),
  ),
  'seed-kit': onFeet(
    '-60,72 8,46 64,46',
    standingFlat(200, 140, 'leaf', (b, tone) => {
      const sprout = (x: number) =>
        b.line(`M${x} -58V-80`, tone.main, 3) + b.leaf(x, -76, 24, -52) + b.leaf(x, -76, 24, 52)
      const pot = (x: number, name: Material) =>
        at(
          x,
          0,
          vessel(b, {
            rings: '24,-52 22,-30 17,0!',
            tone: shades(name),
            depth: 6,
            full: ['#6a5340', '#4b382a'],
            level: 0.2,
          }),
        ) + sprout(x)
      return (
        at(
          -60,
          0,
          b.solid('M-34 -112H34V0H-34z', 'paper', 5, 0) +
            b.flat('M-34 -112H34V-88H-34z', tone.main) +
            b.blossom(0, -52, 22, 'ochre') +
            writing(b, -20, -18, 40, 2, 7, tone.deep),
        ) +
        pot(8, 'clay') +
        pot(64, 'porcelain')
      )
    }),
  ),
}
