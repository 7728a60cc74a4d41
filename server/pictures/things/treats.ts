/*
 * Draws food and drink as SVG strings, combining small local helpers with the shared vessel, glass
 * and label drawings. Callbacks place their pieces back to front, because later markup paints over
 * earlier markup. Where pieces stand apart, onFeet wraps the thing with a list of centres and
 * widths; these repeat positions used in the callback and have to be updated with them, as with
 * -34 and 66 for the bowl and whisk. Scattered pieces come from fixed arithmetic, not random
 * numbers, so a picture comes out the same each time.
 */
import { oval, spots, turned, type Brush } from '../brush'
import { shades, type Material, type Shades } from '../shades'
import { vessel } from './ceramics'
import { at, glass, appLogo, label } from './parts'
import { onFeet, standing, standingFlat, type Thing } from './thing'

/**
 * The y given is the centre, not the foot, and the height is 0.94 of the width. A ball that should
 * rest on the table therefore needs y near -0.94 * r: radius 16 goes with y = -15.
 */
const ball = (b: Brush, x: number, y: number, r: number, tone: Shades | Material, gloss = 0.4) =>
  b.solid(oval(x, y, r, r * 0.94), tone, r * 0.4, gloss)

/** A low dish that shows what lies on it. */
const dish = (b: Brush, radius: number, tone: Shades) =>
  b.solid(turned(`${radius},-14 ${radius * 0.74},-4 ${radius * 0.5},0!`), tone, 5, 0.7) +
  b.flat(oval(0, -14, radius), b.linear([tone.light, tone.pale, tone.soft])) +
  b.flat(oval(0, -13, radius * 0.9), b.linear([tone.main, tone.soft, tone.pale], 0.5, 1))

/** A small cake pressed in a mould. */
function pressed(b: Brush, x: number, y: number, tone: Shades) {
  // The flat upper edge at y = -17 is meant to be covered: the top oval is centred on that line
  // with the same half width of 21.
  const side = 'M-21 -17V-5C-19 5 19 5 21 -5V-17z'
  // SVG applies the rightmost transform first, so each petal is turned about the centre and then
  // flattened to half height. At 60 degrees the point (0, -7) goes to about (6.1, -3.5) and then
  // (6.1, -1.75). In the opposite order the flattened petals would be turned and no longer lie in
  // the plane of the top.
  const petals = [0, 60, 120, 180, 240, 300]
    .map((turn) => `<ellipse cy="-7" rx="3.4" ry="5" transform="scale(1 .5)rotate(${turn})"/>`)
    .join('')
  // The petals carry no fill of their own and take it from the group around them. They are placed
  // at y = -17 together with the top, while the thin ring outside that group has to name -17
  // itself.
  return at(
    x,
    y,
    b.solid(side, tone, 5, 0.05) +
      at(
        0,
        -17,
        b.flat(oval(0, 0, 21, 9.6), b.linear([tone.pale, tone.light, tone.soft], 0.8, 1)) +
          `<g fill="${tone.main}">${petals}</g>`,
      ) +
      b.line(oval(0, -17, 16.5, 7), tone.main, 0.9),
  )
}

/**
 * Both dumplings come from this one drawing; k scales it about its foot. The rear one is placed at
 * y = -16, the same value as the third number of its entry in the feet list.
 */
const zongzi = (b: Brush, x: number, y: number, k: number) => {
  // Replaces four leaf shades and keeps the rest, such as light and pale. The tone is not a
  // parameter here, so the wrapping stays this green.
  const leaf = { ...shades('leaf'), main: '#6d8f4e', soft: '#86a563', dark: '#55753a', deep: '#3b5527' }
  // A rounded triangle from a tip at y = -74 to a base about 108 wide, used as both fill and clip.
  const body = 'M0 -74C10 -70 52 -14 54 -6C54 2 -54 2 -54 -6C-52 -14 -10 -70 0 -74z'
  // Leaf seams and the shade on the right half are clipped to the body, since their paths run
  // beyond it. The strings come after them, and the bow is last, starting at (4, -22) on the lower
  // string.
  return at(
    x,
    y,
    b.solid(body, leaf, 9, 0.25) +
      b.inside(
        body,
        b.line(
          'M-4 -74C-10 -50 -24 -20 -44 2M2 -74C8 -44 12 -20 10 4M6 -70C24 -44 36 -20 46 -2',
          leaf.deep,
          1.3,
          0.6,
        ) + b.flat('M2 -76C10 -40 12 -20 10 6H60V-20z', leaf.deep, 0.22),
      ) +
      b.line('M-34 -28C-10 -18 14 -18 34 -30M-26 -38C-8 -30 10 -30 26 -40', shades('cream').soft, 3) +
      b.line('M4 -22q-12 10 -20 6M4 -22q12 10 18 8', shades('cream').soft, 2.4),
    k,
  )
}

export const treats: Record<string, Thing> = {
  /** A bowl of whisked tea with its whisk. */
  matcha: onFeet(
    '-34,76 66,44',
    standing(204, 100, 'ink', (b, tone) => {
      // Each of the 13 tines starts between x = -9 and 9 and ends between -15 and 15, with control
      // points further out, so the bundle bulges and then narrows. Index 6 starts and ends at x =
      // 0 and is almost straight. Another count needs new step factors to stay symmetrical.
      const tines = Array.from(
        { length: 13 },
        (_, index) =>
          `M${-9 + index * 1.5} -44C${-16 + index * 2.7} -30 ${-19 + index * 3.2} -14 ${-15 + index * 2.5} -2`,
      )
      // The froth lines follow the bowl so that they lie on the tea. The whisk's handle is painted
      // after the tines and reaches y = -40, which hides their upper ends at -44; the dark binding
      // then goes over the handle.
      return (
        at(
          -34,
          0,
          vessel(b, {
            rings: '58,-78 58,-50 52,-16 26,-4! 25,0!',
            tone,
            full: ['#a9c86a', '#8fb34d', '#729a38'],
            level: 0.4,
            shine: ['M-47 -62C-48 -44 -46 -32 -42 -22', 4],
          }) + b.line('M-30 -71q10 -3 18 1t20 0M-12 -66q14 -3 28 0', '#d8e8a6', 2.4, 0.7),
        ) +
        at(
          66,
          0,
          b.line(tines.join(''), shades('bamboo').soft, 1.5) +
            b.solid('M-9 -92H9V-40H-9z', 'bamboo', 4, 0.2) +
            b.line('M-9 -46H9M-9 -42H9', shades('ink').main, 1.6),
        )
      )
    }),
  ),
  'mung-cakes': standing(
    188,
    70,
    'celadon',
    (b, tone) =>
      dish(b, 92, tone) +
      [
        [-34, -22, 'straw'],
        [16, -24, 'celadon'],
        [-58, -10, 'blush'],
        [-10, -9, 'straw'],
        [40, -10, 'celadon'],
        [-8, -38, 'blush'],
      ]
        .map(([x, y, name]) => pressed(b, Number(x) + 6, Number(y), shades(name as Material)))
        .join(''),
  ),
  zongzi: onFeet(
    '-34,110,-16 36,112',
    standing(180, 100, 'leaf', (b) => zongzi(b, -34, -16, 0.98) + zongzi(b, 36, 0, 1)),
  ),
  nuts: onFeet(
    '-24,80 62,36',
    standing(186, 92, 'wood', (b, tone) => {
      // Drawn round its centre, so y has to allow for the radius: the loose one at -15 with scale
      // 0.95 reaches 0.95 * 17 * 0.94 = 15.2 down, to the table.
      const walnut = (x: number, y: number, k: number) =>
        at(
          x,
          y,
          ball(b, 0, 0, 17, 'dough', 0.1) +
            b.line(
              'M0 -16C-3 -6 3 6 0 15M-11 -8q5 2 4 8t4 8M11 -9q-5 3 -4 8t-3 9',
              shades('tea').soft,
              1.5,
              0.6,
            ),
          k,
        )
      // Has a turn but no size, because the kernels differ only in direction. The shape lies about
      // evenly round its origin and spins nearly in place.
      const almond = (x: number, y: number, turn: number) =>
        at(x, y, b.solid('M0 -14C9 -8 9 8 0 12C-9 8 -9 -8 0 -14z', 'clay', 4, 0.2), 1, turn)
      // The dark opening comes first, then the nuts, then the bowl's front. The front's upper edge
      // is the lower half of an oval 66 by 13.2, so it hides the bottoms of the nuts and leaves
      // the heap showing. The same arc is repeated in the print outline and the rim line, and all
      // three must change together.
      return (
        at(
          -24,
          0,
          b.flat(oval(0, -50, 66), shades('walnut').dark) +
            walnut(-34, -54, 1) +
            almond(-6, -62, 40) +
            walnut(8, -56, 1.1) +
            almond(34, -58, 100) +
            almond(44, -50, 20) +
            walnut(-12, -46, 0.9) +
            b.solid(
              'M-66 -50a66 13.2 0 0 0 132 0C66 -24 46 -6 30 0H-30C-46 -6 -66 -24 -66 -50z',
              tone,
              11,
              0.3,
            ) +
            b.printed(
              'M-66 -50a66 13.2 0 0 0 132 0C66 -24 46 -6 30 0H-30C-46 -6 -66 -24 -66 -50z',
              tone,
              [0, -18, 30],
            ) +
            b.line('M-66 -50a66 13.2 0 0 0 132 0', tone.light, 2),
        ) +
        walnut(62, -15, 0.95) +
        almond(80, -8, 80)
      )
    }),
  ),
  jam: onFeet(
    '-20,96 46,36 70,30',
    standing(156, 122, 'rouge', (b, tone) => {
      // The cover keeps this cream; the tone appears only in its stripes, the tie, the label and
      // the fruit.
      const cloth = shades('cream')
      // The hem zigzags between y = -79 and -87 and spreads to 47, wider than the 36 at the
      // shoulders, so it hangs over the jar's neck.
      const cap =
        'M-36 -108C-20 -116 20 -116 36 -108L47 -82L36 -87L24 -80L12 -86L0 -79L-12 -86L-24 -80L-36 -87L-47 -82z'
      // The cover is painted after the glass and its label so that it hides the rim, and the tie
      // goes over the cover. Both stems of the loose fruit end at (60, -54), where the leaf
      // starts; moving one fruit means redrawing its stem and its entry in the feet list.
      return (
        at(
          -20,
          0,
          glass(b, {
            rings: '36,-92 44,-80 45,-10 40,0!',
            drink: { colours: [tone.soft, tone.main, tone.deep], y: -82, radius: 43 },
            inside: spots('-20,-20,8 16,-34,9 -4,-60,7 26,-14,7 -26,-52,6', (x, y, r) =>
              b.flat(oval(x, y, r, r), tone.deep, 0.35),
            ),
          }) +
            label(b, 52, -66, 42, tone) +
            b.solid(cap, cloth, 5, 0.05) +
            b.inside(
              cap,
              b.line(
                'M-50 -100H50M-50 -90H50M-30 -116V-78M-14 -116V-78M2 -116V-78M18 -116V-78M34 -116V-78',
                tone.soft,
                2.4,
                0.6,
              ),
            ) +
            b.tube('M-37 -92C-18 -86 18 -86 37 -92', 3.4, tone, 0.2) +
            b.shine('M-37 -72V-16', 3.4, 0.6),
        ) +
        ball(b, 46, -15, 16, tone, 0.8) +
        ball(b, 68, -12, 13, tone, 0.8) +
        b.line('M46 -30C48 -44 54 -50 60 -54M68 -24C66 -38 62 -48 60 -54', shades('leaf').dark, 2) +
        b.leaf(60, -54, 26, 64)
      )
    }),
  ),
  'tea-bags': onFeet(
    '-38,112 42,50 74,50',
    standingFlat(196, 108, 'celadon', (b, tone) => {
      // The thread and tag precede the bag, whose top edge hides where the thread starts at (0,
      // -40). The origin is at the foot, so a turn tips the bag about its lower edge.
      const bag = (x: number, y: number, turn: number) =>
        at(
          x,
          y,
          b.line('M0 -40C8 -62 24 -56 24 -40', '#cbbf9f', 1.4) +
            b.flat('M17 -42h14v13h-14z', tone.main) +
            b.solid('M-20 -40H20L23 0H-23z', 'paper', 4, 0) +
            b.flat('M-17 -20C-8 -26 8 -24 18 -20L20 -3H-20z', shades('olive').main, 0.45),
          1,
          turn,
        )
      // The bags are 46 wide at the foot but only 30 apart, so the second overlaps the first by
      // about 16 units and stands 6 lower, as if nearer.
      return (
        at(
          -38,
          0,
          b.solid('M-52 -84H52V0H-52z', tone, 6, 0.1) +
            b.printed(
              'M-52 -84H52V0H-52z',
              tone,
              [0, -42, 66],
              b.flat(oval(0, -42, 26, 26), '#fffaf0') + b.leaf(0, -24, 36, -14) + b.leaf(2, -24, 30, 30),
            ) +
            b.flat('M-52 -84L-40 -100H40L52 -84z', b.linear([tone.soft, tone.light])),
        ) +
        bag(42, -6, 8) +
        bag(72, 0, -6)
      )
    }),
  ),
  chocolate: standing(190, 84, 'tea', (b, tone) => {
    // The loose pieces always use these shades; a requested tone changes only the package.
    const dark = shades('tea')
    // The front face is 18 high and the bevel above it narrows from 17 to 11, which gives each
    // piece a visible top.
    const block = (x: number, y: number) =>
      at(
        x,
        y,
        b.solid('M-17 -18H17V0H-17z', dark, 3, 0.5) +
          b.flat('M-17 -18L-11 -29H11L17 -18z', dark.soft) +
          b.line('M-17 -18H17', dark.light, 1) +
          b.line(oval(0, -9, 6, 6), dark.light, 1.2),
      )
    // The tone check compares object identity, so it matches only if the caller passed the very
    // object that shades returned here; the package is then rouge and stands out from the pieces.
    // The last block has its foot at y = -24, exactly the front top edge of the first one, -6 -
    // 18, so it sits on it and must be painted after it.
    return (
      at(
        -32,
        0,
        b.solid('M-58 -62H58V0H-58z', tone === dark ? shades('rouge') : tone, 6, 0.1) +
          b.printed(
            'M-58 -62H58V0H-58z',
            tone,
            [0, -31, 52],
            b.line('M-50 -54H50V-8H-50z', shades('brass').soft, 1.4) +
              appLogo(0, -31, 34, shades('brass').soft),
          ) +
          b.flat('M-58 -62L-48 -76H48L58 -62z', shades('brass').light),
      ) +
      block(52, -6) +
      block(76, 2) +
      block(62, -24)
    )
  }),
  /** Fried vegetables, with pieces of the given colour among the leaves. */
  'stir-fry': {
    ...standing(180, 100, 'leaf', (b, tone) => {
      // The dish keeps these shades, so the tone affects only the vegetable pieces and the tint
      // beneath them.
      const white = shades('porcelain')
      // Sorting by y puts the pieces further back first, so nearer ones overlap them. It uses y
      // before the lift is applied; sorting by the raised position would let the top of the heap
      // fall behind its rim.
      const pieces = Array.from({ length: 44 }, (_, n) => {
        const [turn, far] = [n * 2.4, Math.sqrt((n + 0.5) / 44)]
        // A turn of 2.4 radians, about 137.5 degrees, with a square-root distance spreads the
        // pieces evenly over the oval without visible rows. The lift is greatest in the middle: n
        // = 0 gives x = 6.2 and up = 23.7, while n = 43 near the edge gives up = 0.3.
        return { n, x: Math.cos(turn) * far * 58, y: Math.sin(turn) * far * 17, up: (1 - far ** 2) * 24 }
      }).sort((one, other) => one.y - other.y)
      // Every fourth number becomes a leaf, 11 of the 44. The original n is kept through the sort,
      // so kind and angle do not depend on paint order. The remainders scatter the angles
      // repeatably: n = 2 gives 94 % 90 - 45 = -41 degrees. Subtracting 48 raises the heap to the
      // dish's rim.
      const heap = pieces.map(({ n, x, y, up }) =>
        n % 4
          ? at(
              x,
              y - up - 48,
              b.solid('M-12 2C-13 -5 -4 -8 3 -7S14 -2 12 3S-10 9 -12 2z', tone, 2, 0.6),
              1.2,
              ((n * 47) % 90) - 45,
            )
          : b.leaf(x - 9, y - up - 46, 22, 40 + ((n * 53) % 80), 'leaf'),
      )
      // The soft shadow lies under the dish, and the opening is an oval centred on y = -48, the
      // upper edge of the side. The tinted oval inside it fills gaps between pieces with a
      // matching colour, so the heap needs no full cover.
      return (
        b.flat(oval(8, -2, 84, 14), b.radial(['#3c3024 0 .4', '#3c3024 .5 .2', '#3c3024 1 0'])) +
        b.solid('M-88 -48C-80 -16 -46 0 0 0S80 -16 88 -48z', white, 6, 0.8) +
        b.flat(oval(0, -48, 88, 31), b.linear([white.pale, white.light, white.soft], 0.4, 1)) +
        b.flat(oval(0, -46, 74, 24), b.linear([tone.soft, tone.light], 0.4, 1), 0.6) +
        heap.join('')
      )
    }),
    pose: 'served',
  },
  'rice-wine': onFeet(
    '-24,92 48,36',
    standing(150, 190, 'ink', (b, tone) => {
      // Pairs of radius and height from mouth to foot; the widest radius of 42 makes the bottle 84
      // across. The string is reused for the print so that the label follows the same shape.
      const body = turned('13,-172 13,-132 34,-112 42,-92 42,-6 38,0!')
      // The cover reaches from y = -186 to -158 and hides the mouth at -172, so it has to follow
      // the bottle, and its tie comes after it. The cup is fixed porcelain, while the tone belongs
      // to the bottle.
      return (
        at(
          -24,
          0,
          b.solid(body, tone, 11, 0.7) +
            b.printed(body, tone, [0, -50, 70], label(b, 54, -84, 66, shades('rouge'))) +
            b.solid('M-18 -186C-8 -190 8 -190 18 -186L16 -158H-16z', 'rouge', 5, 0.1) +
            b.tube('M-16 -160C-6 -156 6 -156 16 -160', 3.4, 'brass', 0.5) +
            b.shine('M-34 -92V-18', 3.6, 0.5),
        ) +
        at(
          48,
          0,
          vessel(b, {
            rings: '20,-30 19,-16 12,0!',
            tone: shades('porcelain'),
            depth: 6,
            full: ['#e9dcb0', '#d9c78c'],
            level: 0.3,
          }),
        )
      )
    }),
  ),
  'snack-tray': standing(212, 84, 'lacquer', (b, tone) => {
    // Five balls share one list of offsets. The vertical part is multiplied by 0.6 to suit the
    // slanted view, so 7 becomes 4.2, and the two front balls are last in the list and overlap the
    // others.
    const heap = (x: number, y: number, r: number, name: Material) =>
      spots('-14,0 0,-6 14,0 -7,7 8,7', (dx, dy) => ball(b, x + dx, y + dy * 0.6, r, name, 0.4))
    // The side comes first, then the rim and the deep inner floor, both ovals set near y = -40,
    // the top of the side. The heaps follow, and the six dividers that meet at (0, -40) are
    // painted over them.
    return (
      b.solid(turned('102,-40 102,-8 94,0!'), tone, 10, 0.8) +
      b.printed(
        turned('102,-40 102,-8 94,0!'),
        tone,
        [0, -10, 26],
        b.line('M-104 -26C-50 -4 50 -4 104 -26', shades('brass').soft, 1.8),
      ) +
      b.flat(oval(0, -40, 102, 28), b.linear([tone.soft, tone.light, tone.main])) +
      b.flat(oval(0, -39, 96, 25), tone.deep) +
      heap(-58, -42, 9, 'ochre') +
      heap(-14, -56, 9, 'jade') +
      heap(40, -54, 9, 'cream') +
      heap(64, -36, 9, 'clay') +
      heap(-26, -28, 9, 'rouge') +
      heap(24, -26, 9, 'dough') +
      b.line(
        'M0 -40L-96 -39M0 -40L-40 -63M0 -40L46 -62M0 -40L96 -40M0 -40L44 -17M0 -40L-50 -18',
        tone.soft,
        2.6,
      )
    )
  }),
  'iced-tea': standing(
    84,
    152,
    'ochre',
    (b, tone) =>
      glass(b, {
        rings: '38,-130 36,-70 32,-4 30,0!',
        drink: { colours: [tone.soft, tone.main, tone.deep], y: -112, radius: 37 },
        inside:
          spots('-14,-94,-10 14,-88,14 -4,-70,32', (x, y, turn) =>
            at(x, y, b.flat('M-11 -11H11V11H-11z', b.linear(['#fff 0 .75', '#fff 1 .2'], 1, 1)), 1, turn),
          ) + b.blossom(12, -42, 9, 'ochre'),
      }) +
      b.flat(oval(26, -130, 19, 19), '#f1c84b') +
      b.flat(oval(26, -130, 15.5, 15.5), '#fbe9a4') +
      b.line('M26 -144V-116M12 -130H40M16 -140L36 -120M36 -140L16 -120', '#f1c84b', 1.6) +
      b.shine('M-29 -116C-28 -80 -27 -50 -25 -18', 4, 0.7),
  ),
}
