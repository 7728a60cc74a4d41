import { mouthOf, oval, turned, type Brush, type Rings } from '../brush'
import { shades, type Material, type Shades } from '../shades'
import { TEA, vessel } from './ceramics'
import { at, crate, glass, appLogo } from './parts'
import { lying, standing, standingFlat, type Thing } from './thing'

type DrawPart = (brush: Brush, tone: Shades) => string

interface Form {
  rings: Rings
  tone: Material
  /** Where a motif is printed: `y` of its middle, and its width. */
  spot: [y: number, width: number]
  behind?: DrawPart
  inFront?: DrawPart
  /** How much taller the thing is than its body. */
  taller?: number
}

/** A vase or a jar. They differ mostly in their outline. */
function jar({ rings, tone, spot: [y, width], behind, inFront, taller = 0 }: Form) {
  const body = turned(rings)
  const [radius, top] = mouthOf(rings)
  const widest = Math.max(...rings.split(' ').map(parseFloat))
  return standing(widest * 2, 4 - top + taller, tone, (b, ownTone) => {
    const wall = Math.max(2, radius * 0.13)
    return (
      (behind?.(b, ownTone) ?? '') +
      b.solid(body, ownTone, widest * 0.26, 0.8) +
      b.printed(body, ownTone, [0, y, width]) +
      b.flat(oval(0, top, radius), b.linear([ownTone.light, ownTone.pale, ownTone.soft])) +
      b.flat(oval(0, top + 0.4, radius - wall), b.linear([ownTone.deep, ownTone.dark])) +
      (width > 40
        ? b.shine(
            `M${-widest * 0.66} ${y - widest * 0.3}q${-widest * 0.14} ${widest * 0.3} 0 ${widest * 0.62}`,
            widest * 0.1,
          )
        : '') +
      (inFront?.(b, ownTone) ?? '')
    )
  })
}

const twig: DrawPart = (b) =>
  b.line(
    'M0 -170C-8 -204 -30 -224 -46 -252M-4 -188C10 -214 32 -226 44 -256M-22 -218L-50 -222',
    shades('walnut').main,
    2.6,
  ) +
  [
    [-46, -250, -20],
    [-36, -236, -80],
    [-50, -222, -70],
    [-24, -220, 30],
    [10, -212, -20],
    [30, -232, 80],
    [44, -254, 20],
    [38, -244, -50],
  ]
    .map(([x, y, turn]) => b.leaf(x!, y!, 22, turn!, 'leaf'))
    .join('')

const round = (b: Brush, x: number, y: number, r: number, tone: Shades | Material, gloss = 0.5) =>
  b.solid(oval(x, y, r, r), tone, r * 0.4, gloss)

export const vessels: Record<string, Thing> = {
  'moon-jar': jar({
    rings: '32,-142 30,-134 62,-112 76,-74 62,-32 34,-5! 33,0!',
    tone: 'porcelain',
    spot: [-72, 84],
  }),
  'gourd-vase': jar({
    rings: '10,-186 9,-172 26,-154 32,-132 22,-108 46,-82 56,-50 44,-16 28,0!',
    tone: 'ochre',
    spot: [-48, 66],
  }),
  'plum-vase': jar({
    rings: '13,-176 12,-168 34,-156 56,-128 54,-96 36,-44 28,-12 32,0!',
    tone: 'jade',
    spot: [-112, 62],
    behind: twig,
    taller: 80,
  }),
  'beaker-vase': jar({
    rings: '48,-190 28,-160 17,-122 27,-100 27,-84 18,-64 24,-22 36,0!',
    tone: 'lilac',
    spot: [-92, 34],
  }),
  'lidded-jar': jar({
    rings: '28,-124 29,-116 58,-98 66,-66 52,-24 34,0!',
    tone: 'indigo',
    spot: [-62, 80],
    taller: 46,
    inFront: (b, tone) =>
      b.solid(turned('8,-156 26,-146 38,-130 38,-116!'), tone, 7, 0.8) + round(b, 0, -162, 9, tone, 0.8),
  }),
  mug: standing(118, 96, 'sky', (b, tone) => {
    const body = '40,-88 41,-50 39,-8 34,0!'
    return at(
      -12,
      0,
      b.tube('M36 -72C74 -78 74 -18 36 -22', 10, tone, 0.8) +
        vessel(b, {
          rings: body,
          tone,
          full: ['#7a4a2c', '#5d3520'],
          level: 0.3,
          shine: ['M-31 -74V-22', 4],
        }) +
        (b.print ? '' : b.blossom(2, -38, 14, 'blush') + b.leaf(-10, -30, 18, -110)),
    )
  }),
  'tea-tray': standingFlat(252, 128, 'clay', (b, tone) => {
    const small = (x: number, y: number) =>
      at(
        x,
        y,
        vessel(b, {
          rings: '17,-22 16,-10 9,0!',
          tone: shades('porcelain'),
          depth: 5,
          full: TEA,
          level: 0.3,
        }),
      )
    const pot = turned('17,-62 34,-54 40,-30 30,-4 26,0!')
    return (
      b.flat(
        'M-106 -42H106L122 -16H-122z',
        b.linear([shades('bamboo').light, shades('bamboo').main], 0.4, 1),
      ) +
      b.line(
        Array.from({ length: 14 }, (_, index) => `M${-92 + index * 14} -42L${-106 + index * 16.2} -16`).join(
          '',
        ),
        shades('bamboo').deep,
        1.6,
        0.45,
      ) +
      b.solid('M-122 -16H122V-2Q122 0 120 0H-120Q-122 0 -122 -2z', 'bamboo', 4, 0.3) +
      at(
        -46,
        -28,
        b.tube('M34 -46C60 -50 56 -12 34 -18', 7, tone, 0.4) +
          b.solid('M-32 -34C-48 -38 -50 -48 -56 -58L-64 -54C-60 -36 -50 -22 -32 -18z', tone, 4, 0.4) +
          b.solid(pot, tone, 10, 0.4) +
          b.solid(turned('4,-74 14,-68 18,-60!'), tone, 4, 0.4) +
          round(b, 0, -78, 5, tone),
      ) +
      small(36, -34) +
      small(76, -34) +
      small(54, -20) +
      small(94, -20)
    )
  }),
  'fair-cup': standing(122, 108, 'ochre', (b) =>
    at(
      -8,
      0,
      b.line('M36 -78C66 -84 66 -28 38 -30', '#c3d2d0', 6, 0.8) +
        b.line('M36 -78C66 -84 66 -28 38 -30', '#fff', 2.4, 0.9) +
        glass(b, {
          rings: '38,-100 34,-84 40,-50 36,-8 30,0!',
          drink: { colours: ['#e8b252', '#d8922f', '#b56d1a'], y: -66, radius: 37 },
        }) +
        b.shine('M-29 -80C-34 -60 -33 -36 -29 -16', 4, 0.7),
    ),
  ),
  /** A glass pot with flowers, over a small flame. */
  'glass-pot': standing(196, 156, 'rouge', (b) => {
    const body = turned('30,-112 52,-98 66,-68 58,-38 44,-28!')
    return (
      b.solid(turned('46,-24 52,0!'), 'walnut', 6, 0.3) +
      b.flat('M-20 -16h40v12h-40z', '#ffca72') +
      b.line('M62 -92C104 -98 100 -44 60 -50', '#c3d2d0', 7, 0.8) +
      b.line('M62 -92C104 -98 100 -44 60 -50', '#fff', 2.6, 0.9) +
      b.flat('M-58 -70C-76 -74 -80 -92 -92 -104L-80 -108C-70 -94 -60 -92 -50 -90z', '#e9c3b8', 0.7) +
      at(
        0,
        -28,
        glass(b, {
          rings: '30,-84 52,-70 66,-40 58,-10 44,0!',
          drink: { colours: ['#f0c0ad', '#e39684', '#cc6f60'], y: -62, radius: 56 },
          inside:
            b.blossom(-16, -28, 20, 'rouge') +
            b.blossom(18, -22, 17, 'blush') +
            b.blossom(6, -46, 13, 'ochre'),
        }),
      ) +
      b.inside(body, b.shine('M-50 -84C-58 -70 -56 -54 -48 -44', 5, 0.7)) +
      b.solid(turned('10,-130 24,-122 32,-112!'), 'bamboo', 4, 0.3) +
      round(b, 0, -136, 9, 'bamboo', 0.3)
    )
  }),
  'clay-pot': standing(212, 132, 'tea', (b, tone) => {
    const body = turned('78,-70 82,-52 70,-16 50,0!')
    return (
      b.tube('M-76 -58C-108 -66 -108 -38 -76 -42M76 -58C108 -66 108 -38 76 -42', 10, tone, 0.4) +
      b.solid(body, tone, 14, 0.5) +
      b.printed(
        body,
        tone,
        [0, -34, 56],
        b.inside(body, b.flat('M-90 -20H90V4H-90z', shades('clay').main, 0.7)),
      ) +
      b.solid(turned('12,-112 50,-100 80,-76 80,-68!'), tone, 10, 0.5) +
      b.solid(turned('14,-126 12,-112!'), tone, 3, 0.5) +
      b.flat(oval(0, -126, 14), tone.soft) +
      b.shine('M-60 -88C-50 -96 -40 -100 -28 -104', 4, 0.4)
    )
  }),
  planter: standing(128, 149, 'porcelain', (b, tone) => {
    const rings = '50,-66 50,-30 42,0!'
    const leaves = [-78, 78, -56, 56, -34, 34, -14, 14].map((turn, index) =>
      b.leaf(0, -62, 50 + index * 3, turn, index % 3 ? 'celadon' : 'jade'),
    )
    return (
      b.solid(turned('58,-10 50,0!'), tone, 4, 0.6) +
      b.flat(oval(0, -10, 58), b.linear([tone.soft, tone.light, tone.main])) +
      at(
        0,
        -7,
        b.solid(turned(rings), tone, 12, 0.6) +
          b.printed(turned(rings), tone, [0, -32, 54]) +
          b.mouth(50, -66, tone, { colours: ['#6a5340', '#4b382a'], level: 0.2 }) +
          leaves.join(''),
      )
    )
  }),
  chopsticks: lying(220, 190, 'lacquer', (b, tone) => {
    const rest = 'M-26 -8C-20 -14 20 -14 26 -8C30 0 30 4 26 9C18 5 -18 5 -26 9C-30 4 -30 0 -26 -8z'
    const pair = (x: number, ownTone: Shades) => {
      const stick = (dx: number) =>
        b.resting(
          b.tube(`M${dx * 1.6} -84L${dx} 84`, 6, ownTone, 0.8) +
            b.line(`M${dx * 1.6} -84V-62`, shades('brass').soft, 6.4),
          `M${dx - 2} -84h4V84h-4z`,
        )
      return at(
        x,
        -95,
        at(0, 52, b.resting(b.solid(rest, 'porcelain', 4, 0.8), rest)) + stick(-7) + stick(7),
        1,
        24,
      )
    }
    return pair(-52, shades('ink')) + pair(0, tone) + pair(52, shades('jade'))
  }),
  'stacked-dishes': standing(174, 124, 'celadon', (b, tone) => {
    const cream = shades('paper')
    const dish = (y: number, ownTone: Shades, k: number) =>
      at(0, y, vessel(b, { rings: '70,-24 52,-6 34,0!', tone: ownTone, depth: 7 }), k)
    return (
      dish(0, cream, 1.24) +
      dish(-18, tone, 1.1) +
      dish(-36, cream, 0.94) +
      dish(-53, tone, 0.8) +
      dish(-68, cream, 0.62) +
      dish(-81, tone, 0.5)
    )
  }),
  thermos: standing(84, 206, 'jade', (b, tone) => {
    const body = turned('36,-152 37,-140 37,-6 34,0!')
    return (
      b.solid(body, tone, 11, 0.6) +
      b.printed(body, tone, [0, -74, 62], appLogo(0, -78, 30, tone.light)) +
      b.solid(turned('32,-198 34,-160 34,-152!'), 'wood', 8, 0.3) +
      b.flat(oval(0, -198, 32), shades('wood').light) +
      b.solid(turned('37,-158 37,-150!'), 'silver', 4, 0.9) +
      b.shine('M-28 -138V-20', 4, 0.5)
    )
  }),
  'tea-tin': standingFlat(142, 150, 'rouge', (b, tone) => {
    const front = 'M-62 -104H62V0H-62z'
    return (
      crate(b, [-62, 0, 124, 104, 20], tone, 0.6) +
      b.printed(
        front,
        tone,
        [0, -52, 84],
        b.line('M-54 -96H54V-8H-54z', shades('brass').soft, 1.4) + appLogo(0, -52, 56, shades('brass').light),
      ) +
      b.solid('M-64 -128H64V-98H-64z', tone, 5, 0.6) +
      b.flat('M-64 -128L-52 -142H52L64 -128z', b.linear([tone.light, tone.soft]))
    )
  }),
}
