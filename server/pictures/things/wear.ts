import { oval, spots, type Brush } from '../brush'
import { shades, type Shades } from '../shades'
import { at, appLogo } from './parts'
import { folds } from './silk'
import { onFeet, hanging, lying, standing, standingFlat, type Thing } from './thing'

const hanger = (b: Brush, wide: number, y: number) =>
  b.line(`M0 ${y - 20}V${y - 26}C0 ${y - 36} 12 ${y - 34} 10 ${y - 26}`, shades('brass').dark, 2.4) +
  b.tube(`M${-wide} ${y}L0 ${y - 20}L${wide} ${y}`, 5, 'wood', 0.3)

/** A folded piece of cloth, its edges towards the viewer. */
const foldedCloth = (b: Brush, y: number, wide: number, height: number, tone: Shades) => {
  const [w, h] = [wide / 2, height]
  const body = `M${-w + h / 2} ${y - h}H${w}Q${w + 3} ${y - h / 2} ${w} ${y}H${-w + h / 2}Q${-w - 4} ${y - h / 2} ${-w + h / 2} ${y - h}z`
  return (
    b.solid(body, tone, h * 0.24, 0.05) + b.line(`M${-w + h / 2} ${y - h / 2}H${w + 1}`, tone.deep, 1.2, 0.5)
  )
}

export const wear: Record<string, Thing> = {
  qipao: hanging(
    170,
    262,
    'jade',
    (b, tone) => {
      const body =
        'M-44 -226C-30 -232 -18 -234 -14 -238H14C18 -234 30 -232 44 -226L62 -196L46 -186C44 -160 32 -146 34 -130C48 -100 56 -50 54 -4C20 2 -20 2 -54 -4C-56 -50 -48 -100 -34 -130C-32 -146 -44 -160 -46 -186L-62 -196z'
      const gold = shades('brass')
      return (
        hanger(b, 42, -224) +
        b.solid(body, tone, 9, 0.5) +
        b.printed(
          body,
          tone,
          [4, -76, 84],
          b.inside(
            body,
            spots('-28,-40,11 10,-70,13 34,-30,9 -10,-104,9 -6,-16,8', (x, y, r) =>
              b.blossom(x, y, r, 'blush'),
            ),
          ),
        ) +
        b.inside(body, folds(b, 'M-26 -110C-34 -70 -28 -30 -36 0M24 -112C34 -70 28 -40 38 0', tone, 6)) +
        b.line('M0 -238C4 -222 24 -208 44 -192M-54 -8C-20 -2 20 -2 54 -8M40 -60L54 -4', gold.soft, 2.2) +
        b.solid('M-15 -246H15L16 -234C6 -230 -6 -230 -16 -234z', tone, 3, 0.4) +
        spots('4,-226 20,-210 36,-197', (x, y) => b.flat(oval(x, y, 3.4, 3.4), gold.light))
      )
    },
    'M-44 -226H44L62 -196L34 -130L54 -4H-54L-34 -130L-62 -196z',
  ),
  't-shirt': hanging(
    216,
    220,
    'cream',
    (b, tone) => {
      const body =
        'M-24 -194C-10 -184 10 -184 24 -194L52 -186L104 -142L80 -112L56 -128V-8C20 -2 -20 -2 -56 -8V-128L-80 -112L-104 -142L-52 -186z'
      return (
        hanger(b, 48, -186) +
        b.solid(body, tone, 9, 0.05) +
        b.inside(
          body,
          folds(b, 'M-56 -130C-40 -110 -44 -60 -38 -10M56 -130C42 -100 46 -50 38 -10', tone, 6),
        ) +
        b.printed(
          body,
          tone,
          [0, -96, 82],
          b.flat(oval(0, -106, 31, 31), shades('celadon').main) + appLogo(0, -107, 44, '#fffaf0'),
        ) +
        b.line(
          'M-25 -193C-10 -180 10 -180 25 -193M-100 -137L-77 -107M100 -137L77 -107M-56 -15C-20 -9 20 -9 56 -15',
          tone.deep,
          1.3,
          0.5,
        )
      )
    },
    'M-24 -194H24L52 -186L104 -142L80 -112L56 -128V-8H-56V-128L-80 -112L-104 -142L-52 -186z',
  ),
  apron: hanging(
    150,
    240,
    'indigo',
    (b, tone) => {
      const body = 'M-30 -204H30C32 -170 44 -150 62 -142L66 -8H-66L-62 -142C-44 -150 -32 -170 -30 -204z'
      return (
        b.line('M-26 -202C-24 -246 24 -246 26 -202', tone.dark, 5) +
        b.solid(body, tone, 9, 0.05) +
        b.inside(body, folds(b, 'M-40 -60C-44 -30 -40 -20 -44 0M46 -70C40 -40 48 -20 44 0', tone, 6)) +
        b.printed(body, tone, [0, -150, 44]) +
        b.solid('M-36 -98H36V-48Q36 -44 32 -44H-32Q-36 -44 -36 -48z', tone, 4, 0.05) +
        b.line('M-33 -95V-47H33V-95M0 -95V-47M-33 -88H33', tone.light, 1.1, 0.8, '3 2') +
        b.tube('M12 -92L20 -130', 4, 'wood', 0.2) +
        b.tube('M24 -92L26 -118', 4, 'bamboo', 0.2)
      )
    },
    'M-30 -204H30L62 -142L66 -8H-66L-62 -142z',
  ),
  'cloth-shoes': onFeet(
    '-14,170,-24 14,180',
    standing(210, 90, 'rouge', (b, tone) => {
      const shoe =
        'M-78 -6C-84 -34 -74 -48 -60 -50C-48 -40 -30 -32 -10 -34C10 -36 18 -46 30 -46C52 -42 82 -26 84 -8z'
      const one = (x: number, y: number, k: number) =>
        at(
          x,
          y,
          b.flat('M-60 -49C-34 -56 10 -54 30 -45C14 -30 -40 -28 -60 -49z', shades('cream').dark) +
            b.solid(shoe, tone, 8, 0.25) +
            b.printed(
              shoe,
              tone,
              [46, -22, 30],
              b.blossom(50, -24, 10, 'blush') + b.blossom(66, -14, 7, 'ochre') + b.leaf(40, -20, 16, -80),
            ) +
            b.line('M-60 -50C-48 -40 -30 -32 -10 -34C10 -36 18 -46 30 -46', shades('cream').soft, 3) +
            b.solid('M-80 -10C-40 -4 50 -4 86 -10C88 -4 84 0 78 0H-72C-80 0 -82 -4 -80 -10z', 'cream', 3, 0),
          k,
        )
      return one(-14, -24, 0.95) + one(14, 0, 1)
    }),
  ),
  backpack: standingFlat(150, 186, 'sky', (b, tone) => {
    const body = 'M-62 -110C-62 -164 -40 -176 0 -176S62 -164 62 -110V-12Q62 0 50 0H-50Q-62 0 -62 -12z'
    return (
      b.line('M-14 -174C-14 -192 14 -192 14 -174', tone.deep, 6) +
      b.solid(
        'M-76 -70Q-76 -80 -66 -80V-10Q-76 -10 -76 -18zM76 -70Q76 -80 66 -80V-10Q76 -10 76 -18z',
        tone,
        4,
        0.05,
      ) +
      b.solid(body, tone, 12, 0.1) +
      b.printed(body, tone, [0, -132, 46]) +
      b.resting(
        b.solid('M-44 -78H44V-18Q44 -10 36 -10H-36Q-44 -10 -44 -18z', tone, 7, 0.05),
        'M-44 -78H44V-10H-44z',
        2,
      ) +
      b.solid('M-47 -98H47V-66Q47 -60 40 -60H-40Q-47 -60 -47 -66z', tone, 5, 0.05) +
      b.solid('M-24 -104H-14V-46H-24zM14 -104H24V-46H14z', 'clay', 3, 0.3) +
      b.flat('M-26 -62h14v8h-14zM12 -62h14v8h-14z', shades('brass').light)
    )
  }),
  tie: hanging(
    90,
    250,
    'indigo',
    (b, tone) => {
      const blade = 'M-12 -196H12L30 -44L0 -4L-30 -44z'
      const knot = 'M-20 -232H20L12 -196H-12z'
      return (
        b.line('M-18 -230C-34 -250 34 -250 18 -230', tone.deep, 8) +
        b.solid(blade, tone, 6, 0.5) +
        b.printed(
          blade,
          tone,
          [0, -64, 40],
          b.inside(
            blade,
            b.line(
              Array.from({ length: 10 }, (_, n) => `M-40 ${-180 + n * 22}l80 -34`).join(''),
              shades('ochre').soft,
              3.4,
            ),
          ),
        ) +
        b.solid(knot, tone, 4, 0.5) +
        b.line('M-14 -196H14', tone.deep, 2, 0.6)
      )
    },
    'M-20 -232H20L12 -196L30 -44L0 -4L-30 -44L-12 -196z',
  ),
  'silk-square': lying(210, 190, 'celadon', (b, tone) => {
    const box = 'M-92 -84H92V84H-92z'
    const cloth = 'M-76 -66H76V66H-76z'
    return at(
      0,
      -95,
      b.resting(b.solid(box, 'ink', 5, 0.1), box) +
        b.solid(cloth, tone, 8, 0.5) +
        b.printed(
          cloth,
          tone,
          [0, 0, 108],
          b.inside(
            cloth,
            spots('-44,-30,20 30,-40,16 52,24,20 -20,38,17 4,-6,13 -60,20,11', (x, y, r) =>
              b.blossom(x, y, r, 'blush'),
            ) +
              b.leaf(0, 30, 34, 70) +
              b.leaf(-36, -14, 30, -140),
          ),
        ) +
        b.inside(cloth, folds(b, 'M-80 4C-30 -4 30 10 80 0M-10 -70C-4 -30 -14 30 -6 70', tone, 6)) +
        b.line('M-69 -59H69V59H-69z', tone.pale, 2, 0.9) +
        b.tube('M-92 50L-50 84', 7, 'brass', 0.4),
      1,
      -6,
    )
  }),
  hairpin: lying(220, 180, 'jade', (b, tone) =>
    at(
      0,
      -90,
      b.resting(b.tube('M-98 44L56 -26', 6, 'silver', 0.9), 'M-98 42L56 -29V-23L-98 47z') +
        b.resting(b.blossom(58, -30, 31, 'blush'), oval(58, -30, 25, 25)) +
        b.leaf(36, -24, 34, -110, 'jade') +
        b.leaf(40, -10, 30, -150, 'jade') +
        b.line('M64 -6V26M76 -10V34M52 -4V20', shades('silver').dark, 1.6) +
        spots('64,32,6 76,40,6 52,26,6', (x, y, r) => b.solid(oval(x, y, r, r * 1.3), tone, 3, 0.8)),
    ),
  ),
  earrings: lying(190, 170, 'jade', (b, tone) => {
    const card = 'M-70 -76H70V76H-70z'
    const one = (x: number) =>
      at(
        x,
        -26,
        b.line('M0 -14C-12 -12 -12 4 0 6V18', shades('brass').main, 2.4) +
          b.resting(
            b.solid('M0 18C16 34 18 58 0 62C-18 58 -16 34 0 18z', tone, 7, 0.9),
            'M0 18C16 34 18 58 0 62C-18 58 -16 34 0 18z',
            2.4,
          ) +
          b.shine('M-7 38C-8 46 -7 50 -5 53', 2.6, 0.7) +
          b.solid(oval(0, 16, 5, 5), 'brass', 2, 0.9),
      )
    return at(
      0,
      -85,
      b.resting(b.flat(card, b.linear(['#fffdf6', '#efe5d4'], 0.6, 1)), card) +
        appLogo(0, -54, 20, '#8d8172') +
        one(-30) +
        one(30),
      1,
      -5,
    )
  }),
  'folded-clothes': standingFlat(
    190,
    106,
    'celadon',
    (b, tone) =>
      foldedCloth(b, 0, 178, 27, shades('cream')) +
      foldedCloth(b, -27, 172, 27, tone) +
      foldedCloth(b, -54, 176, 26, shades('blush')) +
      foldedCloth(b, -80, 166, 24, shades('indigo')) +
      b.tube('M24 -106V0', 5, 'kraft', 0.1) +
      at(24, -48, b.flat('M-13 -13H13V13H-13z', '#fffaf0') + appLogo(0, 0, 18, '#6b5c48')),
    164,
  ),
  pyjamas: standingFlat(
    190,
    64,
    'blush',
    (b, tone) =>
      foldedCloth(b, 0, 180, 32, tone) +
      foldedCloth(b, -32, 172, 32, tone) +
      b.tube('M-20 -64V0', 6, { ...tone, main: tone.soft }, 0.4) +
      b.solid('M-20 -32C-34 -48 -48 -40 -20 -32C8 -40 -6 -48 -20 -32z', tone, 3, 0.4),
    164,
  ),
}
