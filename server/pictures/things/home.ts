/*
 * Draws household objects as vector markup, each built by a callback that joins the strings
 * returned by brush calls. Paint order is the order of joining, so backs, legs and stalks come
 * first, and rims, shines and flames come late to cover joints. Outlines are kept as path strings
 * and passed again to the fill, print and clip calls, which keeps pattern and shading inside the
 * same edge. Colours come mostly from the tone handed to the callback, with `shades` supplying
 * fixed materials such as brass or walnut. Only the flames and the censer's smoke test `isLit`.
 */
import { oval, turned, spots, type Brush } from '../brush'
import { shades, type Shades } from '../shades'
import { at, appLogo, label, writing } from './parts'
import { hanging, onWall, standing, standingFlat, type Thing } from './thing'

/** Colours of a lit paper lamp, from the middle to the edge. A lantern has only the first two. */
const LIT = ['#fffbe9', '#ffe9b8 .45', '#f6bf6c .82', '#d98f3c']

/**
 * The flame is drawn upwards from its own origin, so x and y give its foot, not its middle.
 * Callers place that foot just below the wick's tip: the oil lamp's wick ends at -58 and its flame
 * starts at -56, the candle's ends at -92 and its flame starts at -90. Unlit gives an empty
 * string, which joins harmlessly with the rest.
 */
const flame = (b: Brush, x: number, y: number, size: number) =>
  b.isLit
    ? at(
        x,
        y,
        b.flat(oval(0, -12, 22, 24), b.radial(['#ffd27a 0 .7', '#ffb84d .5 .22', '#ffb84d 1 0'])) +
          b.flat(
            'M0 0C-8 0 -8 -8 -5 -13C-3 -17 -1 -20 0 -27C2 -20 4 -17 6 -13C8 -8 8 0 0 0z',
            b.linear(['#fff0b8', '#ffb53f', '#f47b20'], 0, 1),
          ) +
          b.flat('M0 -1C-4 -1 -4 -6 -2 -9C-1 -11 0 -12 0 -14C1 -12 2 -11 3 -9C4 -6 4 -1 0 -1z', '#fffbe6'),
        size,
      )
    : ''

/**
 * Takes "radius,y" pairs and makes the near half of a hoop for each one. The horizontal radius is
 * exactly half the chord, so each arc is a half ellipse, and the sweep flag of 0 makes it sag
 * downwards. A radius of 72 at y -118 runs from -72 to 72 and dips 11.52 below its ends.
 */
const ribs = (rings: string) =>
  spots(rings, (radius, y) => `M${-radius} ${y}A${radius} ${radius * 0.16} 0 0 0 ${radius} ${y}`)

/**
 * Fills a rectangle with a dark ground and lays lighter strips over it like a chequerboard. The
 * strips run past the edges of the rectangle, so the caller has to clip the result, as the basket
 * does with `b.inside`.
 */
function weave(
  b: Brush,
  [left, top, width, height]: [number, number, number, number],
  tone: Shades,
  size = 12,
) {
  const cells = []
  // Rows and columns go on while their start is still within the rectangle, so the last ones may
  // overshoot. For the basket's height of 90 and size of 13, row 6 starts at 78 and is drawn,
  // while row 7 would start at 91 and is not.
  for (let row = 0; row * size < height; row++)
    for (let column = -1; column * size * 2 < width; column++) {
      // Strips are one size wide and two sizes apart, and odd rows move along by one size to sit
      // over the gaps of the even rows. With left at -92 and size 13, an even row has strips at
      // -92 and -66, an odd row at -79 and -53.
      const x = left + column * size * 2 + (row % 2) * size
      cells.push(
        `M${x} ${top + row * size}q${size / 2} ${-size * 0.3} ${size} 0v${size * 0.86}q${-size / 2} ${size * 0.3} ${-size} 0z`,
      )
    }
  // The dark rectangle has to come first, as it is what shows between the strips. Fill and outline
  // use the same joined path, so the edges cannot drift from the strips.
  return (
    b.flat(`M${left} ${top}h${width}v${height}h${-width}z`, tone.dark) +
    b.flat(cells.join(''), b.linear([tone.light, tone.soft, tone.main], 1, 0.1)) +
    b.line(cells.join(''), tone.deep, 0.5, 0.45)
  )
}

/**
 * Silhouette shared by the three lantern entries, without cord, caps or tassel. It is written out
 * by hand and not derived from `body` in `lantern`, so the two must be changed together: both have
 * rims 30 from the middle at -176 and -48, and the widest point is 75 here against 72 there.
 */
const LANTERN = 'M-30 -176C-90 -150 -90 -74 -30 -48H30C90 -74 90 -150 30 -176z'

/**
 * Shared drawing for the three lanterns, which differ only in `painting`. That markup must use the
 * lantern's own coordinates, where the paper is centred on y -112, and it is clipped to the body,
 * so strokes may run over the edge.
 */
function lantern(b: Brush, tone: Shades, painting: string) {
  const body = turned('30,-176 62,-150 72,-112 62,-74 30,-48!')
  // Each radius follows the body's profile at that height, for example 72 at -118 and 57 less 11
  // at the foot. A change to the profile calls for new pairs here.
  const rings = ribs('50,-164 62,-150 69,-134 72,-118 72,-102 68,-86 59,-70 46,-57')
  // The ribs go over the painting so that it seems to lie on the paper. The wooden caps come last
  // because they hide the body's cut ends: the upper cap reaches down to -174, past the rim at
  // -176, and the lower one starts at -52, above the rim at -48. The outer glow stops use the
  // tone, so the paper's edge takes the lantern's colour.
  return (
    b.line('M0 -236V-184M0 -48V-30', '#5c4a3a', 1.8) +
    b.line('M-8 -30V0M-4 -30V2M0 -30V4M4 -30V2M8 -30V0', shades('rouge').main, 2) +
    b.flat(oval(0, -32, 7, 5), shades('brass').main) +
    b.flat(body, b.radial([LIT[0]!, LIT[1]!, `${tone.soft} .86`, tone.dark], 0.46, 0.48, 0.62)) +
    b.printed(body, { ...tone, main: tone.pale }, [0, -112, 92], b.inside(body, painting)) +
    b.inside(body, b.line(rings, '#a8632c', 0.9, 0.5) + b.line(body, tone.deep, 5, 0.25)) +
    b.solid(turned('27,-184 31,-174!'), 'walnut', 2, 0.2) +
    b.flat(oval(0, -184, 27), shades('walnut').soft) +
    b.solid(turned('31,-52 27,-44!'), 'walnut', 2, 0.2)
  )
}

/**
 * The drawings share one frame: x is 0 down the middle, y is about 0 at the foot, and up is
 * negative. The second number of an entry goes with the height of its drawing: the lantern's cord
 * starts at -236, the wind chime's at -260, and the tallest diffuser reeds reach -240. Some parts
 * are drawn twice on purpose. The wind chime's lower string is repeated after the dark opening of
 * the bell has covered it, and short reed ends are added over the diffuser's neck so the reeds
 * seem to come out of it.
 */
export const home: Record<string, Thing> = {
  lantern: hanging(
    150,
    236,
    'rouge',
    (b, tone) =>
      lantern(
        b,
        tone,
        b.line(
          'M-40 -64C-24 -84 -20 -108 4 -118C20 -124 30 -132 36 -146M-14 -96C-20 -110 -30 -116 -40 -118',
          '#6b3c28',
          2.4,
          0.75,
        ) +
          spots('36,-146,11 10,-120,12 -40,-118,10 22,-98,8 -18,-84,9', (x, y, r) =>
            b.blossom(x, y, r, 'rouge'),
          ),
      ),
    LANTERN,
  ),
  'plain-lantern': hanging(150, 236, 'rouge', (b, tone) => lantern(b, tone, ''), LANTERN),
  'written-lantern': hanging(
    150,
    236,
    'rouge',
    (b, tone) => lantern(b, tone, appLogo(0, -112, 66, '#8e2f26')),
    LANTERN,
  ),
  paperlamp: standing(156, 196, 'ochre', (b) => {
    const body = turned('42,-180 68,-146 76,-104 68,-60 44,-26!')
    // The callback takes no tone, since the paper uses all four `LIT` colours and the wood is
    // walnut. At the top, a pale oval of half-width 33 sits on a walnut one of 40, leaving a
    // wooden rim around a bright opening.
    return (
      b.tube('M-30 -24L-40 -2M30 -24L40 -2M0 -22V0', 6, 'walnut', 0.3) +
      b.flat(body, b.radial(LIT, 0.5, 0.52, 0.62)) +
      b.inside(
        body,
        b.line(
          ribs('50,-172 60,-160 67,-147 72,-133 75,-119 76,-105 75,-91 72,-77 67,-63 60,-50 52,-38'),
          '#c58340',
          0.9,
          0.55,
        ) + b.line(body, '#b8702c', 5, 0.25),
      ) +
      b.solid(turned('40,-188 43,-178!'), 'walnut', 2, 0.2) +
      b.flat(oval(0, -188, 40), shades('walnut').soft) +
      b.flat(oval(0, -187.5, 33, 5), '#fff2cc') +
      b.solid(turned('46,-28 43,-20!'), 'walnut', 2, 0.2)
    )
  }),
  'oil-lamp': standing(130, 150, 'brass', (b, tone) => {
    // Eight small ovals joined into one path, so they are stroked in a single call. They are
    // clipped to the bowl when drawn, because the outer ones lie close to its sloping side.
    const blows = spots('-30,-34 -14,-28 4,-26 22,-30 -22,-20 -4,-16 14,-18 32,-22', (x, y) =>
      oval(x, y, 6, 4.6),
    )
    const bowl = turned('50,-50 48,-34 30,-14 12,-6 10,0!')
    // The mouth has the same half-width and height as the first point of the bowl's profile, 50 at
    // -50, and must move with it. It is drawn before the wick and flame so that both rise out of
    // the oil.
    return (
      b.solid(turned('34,-6 30,0!'), tone, 3, 0.9) +
      b.flat(oval(0, -6, 34), tone.light) +
      b.solid(bowl, tone, 10, 0.9) +
      b.inside(bowl, b.line(blows, tone.pale, 1, 0.6)) +
      b.mouth(50, -50, tone, { colours: ['#ffe9ae', '#ffd68a', '#eab25a'], level: 0.3 }) +
      b.line('M0 -48V-58', '#4a3426', 2) +
      flame(b, 0, -56, 2.3)
    )
  }),
  'hand-cream': standing(108, 204, 'lilac', (b, tone) => {
    const tube = 'M-34 -184H34L27 -26H-27z'
    // The tube stands on its cap, so the cap and its grooves are drawn first and the tube's end at
    // -26 overlaps the cap's top at -30. The grooves reach lower towards the middle, from -1 at
    // the sides to 5 at the centre, which makes the cap look round.
    return (
      b.solid(turned('27,-30 27,0!'), 'brass', 5, 0.9) +
      b.line(
        'M-24 -25v24M-18 -24v25M-12 -23v26M-6 -23v27M0 -22v27M6 -23v27M12 -23v26M18 -24v25M24 -25v24',
        shades('brass').dark,
        0.7,
        0.5,
      ) +
      b.solid(tube, tone, 9, 0.5) +
      b.flat('M-37 -196H37L34 -182H-34z', b.linear([tone.light, tone.soft, tone.main])) +
      b.line('M-36 -192H36M-35.5 -188H35.5', tone.dark, 0.7, 0.6) +
      b.blossom(-2, -132, 11, 'ochre') +
      b.blossom(10, -116, 8, 'ochre') +
      b.blossom(-12, -112, 7, 'ochre') +
      b.leaf(6, -124, 22, 60, 'leaf') +
      b.leaf(-10, -120, 18, -60, 'leaf') +
      appLogo(0, -84, 20, tone.deep) +
      writing(b, -15, -62, 30, 3, 6, tone.deep) +
      b.shine('M-25 -172L-20 -50', 3.4, 0.5)
    )
  }),
  diffuser: standing(
    128,
    240,
    'celadon',
    (b, tone) =>
      b.line(
        'M-2 -96L-38 -236M1 -96L-14 -240M2 -96L10 -238M3 -96L36 -230M0 -96L-54 -216M4 -96L56 -212',
        shades('kraft').dark,
        2.6,
      ) +
      b.line('M-3 -96L-39 -236M0 -96L-15 -240M1 -96L9 -238M2 -96L35 -230', shades('kraft').light, 1) +
      b.solid(turned('15,-106 15,-90 44,-76 48,-64 48,-8 44,0!'), tone, 11, 0.8) +
      b.solid(turned('17,-110 17,-94!'), 'wood', 3, 0.3) +
      b.flat(oval(0, -110, 17), shades('wood').light) +
      b.flat(oval(0, -110, 10), shades('wood').deep) +
      b.line('M-1 -109L-4 -118M2 -109L6 -118', shades('kraft').dark, 2.4) +
      label(b, 54, -58, 44, tone) +
      b.shine('M-41 -64V-16', 3.4, 0.6),
  ),
  candlejar: standing(
    116,
    150,
    'blush',
    (b, tone) =>
      b.solid(turned('46,-88 46,-8 42,0!'), tone, 11, 0.6) +
      b.mouth(46, -88, tone, { colours: ['#fff6de', '#ffeabf', '#f0cf94'], level: 0.35 }) +
      b.line('M0 -82V-92', '#4a3426', 2) +
      flame(b, 0, -90, 1.7) +
      label(b, 54, -66, 46, tone) +
      b.shine('M-39 -74V-16', 3.2, 0.5),
  ),
  censer: standing(160, 172, 'tea', (b, tone) => {
    // Built every time but added only when the brush is lit. It goes in last, so it passes in
    // front of the knob on the lid.
    const smoke = b.haze('M4 -108C-16 -124 24 -136 6 -152S-2 -166 6 -174', '#fff', 6, 0.6)
    const body = turned('54,-62 56,-44 42,-20 22,-12!')
    const gold = shades('brass')
    // Feet and handles come before the body, which covers their inner ends. The wide oval at -64
    // then hides the body's upper edge, and the lid stands on that oval. Each of the four lower
    // vents is 8 wide and centred on its x, so -26 gives one from -30 to -22.
    return (
      b.tube('M-34 -20L-42 -2', 11, tone) +
      b.tube('M34 -20L42 -2', 11, tone) +
      b.tube('M0 -14V2', 11, tone) +
      b.tube('M-48 -54C-78 -58 -74 -82 -52 -78', 7, tone, 0.7) +
      b.tube('M48 -54C78 -58 74 -82 52 -78', 7, tone, 0.7) +
      b.solid(body, tone, 11, 0.7) +
      b.inside(
        body,
        b.haze('M56 -58C48 -40 38 -32 24 -26', gold.main, 18, 0.4) +
          b.line('M-60 -46C-30 -37 30 -37 60 -46', gold.soft, 1.4, 0.6),
      ) +
      b.flat(oval(0, -64, 60, 12), b.linear([tone.soft, tone.main])) +
      b.solid(turned('8,-102 34,-92 50,-68 50,-64!'), tone, 8, 0.7) +
      b.flat(
        [-26, -9, 9, 26].map((x) => `M${x - 4} -76q4 -9 8 0q-4 4 -8 0z`).join('') +
          'M-17 -88q3 -6 6 0zM-2 -90q3 -6 6 0zM11 -88q3 -6 6 0z',
        tone.deep,
      ) +
      b.solid(oval(0, -106, 8, 7), gold, 3, 0.9) +
      b.shine('M-43 -52C-42 -42 -36 -32 -30 -26', 4, 0.5) +
      (b.isLit ? smoke : '')
    )
  }),
  cushion: standingFlat(220, 186, 'ochre', (b, tone) => {
    const body =
      'M-100 -176C-60 -166 60 -166 100 -176C108 -178 110 -170 107 -162C96 -120 96 -60 107 -16C110 -6 106 0 98 -2C60 -10 -60 -10 -98 -2C-106 0 -110 -6 -107 -16C-96 -60 -96 -120 -107 -162C-110 -170 -108 -178 -100 -176z'
    // Makes a ridge with three humps, the middle one highest, then closes it well below the
    // cushion. For y -72 and height 30 the dips lie at -78 and the middle hump's control points at
    // -117 and -114, so the curve itself stays below those. The ends at -120 and 120 lie outside
    // the cushion and rely on the clip to cut them off.
    const hill = (y: number, height: number, colour: string) =>
      b.flat(
        `M-120 ${y}C-90 ${y - height} -70 ${y - height} -40 ${y - height * 0.2}C-10 ${y - height * 1.5} 20 ${y - height * 1.4} 50 ${y - height * 0.2}C76 ${y - height * 0.9} 100 ${y - height * 0.7} 120 ${y - height * 0.3}V10H-120z`,
        colour,
      )
    // The cushion is shaded with the tone moved one step lighter, main becoming light and dark
    // becoming soft, which leaves the normal main and dark free to stand out in the hills. The
    // hills run from far to near, each covering the foot of the one behind. The dashed line along
    // the edge reads as stitching.
    return (
      b.solid(
        body,
        { ...tone, main: tone.light, soft: tone.pale, dark: tone.soft, deep: tone.dark },
        14,
        0.1,
      ) +
      b.printed(
        body,
        { ...tone, main: tone.light },
        [0, -90, 130],
        b.inside(
          body,
          b.flat(oval(48, -124, 16, 16), shades('rouge').soft) +
            hill(-72, 30, b.linear([`${tone.soft} 0 .9`, `${tone.soft} 1 .3`], 0, 1)) +
            hill(-44, 26, b.linear([`${tone.main} 0 .95`, `${tone.main} 1 .5`], 0, 1)) +
            hill(-18, 20, tone.dark) +
            b.haze(body, tone.deep, 14, 0.3),
        ),
      ) +
      b.line(body, tone.dark, 1.6, 1, '4 2') +
      b.haze('M-84 -150C-70 -140 -60 -130 -54 -118M84 -30C72 -40 62 -46 50 -50', tone.dark, 5, 0.35)
    )
  }),
  basket: standingFlat(
    216,
    190,
    'bamboo',
    (b, tone) => {
      const body = 'M-88 -84H88L74 -4Q72 0 66 0H-66Q-72 0 -74 -4z'
      const cloth = shades('rouge')
      // The handle goes first so that its ends vanish behind the basket, and the cloth comes
      // before the body for the same reason. The weave covers -92 to 92, wider than the body's 88,
      // and is cut to the body. The rim from -90 to -78 then hides the join at -84. Its 15 slanted
      // marks start at -84 and step by 12, so the last runs from 84 to 90, just inside the rim's
      // end.
      return (
        b.tube('M-76 -84C-80 -220 80 -220 76 -84', 10, tone, 0.2) +
        b.line(
          'M-66 -140l8 -6M-52 -166l7 -8M-30 -180l4 -9M0 -187v-10M30 -180l-4 -9M52 -166l-7 -8M66 -140l-8 -6',
          shades('tea').soft,
          2.4,
        ) +
        b.solid(
          'M-82 -86C-70 -112 -40 -104 -20 -110C10 -118 50 -110 82 -88C60 -76 -60 -76 -82 -86z',
          'paper',
          6,
          0,
        ) +
        b.line(
          'M-60 -98L-30 -84M-20 -110L10 -82M20 -112L44 -84M-76 -90C-30 -102 30 -104 78 -92',
          cloth.soft,
          2,
        ) +
        b.flat(body, tone.main) +
        b.inside(
          body,
          weave(b, [-92, -84, 184, 90], tone, 13) +
            b.flat(body, b.linear(['#fff 0 .2', '#fff .3 0', '#5a3d14 1 .45'], 1, 0.3)),
        ) +
        b.solid('M-91 -90H91Q95 -84 91 -78H-91Q-95 -84 -91 -90z', tone, 4, 0.2) +
        b.line(Array.from({ length: 15 }, (_, n) => `M${-84 + n * 12} -78l6 -11`).join(''), tone.deep, 1, 0.5)
      )
    },
    146,
  ),
  tierbox: standingFlat(
    170,
    212,
    'rouge',
    (b, tone) => {
      const gold = shades('brass')
      // Two rows of waves, the second 9 lower and set 6 to the right. The `t` commands mirror the
      // previous curve, so the bumps go up and down in turn. Five of 24 take the first row from
      // -60 to 60, and four take the second from -54 to 42.
      const clouds = (y: number) =>
        b.line(
          `M-60 ${y}q12 -14 24 0t24 0 24 0 24 0 24 0M-54 ${y + 9}q12 -12 24 0t24 0 24 0 24 0`,
          gold.soft,
          1.5,
          0.75,
        )
      const frame = shades('lacquer')
      // Each number is the bottom of a tier 48 high, so the steps of 48 make the tiers meet
      // exactly: -56 to -8, -104 to -56 and -152 to -104. The lid reaches down to -150 and the
      // base up to -10, each overlapping its tier by 2 so no gap shows.
      return (
        b.tube('M-78 -6V-176C-78 -200 -64 -208 -48 -208H48C64 -208 78 -200 78 -176V-6', 8, frame, 0.8) +
        [-8, -56, -104]
          .map(
            (y) =>
              b.solid(`M-70 ${y - 48}H70V${y}H-70z`, tone, 7, 0.7) +
              b.printed(
                `M-70 ${y - 48}H70V${y}H-70z`,
                tone,
                [0, y - 24, 44],
                b.inside(`M-70 ${y - 48}H70V${y}H-70z`, clouds(y - 22)),
              ) +
              b.line(`M-70 ${y}H70`, tone.deep, 1.2),
          )
          .join('') +
        b.solid('M-74 -166H74V-150H-74z', frame, 4, 0.8) +
        b.flat('M-74 -166L-60 -176H60L74 -166z', b.linear([frame.soft, frame.light, frame.main])) +
        b.solid('M-86 -10H86V0H-86z', frame, 3, 0.8) +
        b.flat(oval(0, -158, 5, 5), gold.main)
      )
    },
    166,
  ),
  'wind-chime': hanging(
    110,
    260,
    'sky',
    (b, tone) =>
      b.line('M0 -260V-210M0 -150V-84', '#8a7a66', 1.4) +
      b.solid(turned('9,-212 30,-204 44,-176 50,-150!'), tone, 9, 0.7) +
      b.flat(oval(0, -150, 50), tone.deep) +
      b.flat(oval(0, -148.5, 46, 7.5), tone.dark) +
      b.line('M0 -152V-84', '#8a7a66', 1.4) +
      b.solid(oval(0, -132, 9, 9), 'ink', 4, 0.3) +
      b.shine('M-30 -192C-37 -182 -41 -172 -43 -162', 4.6, 0.6) +
      b.blossom(8, -176, 9, 'blush') +
      b.blossom(20, -168, 6, 'blush') +
      at(
        0,
        -84,
        b.flat('M-15 0H15V74H-15z', b.linear(['#fffdf5', '#efe4cf'], 1, 0.3)) +
          b.flat('M-15 0H15V5H-15z', tone.main) +
          writing(b, -2, 16, 4, 6, 8, tone.deep),
        1,
        4,
      ),
    'M-50 -150C-46 -180 -30 -206 0 -212C30 -206 46 -180 50 -150z',
  ),
  'potted-plant': standing(190, 214, 'clay', (b, tone) => {
    // Each group is x, y and turn, and the list is read twice, once for stalks and once for
    // leaves, which keeps them paired. The turn has the same sign as x, so leaves lean away from
    // the middle.
    const stems =
      '-66,-150,-58 62,-156,52 -44,-186,-30 36,-192,24 -6,-206,-6 -78,-108,-84 76,-112,80 -22,-136,-20 24,-142,28'
    const pot = turned('46,-70 44,-54 34,-6 32,0!')
    // Stalk and leaf overlap instead of meeting at a point. For "-66,-150,-58" the stalk ends at
    // about -56.8, -145.5, while the leaf is placed at about -51.5, -128. The stalks start at -66,
    // below the rim, and need the pot and soil drawn over them. The last two leaves come after the
    // rim so that they hang in front of it.
    return (
      b.line(
        spots(stems, (x, y) => `M0 -66Q${x * 0.2} ${y * 0.8} ${x * 0.86} ${y * 0.97}`),
        shades('leaf').dark,
        2.4,
      ) +
      spots(stems, (x, y, turn) => b.leaf(x * 0.78, y + 22, 54, turn, 'leaf')) +
      b.solid(pot, tone, 10, 0.1) +
      b.printed(pot, tone, [0, -30, 44]) +
      b.solid(turned('50,-76 50,-58!'), tone, 5, 0.1) +
      b.flat(oval(0, -76, 50), b.linear([tone.soft, tone.light, tone.main])) +
      b.flat(oval(0, -75.5, 44, 8), '#4b382a') +
      b.leaf(-8, -72, 42, -46, 'leaf') +
      b.leaf(10, -72, 40, 50, 'leaf')
    )
  }),
  yarn: standing(220, 132, 'celadon', (b, tone) => {
    // Here y is where the ball rests, not its centre, so balls of different sizes can share a
    // ground line: radius 52 at y 0 has its centre at -52. Thread spacing and thickness are
    // fractions of the radius and scale with it.
    const ball = (x: number, y: number, r: number, ownTone: Shades) => {
      const shape = oval(0, 0, r, r)
      const wound = [-0.66, -0.4, -0.14, 0.12, 0.38, 0.64]
        .map((k) => `M${-r} ${k * r + r * 0.3}Q0 ${k * r - r * 0.7} ${r} ${k * r + r * 0.3}`)
        .join('')
      const across = [-0.5, -0.2, 0.1, 0.4]
        .map((k) => `M${k * r - r * 0.2} ${-r}Q${k * r + r * 0.7} 0 ${k * r - r * 0.2} ${r}`)
        .join('')
      // The light threads are the dark ones raised by one stroke width, giving each a lit upper
      // edge. The crossing threads have a second clip that ends at a tenth of the radius right of
      // the centre, so they show only on the left part.
      return at(
        x,
        y - r,
        b.solid(shape, ownTone, r * 0.28, 0.05) +
          b.inside(
            shape,
            b.line(wound, ownTone.dark, r * 0.05, 0.55) +
              at(0, -r * 0.05, b.line(wound, ownTone.light, r * 0.05, 0.6)) +
              b.inside(`M-${r} -${r}H${r * 0.1}V${r}H-${r}z`, b.line(across, ownTone.dark, r * 0.05, 0.5)),
          ),
      )
    }
    // The needles are painted between the cream ball and the two in front, so they lie over the
    // first and pass behind the `tone` ball.
    return (
      ball(42, -14, 44, shades('cream')) +
      b.tube('M-96 -100L20 -30M-80 -118L40 -44', 4.6, 'bamboo', 0.3) +
      b.flat(oval(-97, -101, 5, 5) + oval(-81, -119, 5, 5), shades('bamboo').light) +
      ball(-34, 0, 52, tone) +
      ball(74, 0, 28, shades('blush')) +
      b.line('M-2 -8C20 6 40 -6 52 4C66 14 90 4 104 -4', tone.main, 4)
    )
  }),
  mirror: onWall(190, 230, 'walnut', (b, tone) => {
    // The shape of a crab-apple blossom, as some garden windows have it.
    const shape = (k: number) => {
      // Both half-sizes grow with k around the fixed centre at y -115, so outlines of different k
      // stay concentric. At 1.1 the top is 1.75 times 59.4 above the centre, about -219, and the
      // bottom is about -11.
      const [w, h] = [44 * k, 54 * k]
      return `M0 ${-115 - h * 1.75}C${w} ${-115 - h * 1.95} ${w * 1.35} ${-115 - h * 1.1} ${w * 1.1} ${-115 - h * 0.86}C${w * 2.1} ${-115 - h * 0.9} ${w * 2.1} ${-115 + h * 0.9} ${w * 1.1} ${-115 + h * 0.86}C${w * 1.35} ${-115 + h * 1.1} ${w} ${-115 + h * 1.95} 0 ${-115 + h * 1.75}C${-w} ${-115 + h * 1.95} ${-w * 1.35} ${-115 + h * 1.1} ${-w * 1.1} ${-115 + h * 0.86}C${-w * 2.1} ${-115 + h * 0.9} ${-w * 2.1} ${-115 - h * 0.9} ${-w * 1.1} ${-115 - h * 0.86}C${-w * 1.35} ${-115 - h * 1.1} ${-w} ${-115 - h * 1.95} 0 ${-115 - h * 1.75}z`
    }
    // Three sizes of one outline make the frame, a thin dark edge and the glass, and must be
    // painted from largest to smallest. The pale band and the leaves are clipped to the glass
    // size, so they look like a reflection and never touch the frame.
    return (
      b.solid(shape(1.1), tone, 6, 0.3) +
      b.flat(shape(0.95), tone.deep) +
      b.flat(shape(0.92), b.linear(['#f4f8f8', '#cfdcde .5', '#e6eeee .52', '#b9cacd'], 0.8, 1)) +
      b.inside(
        shape(0.92),
        b.flat('M-70 -200L-20 -200L60 -20H10z', '#fff', 0.35) +
          b.leaf(-50, -30, 70, 20, 'leaf') +
          b.leaf(-62, -24, 60, -14, 'leaf') +
          b.leaf(-44, -20, 54, 50, 'leaf'),
      )
    )
  }),
}
