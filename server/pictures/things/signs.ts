/*
 * Keeps a table from string keys to drawable things, each made by a pose helper that stores a
 * width, a height, a default tone and a draw callback. Building the table draws nothing; the work
 * happens when draw is called with a brush and a set of shades, and the result is one string of
 * SVG markup. Within a callback the pieces are joined back to front, since later SVG elements
 * paint over earlier ones, so reordering the terms changes what is hidden. Negative y runs upward
 * from the foot.
 */
import { oval, turned } from '../brush'
import { shades } from '../shades'
import { at, crate, appLogo } from './parts'
import { lying, standing, standingFlat, type Thing } from './thing'

/**
 * Passed both to solid and to inside, so the body and its decoration keep one edge. The flap
 * reaches x = 60 and y = -172, past this outline's 58 and -170, which leaves no uncovered strip
 * along the border.
 */
const packet = 'M-58 -164Q-58 -170 -52 -170H52Q58 -170 58 -164V-6Q58 0 52 0H-52Q-58 0 -58 -6z'

/** Symbols for services, rewards and users. */
export const signs: Record<string, Thing> = {
  'red-envelope': standingFlat(124, 172, 'rouge', (b, tone) => {
    // Fixed brass, independent of the tone passed in: another tone recolours the packet and the
    // logo, while the round seal and the waves stay gold.
    const gold = shades('brass')
    return (
      b.solid(packet, tone, 7, 0.3) +
      b.inside(
        packet,
        b.line(
          'M-58 -40q14 -12 29 0t29 0 29 0 29 0M-58 -28q14 -12 29 0t29 0 29 0 29 0M-58 -16q14 -12 29 0t29 0 29 0 29 0',
          gold.soft,
          1.6,
          0.5,
        ) +
          b.haze('M-60 -120C-30 -90 30 -90 60 -120', tone.deep, 10, 0.5) +
          b.solid('M-60 -172H60V-126C30 -98 -30 -98 -60 -126z', tone, 5, 0.35),
      ) +
      b.solid(oval(0, -105, 22, 22), gold, 5, 0.9) +
      b.line(oval(0, -105, 17.5, 17.5), gold.dark, 1) +
      appLogo(0, -105, 23, tone.deep)
    )
  }),
  coupon: lying(230, 130, 'rouge', (b, tone) => {
    // Each long edge has a half-round notch of radius 6 between x = -40 and x = -28, and sweep
    // flag 0 turns both arcs into the card. Their middle is x = -34, which is where the dashed
    // tear line must run.
    const card = 'M-104 -42H-40a6 6 0 0 0 12 0H104V42H-28a6 6 0 0 0 -12 0H-104z'
    // Takes the shades as a parameter because the card is drawn twice. The card spans y -42 to 42,
    // so a turn about its origin spins it round its own middle.
    const one = (ownTone: typeof tone) =>
      b.resting(
        b.solid(card, ownTone, 4, 0.2) +
          b.line('M-34 -32V32', ownTone.pale, 1.6, 1, '4 4') +
          b.line('M-84 -14l12 14l12 -14M-72 0v18M-84 2h24M-84 10h24', '#fff8ea', 4.4) +
          b.line('M-6 -14H82M-6 4H58M-6 20H70', '#fff8ea', 5, 0.85),
        card,
      )
    // The ochre card comes first and is partly covered by the one in the requested tone. It sits
    // 28 units higher and gets a turn of 9 against -6, so its edge shows behind the front card.
    return at(8, -80, one(shades('ochre')), 0.96, 9) + at(0, -52, one(tone), 1, -6)
  }),
  bed: standingFlat(230, 130, 'indigo', (b, tone) => {
    // Pillows and sheet stay paper-coloured and the frame stays wood; only the blanket and the
    // cushion follow the tone. The blanket is drawn after the sheet and starts lower, leaving a
    // strip of linen visible.
    const linen = shades('paper')
    return (
      b.solid('M-104 -126Q-104 -130 -98 -130H98Q104 -130 104 -126V-50H-104z', 'wood', 6, 0.2) +
      b.solid('M-92 -84C-90 -108 -12 -108 -8 -84C-8 -64 -92 -64 -92 -84z', linen, 7) +
      b.solid('M92 -84C90 -108 12 -108 8 -84C8 -64 92 -64 92 -84z', linen, 7) +
      b.solid('M-104 -70C-60 -78 60 -78 104 -70L112 -14H-112z', linen, 7) +
      b.solid('M-107 -56C-60 -64 60 -64 107 -56L114 -12Q114 -8 108 -8H-108Q-114 -8 -114 -12z', tone, 8, 0.1) +
      b.solid('M-36 -76C-34 -94 34 -94 36 -76C36 -64 -36 -64 -36 -76z', tone, 5, 0.1) +
      b.solid('M-110 -10h10V0h-10zM100 -10h10V0h-10z', 'wood', 2)
    )
  }),
  /** A phone on its stand in front of a ring light, for live streams. */
  'live-phone': standing(
    130,
    206,
    'rouge',
    (b, tone) =>
      b.tube('M0 -96V-14M0 -16L-40 0M0 -16L40 0M0 -16V2', 6, 'ink', 0.5) +
      b.flat(oval(0, -136, 70, 70), b.radial(['#fff3d8 .6 0', '#ffe6b0 .8 .7', '#ffe6b0 1 0'])) +
      b.line(oval(0, -136, 54, 54), '#e9c987', 13) +
      b.line(oval(0, -136, 54, 54), '#fffaf0', 9) +
      b.solid(
        'M-24 -182Q-24 -188 -18 -188H18Q24 -188 24 -182V-90Q24 -84 18 -84H-18Q-24 -84 -24 -90z',
        'ink',
        4,
        0.6,
      ) +
      b.flat('M-20 -180H20V-92H-20z', b.linear([shades('blush').light, shades('blush').soft], 0.4, 1)) +
      at(0, -100, b.solid(turned('6,-44 4,-38 14,-26 18,-16 12,-3 9,0!'), 'celadon', 4, 0.7)) +
      b.flat('M-16 -176h17q3 0 3 3v6q0 3 -3 3h-17q-3 0 -3 -3v-6q0 -3 3 -3z', tone.main) +
      b.flat(oval(-12, -170, 2, 2), '#fff') +
      b.line('M-7 -170h8', '#fff', 1.8),
  ),
  pavilion: standing(220, 190, 'jade', (b, tone) => {
    // Posts, rails and beam keep this red while both roofs take the tone. The rails end at post
    // centres, such as -68 and -26, so a post that moves needs its rail moved too. The beam and
    // the lower roof are painted later and cover the post tops at y = -96.
    const red = shades('lacquer')
    return (
      b.solid('M-92 -14H92L102 0H-102z', 'porcelain', 4, 0.1) +
      [-68, -26, 26, 68].map((x) => b.solid(`M${x - 5} -96H${x + 5}V-14H${x - 5}z`, red, 3, 0.3)).join('') +
      b.line(
        'M-68 -40H-26M26 -40H68M-68 -26H-26M26 -26H68M-56 -40v14M-40 -40v14M40 -40v14M56 -40v14',
        red.main,
        3,
      ) +
      b.flat('M-72 -96H72V-86H-72z', red.dark) +
      b.solid(
        'M-110 -98C-82 -102 -52 -118 -34 -132H34C52 -118 82 -102 110 -98C104 -88 -104 -88 -110 -98z',
        tone,
        7,
        0.2,
      ) +
      b.line(
        'M-84 -98L-30 -130M-56 -94L-18 -131M-28 -92L-8 -131M0 -92V-131M28 -92L8 -131M56 -94L18 -131M84 -98L30 -130',
        tone.deep,
        1.4,
        0.5,
      ) +
      b.solid(
        'M-50 -136C-30 -142 -14 -158 0 -174C14 -158 30 -142 50 -136C46 -128 -46 -128 -50 -136z',
        tone,
        5,
        0.2,
      ) +
      b.solid(oval(0, -180, 6, 8), 'brass', 3, 0.9)
    )
  }),
  parcel: standingFlat(
    190,
    140,
    'kraft',
    (b, tone) =>
      crate(b, [-84, 0, 168, 104, 34], tone, 0) +
      b.flat('M-16 -104H16V0H-16z', tone.light, 0.6) +
      b.flat('M-16 -104L-10 -138H10L16 -104z', tone.pale, 0.6) +
      b.flat('M30 -78H74V-40H30z', '#fffdf6') +
      b.line(
        'M36 -70h30M36 -62h20M36 -54v8M40 -54v8M45 -54v8M48 -54v8M54 -54v8M58 -54v8M64 -54v8',
        '#5a5048',
        1.8,
      ) +
      appLogo(-52, -30, 30, tone.deep),
  ),
  tangerine: standing(150, 112, 'ochre', (b) => {
    // The spread has to come first so that the five colours below replace those of ochre; shades
    // not listed, such as pale, remain ochre's. The callback takes no tone, so a requested colour
    // does not alter the fruit.
    const peel = {
      ...shades('ochre'),
      main: '#ee9836',
      soft: '#f6b25c',
      dark: '#d2761c',
      deep: '#a9560f',
      light: '#fbd08f',
    }
    // The fruit's foot is at the origin, so y sets where it rests and k its size. Leaf and stalk
    // both begin at (0, -82), inside the small dark oval, and follow the peel so that they lie on
    // top.
    const one = (x: number, y: number, k: number) =>
      at(
        x,
        y,
        b.solid(
          'M0 -84C34 -88 52 -64 50 -40C48 -12 28 0 0 0S-48 -12 -50 -40C-52 -64 -34 -88 0 -84z',
          peel,
          14,
          0.5,
        ) +
          b.flat(oval(0, -82, 7, 3), shades('leaf').dark) +
          b.leaf(2, -82, 40, 62, 'leaf') +
          b.line('M0 -82C0 -90 -3 -94 -6 -97', shades('walnut').main, 3.4),
        k,
      )
    // The smaller fruit is painted first and stands behind. With a half width of about 50 the
    // edges fall near 34 + 39 = 73 and -22 - 50 = -72, just inside the 75 on either side that the
    // declared width allows.
    return one(34, -8, 0.78) + one(-22, 0, 1)
  }),
  cat: standing(150, 190, 'dough', (b, tone) => {
    // Belly, paws and muzzle use these shades whatever the tone, so only the coat changes colour.
    const white = shades('porcelain')
    // The base runs from x - 20 to x + 20, and the sign of x selects the offset of the tip for
    // that side. The base lies near y = -142, low enough for the head to cover it.
    const ear = (x: number) =>
      b.solid(`M${x - 20} -142L${x - 12 + (x > 0 ? 14 : -4)} -186L${x + 20} -144z`, tone, 4) +
      b.flat(`M${x - 10} -146L${x - 7 + (x > 0 ? 9 : -1)} -172L${x + 10} -148z`, shades('blush').soft)
    // Tail, body and ears come before the head, whose oval spans y -164 to -80 and hides the ear
    // bases and the top of the body. Both eye highlights are shifted by +2 in x, from -20 to -18
    // and from 20 to 22, so the light seems to come from one side.
    return (
      b.tube('M48 -14C84 -10 84 -50 66 -66', 15, tone, 0.1) +
      b.solid('M-46 -6C-56 -60 -36 -104 0 -104S56 -60 46 -6Q44 0 36 0H-36Q-44 0 -46 -6z', tone, 12, 0.05) +
      b.solid('M-20 -4C-24 -50 -14 -84 0 -84S24 -50 20 -4z', white, 6, 0) +
      b.solid(oval(-20, -6, 15, 9), white, 4) +
      b.solid(oval(20, -6, 15, 9), white, 4) +
      ear(-26) +
      ear(26) +
      b.solid(oval(0, -122, 50, 42), tone, 11, 0.05) +
      b.line('M-8 -162v12M0 -164v14M8 -162v12', tone.dark, 4) +
      b.flat(oval(-10, -108, 14, 11) + oval(10, -108, 14, 11), white.pale) +
      b.flat('M-5 -116h10l-5 6z', shades('rouge').soft) +
      b.line('M0 -110v4M-8 -104q8 5 8 -2q0 7 8 2', '#6b4a36', 1.8) +
      b.flat(oval(-20, -126, 6, 7.5) + oval(20, -126, 6, 7.5), '#3d3a26') +
      b.flat(oval(-18, -129, 2, 2.4) + oval(22, -129, 2, 2.4), '#fff') +
      b.line('M-30 -108h-24M-30 -103l-22 6M30 -108h24M30 -103l22 6', '#fff', 1.4)
    )
  }),
}
