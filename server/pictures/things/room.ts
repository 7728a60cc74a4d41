/*
 * Draws furniture and household goods in the same way for each entry: a helper receives the size,
 * the main material and a callback that joins brush strings from back to front. The table lamp,
 * moon lamp and incense box also read isLit from the brush, so one callback gives both a lit and
 * an unlit picture. Standing things rise from y = 0 into negative y, while the tray and the clock
 * are drawn around their centre and lifted by half their height. Several outlines are used more
 * than once, for the surface, for its print and to cut details, so those uses stay in step when a
 * shape changes.
 */
import { oval, spots, turned, type Brush } from '../brush'
import { shades, type Shades } from '../shades'
import { at, crate, appLogo, label } from './parts'
import { folds } from './silk'
import { hanging, lying, onFeet, onWall, standing, standingFlat, type Thing } from './thing'

/**
 * Gradient colours from the centre outwards, where a number after a colour is its position. The
 * lampshade takes its bright centre from the first entry.
 */
const GLOW = ['#fffbe9', '#ffeec4 .5', '#f7cf8c']

/**
 * When lit, the shade goes from near white through tone.pale to tone.soft; unlit it goes from
 * tone.light to tone.main. The print gets a copy of the tone with main replaced by pale, which
 * leaves the shared shades untouched. The edge line is cut by the path it follows, so about half
 * of its width of 3 shows, on the inner side.
 */
const lampshade = (b: Brush, path: string, tone: Shades, spot: [number, number, number]) =>
  b.flat(
    path,
    b.radial(b.isLit ? [GLOW[0]!, `${tone.pale} .5`, tone.soft] : [tone.light, tone.main], 0.5, 0.62, 0.66),
  ) +
  b.printed(path, { ...tone, main: tone.pale }, spot) +
  b.inside(path, b.line(path, tone.main, 3, 0.5))

/** Further things for the home. */
export const room: Record<string, Thing> = {
  'table-lamp': standing(
    140,
    212,
    'dough',
    (b, tone) =>
      b.solid(turned('10,-110 8,-96 34,-66 36,-40 22,-8 30,0!'), 'celadon', 10, 0.8) +
      b.shine('M-22 -66C-26 -52 -24 -40 -20 -30', 4, 0.6) +
      b.solid('M-4 -122H4V-106H-4z', 'brass', 2, 0.9) +
      lampshade(b, turned('38,-210 68,-112!'), tone, [0, -156, 74]) +
      b.flat(oval(0, -210, 38), '#fff3d2') +
      b.line(oval(0, -210, 38), tone.main, 1.2),
  ),
  /** A paper moon on a wooden base. */
  'moon-lamp': standing(170, 190, 'straw', (b) => {
    // When lit, a halo of radius 100 is painted behind this disc of radius 72; the disc itself is
    // the same either way. The top of the base rises to about -41 in the middle and covers the
    // lowest point of the disc at -38, so the moon seems to rest in it.
    const disc = oval(0, -110, 72, 72)
    return (
      (b.isLit ? b.flat(oval(0, -110, 100, 100), b.radial(['#ffe9b0 .5 .7', '#ffe9b0 1 0'])) : '') +
      b.flat(disc, b.radial(['#fffdf0', '#ffedbd .6', '#eec57c'], 0.42, 0.4, 0.66)) +
      b.inside(
        disc,
        spots('-30,-136,15 22,-144,10 36,-104,17 -14,-92,9 -44,-88,11 6,-66,14 -4,-120,6', (x, y, r) =>
          b.flat(oval(x, y, r, r * 0.92), '#d9a860', 0.22),
        ),
      ) +
      b.solid('M-62 -26C-40 -46 40 -46 62 -26L56 0H-56z', 'walnut', 7, 0.3) +
      b.line('M-48 -20C-20 -30 20 -30 48 -20M-50 -10C-20 -18 20 -18 50 -10', shades('walnut').deep, 1, 0.6)
    )
  }),
  'incense-box': standing(
    214,
    92,
    'bamboo',
    (b, tone) =>
      b.solid('M-100 -20H60V0H-100z', 'walnut', 4, 0.3) +
      b.flat(
        'M-100 -20L-88 -32H72L60 -20zM60 -20L72 -32V-12L60 0z',
        b.linear([shades('walnut').soft, shades('walnut').main]),
      ) +
      b.line('M-70 -26L36 -62', shades('kraft').dark, 2.6) +
      (b.isLit
        ? b.flat(oval(37, -62, 2.4, 2.4), '#ff8a3c') + b.haze('M38 -66C24 -78 52 -84 42 -92', '#fff', 5, 0.7)
        : '') +
      at(
        84,
        0,
        b.solid(turned('18,-74 18,0!'), tone, 6, 0.3) +
          b.flat(oval(0, -74, 18), tone.deep) +
          b.line('M-8 -74V-88M-3 -73V-92M3 -73V-90M8 -74V-86', shades('kraft').dark, 2.4) +
          label(b, 26, -54, 34, shades('clay')),
      ),
  ),
  soap: standing(180, 84, 'blush', (b, tone) => {
    // The front face is 28 high and stands on y = 0. The two lower bars stand at -14, the rim of
    // the dish, so their front edges end at -42, and that is the y of the third bar. Being 80 wide
    // and centred on -40 and 40, the lower two meet at x = 0.
    const bar = (x: number, y: number, ownTone: Shades, mark: string) =>
      at(
        x,
        y,
        b.flat('M-38 -22Q-34 -36 -26 -36H34Q42 -36 40 -22z', b.linear([ownTone.pale, ownTone.light])) +
          b.solid(
            'M-40 -22Q-40 -28 -34 -28H34Q40 -28 40 -22V-8Q40 0 32 0H-32Q-40 0 -40 -8z',
            ownTone,
            6,
            0.4,
          ) +
          mark,
      )
    // The top bar has to come last, since it overlaps the upper faces of both bars below.
    return (
      b.solid('M-84 -14H84L74 0H-74z', 'wood', 4, 0.2) +
      b.line('M-60 -14V-2M-30 -14V-1M0 -14V-1M30 -14V-1M60 -14V-2', shades('wood').deep, 1.4, 0.5) +
      bar(-40, -14, shades('celadon'), appLogo(0, -13, 15, shades('celadon').deep)) +
      bar(40, -14, shades('cream'), b.leaf(-8, -8, 18, 80)) +
      bar(2, -42, tone, b.blossom(0, -13, 10, 'rouge'))
    )
  }),
  blanket: standingFlat(200, 110, 'clay', (b, tone) => {
    // One fold, 32 high, where y is its lower edge. Calls at 0, -32 and -64 therefore stack
    // without a gap up to -96. The middle fold gets a lighter copy of the tone to set it off from
    // its neighbours.
    const layer = (y: number, ownTone: Shades) =>
      b.solid(`M-80 ${y - 32}H84Q94 ${y - 16} 84 ${y}H-80Q-92 ${y - 16} -80 ${y - 32}z`, ownTone, 8, 0.05)
    // Encloses nearly the whole stack, from -98 to -2, so that the stripes and the print run over
    // the three folds as one surface.
    const body = 'M-82 -98H84Q96 -50 86 -2H-80Q-94 -50 -82 -98z'
    return (
      layer(0, tone) +
      layer(-32, { ...tone, main: tone.soft, soft: tone.light }) +
      layer(-64, tone) +
      b.printed(
        body,
        tone,
        [0, -50, 76],
        b.inside(body, b.line('M-60 -100V0M-48 -100V0M44 -100V0M56 -100V0', tone.pale, 3, 0.6)),
      ) +
      b.line(
        Array.from({ length: 15 }, (_, n) => `M${-76 + n * 11} -2l${n % 2 ? 2 : -2} 9`).join(''),
        tone.light,
        2,
      )
    )
  }),
  tray: lying(220, 170, 'walnut', (b, tone) => {
    // The inner floor is shifted by 1.4 and 1.6 against the slightly larger dark oval beneath it.
    // The dark sliver left at the upper left looks like the shadow of the rim.
    const outer = oval(0, 0, 104, 78)
    return at(
      0,
      -85,
      b.resting(b.solid(outer, tone, 7, 0.4), outer) +
        b.flat(oval(0, 0, 94, 68), tone.deep) +
        b.flat(oval(1.4, 1.6, 93, 67), b.linear([tone.main, tone.soft], 0.6, 1)) +
        b.inside(
          oval(0, 0, 93, 67),
          b.line(
            'M-96 -34C-30 -44 30 -26 96 -36M-96 -8C-30 -16 40 2 96 -8M-96 22C-40 12 30 30 96 18M-80 46C-20 38 30 52 80 42',
            tone.deep,
            1.2,
            0.45,
          ),
        ) +
        b.printed(oval(0, 0, 93, 67), tone, [0, 0, 96]),
    )
  }),
  stool: onFeet(
    '-60,26 -30,20 34,20 64,26',
    standing(
      160,
      176,
      'walnut',
      (b, tone) =>
        b.tube('M-48 -146L-62 0M48 -146L62 0', 11, tone, 0.3) +
        b.tube('M-24 -146L-32 -14M24 -146L32 -14', 9, tone, 0.3) +
        b.tube('M-56 -56H56', 7, tone, 0.3) +
        b.solid(turned('74,-166 72,-148!'), tone, 6, 0.3) +
        b.flat(oval(0, -166, 74), b.linear([tone.light, tone.soft, tone.main], 0.7, 1)) +
        b.line(oval(0, -166, 58) + oval(0, -166, 40) + oval(2, -166, 22), tone.dark, 1, 0.5),
    ),
  ),
  trunk: standingFlat(
    210,
    130,
    'bamboo',
    (b, tone) =>
      crate(b, [-98, 0, 196, 96, 30], tone, 0.1) +
      b.inside(
        'M-98 -96H98V0H-98z',
        b.line(
          Array.from(
            { length: 26 },
            (_, n) => `M${-210 + n * 16} 0l110 -110M${-210 + n * 16} -110l110 110`,
          ).join(''),
          tone.deep,
          1.6,
          0.4,
        ),
      ) +
      b.line('M-98 -66H98', tone.deep, 2) +
      b.solid('M-66 -98H-50V0H-66zM50 -98H66V0H50z', 'tea', 4, 0.4) +
      b.flat('M-64 -74h12v14h-12zM52 -74h12v14h-12z', shades('brass').light) +
      b.line('M-14 -48C-14 -34 14 -34 14 -48', shades('tea').main, 6),
  ),
  'wall-clock': onWall(180, 180, 'wood', (b, tone) => {
    const marks = Array.from({ length: 12 }, (_, n) => {
      // Together with sine for x and minus cosine for y this starts at twelve o'clock and goes
      // clockwise; n = 3 gives a quarter turn and a mark from 68, 0 to 56, 0.
      const a = (n / 12) * Math.PI * 2
      // The remainder is 0 at twelve, three, six and nine, so those marks run in to 56 and are 12
      // long; the others stop at 62 and are 6 long.
      const long = n % 3 ? 62 : 56
      // Rounding to one decimal keeps the path short and also keeps tiny sine and cosine
      // remainders from being written with an exponent.
      return `M${(Math.sin(a) * 68).toFixed(1)} ${(-Math.cos(a) * 68).toFixed(1)}L${(Math.sin(a) * long).toFixed(1)} ${(-Math.cos(a) * long).toFixed(1)}`
    }).join('')
    // The red hub is painted last to cover the place where the hands cross.
    return at(
      0,
      -90,
      b.resting(b.solid(oval(0, 0, 88, 88), tone, 7, 0.3), oval(0, 0, 88, 88), 6) +
        b.flat(oval(0, 0, 77, 77), b.linear(['#efe8da', '#fffdf7'], 0.6, 1)) +
        b.printed(oval(0, 0, 77, 77), shades('paper'), [0, 0, 90]) +
        b.line(marks, '#5a4d42', 3) +
        b.resting(
          b.line('M0 6L-28 -26', '#2f2722', 5.5) + b.line('M-4 8L32 -38', '#2f2722', 3.6),
          'M0 6L-28 -26L2 4L32 -38z',
          1.6,
        ) +
        b.flat(oval(0, 0, 4.6, 4.6), shades('rouge').main),
    )
  }),
  towels: hanging(
    170,
    220,
    'celadon',
    (b, tone) => {
      // Hangs from y = -190 and ends at -190 + long, so 172 ends at -18 and 120 at -70. The
      // outline given to hanging as its last argument repeats these two rectangles by hand, so a
      // change to x, wide or long has to be made there as well.
      const towel = (x: number, wide: number, long: number, ownTone: Shades) => {
        // Also cuts the folds, whose lines are drawn down to y = 0, past the end of either towel.
        const body = `M${x} -190H${x + wide}V${-190 + long}H${x}z`
        return (
          b.solid(body, ownTone, 7, 0.02) +
          b.printed(body, ownTone, [x + wide / 2, -130, 56]) +
          b.inside(body, folds(b, `M${x + 16} -190V0M${x + wide - 22} -190V0`, ownTone, 6)) +
          b.line(`M${x} ${-190 + long - 18}h${wide}M${x} ${-190 + long - 25}h${wide}`, ownTone.pale, 2.6, 0.9)
        )
      }
      // The rod is painted last: at -193 and 9 thick it reaches down to -188.5 and hides the upper
      // edges of the towels at -190.
      return (
        b.line('M-76 -194L0 -220L76 -194', '#6d6256', 1.2) +
        towel(-62, 66, 172, tone) +
        towel(14, 48, 120, shades('clay')) +
        b.tube('M-80 -193H80', 9, 'wood', 0.3)
      )
    },
    'M-62 -190H4V-18H-62zM14 -190H62V-70H14z',
  ),
  perfume: standing(
    96,
    150,
    'lilac',
    (b, tone) =>
      b.solid(
        'M-42 -92Q-42 -100 -34 -100H34Q42 -100 42 -92V-8Q42 0 34 0H-34Q-42 0 -42 -8z',
        { ...tone, main: tone.light, soft: tone.pale, dark: tone.soft, deep: tone.main },
        8,
        0.9,
      ) +
      b.flat(
        'M-33 -70H33V-14Q33 -9 28 -9H-28Q-33 -9 -33 -14z',
        b.linear([tone.soft, tone.main], 0.4, 1),
        0.75,
      ) +
      b.solid('M-10 -112H10V-100H-10z', 'brass', 3, 0.9) +
      b.solid('M-19 -146H19V-112H-19z', 'wood', 5, 0.4) +
      b.flat('M-21 -62H21V-26H-21z', '#fffdf6') +
      appLogo(0, -46, 20, tone.deep) +
      b.shine('M-35 -88V-16', 3, 0.8),
  ),
}
