/*
 * Draws toys, ornaments and small goods, each as one string joined from back to front. An entry
 * gives a width, a height, a main material and a drawing callback to a helper such as standing,
 * lying or onWall, and the callback receives the brush and the shades of that material; further
 * colours are fetched by name through shades. Coordinates have y negative upwards, with standing
 * things built up from y = 0. Parts that repeat, such as cubes, tops and cards, are drawn around
 * their own origin and then put in place with at, so their inner numbers do not depend on where
 * they end up.
 */
import { oval, spots, turned, type Brush } from '../brush'
import { shades, type Material, type Shades } from '../shades'
import { landscape } from './paper'
import { at, appLogo, writing } from './parts'
import { lying, onFeet, onWall, standing, standingFlat, type Thing } from './thing'

/**
 * Draws a pair mirrored around x = 0, a little taller than wide. The highlights move by 0.3 r to
 * the right in both eyes instead of being mirrored: with x = 20 and r = 6.5 they lie at -18.05 and
 * 21.95.
 */
const eyes = (b: Brush, x: number, y: number, r: number) =>
  b.flat(oval(-x, y, r, r * 1.15) + oval(x, y, r, r * 1.15), '#2c211d') +
  b.flat(
    oval(-x + r * 0.3, y - r * 0.4, r * 0.32, r * 0.32) + oval(x + r * 0.3, y - r * 0.4, r * 0.32, r * 0.32),
    '#fff',
  )

/**
 * The point x, y is the middle of the front face's bottom edge. The top and right faces lean 0.16
 * of the size to the right and 0.2 up, so a cube of 44 reaches 7.04 further right and 52.8 high.
 * In blocks the cubes stand 52 apart, which leaves about 1 between them, and the upper cube stands
 * at -50, within the top faces that span -44 to -52.8. The mark is drawn last, in the cube's own
 * coordinates, where the front's centre is at minus half the size.
 */
const cube = (b: Brush, x: number, y: number, size: number, tone: Shades, mark = '') =>
  at(
    x,
    y,
    b.flat(
      `M${-size / 2} ${-size}l${size * 0.16} ${-size * 0.2}h${size}l${-size * 0.16} ${size * 0.2}z`,
      b.linear([tone.pale, tone.light]),
    ) +
      b.flat(
        `M${size / 2} ${-size}l${size * 0.16} ${-size * 0.2}v${size}l${-size * 0.16} ${size * 0.2}z`,
        tone.dark,
      ) +
      b.solid(`M${-size / 2} ${-size}h${size}v${size}h${-size}z`, tone, size * 0.1, 0.2) +
      mark,
  )

/**
 * Hangs from y and ends 40 lower, so the pendant's tassel at -46 stops at -6. The brass band is
 * painted last to cover the upper edge of the threads.
 */
const tassel = (b: Brush, y: number, tone: Shades) =>
  b.flat(`M-8 ${y}h16l3 40h-22z`, b.linear([tone.soft, tone.main, tone.dark])) +
  b.line(`M-5 ${y + 8}l-2 31M0 ${y + 8}v31M5 ${y + 8}l2 31`, tone.deep, 0.8, 0.6) +
  b.flat(`M-9 ${y}h18v6h-18z`, shades('brass').main)

/** Toys, ornaments and other small things. */
export const play: Record<string, Thing> = {
  /** A cloth tiger, a traditional present for the first birthday. */
  'cloth-tiger': onFeet(
    '-44,44 64,46',
    standing(200, 150, 'ochre', (b, tone) => {
      // The tail comes before the body so that its root is hidden, and the head comes after the
      // body and ears to overlap both. The feet in the body path span -58 to -30 and 50 to 78;
      // their middles, -44 and 64, are the first numbers of the pairs given to onFeet, so the two
      // have to be changed together.
      const ink = shades('ink').main
      return (
        b.tube('M72 -50C106 -60 104 -104 84 -108', 15, tone, 0.05) +
        b.line('M96 -78l8 2M90 -98l8 -6', ink, 4) +
        b.solid('M-62 -44C-60 -86 70 -90 82 -44L78 0H50L46 -18H-26L-30 0H-58z', tone, 12, 0.05) +
        b.line('M22 -78q4 14 -2 24M42 -78q6 14 2 26M62 -70q4 12 2 22', ink, 5) +
        spots(
          '-62,-120 2,-120',
          (x, y) =>
            b.solid(oval(x, y, 16, 16), tone, 5, 0.05) + b.flat(oval(x, y, 8, 8), shades('blush').main),
        ) +
        b.solid(oval(-30, -84, 50, 43), tone, 12, 0.05) +
        at(
          -30,
          -84,
          b.line('M-9 -30H9M0 -30V-12M-11 -21H11M-12 -12H12', ink, 4) +
            b.flat(oval(0, 13, 23, 15), '#fff8ea') +
            eyes(b, 20, -3, 6.5) +
            b.flat('M-6 5h12l-6 7z', shades('rouge').main) +
            b.line('M0 12v5M-9 17q9 8 9 0q0 8 9 0M-26 12h-18M-26 18l-16 5M26 12h18M26 18l16 5', ink, 1.8),
        ) +
        b.solid('M-52 -40C-40 -34 -20 -34 -8 -40L-12 -30C-22 -26 -38 -26 -48 -30z', 'rouge', 3, 0.2) +
        b.solid(oval(-30, -28, 7, 7), 'brass', 3, 0.9) +
        b.blossom(24, -32, 10, 'rouge')
      )
    }),
  ),
  'snow-globe': standing(140, 168, 'walnut', (b, tone) => {
    // One path serves as fill, as boundary for the scene and as outline. The snow runs to 70 on
    // each side while the ball has a radius of 64, so the scene relies on being cut by it. The
    // ball's lowest point is -34 and the base starts at -44, so painting the ball second makes it
    // sink 10 into the base.
    const ball = oval(0, -98, 64, 64)
    return (
      b.solid(turned('50,-44 58,-8 60,0!'), tone, 9, 0.4) +
      appLogo(0, -20, 22, shades('brass').light) +
      b.flat(ball, b.linear(['#eaf4f7', '#c6dde6'], 0.5, 1)) +
      b.inside(
        ball,
        b.flat('M-70 -62C-40 -78 40 -78 70 -62V-20H-70z', '#fff') +
          b.solid('M-20 -98H20V-68H-20z', 'cream', 3, 0) +
          b.flat('M-16 -96h6v28h-6zM-3 -96h6v28h-6zM10 -96h6v28h-6z', shades('lacquer').main) +
          b.solid('M-38 -96C-24 -100 -12 -112 0 -126C12 -112 24 -100 38 -96z', 'jade', 4, 0.1) +
          b.flat(
            'M-34 -99C-22 -103 -11 -114 0 -127C11 -114 22 -103 34 -99C22 -106 10 -112 0 -118C-10 -112 -22 -106 -34 -99z',
            '#fff',
          ) +
          b.flat(
            spots(
              '-40,-120 -24,-140 8,-146 34,-130 46,-104 -50,-92 26,-112 -10,-136 40,-84 -36,-84',
              (x, y) => oval(x, y, 2.6, 2.6),
            ),
            '#fff',
          ) +
          b.line(ball, '#fff', 8, 0.4),
      ) +
      b.line(ball, '#9fb8c2', 0.9, 0.7) +
      b.shine('M-46 -120C-40 -136 -30 -146 -16 -150', 6, 0.8)
    )
  }),
  'music-box': standingFlat(
    170,
    130,
    'wood',
    (b, tone) => {
      // The front's top edge at -56 is also the near edge of the red floor, which narrows from 140
      // there to 116 at the back. The floor begins at -72, above the lid's lower edge at -68, and
      // so covers the join between lid and box.
      const front = 'M-70 -56H70V0H-70z'
      return (
        b.solid('M-70 -124H70V-68H-70z', tone, 5, 0.3) +
        b.flat('M-62 -117H62V-72H-62z', shades('rouge').dark) +
        b.flat('M-70 -56L-58 -72H58L70 -56z', shades('rouge').main) +
        b.solid('M-42 -82H-4V-62H-42z', 'brass', 4, 0.9) +
        b.line('M-36 -82V-62M-30 -82V-62M-24 -82V-62M-18 -82V-62M-12 -82V-62', shades('brass').deep, 1) +
        at(
          26,
          -62,
          b.line('M0 0V-8', '#fff', 2) +
            b.solid('M-12 -8C-16 -20 -6 -34 0 -36C6 -34 16 -20 12 -8z', 'blush', 4, 0.4) +
            b.solid(oval(0, -42, 7, 7), 'cream', 3, 0.2),
        ) +
        b.solid(front, tone, 6, 0.3) +
        b.printed(
          front,
          tone,
          [0, -28, 48],
          b.line('M-62 -48H62V-8H-62z', shades('brass').soft, 1.4) +
            b.blossom(0, -28, 14, 'rouge') +
            b.leaf(-12, -26, 20, -90) +
            b.leaf(12, -26, 20, 90),
        ) +
        b.tube('M70 -26H86V-42', 5, 'brass', 0.9)
      )
    },
    138,
  ),
  blocks: standing(
    180,
    136,
    'rouge',
    (b, tone) =>
      cube(b, -48, 0, 44, shades('ochre'), b.flat(oval(0, -22, 13, 13), '#fff8ea')) +
      cube(b, 4, 0, 44, shades('jade'), b.leaf(0, -6, 32, 10, 'straw')) +
      cube(b, 56, 0, 44, shades('sky'), b.flat('M-14 -10L0 -34L14 -10z', '#fff8ea')) +
      cube(b, -22, -50, 42, tone, appLogo(0, -21, 28, '#fff8ea')) +
      at(32, -52, b.solid('M-24 0V-14a24 24 0 0 1 48 0V0H11V-12a11 11 0 0 0 -22 0V0z', 'indigo', 5, 0.2)) +
      at(-20, -100, b.solid('M-26 0L0 -30L26 0z', 'clay', 5, 0.2)),
  ),
  'spinning-top': onFeet(
    '-20,40 54,24',
    standing(170, 116, 'rouge', (b, tone) => {
      // The tip of the top lies at the origin, so the size k and the tilt both work from the point
      // that touches the ground. The small one is joined second and therefore stands in front.
      const top = (x: number, y: number, k: number, turn: number, ownTone: Shades) => {
        // The brass bands run out to 52, beyond the widest half width of 50, and are cut by this
        // same path so that they end at the edge.
        const body = turned('9,-74 46,-62 50,-50 26,-18 3,0!')
        return at(
          x,
          y,
          b.solid('M-4 -100H4V-70H-4z', 'wood', 2, 0.3) +
            b.solid(body, ownTone, 10, 0.6) +
            b.inside(
              body,
              b.line(
                'M-52 -56C-20 -44 20 -44 52 -56M-44 -40C-16 -30 16 -30 44 -40',
                shades('brass').light,
                4,
              ),
            ) +
            b.solid(turned('9,-78 10,-72!'), 'wood', 2, 0.3),
          k,
          turn,
        )
      }
      return top(-26, 0, 1, 9, tone) + top(52, -4, 0.62, -14, shades('indigo'))
    }),
  ),
  keyring: lying(150, 200, 'celadon', (b, tone) => {
    // This is the metal outline, 44 wide to each side at y = -4; the coloured face laid over it is
    // 37 wide there, which leaves a brass rim of 7. The parts meet end to end: the ring's bottom
    // is at -166 + 26 = -140, where the strap begins, and the strap ends at -104, the charm's top
    // at -54 - 50.
    const charm = 'M0 -50C30 -50 44 -28 44 -4C44 26 24 44 0 44S-44 26 -44 -4C-44 -28 -30 -50 0 -50z'
    return (
      at(
        0,
        -166,
        b.haze(oval(1, 2, 26, 26), '#3c3024', 7, 0.3) +
          b.line(oval(0, 0, 26, 26), shades('brass').dark, 6) +
          b.line(oval(0, 0, 26, 26), shades('brass').light, 3),
      ) +
      b.line('M0 -140V-104', shades('tea').main, 8) +
      at(
        0,
        -54,
        b.resting(b.solid(charm, 'brass', 4, 0.9), charm) +
          b.solid(
            'M0 -43C26 -43 37 -24 37 -4C37 22 20 37 0 37S-37 22 -37 -4C-37 -24 -26 -43 0 -43z',
            tone,
            5,
            0.8,
          ) +
          b.printed(charm, tone, [0, -2, 58], appLogo(0, -3, 42, '#fffaf0')) +
          b.shine('M-28 -14C-24 -26 -16 -32 -6 -34', 3, 0.7),
        1,
        5,
      )
    )
  }),
  magnets: lying(220, 180, 'jade', (b, tone) => {
    // The path has to be centred on 0, 0, because the turn is applied there. The motif may be
    // larger than the magnet, as the hills in the round one are, since it is kept inside the path.
    const one = (x: number, y: number, turn: number, path: string, ownTone: Shades, more: string) =>
      at(x, y, b.resting(b.solid(path, ownTone, 4, 0.6), path, 3) + b.inside(path, more), 1, turn)
    // Measures 72 by 68, so the landscape of 58 by 54 placed at -29, -27 keeps an even margin of 7
    // all round.
    const tile = 'M-36 -28Q-36 -34 -30 -34H30Q36 -34 36 -28V28Q36 34 30 34H-30Q-36 34 -36 28z'
    return (
      one(-54, -132, -8, tile, tone, landscape(b, -29, -27, 58, 54, tone)) +
      one(
        48,
        -130,
        6,
        oval(0, 0, 38, 38),
        shades('sky'),
        b.flat(oval(10, -10, 11, 11), '#fff3cf') +
          b.flat('M-40 12C-20 -4 -4 6 8 14S30 6 40 12V40H-40z', shades('sky').dark),
      ) +
      one(-50, -48, 5, oval(0, 0, 36, 36), shades('rouge'), b.blossom(0, 0, 28, 'blush')) +
      one(54, -46, -6, tile, shades('ochre'), appLogo(0, 0, 46, '#fffaf0'))
    )
  }),
  'paper-cut': onWall(190, 190, 'rouge', (b, tone) => {
    // Repeats one path in equal steps around the origin, 30 degrees apart for 12 and 45 for 8. The
    // path must be drawn off centre, pointing up, and the origin must be the middle of the sheet,
    // which is why the whole picture is moved with at afterwards.
    const petals = (count: number, path: string) =>
      Array.from(
        { length: count },
        (_, n) => `<path transform="rotate(${(n * 360) / count})" d="${path}"/>`,
      ).join('')
    // The second group uses the same 8 angles as the large cream petals, with a smaller shape in
    // the red of the disc. It spans -43 to -24 within their -50 to -17, so every large petal looks
    // cut through.
    return at(
      0,
      -95,
      b.resting(
        b.flat('M-95 -95H95V95H-95z', b.linear(['#fffdf7', '#f3ebdb'], 0.5, 1)) +
          b.flat(oval(0, 0, 82, 82), tone.main) +
          `<g fill="#fbf5e9">${petals(12, 'M0 -76C-8 -70 -9 -62 0 -56C9 -62 8 -70 0 -76z')}${petals(12, 'M18.500 -69L24 -58L16 -52z')}${petals(8, 'M0 -50C-13 -40 -12 -24 0 -17C12 -24 13 -40 0 -50z')}</g><g fill="${tone.main}">${petals(8, 'M0 -43C-6 -37 -6 -29 0 -24C6 -29 6 -37 0 -43z')}</g>` +
          b.flat(oval(0, 0, 13, 13), '#fbf5e9') +
          b.flat(oval(0, 0, 7, 7), tone.main),
        'M-95 -95H95V95H-95z',
      ),
    )
  }),
  /** A jade ring with its cord, to wear or to hang. */
  pendant: lying(130, 220, 'jade', (b, tone) => {
    // Holds the outer circle of radius 40 and the hole of radius 14 in one path. The cord depends
    // on both: its upper part ends at -118, the top of the hole, and is painted before the ring to
    // pass behind it; the lower part starts at -90, the bottom of the hole, and is painted after
    // the ring to lie in front.
    const ring = `${oval(0, -104, 40, 40)}M-14 -104a14 14 0 1 1 28 0a14 14 0 1 1 -28 0z`
    // Fetched as shades rather than kept as a name because tassel reads single steps of it.
    const cord = shades('lacquer')
    return (
      b.haze('M0 -144C-46 -180 -40 -216 0 -216S46 -180 0 -144', '#3c3024', 7, 0.2) +
      b.tube('M0 -144C-46 -180 -40 -216 0 -216S46 -180 0 -144V-118', 4, cord, 0.2) +
      b.resting(b.solid(ring, tone, 7, 0.9), oval(0, -104, 40, 40)) +
      b.inside(ring, b.haze('M-40 -120C-10 -110 10 -130 40 -112', tone.pale, 7, 0.5)) +
      b.shine('M-30 -114C-26 -126 -18 -134 -6 -137', 3, 0.7) +
      b.tube('M0 -90V-58', 4, cord, 0.2) +
      b.solid(oval(0, -54, 7, 7), 'brass', 3, 0.9) +
      tassel(b, -46, cord)
    )
  }),
  'phone-case': lying(170, 206, 'celadon', (b, tone) => {
    // The origin is not the middle: the case runs from -114 to 76, and paintings have to be placed
    // with that in mind.
    const shell = 'M-44 -100Q-44 -114 -30 -114H30Q44 -114 44 -100V62Q44 76 30 76H-30Q-44 76 -44 62z'
    // The camera is painted after the picture, so a painting that reaches the upper left corner
    // goes under it.
    const one = (x: number, y: number, turn: number, ownTone: Shades, painting: string) =>
      at(
        x,
        y,
        b.resting(b.solid(shell, ownTone, 5, 0.6), shell) +
          b.printed(shell, ownTone, [0, -10, 74], painting) +
          b.solid(
            'M-36 -106Q-36 -108 -34 -108H-10Q-6 -108 -6 -104V-78Q-6 -74 -10 -74H-32Q-36 -74 -36 -78z',
            'ink',
            3,
            0.6,
          ) +
          b.flat(oval(-27, -99, 5.5, 5.5) + oval(-15, -83, 5.5, 5.5), '#0d0f14'),
        1,
        turn,
      )
    // The indigo case comes first and is partly covered by the one in the main tone.
    return (
      one(34, -92, 10, shades('indigo'), b.blossom(8, -10, 18, 'blush') + b.blossom(-16, 26, 13, 'blush')) +
      one(
        -30,
        -80,
        -8,
        tone,
        b.flat(oval(12, -36, 14, 14), shades('rouge').soft) +
          b.inside(
            shell,
            b.flat('M-50 10C-30 -20 -10 -14 6 10C20 -8 36 -4 50 12V80H-50z', tone.light) +
              b.flat('M-50 40C-20 14 14 24 50 42V80H-50z', tone.deep, 0.6),
          ),
      )
    )
  }),
  'card-game': lying(220, 190, 'rouge', (b, tone) => {
    // The card's lower edge is 80 above its origin, and the turn happens at the origin, so cards
    // with different angles spread out like a hand held from below. The mark goes to -125, halfway
    // between the edges at -170 and -80. The name colours just the frame; a mark brings its own
    // colour.
    const card = (turn: number, name: Material, mark: string) =>
      at(
        0,
        -10,
        b.resting(
          b.flat(
            'M-30 -166Q-30 -170 -26 -170H26Q30 -170 30 -166V-84Q30 -80 26 -80H-26Q-30 -80 -30 -84z',
            b.linear(['#fffdf7', '#f4ecdd'], 0.5, 1),
          ),
          'M-30 -170H30V-80H-30z',
          2,
        ) +
          b.line('M-25 -164H25V-86H-25z', shades(name).main, 1.4) +
          at(0, -125, mark),
        1,
        turn,
      )
    // The angles are 24 degrees apart and even around upright. Each card overlaps the one to its
    // left because it is joined later.
    return (
      card(-36, 'jade', b.leaf(0, 24, 46, 0)) +
      card(-12, 'rouge', b.blossom(0, 0, 21, 'rouge')) +
      card(12, 'ochre', b.flat(oval(0, 0, 17, 17), shades('ochre').main)) +
      card(36, 'indigo', b.flat('M-18 14C-12 -12 -4 -18 2 2C8 -8 14 -6 20 14z', shades('indigo').main)) +
      at(
        0,
        -6,
        b.resting(b.solid('M-36 -60H36V0H-36z', tone, 5, 0.2), 'M-36 -60H36V0H-36z') +
          appLogo(0, -34, 28, shades('brass').light) +
          writing(b, -16, -10, 32, 1, 6, shades('brass').light),
      )
    )
  }),
}
