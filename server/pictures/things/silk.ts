/*
 * Draws textile goods as SVG strings and gathers them in a table of things. Shared helpers take
 * the brush, the shades and often a ready-made pattern string, which lets pairs such as the two
 * totes, runners and scarves reuse one shape. Callbacks mostly lay down the fabric, then add
 * pattern and folds held to the same outline, and finish with trims or metal; later strings paint
 * over earlier ones, so that order matters. Hanging things also pass a separate simplified
 * outline, which has to be changed by hand along with the drawn shape.
 */
import { oval, spots, type Brush, type Point } from '../brush'
import { shades, type Material, type Shades } from '../shades'
import { at, appLogo } from './parts'
import { hanging, lying, standing, standingFlat, type Thing } from './thing'

/** Folds run down a cloth: a dark line with light beside it. */
export const folds = (b: Brush, paths: string, tone: Shades, width = 5) =>
  b.haze(paths, tone.deep, width * 1.5, 0.34) +
  at(width * 1.2, 0, b.haze(paths, tone.light, width * 1.2, 0.26))

/**
 * Stroke and centre dot both scale with the radius: 7.5 gives a line of 2.1 and a dot of 2.25. The
 * colour is fixed, so the rings stay pale on any cloth. An empty list yields an empty string.
 */
const rings = (b: Brush, points: Point[], radius: number) =>
  points
    .map(
      ([x, y]) =>
        b.line(oval(x, y, radius, radius), '#eef2f8', radius * 0.28, 0.85) +
        b.flat(oval(x, y, radius * 0.3, radius * 0.3), '#eef2f8', 0.7),
    )
    .join('')

/** The grid of a garden window. */
const lattice = (b: Brush, colour: string) =>
  b.line(
    'M-70 -70H70V70H-70zM-52 -52H52V52H-52zM-70 0H-30M30 0H70M0 -70V-30M0 30V70M-30 0L0 -30L30 0L0 30zM-52 -20L-20 -52M20 -52L52 -20M52 20L20 52M-20 52L-52 20',
    colour,
    2,
  )

/**
 * The far handle is drawn before the body, which hides its lower ends, and the near handle after
 * it, running down to y = -118 over the front where the stitches cross it. Cloth and strap are
 * separate parameters because one caller gives the tone to the cloth and the other gives it to the
 * strap. The content is markup that goes through printed with the body outline.
 */
function totebag(b: Brush, cloth: Shades, strap: Shades, content: string) {
  // The sides flare from 74 at the top to 80 near the foot. The hem band is not clipped to this
  // path, so it follows the slope with its own numbers, 74 at y = -140 and 74.6 at y = -129; a new
  // flare needs a new band.
  const body = 'M-74 -140H74L80 -4Q80 0 76 0H-76Q-80 0 -80 -4z'
  return (
    b.line('M-34 -138C-38 -222 38 -222 34 -138', strap.deep, 9, 0.55) +
    b.solid(body, cloth, 10, 0.05) +
    b.inside(body, folds(b, 'M-50 0C-46 -40 -58 -80 -50 -120M52 0C46 -30 58 -70 52 -110', cloth, 6)) +
    b.flat('M-74 -140H74L74.6 -129H-74.6z', cloth.dark, 0.35) +
    b.line('M-74 -128H74', cloth.dark, 0.9, 1, '3 2.4') +
    b.printed(body, cloth, [0, -66, 96], content) +
    b.tube('M-34 -118V-138C-38 -214 38 -214 34 -138V-118', 9, strap, 0.1) +
    b.line('M-38 -121l8 -9M-30 -121l-8 -9M30 -121l8 -9M38 -121l-8 -9', strap.light, 0.9)
  )
}

/**
 * The pattern arrives as finished markup and goes in before the cuff, so the pale band and its
 * ribs cover any pattern that reaches the top. An empty pattern leaves a plain sock with a ribbed
 * cuff.
 */
const sock = (b: Brush, tone: Shades, pattern: string) => {
  // Used for the fill, the resting outline and the clip, which must agree. The cuff band runs from
  // -24 to 22 and up to -114, beyond this outline's -20, 18 and -112, so it fills the whole top.
  const shape = 'M-20 -112H18V-50C18 -40 26 -34 40 -26C54 -18 54 0 36 0H0C-14 0 -22 -8 -21 -22z'
  return (
    b.resting(b.solid(shape, tone, 6, 0.05), shape) +
    b.inside(
      shape,
      pattern +
        b.flat('M-24 -114h46v14h-46z', tone.pale, 0.7) +
        b.line(
          'M-18 -113v12M-13 -113v12M-8 -113v12M-3 -113v12M2 -113v12M7 -113v12M12 -113v12M16 -113v12',
          tone.main,
          0.8,
        ),
    )
  )
}

/** A rolled cloth. */
function runner(b: Brush, tone: Shades, pattern: string) {
  // The right end is a half circle of radius 30 about (58, -32), so the roll spans y -62 to -2.
  // The end face and its spiral are centred on the same y = -32. The spiral's ovals use a height
  // of 1.76 times their width, matching the face's 30 to 17, so they stay parallel to its rim.
  const roll = 'M-96 -62H58a30 30 0 0 1 0 60H-96z'
  return (
    b.flat(
      'M58 -4H-80C-96 -4 -104 -2 -112 4L104 4C96 -2 84 -4 58 -4z',
      b.linear([tone.dark, tone.main, tone.soft]),
    ) +
    b.solid(roll, tone, 10, 0.1) +
    b.printed(roll, tone, [20, -32, 46], b.inside(roll, pattern)) +
    b.inside(roll, b.line('M-96 -56H90M-96 -8H90', '#eef2f8', 1.6, 0.7)) +
    b.flat(oval(62, -32, 17, 30), b.linear([tone.light, tone.soft])) +
    b.line([14, 11, 8, 5, 2.5].map((r) => oval(62, -32, r, r * 1.76)).join(''), tone.dark, 1.5) +
    b.solid('M-44 -64h22V0h-22z', 'kraft', 3, 0) +
    appLogo(-33, -34, 16, tone.deep)
  )
}

/** A long scarf. `top`: the colour from which it fades into its own. */
const longScarf = (top?: Material) =>
  hanging(
    150,
    260,
    'rouge',
    (b, tone) => {
      // The wavy sides and hem exist only here; the outline handed to hanging below is a plain
      // four-sided shape with nearly the same corners. Changing the length or width means changing
      // both.
      const cloth =
        'M-58 -236C-30 -244 30 -244 58 -236C62 -190 52 -140 60 -84C62 -60 56 -30 62 -6C40 2 26 -6 10 0C-4 4 -20 -6 -34 -2C-46 2 -58 -4 -66 -2C-58 -40 -66 -70 -60 -110C-54 -150 -64 -190 -58 -236z'
      // Without a second colour the scarf's own shades stand in, so the haze at the top and the
      // wrapped strip need no separate case.
      const upper = top ? shades(top) : tone
      // Stops run down the cloth at 0, .35, .6 and 1, each position followed by an opacity. The
      // upper colour fades from .9 to 0 at .6, where the base cloth shows through, and then the
      // deep tone gathers to .5 at the hem. The list is used only when a top colour was given.
      const fade = [`${upper.light} 0 .9`, `${upper.soft} .35 .35`, `${tone.main} .6 0`, `${tone.deep} 1 .5`]
      // The rod is painted over the cloth and then covered in the middle by a strip reaching x =
      // 60 at most, so only its ends, out to 74, stay visible and the scarf seems to wrap round
      // it. The strip uses the upper shades to match the top of the fade. The cord comes last and
      // peaks at y = -260, the declared height.
      return (
        b.solid(cloth, tone, 8, 0.5) +
        b.inside(
          cloth,
          (top ? b.flat('M-90 -250H90V10H-90z', b.linear(fade, 0, 1)) : '') +
            folds(
              b,
              'M-40 -236C-44 -170 -32 -120 -42 -60S-38 -20 -44 0M-14 -240C-10 -180 -22 -130 -12 -70S-18 -20 -10 0M16 -240C12 -170 26 -120 16 -60S24 -20 20 0M42 -238C46 -180 34 -130 44 -70S40 -20 46 0',
              tone,
              7,
            ) +
            b.haze('M-80 -226C-40 -232 40 -232 80 -226', upper.light, 20, 0.4),
        ) +
        b.tube('M-74 -240H74', 9, 'wood', 0.3) +
        b.flat(
          'M-58 -246C-30 -250 30 -250 58 -246L60 -230C30 -238 -30 -238 -60 -230z',
          b.linear([upper.pale, upper.light, upper.main]),
        ) +
        b.line('M-70 -242L0 -260L70 -242', '#6d6256', 1)
      )
    },
    'M-58 -238H58L62 -6H-66z',
  )

/** Clothes, bags, cloths and thread. */
export const silk: Record<string, Thing> = {
  scarf: longScarf('dough'),
  'plain-scarf': longScarf(),
  cloth: lying(196, 196, 'blush', (b, tone) => {
    // A square of 168 units whose middle is y = (-180 - 12) / 2 = -96. The window grid is drawn
    // round its own origin and is therefore moved to (0, -96).
    const whole = 'M-84 -180H84V-12H-84z'
    // One outer call turns the cloth, its pattern and the folded corner together, so they stay
    // aligned. The corner is painted last with shades moved one step lighter (main takes light,
    // soft takes pale, dark takes soft), which makes it read as the reverse side.
    return at(
      0,
      0,
      b.resting(b.solid(whole, tone, 6, 0.35), whole) +
        b.inside(
          whole,
          at(
            0,
            -96,
            b.line('M-76 -76H76V76H-76z', tone.pale, 5) +
              lattice(b, tone.pale) +
              b.blossom(0, 0, 17, 'blush'),
          ) + folds(b, 'M-84 -40C-40 -70 30 -110 84 -130M-60 -12C0 -40 60 -70 84 -76', tone, 6),
        ) +
        b.resting(
          b.solid(
            'M84 -12L84 -92C62 -88 16 -42 4 -12z',
            { ...tone, main: tone.light, soft: tone.pale, dark: tone.soft },
            6,
            0.4,
          ),
          'M84 -12L84 -92C62 -88 16 -42 4 -12z',
        ),
      1,
      -8,
    )
  }),
  jacket: hanging(
    236,
    240,
    'indigo',
    (b, tone) => {
      // Serves as both fill and clip for the printed clouds and folds. Its shoulder at (-50, -206)
      // is also the first point of the sleeve, so the two have to move together.
      const body = 'M-50 -206C-30 -212 30 -212 50 -206L62 -8C30 0 -30 0 -62 -8z'
      // The inner edge runs down to x = -56 and lies under the body, which is drawn afterwards and
      // hides the joint.
      const left = 'M-50 -206L-112 -150C-116 -110 -114 -80 -108 -62L-56 -74z'
      // Built once for the left side and reused for the right, so cuff and highlight lines are
      // part of this string; anything added here appears on both sides.
      const sleeve =
        b.solid(left, tone, 7, 0.25) +
        b.line('M-113 -94L-58 -104', tone.light, 1.2, 0.6) +
        b.flat('M-110 -74L-108 -62L-56 -74L-56.500 -84z', shades('cream').soft)
      // The callback gets each pair from the list and starts its cloud 9 units to the left of it:
      // -34,-150 begins at x = -43. The result is markup and is passed to printed as the pattern.
      const clouds = spots('-34,-150 30,-120 -28,-70 34,-50 0,-26 36,-170', (x, y) =>
        b.line(`M${x - 9} ${y}q-3 -6 4 -7q3 -6 9 -2q7 -1 6 6q4 4 -3 5h-14`, tone.light, 1.2, 0.7),
      )
      // Hook and hanger come first so that the garment covers them. The right sleeve is the left
      // one mirrored about x = 0, which fits only because the jacket is centred there. Collar and
      // seam follow the body, and the four fasteners, 34 units apart, go on last across the seam.
      return (
        b.line('M0 -226V-232C0 -242 12 -240 10 -232', shades('brass').dark, 2.4) +
        b.tube('M-58 -206L0 -226L58 -206', 5, 'wood', 0.3) +
        `<g transform="scale(-1 1)">${sleeve}</g>` +
        sleeve +
        b.solid(body, tone, 9, 0.25) +
        b.inside(
          body,
          b.printed(body, tone, [0, -100, 90], clouds) +
            folds(b, 'M-30 -60C-34 -30 -28 -10 -32 0M34 -80C30 -40 38 -20 34 0', tone, 6),
        ) +
        b.flat('M-22 -212L0 -170L22 -212L30 -209L6 -160V-3H-6V-160L-30 -209z', shades('cream').soft) +
        b.line('M0 -160V-3', tone.deep, 1) +
        [-146, -112, -78, -44]
          .map(
            (y) =>
              b.tube(`M-13 ${y}H13`, 3.2, 'brass', 0.6) + b.flat(oval(0, y, 3.4, 3.4), shades('brass').light),
          )
          .join('')
      )
    },
    'M-50 -206H50L112 -150L108 -62L60 -74L62 -8H-62L-60 -74L-108 -62L-112 -150z',
  ),
  'table-runner': standing(226, 100, 'indigo', (b, tone) =>
    runner(
      b,
      tone,
      rings(
        b,
        [
          [-78, -44],
          [-54, -44],
          [-6, -44],
          [18, -44],
          [-66, -22],
          [-42, -22],
          [-18, -22],
          [6, -22],
          [30, -22],
        ],
        7.5,
      ),
    ),
  ),
  'plain-runner': standing(226, 100, 'indigo', (b, tone) => runner(b, tone, '')),
  'indigo-tote': standingFlat(166, 206, 'indigo', (b, tone) => {
    // Fills a grid of five columns and four rows: the remainder of n / 5 picks the column and the
    // whole part the row. For n = 7 that gives x = -56 + 2 * 28 = 0 and y = -106 + 27 = -79.
    // Columns run from -56 to 56, so the grid is centred; another column count needs the 5 changed
    // in both places.
    const dots = Array.from({ length: 20 }, (_, n): Point => [
      -56 + (n % 5) * 28,
      -106 + Math.floor(n / 5) * 27,
    ])
    // Here the tone colours the cloth and the strap is fixed, the reverse of the other tote. Rings
    // of radius 9 are 18 wide on a spacing of 28 by 27, so neighbours do not touch.
    return totebag(b, tone, shades('tea'), rings(b, dots, 9))
  }),
  tote: standingFlat(166, 206, 'ochre', (b, tone) =>
    totebag(
      b,
      shades('cream'),
      tone,
      b.flat(oval(0, -66, 37, 37), tone.main) +
        appLogo(0, -67, 50, '#fffaf0') +
        b.line('M-26 -16H26', tone.main, 1.4),
    ),
  ),
  purse: standing(170, 136, 'rouge', (b, tone) => {
    // The top edge between x = -56 and 56 sags in the middle; the metal frame added later spans
    // that opening, ending at x = -58 and 58 just outside it.
    const body =
      'M-56 -92C-84 -70 -92 -22 -70 -6C-50 2 50 2 70 -6C92 -22 84 -70 56 -92C30 -84 -30 -84 -56 -92z'
    // Emblem, clasp and chain keep this colour for any tone; only the fabric follows the request.
    const gold = shades('brass')
    // The frame is drawn after the printed fabric so that it covers the upper edge. Its curve
    // peaks at y = -88 - 0.75 * 22 = -104.5, and the two balls, centred near -112 with radius 6.5,
    // reach down to about -105.5 and so rest on it.
    return (
      b.solid(body, tone, 13, 0.35) +
      b.inside(
        body,
        folds(
          b,
          'M-40 -86C-46 -70 -50 -60 -50 -44M-14 -84C-16 -72 -18 -64 -18 -56M14 -84C16 -72 18 -64 18 -56M40 -86C46 -70 50 -60 50 -44',
          tone,
          5,
        ),
      ) +
      b.printed(
        body,
        tone,
        [0, -40, 64],
        b.line(
          'M0 -14C-30 -14 -34 -46 -12 -54C-8 -60 8 -60 12 -54C34 -46 30 -14 0 -14zM-8 -56l-3 -9l7 4l4 -7l4 7l7 -4l-3 9',
          gold.main,
          2,
        ) +
          b.line('M-12 -40q12 -8 24 0M-15 -30q15 -8 30 0M-10 -21q10 -5 20 0', gold.light, 1.4) +
          b.leaf(-24, -26, 24, -70, 'brass') +
          b.leaf(24, -26, 24, 70, 'brass'),
      ) +
      b.tube('M-58 -88C-60 -110 60 -110 58 -88', 7, 'brass', 0.9) +
      b.solid(oval(-6, -112, 6.5, 6.5), gold, 3, 0.9) +
      b.solid(oval(7, -111, 6.5, 6.5), gold, 3, 0.9) +
      b.line('M58 -92C84 -130 40 -140 20 -134', gold.main, 1.6, 1, '3 1.6')
    )
  }),
  thread: standing(214, 124, 'indigo', (b, tone) => {
    // Thirteen curved lines suggest the wound thread, from y = -62 to -62 + 12 * 4.2 = -11.6,
    // inside the winding's -66 to -8. The upper disc is painted after them and covers the top of
    // the winding. The thread colour is a parameter; the wood is not.
    const spool = (x: number, y: number, ownTone: Shades, k: number) =>
      at(
        x,
        y,
        b.solid('M-26 -8C-26 -2 26 -2 26 -8V-4C26 4 -26 4 -26 -4z', 'wood', 3, 0.3) +
          b.solid(
            'M-20 -66H20C22 -40 22 -26 20 -8C10 -3 -10 -3 -20 -8C-22 -26 -22 -40 -20 -66z',
            ownTone,
            6,
            0.3,
          ) +
          b.line(
            Array.from({ length: 13 }, (_, n) => `M-20 ${-62 + n * 4.2}q20 6 40 0`).join(''),
            ownTone.dark,
            0.7,
            0.6,
          ) +
          b.solid('M-26 -72C-26 -66 26 -66 26 -72V-68C26 -60 -26 -60 -26 -68z', 'wood', 3, 0.3) +
          b.flat(oval(0, -72, 26, 6), shades('wood').light) +
          b.flat(oval(0, -72, 6, 1.6), shades('wood').deep),
        k,
      )
    // Square corners on the left and rounded ones on the right suggest a fold. The height is 34,
    // which is why the second piece is stacked at y = -34 and its rings sit at y = -17, half way
    // up.
    const folded = 'M-50 -34H40Q46 -34 46 -28V-4Q46 0 40 0H-50z'
    // The rear spool is painted first and 14 units higher, so the nearer one overlaps it. The
    // paper bundle comes before the cloth lying on it, and the wooden stick is last because it
    // lies in front of everything.
    return (
      spool(-20, -22, shades('sky'), 1.1) +
      spool(-74, -8, tone, 1.1) +
      at(
        46,
        -2,
        b.solid(folded, 'paper', 5, 0) +
          b.line('M-50 -17H44', shades('paper').dark, 1.2) +
          at(
            0,
            -34,
            b.solid(folded, tone, 5, 0.05) +
              b.inside(
                folded,
                rings(
                  b,
                  [
                    [-30, -17],
                    [-8, -17],
                    [14, -17],
                    [36, -17],
                  ],
                  8,
                ),
              ),
            0.96,
          ),
      ) +
      at(22, 0, b.tube('M-16 -2L40 -16', 5, 'wood', 0.2))
    )
  }),
  'straw-hat': standing(240, 112, 'straw', (b, tone) => {
    // The lower edge at y = -34 falls within the brim's oval, so painting the crown after the brim
    // leaves no gap between them.
    const crown = 'M-56 -34C-58 -84 -38 -104 0 -104S58 -84 56 -34z'
    // Spans 232 of the declared 240 units, and its lowest point is -26 + 25 = -1, just above the
    // foot. The rings drawn on it use a height of 0.21 times their radius, close to 25 / 116, so
    // they look parallel to the edge.
    const brim = oval(0, -26, 116, 25)
    // Eight rows rise from y = -40 to -40 - 7 * 8 = -96. They start at x = -58, wider than the
    // crown, and depend on being drawn inside it to end at its edge.
    const weave = Array.from({ length: 8 }, (_, n) => `M-58 ${-40 - n * 8}q58 12 116 0`).join('')
    // The band follows the crown and is not clipped, so at 57 it slightly overlaps the crown's
    // sides and covers the lowest weave. The bow goes on last.
    return (
      b.solid(brim, tone, 7, 0.05) +
      b.line([106, 96, 86, 76].map((r) => oval(0, -26, r, r * 0.21)).join(''), tone.dark, 0.9, 0.55) +
      b.solid(crown, tone, 12, 0.05) +
      b.inside(
        crown,
        b.line(weave, tone.dark, 0.9, 0.6) +
          b.line(
            'M-40 -30C-44 -70 -30 -96 -20 -106M-14 -24C-16 -70 -8 -96 -6 -106M14 -24C16 -70 8 -96 6 -106M40 -30C44 -70 30 -96 20 -106',
            tone.dark,
            0.7,
            0.4,
          ),
      ) +
      b.solid('M-57 -48C-30 -36 30 -36 57 -48L56 -28C30 -14 -30 -14 -56 -28z', 'ink', 4, 0.2) +
      b.flat(
        'M34 -38C46 -50 60 -46 58 -34C60 -22 46 -20 34 -32zM34 -36l20 24l-9 1l-15 -22z',
        shades('ink').dark,
      )
    )
  }),
  gloves: lying(190, 200, 'lilac', (b, tone) => {
    // The thumb points towards positive x, which decides which copy has to be mirrored. The wrist
    // ends at y = -6, under the cuff.
    const hand =
      'M-32 -6V-84C-34 -110 -34 -126 -33 -136C-32 -148 -18 -148 -17 -138C-17 -160 0 -162 0 -146C1 -160 17 -158 17 -142C18 -150 32 -148 33 -136C34 -118 33 -100 33 -92C40 -102 52 -114 60 -108C68 -100 52 -78 33 -56V-6z'
    // Nine knitted rows from y = -44 up to -44 - 8 * 9 = -116, each as wide as the palm or wider;
    // inside trims the excess.
    const rows = Array.from({ length: 9 }, (_, index) => `M-34 ${-44 - index * 9}q34 5 68 0`).join('')
    // The cuff spans y -36 to 2 and is painted after the hand so that it hides the wrist edge. Its
    // ribs run from x = -32 to -32 + 13 * 5 = 33, within the cuff's 37.
    const one =
      b.resting(b.solid(hand, tone, 6, 0.05), hand) +
      b.inside(
        hand,
        b.line(rows, tone.deep, 0.8, 0.35) +
          b.line('M-17 -138V-96M0 -146V-94M17 -142V-96', tone.deep, 1.8, 0.6) +
          b.flat('M-36 -160H36V-130H-36z', tone.light, 0.6) +
          b.printed(hand, tone, [0, -62, 50]),
      ) +
      b.solid('M-37 -36H37V0Q37 2 35 2H-35Q-37 2 -37 0z', tone, 5, 0.05) +
      b.line(
        Array.from({ length: 14 }, (_, index) => `M${-32 + index * 5} -34V1`).join(''),
        tone.deep,
        1.1,
        0.45,
      )
    // Mirroring happens inside the placement, so position and tilt keep their plain meaning. The
    // thumbs then face each other: before tilting they reach 38 - 60 = -22 and -34 + 60 = 26, so
    // the pair overlaps in the middle and the glove drawn second lies on top.
    return at(38, -14, `<g transform="scale(-1 1)">${one}</g>`, 1, 13) + at(-34, -8, one, 1, -9)
  }),
  socks: lying(214, 150, 'sky', (b) =>
    (
      [
        ['jade', 'M-22 -78q6 -10 12 0t12 0 12 0M-22 -62q6 -10 12 0t12 0 12 0'],
        ['blush', ''],
        ['ochre', 'M-22 -80H24M-22 -70H24M-22 -60H24'],
        ['sky', 'M-12 -84v8M2 -78v8M-8 -62v8M8 -58v8M-2 -46v8M12 -40v8'],
      ] as const
    )
      .map(([name, pattern], n) => {
        // The four colours are fixed by the list and the callback takes no tone, so a requested
        // colour changes nothing. The const assertion keeps the names as literal types rather than
        // plain strings.
        const tone = shades(name)
        // The blush entry has an empty path and gets three blossoms instead; the others have their
        // path stroked in the pale shade. The test is on the name, so another entry with an empty
        // path would not receive blossoms.
        const picture =
          name === 'blush'
            ? b.blossom(-4, -76, 9, 'blush') + b.blossom(8, -52, 7, 'blush') + b.blossom(-8, -34, 6, 'blush')
            : b.line(pattern, tone.pale, 2.4)
        // The step of 40 is less than a sock's length, so each covers the toe of the one before.
        // Odd positions are raised by 10: n = 3 lands at x = 48, y = -20.
        return at(-72 + n * 40, -10 - (n % 2) * 10, sock(b, tone, picture), 1, 6)
      })
      .join(''),
  ),
  handbag: standingFlat(
    200,
    190,
    'tea',
    (b, tone) => {
      // Widens from 82 near the top to 90 near the foot, where the thing is given a base of 178 in
      // place of the default 200 * 0.94 = 188.
      const body = 'M-82 -104Q-82 -112 -74 -112H74Q82 -112 82 -104L90 -6Q90 0 84 0H-84Q-90 0 -90 -6z'
      // Two units wider than the body on either side at the top, so the bag's upper corners stay
      // hidden. The outline is used for the resting call and again for the flap itself.
      const flap = 'M-84 -112H84L80 -58Q78 -48 66 -48H-66Q-78 -48 -80 -58z'
      // The far handle goes behind the body and the near one over the flap, ending at the rings at
      // y = -104. The clasp spans y -62 to -38, across the flap's lower edge at -48, so it appears
      // to hold flap and body together.
      return (
        b.line('M-40 -110C-44 -196 44 -196 40 -110', tone.deep, 9) +
        b.solid(body, tone, 10, 0.4) +
        b.line('M-83 -8H83', tone.light, 1.3, 0.8, '4 2.6') +
        b.resting('', flap, 3) +
        b.solid(flap, tone, 9, 0.5) +
        b.line('M-79 -108L-75 -59Q-74 -53 -66 -53H66Q74 -53 75 -59L79 -108', tone.light, 1.2, 0.8, '4 2.6') +
        b.tube('M-40 -104V-112C-44 -188 44 -188 40 -112V-104', 8, tone, 0.5) +
        b.solid('M-11 -62H11V-38H-11z', 'brass', 3, 0.9) +
        b.flat(oval(0, -48, 3, 3), shades('brass').deep) +
        b.line(oval(-40, -104, 5, 5) + oval(40, -104, 5, 5), shades('brass').main, 2)
      )
    },
    178,
  ),
}
