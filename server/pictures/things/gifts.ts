import { oval, turned, spots, type Brush } from '../brush'
import { shades, type Material, type Shades } from '../shades'
import { caddy } from './pantry'
import { landscape } from './paper'
import { at, appLogo, writing } from './parts'
import { hanging, lying, onFeet, standing, standingFlat, type Thing } from './thing'

/** Views of the garden on enamel pins, by the colour of the pin. */
const views: Partial<Record<Material, (b: Brush, tone: Shades) => string>> = {
  jade: (b) =>
    b.leaf(-12, 46, 64, -24, 'jade') +
    b.flat(
      'M-60 20C-40 4 -4 4 12 20C-4 34 -40 34 -60 20zM6 34C20 22 50 22 62 32C50 44 20 44 6 34z',
      shades('celadon').main,
    ) +
    b.blossom(16, -14, 26, 'blush') +
    b.line('M16 10V34', shades('leaf').main, 3),
  rouge: (b) =>
    b.flat('M-62 34C-40 -6 40 -6 62 34L48 34C30 8 -30 8 -48 34z', '#efe4d0') +
    b.line('M-48 20v-12M-24 10v-12M0 7v-12M24 10v-12M48 20v-12M-52 8C-30 -8 30 -8 52 8', '#efe4d0', 2.6) +
    spots('-34,-34 -14,-46 10,-36 32,-44 -46,-16 44,-22', (x, y) => b.blossom(x, y, 8, 'ochre')) +
    b.line('M-62 48q10 -6 20 0t20 0 20 0 20 0 20 0 20 0', '#f6ecdc', 2.4),
  porcelain: (b) =>
    b.flat('M-50 -6L0 -40L50 -6z', '#fff') +
    b.flat('M-40 -8H40V-2H-40z', shades('lacquer').main) +
    b.line('M-30 -2V34M30 -2V34M-10 -2V34M10 -2V34', shades('lacquer').main, 4) +
    b.flat('M-70 32C-40 22 40 22 70 32V70H-70z', '#fff') +
    b.flat(
      spots('-44,-40 -24,-54 30,-50 48,-32 -56,4 58,6 0,-58', (x, y) => oval(x, y, 2.6, 2.6)),
      '#fff',
    ),
}

const moonOverHills = (b: Brush, tone: Shades) =>
  b.flat(oval(20, -22, 18, 18), '#fdf3d2') +
  b.flat('M-70 20C-50 -12 -30 -14 -12 10C6 -16 30 -14 70 24V70H-70z', tone.soft) +
  b.flat('M-70 42C-40 20 -10 22 10 38C30 28 50 30 70 40V70H-70z', tone.light)

const pin = (b: Brush, tone: Shades, name: Material) => {
  const gold = shades('brass')
  const ground = name === 'porcelain' ? shades('sky') : tone
  const disc = oval(0, 0, 64, 64)
  return (
    b.solid(oval(0, 0, 72, 72), gold, 4, 0.9) +
    b.flat(disc, b.linear([ground.soft, ground.main, ground.dark], 0.5, 1)) +
    b.inside(disc, (views[name] ?? moonOverHills)(b, tone)) +
    b.line(disc, gold.light, 1.6) +
    b.shine('M-52 -22C-46 -42 -30 -54 -10 -58', 5, 0.55)
  )
}

const ribbon = (b: Brush, y: number, tone: Shades, size = 1) =>
  at(
    0,
    y,
    b.solid('M0 0C-14 -26 -50 -34 -52 -14C-53 4 -20 6 0 0z', tone, 5, 0.5) +
      b.solid('M0 0C14 -26 50 -34 52 -14C53 4 20 6 0 0z', tone, 5, 0.5) +
      b.solid(
        'M-4 0C-14 12 -24 22 -38 30L-26 38C-14 30 -4 16 2 2zM4 0C14 12 24 22 38 30L26 38C14 30 4 16 -2 2z',
        tone,
        3,
        0.4,
      ) +
      b.solid(oval(0, -2, 10, 9), tone, 4, 0.5),
    size,
  )

/** A round part of an animal. */
const round = (b: Brush, x: number, y: number, rx: number, ry: number, tone: Shades, gloss = 0.05) =>
  b.solid(oval(x, y, rx, ry), tone, Math.min(rx, ry) * 0.28, gloss)

const doll = (b: Brush, x: number, k: number, tone: Shades) =>
  at(
    x,
    0,
    b.solid(turned('12,-150 34,-138 40,-112 34,-92 50,-56 48,-14 36,0!'), tone, 11, 0.7) +
      b.flat(oval(0, -114, 23, 23), shades('cream').soft) +
      b.flat(
        'M-23 -116C-20 -140 20 -140 23 -116C12 -126 4 -130 0 -131C-4 -130 -12 -126 -23 -116z',
        '#3d2a22',
      ) +
      b.flat(oval(-8, -112, 2.2, 2.8) + oval(8, -112, 2.2, 2.8), '#3d2a22') +
      b.flat(oval(-13, -105, 4, 2.6) + oval(13, -105, 4, 2.6), shades('blush').main) +
      b.line('M-4 -101q4 3 8 0', '#a4473f', 1.6) +
      b.blossom(0, -46, 17, 'blush') +
      b.leaf(-14, -34, 20, -100, 'leaf') +
      b.leaf(14, -34, 20, 100, 'leaf') +
      b.line('M-34 -92q34 12 68 0', shades('brass').soft, 2) +
      b.shine('M-36 -64C-40 -46 -39 -30 -36 -18', 4, 0.5),
    k,
  )

const bead = (b: Brush, x: number, y: number, r: number, tone: Shades) =>
  b.solid(oval(x, y, r, r), tone, r * 0.42, 0.7)

const silk = (b: Brush, path: string, tone: Shades) => b.solid(path, tone, 6, 0.35)

/** An open box from the front. Its lid stands behind it. */
function openBox(b: Brush, width: number, height: number, tone: Shades, content: string) {
  const w = width / 2
  return (
    b.solid(`M${-w - 3} ${-height - 62}H${w + 3}V${-height}H${-w - 3}z`, tone, 5, 0.2) +
    appLogo(0, -height - 36, 26, shades('brass').soft) +
    b.flat(`M${-w} ${-height}L${-w + 12} ${-height - 22}H${w - 12}L${w} ${-height}z`, tone.deep) +
    content +
    b.solid(`M${-w} ${-height}H${w}V0H${-w}z`, tone, 7, 0.2) +
    b.printed(`M${-w} ${-height}H${w}V0H${-w}z`, tone, [0, -height / 2, height * 0.9]) +
    b.line(`M${-w} ${-height}H${w}`, tone.light, 1.2)
  )
}

const tissue = (b: Brush, w: number, y: number) =>
  b.solid(
    `M${-w} ${y + 4}L${-w + 6} ${y - 12}L${-w * 0.7} ${y - 4}L${-w * 0.5} ${y - 17}L${-w * 0.2} ${y - 6}L${w * 0.04} ${y - 16}L${w * 0.3} ${y - 5}L${w * 0.55} ${y - 18}L${w * 0.74} ${y - 5}L${w - 5} ${y - 13}L${w} ${y + 4}z`,
    'paper',
    4,
    0,
  )

export const gifts: Record<string, Thing> = {
  badge: lying(
    150,
    150,
    'indigo',
    (b, tone, name) => at(0, -75, pin(b, tone, name)),
    'M-72 -75a72 72 0 1 0 144 0a72 72 0 1 0 -144 0z',
  ),
  rabbit: standing(160, 170, 'porcelain', (b, tone) => {
    const pink = shades('blush')
    return (
      b.solid('M-22 -116C-44 -150 -40 -176 -26 -174C-14 -172 -6 -146 -6 -120z', tone, 5, 0.8) +
      b.flat('M-21 -126C-32 -146 -31 -162 -26 -163C-20 -163 -14 -144 -13 -126z', pink.light) +
      b.solid('M10 -118C14 -152 28 -176 40 -170C52 -162 40 -136 26 -112z', tone, 5, 0.8) +
      b.flat('M17 -124C20 -146 30 -162 36 -159C41 -155 34 -138 25 -122z', pink.light) +
      round(b, 66, -26, 13, 13, tone, 0.8) +
      b.solid('M-50 -64C-30 -92 40 -92 62 -58C80 -30 70 -2 40 0H-36C-64 -2 -66 -40 -50 -64z', tone, 13, 0.8) +
      round(b, 0, -92, 42, 36, tone, 0.8) +
      b.flat(oval(-17, -94, 3.6, 4.6) + oval(13, -94, 3.6, 4.6), '#3d3330') +
      b.flat(oval(-25, -83, 6, 4) + oval(21, -83, 6, 4), pink.soft, 0.7) +
      b.flat('M-5 -86h6l-3 4z', pink.dark) +
      b.line('M-2 -82v3M-7 -77q5 4 5 -2q0 6 5 2', '#8d6b62', 1.4) +
      b.line('M-44 -6q10 -14 24 -6M-12 -4q10 -14 24 -4', tone.dark, 1.8) +
      b.blossom(34, -38, 13, 'rouge') +
      b.leaf(22, -32, 18, -110, 'leaf') +
      b.leaf(46, -30, 16, 120, 'leaf') +
      b.shine('M-28 -108C-22 -117 -14 -121 -6 -122', 4.4, 0.7)
    )
  }),
  'rabbit-lantern': onFeet(
    '-38,34 44,34',
    standing(176, 194, 'paper', (b, tone, name) => {
      const ribs =
        'M-54 -22Q4 -12 66 -22M-57 -42Q4 -30 66 -42M-40 -104Q0 -116 40 -104M-26 -120Q0 -128 26 -120'
      const light = b.radial(['#ffd184 0 .75', '#ffd184 .6 .4', '#ffd184 1 0'])
      return (
        b.tube('M-56 -16H62', 5, 'bamboo', 0.3) +
        at(0, -20, gifts.rabbit!.draw(b, tone, name) + b.line(ribs, shades('bamboo').dark, 1.2, 0.7)) +
        (b.isLit ? b.flat(oval(4, -62, 62, 52), light) : '') +
        spots(
          '-38,-15 44,-15',
          (x, y) =>
            b.solid(oval(x, y, 15, 15), 'wood', 4, 0.3) + b.flat(oval(x, y, 3, 3), shades('wood').deep),
        ) +
        b.line('M-56 -16C-72 -14 -76 -2 -88 0', shades('rouge').main, 2)
      )
    }),
  ),
  beads: lying(190, 190, 'tea', (b, tone) => {
    const beads = Array.from({ length: 14 }, (_, n) => {
      const a = (n / 14) * Math.PI * 2 + Math.PI / 2
      return bead(
        b,
        Math.cos(a) * 66,
        -106 + Math.sin(a) * 62,
        n === 0 ? 17 : 15,
        n === 0 ? shades('ochre') : n === 7 ? shades('jade') : tone,
      )
    })
    return (
      at(4, 8, b.haze(oval(0, -106, 66, 62), '#3c3024', 30, 0.3)) +
      b.line('M0 -30C-4 -18 -14 -10 -16 2M0 -30C4 -18 12 -12 18 0M0 -30V4', shades('lacquer').main, 2.6) +
      beads.join('')
    )
  }),
  ring: standing(130, 128, 'silver', (b, tone) => {
    const band = `${oval(0, -60, 50, 54)}M-39 -60a42 47 0 1 1 84 0a42 47 0 1 1 -84 0z`
    const hammered = Array.from({ length: 16 }, (_, n) => {
      const a = (n / 16) * Math.PI * 2
      return oval(Math.cos(a) * 46.5, -60 + Math.sin(a) * 50.5, 2.8, 2.8)
    }).join('')
    const cushion = shades('lacquer')
    return (
      b.solid('M-64 -22C-40 -30 40 -30 64 -22V-6Q64 0 56 0H-56Q-64 0 -64 -6z', cushion, 7, 0.05) +
      b.solid(band, tone, 5, 1) +
      b.line(hammered, '#fff', 1.1, 0.65) +
      b.line(hammered, tone.deep, 0.5, 0.5) +
      b.shine('M-45 -72C-40 -92 -26 -106 -8 -109', 3, 0.9) +
      b.solid('M-64 -20C-40 -12 40 -12 64 -20V-6Q64 0 56 0H-56Q-64 0 -64 -6z', cushion, 6, 0.05)
    )
  }),
  comb: lying(220, 120, 'ochre', (b, tone) => {
    const back = 'M-106 -44C-100 -96 -50 -116 0 -116S100 -96 106 -44Q107 -38 100 -38H-100Q-107 -38 -106 -44z'
    const teeth = Array.from({ length: 27 }, (_, n) => {
      const x = -98 + n * 7.3
      const end = -2 - Math.abs(n - 13) * 0.7
      return `M${x} -42h4.6V${end}q-2.3 5 -4.6 0z`
    }).join('')
    return at(
      0,
      -4,
      b.resting(
        b.flat(teeth, b.linear([tone.dark, tone.soft, tone.main], 0, 1)) +
          b.solid(back, tone, 7, 0.5) +
          b.inside(
            back,
            b.line(
              'M-110 -56C-60 -84 40 -92 110 -62M-104 -70C-50 -104 40 -104 100 -78M-100 -48C-40 -66 40 -72 110 -50',
              tone.dark,
              1,
              0.5,
            ),
          ) +
          b.blossom(-26, -72, 11, 'rouge') +
          b.blossom(-8, -84, 8, 'rouge') +
          b.line('M-52 -58C-38 -62 -20 -76 6 -92', shades('walnut').main, 1.8) +
          appLogo(44, -70, 22, tone.deep),
        back,
      ),
      1,
      -9,
    )
  }),
  'teddy-bear': standing(170, 214, 'dough', (b, tone) => {
    const straw = shades('straw')
    return (
      round(b, -40, -30, 24, 28, tone) +
      round(b, 40, -30, 24, 28, tone) +
      b.flat(oval(-42, -24, 12, 14) + oval(42, -24, 12, 14), tone.light) +
      round(b, -52, -74, 17, 28, tone) +
      round(b, 52, -74, 17, 28, tone) +
      round(b, 0, -62, 46, 50, tone) +
      b.solid('M-26 -74H26V-34Q26 -22 14 -22H-14Q-26 -22 -26 -34z', 'indigo', 5, 0.05) +
      b.line('M-24 -74L-30 -104M24 -74L30 -104', shades('indigo').main, 5) +
      b.line('M-13 -56H13V-38H-13z', shades('indigo').light, 1.2, 1, '3 2') +
      b.leaf(0, -56, 22, -20) +
      b.leaf(0, -56, 18, 28) +
      round(b, -34, -164, 16, 16, tone) +
      round(b, 34, -164, 16, 16, tone) +
      round(b, 0, -138, 48, 42, tone) +
      b.flat(oval(0, -124, 20, 15), tone.pale) +
      b.flat(oval(0, -131, 7, 5), '#3d2a22') +
      b.line('M0 -126v5M-7 -117q7 5 7 -3q0 8 7 3', '#6b4a36', 1.6) +
      b.flat(oval(-20, -142, 4, 4.6) + oval(20, -142, 4, 4.6), '#3d2a22') +
      b.flat(oval(-30, -128, 7, 5) + oval(30, -128, 7, 5), shades('blush').main, 0.5) +
      b.solid('M-68 -166C-40 -176 40 -176 68 -166C60 -154 -60 -154 -68 -166z', straw, 4, 0) +
      b.solid('M-34 -168C-32 -212 32 -212 34 -168C20 -162 -20 -162 -34 -168z', straw, 7, 0) +
      b.flat(
        'M-34.5 -176C-20 -170 20 -170 34.5 -176L34 -168C20 -162 -20 -162 -34 -168z',
        shades('rouge').main,
      ) +
      b.line('M-30 -186q30 9 60 0M-26 -194q26 8 52 0', straw.dark, 1, 0.6)
    )
  }),
  kite: lying(230, 210, 'rouge', (b, tone) => {
    const wing = 'M0 -170C-30 -196 -90 -200 -112 -172C-92 -170 -70 -150 -22 -126z'
    const wings = (sign: number) =>
      `<g transform="scale(${sign} 1)">${b.solid(wing, 'ink', 4, 0.05) + b.inside(wing, b.flat('M-20 -176C-50 -190 -84 -188 -100 -176C-80 -172 -60 -156 -30 -140z', tone.main) + b.blossom(-62, -174, 12, 'ochre') + b.blossom(-38, -162, 9, 'ochre'))}</g>`
    const tail = (sign: number) =>
      b.solid(
        `M${sign * 3} -70L${sign * 52} -4L${sign * 34} -8L${sign * 26} 2L${sign * 2} -48z`,
        'ink',
        4,
        0.05,
      ) + b.flat(`M${sign * 12} -52L${sign * 40} -14L${sign * 30} -16z`, tone.soft)
    const body =
      'M0 -200C20 -200 26 -176 22 -150C20 -120 12 -84 0 -60C-12 -84 -20 -120 -22 -150C-26 -176 -20 -200 0 -200z'
    const shape = `${wing}M0 -170C30 -196 90 -200 112 -172C92 -170 70 -150 22 -126z${body}M3 -70L52 -4L-4 -64L-52 -4z`
    return at(
      0,
      -6,
      b.resting(
        wings(1) +
          wings(-1) +
          tail(1) +
          tail(-1) +
          b.solid(body, 'paper', 6, 0.05) +
          b.flat(
            'M0 -200C20 -200 26 -180 22 -168C10 -160 -10 -160 -22 -168C-26 -180 -20 -200 0 -200z',
            shades('ink').main,
          ) +
          b.flat(oval(-9, -180, 5, 5) + oval(9, -180, 5, 5), '#fff') +
          b.flat(oval(-8, -179, 2.4, 2.4) + oval(8, -179, 2.4, 2.4), '#1c1c20') +
          b.flat('M-4 -172h8l-4 8z', shades('ochre').main) +
          b.blossom(0, -128, 12, 'rouge') +
          b.blossom(0, -104, 9, 'rouge') +
          b.line('M-110 -172C-60 -160 60 -160 110 -172M0 -160V-64', shades('bamboo').dark, 1.4),
        shape,
      ),
      1,
      -10,
    )
  }),
  'nesting-dolls': onFeet(
    '-90,92 -14,74 46,58 92,42 126,30',
    standing(
      290,
      152,
      'rouge',
      (b, tone) =>
        doll(b, -90, 1, tone) +
        doll(b, -14, 0.78, shades('jade')) +
        doll(b, 46, 0.6, shades('ochre')) +
        doll(b, 92, 0.45, shades('indigo')) +
        doll(b, 126, 0.31, shades('blush')),
    ),
  ),
  fan: standing(230, 160, 'rouge', (b, tone) => {
    const point = (a: number, r: number) =>
      `${(Math.cos(a) * r).toFixed(1)} ${(-14 - Math.sin(a) * r).toFixed(1)}`
    const [from, to, count] = [0.24, Math.PI - 0.24, 17]
    const angle = (n: number) => from + ((to - from) * n) / count
    const leaf = `M${point(from, 124)}A124 124 0 0 0 ${point(to, 124)}L${point(to, 58)}A58 58 0 0 1 ${point(from, 58)}z`
    const pleats = Array.from(
      { length: count },
      (_, n) =>
        b.flat(
          `M${point(angle(n), 124)}L${point(angle(n + 0.5), 122)}L${point(angle(n + 0.5), 58)}L${point(angle(n), 58)}z`,
          tone.deep,
          0.28,
        ) +
        b.flat(
          `M${point(angle(n + 0.5), 122)}L${point(angle(n + 1), 124)}L${point(angle(n + 1), 58)}L${point(angle(n + 0.5), 58)}z`,
          tone.pale,
          0.22,
        ),
    )
    const sticks = Array.from({ length: count + 1 }, (_, n) => `M0 -14L${point(angle(n), 62)}`).join('')
    return (
      b.line(sticks, shades('bamboo').dark, 4.4) +
      b.line(sticks, shades('bamboo').light, 1.6) +
      b.flat(leaf, b.linear([tone.soft, tone.main, tone.dark], 1, 0.3)) +
      b.inside(leaf, pleats.join('') + b.printed(leaf, tone, [0, -104, 66])) +
      b.tube(`M0 -14L${point(from, 124)}`, 7, 'bamboo', 0.4) +
      b.tube(`M0 -14L${point(to, 124)}`, 7, 'bamboo', 0.4) +
      b.solid(oval(0, -14, 8, 8), 'bamboo', 3, 0.3) +
      b.flat(oval(0, -14, 2.6, 2.6), shades('brass').dark) +
      b.line('M4 -8C16 2 30 -4 40 -2', shades('lacquer').main, 1.8) +
      b.line('M40 -2l18 -3M40 -2l19 0M40 -2l18 3M40 -2l16 5', shades('rouge').main, 2)
    )
  }),
  umbrella: standing(232, 172, 'rouge', (b, tone) => {
    const canopy =
      'M0 -172C52 -166 104 -128 122 -72C104 -84 90 -82 76 -68C60 -82 42 -80 26 -64C10 -78 -10 -78 -26 -64C-42 -80 -60 -82 -76 -68C-90 -82 -104 -84 -122 -72C-104 -128 -52 -166 0 -172z'
    return at(
      -32,
      0,
      b.tube('M0 -80V-6', 7, 'bamboo', 0.3) +
        b.solid('M-5 -8H5V2H-5z', 'walnut', 2, 0.3) +
        b.line('M0 -44L-60 -78M0 -44L60 -78M0 -44L-24 -74M0 -44L24 -74', shades('bamboo').dark, 1.8) +
        b.solid(canopy, tone, 13, 0.45) +
        b.inside(
          canopy,
          b.line(
            'M0 -172C-60 -140 -76 -110 -76 -66M0 -172C-30 -140 -28 -100 -26 -62M0 -172C30 -140 28 -100 26 -62M0 -172C60 -140 76 -110 76 -66M0 -172C-90 -140 -110 -110 -122 -70M0 -172C90 -140 110 -110 122 -70',
            tone.deep,
            1.5,
            0.55,
          ) +
            b.printed(
              canopy,
              tone,
              [0, -112, 70],
              spots('-50,-112,12 -34,-98,9 44,-120,11 62,-104,8 -6,-138,8', (x, y, r) =>
                b.blossom(x, y, r, 'blush'),
              ),
            ),
        ) +
        b.solid('M-7 -178H7V-166H-7z', 'ink', 2, 0.3),
      1,
      28,
    )
  }),
  sachet: hanging(
    130,
    240,
    'rouge',
    (b, tone) => {
      const bag =
        'M-20 -156C-44 -140 -58 -112 -56 -92C-54 -66 -30 -58 0 -58S54 -66 56 -92C58 -112 44 -140 20 -156z'
      const gold = shades('brass')
      return (
        b.line('M0 -240V-170', tone.dark, 2.4) +
        bead(b, 0, -196, 8, shades('jade')) +
        b.solid('M-24 -176C-10 -170 10 -170 24 -176L20 -154H-20z', tone, 4, 0.3) +
        b.solid(bag, tone, 11, 0.35) +
        b.tube('M-21 -155C-8 -150 8 -150 21 -155', 5, 'brass', 0.7) +
        b.printed(
          bag,
          tone,
          [0, -102, 62],
          b.line(
            'M-26 -96q-6 -14 8 -16q6 -12 20 -6q14 -4 14 10q10 6 0 13h-38q-6 -1 -4 -1M-14 -92q-2 -8 6 -9t8 8',
            gold.soft,
            2.2,
          ),
        ) +
        b.shine('M-44 -104C-42 -118 -35 -130 -28 -138', 3.4, 0.35) +
        bead(b, 0, -52, 6, gold) +
        b.line('M-7 -46V-4M-3.5 -46V0M0 -46V2M3.5 -46V0M7 -46V-4', shades('lacquer').main, 2.4) +
        b.flat('M-9 -46h18v7h-18z', gold.main)
      )
    },
    'M-20 -156C-44 -140 -58 -112 -56 -92C-54 -66 -30 -58 0 -58S54 -66 56 -92C58 -112 44 -140 20 -156z',
  ),
  clock: standingFlat(
    180,
    204,
    'wood',
    (b, tone) => {
      const hours = Array.from({ length: 12 }, (_, n) => {
        const a = (n / 12) * Math.PI * 2
        return `M${Math.sin(a) * 44} ${-116 - Math.cos(a) * 44}L${Math.sin(a) * 38} ${-116 - Math.cos(a) * 38}`
      }).join('')
      return (
        b.solid('M-66 -18V-122C-66 -170 -36 -200 0 -200S66 -170 66 -122V-18z', tone, 10, 0.35) +
        b.solid('M-84 -20H84V-2Q84 0 82 0H-82Q-84 0 -84 -2z', tone, 5, 0.35) +
        b.solid(oval(0, -116, 56, 56), 'brass', 4, 0.9) +
        b.flat(oval(0, -116, 49, 49), b.linear(['#fffdf5', '#efe6d2'], 0.6, 1)) +
        b.line(hours, '#4a3d33', 2.2) +
        b.line('M0 -116L-20 -132', '#2f2722', 4) +
        b.line('M0 -116L16 -150', '#2f2722', 2.8) +
        b.flat(oval(0, -116, 4, 4), shades('lacquer').main) +
        b.flat('M-22 -54H22V-28H-22z', tone.deep) +
        b.line('M0 -54V-42', shades('brass').main, 1.6) +
        b.flat(oval(0, -38, 6, 6), shades('brass').main) +
        b.shine('M-38 -138C-32 -150 -22 -158 -10 -161', 3, 0.6)
      )
    },
    168,
  ),
  puzzle: lying(230, 190, 'jade', (b, tone) => {
    const whole = 'M-104 -150H104V-40H-104z'
    const cuts =
      'M-52 -150V-124c-10 -4 -10 14 0 10V-74c10 -4 10 14 0 10V-40M0 -150V-132c10 -4 10 14 0 10V-80c-10 -4 -10 14 0 10V-40M52 -150V-124c-10 -4 -10 14 0 10V-74c10 -4 10 14 0 10V-40M-104 -95H-84c-4 -10 14 -10 10 0H-30c-4 10 14 10 10 0H22c-4 -10 14 -10 10 0H72c-4 10 14 10 10 0H104'
    const loose = 'M-24 -24H-6c-5 -12 17 -12 12 0H24V-6c12 -5 12 17 0 12V24H-24V6c-12 5 -12 -17 0 -12z'
    const gap = 'M52 -95V-40H104V-95H82c4 10 -14 10 -10 0z'
    return at(
      0,
      -4,
      b.resting(
        landscape(b, -104, -150, 208, 110, tone) +
          b.line(cuts, '#2f3a34', 1, 0.45) +
          at(-0.8, -0.8, b.line(cuts, '#fff', 0.7, 0.6)) +
          b.flat(gap, '#d9cdb8') +
          b.line(gap, '#8d7f68', 0.8),
        whole,
      ) +
        at(
          86,
          -14,
          b.resting(
            b.solid(loose, tone, 4, 0.1) +
              b.inside(loose, b.flat('M-30 6C-10 -12 10 -10 40 4V30H-30z', tone.dark)),
            loose,
          ),
          0.95,
          18,
        ) +
        at(
          -70,
          -14,
          b.resting(
            b.solid(loose, 'cream', 4, 0.1) +
              b.inside(loose, b.flat(oval(4, 0, 13, 13), shades('rouge').soft)),
            loose,
          ),
          0.95,
          -24,
        ),
      1,
      -5,
    )
  }),
  abacus: standingFlat(
    240,
    130,
    'wood',
    (b, tone) => {
      const dark = shades('walnut')
      const rods = Array.from({ length: 9 }, (_, n) => {
        const x = -88 + n * 22
        const up = n % 3 === 1 ? 12 : 0
        const moved = [0, 2, 1, 3, 0, 1, 2, 0, 4][n]!
        const beads = [0, 1, 2, 3].map((row) =>
          oval(x, -19 - row * 11 - (row >= 4 - moved ? 9 : 0), 9.6, 5.4),
        )
        return (
          b.line(`M${x} -116V-12`, shades('bamboo').main, 2) +
          b.flat(
            [...beads, oval(x, -102 + up, 9.6, 5.4)].join(''),
            b.linear([dark.soft, dark.main, dark.deep], 0.4, 1),
          )
        )
      })
      return (
        b.flat('M-108 -116H108V-10H-108z', '#6f5236', 0.22) +
        rods.join('') +
        b.solid('M-114 -84H114V-76H-114z', tone, 2.5, 0.3) +
        b.solid('M-118 -126H118V-112H-118zM-118 -14H118V0H-118z', tone, 3, 0.3) +
        b.solid('M-118 -126H-104V0H-118zM104 -126H118V0H104z', tone, 3, 0.3) +
        b.solid(
          'M-120 -128h20l-20 20zM120 -128h-20l20 20zM-120 2h20l-20 -20zM120 2h-20l20 -20z',
          'brass',
          2,
          0.9,
        )
      )
    },
    236,
  ),
  giftbox: standingFlat(
    236,
    150,
    'jade',
    (b, tone) =>
      openBox(
        b,
        214,
        62,
        tone,
        at(-74, -34, caddy(b, shades('jade')), 0.62) +
          at(-26, -34, caddy(b, shades('porcelain')), 0.62) +
          at(22, -34, caddy(b, shades('rouge')), 0.62) +
          at(
            74,
            -40,
            b.solid(turned('27,-34 26,-16 16,0!'), 'celadon', 7, 0.8) + b.mouth(27, -34, 'celadon'),
          ) +
          tissue(b, 104, -58),
      ),
    212,
  ),
  'wedding-box': standingFlat(
    236,
    150,
    'rouge',
    (b, tone) =>
      openBox(
        b,
        214,
        62,
        tone,
        at(-66, -40, b.solid(turned('30,-44 29,-20 18,0!'), 'rouge', 7, 0.8) + b.mouth(30, -44, 'rouge')) +
          at(
            -4,
            -40,
            b.solid(turned('30,-44 29,-20 18,0!'), 'porcelain', 7, 0.8) + b.mouth(30, -44, 'porcelain'),
          ) +
          silk(b, 'M34 -50C30 -92 58 -100 68 -90C82 -102 104 -92 98 -50z', shades('blush')) +
          b.line('M50 -54C48 -74 54 -86 66 -88M82 -54C86 -72 84 -84 72 -90', shades('blush').dark, 2) +
          tissue(b, 104, -58),
      ) + ribbon(b, -26, shades('brass'), 0.62),
    212,
  ),
  'wrapped-gift': standingFlat(
    190,
    172,
    'lilac',
    (b, tone) => {
      const box = 'M-82 -96C-40 -104 40 -104 82 -96L86 -6Q86 0 80 0H-80Q-86 0 -86 -6z'
      const dots = spots(
        '-60,-70,8 -30,-84,6 40,-82,8 64,-60,6 -66,-30,8 -36,-14,6 34,-18,8 66,-26,6 -10,-12,8',
        (x, y, r) => b.blossom(x, y, r, 'blush'),
      )
      return (
        b.solid(box, tone, 12, 0.15) +
        b.inside(
          box,
          b.printed(box, tone, [0, -46, 70], dots) +
            b.haze(
              'M-84 -90C-50 -60 -20 -40 0 -34M84 -90C50 -60 20 -40 0 -34M-60 0C-40 -16 -16 -28 0 -32M60 0C40 -16 16 -28 0 -32',
              tone.deep,
              6,
              0.35,
            ),
        ) +
        silk(b, 'M-10 -94C-50 -100 -70 -128 -62 -152C-54 -166 -30 -150 -4 -104z', tone) +
        silk(b, 'M10 -94C50 -100 70 -128 62 -152C54 -166 30 -150 4 -104z', tone) +
        silk(
          b,
          'M-14 -96C-40 -92 -56 -78 -60 -60C-40 -64 -16 -74 2 -92zM14 -96C40 -92 56 -78 60 -60C40 -64 16 -74 -2 -92z',
          tone,
        ) +
        b.solid('M-20 -102C-18 -118 18 -118 20 -102C20 -86 -20 -86 -20 -102z', tone, 6, 0.2)
      )
    },
    168,
  ),
  'new-year-basket': standingFlat(
    230,
    200,
    'rouge',
    (b, tone) => {
      const body = 'M-92 -74H92L76 -4Q74 0 68 0H-68Q-74 0 -76 -4z'
      const orange = {
        ...shades('ochre'),
        main: '#ee9836',
        soft: '#f6b25c',
        dark: '#d2761c',
        deep: '#a9560f',
      }
      const rows = Array.from({ length: 6 }, (_, row) =>
        Array.from(
          { length: 9 },
          (_, n) => `M${-100 + n * 24 + (row % 2) * 12} ${-72 + row * 12}q6 -4 12 0v10q-6 4 -12 0z`,
        ).join(''),
      ).join('')
      const bamboo = shades('bamboo')
      return (
        b.tube('M-78 -74C-84 -226 84 -226 78 -74', 10, 'bamboo', 0.2) +
        at(
          -10,
          -66,
          b.solid('M-22 -76H22V0H-22z', tone, 4, 0.1) +
            at(
              0,
              -44,
              b.flat('M0 -21L21 0L0 21L-21 0z', shades('brass').light) + appLogo(0, 0, 22, tone.deep),
            ),
          1,
          -6,
        ) +
        at(
          44,
          -66,
          b.solid(turned('22,-62 22,0!'), 'cream', 6, 0.1) +
            b.flat(oval(0, -62, 22, 5), '#fffaf0') +
            b.flat('M-22 -42a22 5 0 0 0 44 0v18a22 5 0 0 1 -44 0z', tone.main),
          1,
          6,
        ) +
        b.solid(oval(-58, -88, 22, 21), orange, 7, 0.4) +
        b.leaf(-58, -108, 20, 50) +
        b.solid(oval(-26, -82, 19, 18), orange, 6, 0.4) +
        b.solid(oval(72, -84, 18, 17), orange, 6, 0.4) +
        b.leaf(72, -100, 17, -40) +
        b.flat(body, bamboo.dark) +
        b.inside(
          body,
          b.flat(rows, b.linear([bamboo.light, bamboo.soft, bamboo.main])) +
            b.flat(body, b.linear(['#fff 0 .2', '#fff .3 0', '#5a3d14 1 .45'], 1, 0.3)),
        ) +
        b.solid('M-95 -80H95Q99 -74 95 -68H-95Q-99 -74 -95 -80z', 'bamboo', 4, 0.2) +
        ribbon(b, -70, tone, 0.9)
      )
    },
    150,
  ),
  souvenirs: onFeet(
    '-36,130 62,70',
    standing(
      230,
      196,
      'ochre',
      (b, tone) =>
        at(
          -36,
          0,
          b.line('M-28 -124C-30 -190 30 -190 28 -124', tone.dark, 6) +
            b.solid('M-62 -128H62L66 -4Q66 0 62 0H-62Q-66 0 -66 -4z', 'cream', 9, 0.05) +
            b.flat(oval(0, -62, 32, 32), tone.main) +
            appLogo(0, -63, 44, '#fffaf0') +
            b.tube('M-28 -112V-124C-30 -184 30 -184 28 -124V-112', 7, tone, 0.1),
        ) +
        at(
          56,
          -6,
          b.flat('M-40 -76H40V0H-40z', '#fffdf6') +
            landscape(b, -35, -71, 70, 52, shades('celadon')) +
            writing(b, -34, -11, 40, 1, 6, '#6a6157') +
            b.line('M-40 0V-76H40', '#fff', 1),
          1,
          9,
        ) +
        at(66, -20, pin(b, shades('indigo'), 'indigo'), 0.3),
    ),
  ),
  'potters-wheel': standing(220, 176, 'clay', (b, tone) => {
    const wet = { ...tone, light: tone.pale }
    return (
      b.solid(turned('40,-24 50,0!'), 'ink', 8, 0.3) +
      b.solid(turned('104,-34 104,-24!'), 'wood', 4, 0.3) +
      b.flat(
        oval(0, -34, 104),
        b.linear([shades('wood').light, shades('wood').soft, shades('wood').main], 0.7, 1),
      ) +
      b.line([92, 78, 64].map((r) => oval(0, -34, r)).join(''), tone.main, 2.4, 0.45) +
      b.flat(oval(0, -34, 56), tone.dark, 0.6) +
      at(
        0,
        -36,
        b.solid(turned('46,-112 42,-92 48,-62 44,-28 34,-4 40,0!'), wet, 12, 0.65) +
          b.line(
            'M-43 -92q43 14 86 0M-47 -74q47 15 94 0M-48 -56q48 15 96 0M-45 -38q45 14 90 0M-40 -20q40 12 80 0',
            tone.deep,
            1.2,
            0.35,
          ) +
          b.mouth(46, -112, wet),
      ) +
      at(
        84,
        -30,
        b.solid('M-15 -14Q-16 -20 -8 -20H10Q18 -20 17 -12L15 -2Q14 2 6 2H-6Q-14 2 -15 -4z', 'ochre', 4, 0),
      )
    )
  }),
  watercolours: lying(236, 200, 'jade', (b, tone) => {
    const board =
      'M-30 -96C20 -104 78 -78 80 -36C82 -6 54 -2 42 -14C28 -26 12 -18 14 -2C18 22 -24 16 -52 0C-96 -26 -92 -88 -30 -96z'
    const dabs = (['rouge', 'ochre', 'leaf', 'sky', 'indigo', 'blush'] as const).map((name, n) => {
      const [x, y] = [
        [-54, -50],
        [-38, -72],
        [-8, -82],
        [22, -76],
        [46, -58],
        [-52, -24],
      ][n]!
      return b.solid(`M${x! - 11} ${y}q-1 -10 10 -9t12 8t-9 10t-13 -9z`, name, 3, 0.8)
    })
    return (
      at(
        -26,
        -28,
        b.resting(
          b.flat('M-70 -150H70V0H-70z', b.linear(['#fffefa', '#f2ecdf'], 0.6, 1)) +
            b.inside('M-62 -142H62V-8H-62z', landscape(b, -62, -142, 124, 134, tone)),
          'M-70 -150H70V0H-70z',
        ),
        1,
        -8,
      ) +
      at(36, -2, b.resting(b.solid(board, 'wood', 4, 0.3) + dabs.join(''), board), 0.98, 4) +
      at(
        78,
        -70,
        b.tube('M0 60L26 -70', 5, 'lacquer', 0.7) +
          at(0, 60, b.flat('M-5 0C-6 12 -3 20 -2 26C4 20 6 10 4 -1z', shades('walnut').deep), 1, 8) +
          b.line('M1 56L3 46', shades('silver').soft, 6),
      )
    )
  }),
  tickets: lying(240, 170, 'rouge', (b, tone) => {
    const card = 'M-104 -44H52a7 7 0 0 0 14 0H104V44H66a7 7 0 0 0 -14 0H-104z'
    const ticket = (ownTone: Shades, picture: string) =>
      b.resting(
        b.flat(card, b.linear([ownTone.pale, ownTone.light], 0.8, 1)) +
          b.inside(card, picture) +
          b.line('M59 -36V36', ownTone.dark, 1.2, 1, '3 3') +
          appLogo(85, -12, 28, ownTone.dark) +
          writing(b, 72, 12, 26, 3, 8, ownTone.dark),
        card,
      )
    const pot = (ownTone: Shades) =>
      at(-24, 36, b.solid(turned('7,-60 5,-52 20,-38 26,-22 18,-4 12,0!'), ownTone, 6, 0.7))
    return (
      at(
        6,
        -112,
        ticket(shades('celadon'), landscape(b, -104, -44, 150, 88, shades('celadon')) + pot(shades('jade'))),
        1,
        7,
      ) +
      at(
        -4,
        -56,
        ticket(
          tone,
          b.flat('M-104 -44H46V44H-104z', b.linear([tone.soft, tone.main], 0.6, 1)) +
            b.flat(oval(-24, -6, 33, 33), tone.pale, 0.5) +
            b.printed(card, tone, [-24, -4, 62], pot(shades('celadon'))) +
            writing(b, -94, -30, 36, 3, 9, '#fff'),
        ),
        1,
        -6,
      )
    )
  }),
  'gift-card': lying(230, 170, 'rouge', (b, tone) => {
    const card = 'M-96 -58Q-96 -64 -90 -64H90Q96 -64 96 -58V58Q96 64 90 64H-90Q-96 64 -96 58z'
    const one = (ownTone: Shades, ink: string) =>
      b.resting(
        b.solid(card, ownTone, 4, 0.4) +
          b.inside(
            card,
            b.line(
              Array.from(
                { length: 6 },
                (_, n) =>
                  `M-100 ${16 + n * 9}C-60 ${-8 + n * 9} -20 ${34 + n * 9} 20 ${14 + n * 9}S70 ${4 + n * 9} 100 ${20 + n * 9}`,
              ).join(''),
              ink,
              1.3,
              0.7,
            ) + b.flat(oval(60, -26, 17, 17), ink, 0.45),
          ) +
          appLogo(-70, -36, 26, ink) +
          writing(b, -50, -40, 44, 2, 10, ink),
        card,
      )
    return (
      at(10, -104, one(shades('celadon'), '#fff'), 1, 11) +
      at(-6, -76, one(tone, shades('brass').pale), 1, -7)
    )
  }),
}
