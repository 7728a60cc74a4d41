/*
 * Draws the layered landscapes of a campaign page as strings of SVG markup, one set of six drawing
 * functions for each theme. A caller picks a set by its key and hands a brush to the function it
 * needs, which joins the strings of its shapes. Whatever is joined later is painted over what came
 * before, so the order of the terms is the depth of the picture: sky first, then far hills, things
 * standing on them, and nearer hills that hide their feet. Nothing is stored between calls here;
 * the scenes share the centre point X, Y and the two-row helper land.
 */
import { oval, type Brush } from '../brush'
import { at } from '../things/parts'
import {
  boat,
  cloud,
  crane,
  disc,
  fir,
  firework,
  halo,
  house,
  lantern,
  lanterns,
  lotus,
  lotusLeaf,
  many,
  mist,
  onRidge,
  pavilion,
  pine,
  ridge,
  ripples,
  randomFraction,
  sky,
  snowing,
  stars,
  thing,
  tree,
  WIDE,
  VIEW,
} from './land'

/**
 * Layers are stacked with +, so every list of shapes must become one string first. An array from
 * map() needs join(''), otherwise its commas would end up in the markup.
 */
type Draw = (brush: Brush) => string

/**
 * The landscape of a campaign. `back`, `light` and `front` are behind the title: `light` is one thing that rises,
 * `front` fades into the page. `far` and `near` are between the sections, `end` is at the foot of the page.
 */
export interface Scenes {
  /**
   * Each scene here begins this layer with its sky, which would cover anything painted earlier. A
   * halo sits on X, Y or just below it, so that it surrounds the separately drawn `light`.
   */
  back: Draw
  /**
   * Leave the glow out of this layer: it belongs to `back`, so that moving the shape does not drag
   * its halo along.
   */
  light: Draw
  front: Draw
  /**
   * Heights count from the top of this strip, not from the title picture. That is why land() gets
   * 110 to 190 here and in `near`, while the hills of `front` start around 500.
   */
  far: Draw
  near: Draw
  end: Draw
}

/** Middle of the thing behind the title. */
const [X, Y] = [375, 340]

/** Two rows of hills. `between` is drawn behind the front row. */
const land = (b: Brush, y: number, colours: [string, string], seed: number, between = '') =>
  ridge(b, { y, seed, colour: colours[0], from: 0.55, depth: Math.min(260, VIEW - y) }) +
  between +
  ridge(b, { y: y + 84, swing: 16, seed: seed + 1, colour: colours[1], from: 1, depth: VIEW - y - 84 })

/**
 * The keys are plain strings to the compiler, so a misspelt theme name is not reported and gives
 * undefined at run time. A new theme needs all six layers.
 */
export const scenes: Record<string, Scenes> = {
  'first-light': {
    back: (b) =>
      sky(b, 1060, ['#e5825f 0', '#f0a680 .2', '#f8d0b0 .46', '#f8ebdc 1']) + halo(b, X, Y, 400, '#fff0d2'),
    // With radius 186 around 340 the disc reaches from 154 to 526, so its lower edge lies below
    // the first hill line of `front`, around 500.
    light: (b) => b.flat(disc(X, Y, 186), b.linear(['#dd3732', '#ee6347 .55', '#f9b184'], 0, 1)),
    // Three hills come nearer from 500 to 552 to 596, each darker and with a higher `from` than
    // the one behind. The pavilion stands at 566 and is joined between the second and the third,
    // so the last hill rises in front of it. The cranes come last because no hill may cover them.
    front: (b) =>
      ridge(b, { y: 500, swing: 30, seed: 3, colour: '#d98b74', from: 0.62, depth: 320 }) +
      ridge(b, { y: 552, swing: 26, seed: 5, colour: '#b8706a', from: 0.72, depth: 340 }) +
      pavilion(636, 566, 1, '#74413f') +
      ridge(b, { y: 596, swing: 14, seed: 8, colour: '#8e5350', from: 0.95, depth: 400 }) +
      crane(118, 270, 0.9) +
      crane(70, 372, 0.55) +
      crane(650, 236, 0.8, true),
    // land(b, 130, ...) puts the back row at 130 and the front row at 214. The pines at 236 and
    // 240 are passed as `between`, so the front row, painted after them, hides roughly their
    // lowest 22 to 26 units and they seem to grow from behind it.
    far: (b) =>
      crane(470, 50, 0.62, true) +
      crane(548, 88, 0.42, true) +
      land(b, 130, ['#c08f7c', '#a39a80'], 2, pine(92, 236, 1, '#66705c') + pine(150, 240, 0.62, '#7f8873')),
    near: (b) =>
      land(
        b,
        110,
        ['#a3bbab', '#7c9f91'],
        6,
        pavilion(596, 206, 1.1, '#4a6a5e') + pine(676, 214, 0.9, '#54766a'),
      ),
    end: (b) =>
      ridge(b, { y: 60, swing: 12, seed: 4, colour: '#86a8a4', from: 0.6 }) +
      boat(570, 210, 0.9, '#3f6361') +
      ripples(b, [[340, 286, 2], [60, 316, 1]]), // prettier-ignore
  },

  'night-market': {
    back: (b) =>
      sky(b, 1060, ['#141d36 0', '#26335a .3', '#5b4a70 .55', '#2a3556 1']) +
      stars(b, 520, 90) +
      halo(b, X, Y + 40, 420, '#f2a04a', 0.5),
    // The lantern is drawn around 0, 0 and then moved as a whole by at(), so its own coordinates
    // stay independent of X and Y.
    light: (b) => at(X, Y, lantern(b, 0, 0, 176, ['#ffd98a', '#ec8a3c', '#b8432c'])),
    // The back row has seven houses, x running from 30 to 738 in steps of 118; the front row has
    // four wider ones with their foot at 740. The closing ridge starts around 728 and covers those
    // feet. Its colour equals the last stop of the sky in `back`, so change the two together.
    front: (b) =>
      many(7, (index) =>
        house(b, {
          x: 30 + index * 118,
          y: 660,
          wide: 104 + randomFraction(index) * 30,
          tall: 66 + randomFraction(index, 2) * 44,
          wall: '#3a3358',
          roof: '#241f3d',
        }),
      ) +
      many(4, (index) =>
        house(b, {
          x: 70 + index * 205,
          y: 740,
          wide: 176,
          tall: 84 + randomFraction(index, 4) * 20,
          wall: '#4c3550',
          roof: '#1b1830',
          light: '#ffc46a',
        }),
      ) +
      lanterns(b, 478, 44, 8, 17) +
      ridge(b, { y: 728, swing: 4, seed: 2, colour: '#2a3556', from: 1, to: 0.2, depth: 330 }),
    far: (b) =>
      lanterns(b, 26, 40, 7, 15) +
      many(5, (index) =>
        house(b, {
          x: 60 + index * 158,
          y: 250,
          wide: 134,
          tall: 60 + randomFraction(index, 3) * 40,
          wall: '#4a3c62',
          roof: '#2c2748',
        }),
      ) +
      ridge(b, { y: 238, swing: 3, colour: '#43395c', from: 1, to: 0, depth: 160 }),
    near: (b) => lanterns(b, 40, 60, 6, 18) + land(b, 190, ['#55466c', '#40385a'], 2),
    // The ground strip starts at 296 and is painted after the houses, whose feet are at 300, so no
    // gap can show under them.
    end: (b) =>
      lanterns(b, 10, 40, 7, 13) +
      many(6, (index) =>
        house(b, {
          x: 50 + index * 130,
          y: 300,
          wide: 112,
          tall: 56 + randomFraction(index, 9) * 50,
          wall: '#3c3156',
          roof: '#221d3a',
        }),
      ) +
      b.flat(`M0 296H${WIDE}V360H0z`, '#2c2748'),
  },

  'snow-evening': {
    back: (b) =>
      sky(b, 1060, ['#14352f 0', '#2b5a50 .3', '#8fb0a4 .56', '#e9f0ec .8']) +
      stars(b, 420, 60) +
      halo(b, X, Y, 430, '#f5edcf', 0.55),
    // A hanging ball built from the back forward. The ball's top is at 160; the cord runs from 60
    // to 144, because V takes an absolute height; the cap covers 136 to 166. Joined after both,
    // the cap hides the end of the cord and the top of the ball. Changing the radius means moving
    // the cap and the cord too.
    light: (b) =>
      b.flat(disc(X, Y, 180), b.linear(['#c94a3f', '#a8352f'], 0.4, 1)) +
      b.flat(`M${X - 1.25} 60h2.5V${Y - 196}h-2.5z`, b.linear(['#e8cd9b 0 0', '#e8cd9b .6 1'], 0, 1)) +
      b.flat(`M${X - 26} ${Y - 204}h52v30h-52z`, b.linear(['#f6e2b4', '#c79a54'])) +
      b.line(disc(X, Y, 166), '#f3d9a4', 2, 0.7) +
      b.flat(disc(X - 60, Y - 70, 84), b.radial(['#fff 0 .3', '#fff 1 0'])),
    front: (b) => {
      // The same object goes to ridge() and to onRidge(), so the firs are placed on the very curve
      // that is drawn. Changing the seed or swing for only one of them would leave trees floating
      // or buried.
      const back = { y: 520, swing: 24, seed: 4 }
      // Shared by the hill, the house and the three large firs. The house is set 10 below the line
      // and joined before the hill, which buries its foot; the firs are set 34 below it and joined
      // afterwards, so they stand on the snow in front. Their heights are 170, 190 and 210.
      const near = { y: 610, swing: 18, seed: 7 }
      return (
        ridge(b, { ...back, colour: '#b9cfc8', from: 0.95, depth: 330 }) +
        [40, 96, 150, 560, 612, 700]
          .map((x, index) =>
            fir(b, x, onRidge(x, back) + 12, 80 + randomFraction(index) * 50, '#3f6a5c', '#f4f8f5'),
          )
          .join('') +
        house(b, {
          x: 300,
          y: onRidge(300, near) + 10,
          wide: 120,
          tall: 52,
          wall: '#7a4a38',
          roof: '#5a342a',
          light: '#ffcf7a',
          snow: true,
        }) +
        halo(b, 300, 590, 110, '#ffcf7a', 0.4) +
        ridge(b, { ...near, colour: '#f3f7f4', from: 1, depth: 420 }) +
        [16, 708, 742]
          .map((x, index) => fir(b, x, onRidge(x, near) + 34, 170 + index * 20, '#2a5145', '#fff'))
          .join('') +
        snowing(b, 760, 120)
      )
    },
    // The snow is added outside land(), after both rows, so that flakes also fall in front of the
    // nearer hill.
    far: (b) =>
      land(
        b,
        130,
        ['#a9c4bc', '#f2f6f3'],
        3,
        [80, 130, 190, 600, 660]
          .map((x, index) => fir(b, x, 246, 84 + randomFraction(index, 2) * 46, '#4c7568', '#f7faf8'))
          .join(''),
      ) + snowing(b, 260, 30),
    near: (b) =>
      land(
        b,
        120,
        ['#9dbab2', '#eaf1ee'],
        8,
        house(b, { x: 560, y: 218, wide: 110, tall: 46, wall: '#7a4a38', roof: '#5a342a', snow: true }) +
          fir(b, 470, 240, 110, '#4c7568', '#fff') +
          fir(b, 660, 240, 130, '#3f6a5c', '#fff'),
      ) + snowing(b, 260, 30),
    // Eleven firs at steps of 76 run from 0 to 760 and leave no bare edge on the left. Their feet
    // at 300 vanish under the snow ridge, which starts around 290 and is joined after them.
    end: (b) =>
      ridge(b, { y: 90, seed: 5, colour: '#dfeae6', from: 0.9 }) +
      many(11, (index) =>
        fir(
          b,
          index * 76,
          300,
          110 + randomFraction(index, 5) * 90,
          index % 2 ? '#2f594d' : '#3f6a5c',
          '#f4f8f5',
        ),
      ) +
      ridge(b, { y: 290, swing: 6, colour: '#f6faf8', from: 1, to: 1, depth: 90 }) +
      snowing(b, 320, 40),
  },

  'lotus-pond': {
    back: (b) =>
      sky(b, 1060, ['#8fd3c2 0', '#bfe8d6 .34', '#eef7e2 .56', '#d9efe2 1']) +
      halo(b, X, Y, 400, '#fff6d0') +
      cloud(b, 120, 220, 0.9) +
      cloud(b, 640, 300, 0.7) +
      cloud(b, 560, 150, 0.4),
    light: (b) => b.flat(disc(X, Y, 180), b.linear(['#ea6a3f', '#f08f4a .6', '#f6bd6e'], 0, 1)),
    // The water begins at 580 and is laid over both hills, which reach down to 726 and 750.
    // Ripples, boat, leaves and flowers have to follow it, or it would veil them. Its last stop
    // has the same colour as the last stop of the sky, so the two should change together.
    front: (b) =>
      ridge(b, { y: 486, swing: 26, seed: 2, colour: '#86bfae', from: 0.6, depth: 240 }) +
      ridge(b, { y: 530, swing: 18, seed: 6, colour: '#5fa292', from: 0.75, depth: 220 }) +
      pavilion(600, 548, 1.1, '#2f6a60') +
      b.flat(`M0 580H${WIDE}V1060H0z`, b.linear(['#8fcfc2 0 .95', '#bfe3d8 .4 .8', '#d9efe2 1 0'], 0, 1)) +
      ripples(b, [
        [80, 616, 2],
        [430, 640, 2],
        [200, 690, 1],
      ]) +
      boat(214, 606, 0.9, '#2c5f58') +
      lotusLeaf(b, 690, 664, 90, '#4f9a78') +
      lotusLeaf(b, 40, 700, 110, '#5aa583') +
      lotusLeaf(b, 560, 700, 70, '#6ab391') +
      lotus(b, 660, 590, 62, 84) +
      lotus(b, 86, 634, 54, 70),
    far: (b) =>
      land(b, 120, ['#9fd0bf', '#6fb09c'], 3, pavilion(560, 210, 1, '#2f6a60')) +
      lotusLeaf(b, 120, 290, 90, '#5aa583') +
      lotus(b, 150, 216, 50, 70),
    near: (b) =>
      land(b, 150, ['#a9d6c6', '#78b8a6'], 7, boat(210, 236, 0.8, '#2c5f58')) +
      lotusLeaf(b, 640, 300, 100, '#4f9a78') +
      lotus(b, 610, 220, 56, 76),
    // Leaf heights repeat every three, 260, 294, 328, while the colours alternate every two, so
    // the same pairing returns only after six leaves. The fifth, index 4, is at 294 in the lighter
    // green.
    end: (b) =>
      b.flat(`M0 90H${WIDE}V360H0z`, b.linear(['#7cc0b2 0 0', '#7cc0b2 .3 .8', '#5fa898 1 1'], 0, 1)) +
      ripples(b, [
        [100, 180, 2],
        [420, 210, 1],
      ]) +
      [40, 190, 330, 480, 640, 740]
        .map((x, index) =>
          lotusLeaf(
            b,
            x,
            260 + (index % 3) * 34,
            80 + randomFraction(index) * 40,
            index % 2 ? '#3f8a6c' : '#5aa583',
          ),
        )
        .join('') +
      lotus(b, 130, 180, 58, 80) +
      lotus(b, 560, 200, 66, 90),
  },

  'spring-meadow': {
    back: (b) =>
      sky(b, 1060, ['#84c4e4 0', '#bfe2ee .32', '#f4f4dc .6', '#eef5dc 1']) +
      cloud(b, 90, 190, 0.8) +
      cloud(b, 690, 260, 0.9) +
      cloud(b, 150, 500, 0.5),
    light: (b) => {
      // One seam from the top of the balloon to the middle of its mouth. The sign of `part`
      // chooses the side and its size the bulge: a cubic curve with both control points equally
      // far out reaches three quarters of that distance, so 0.32 gives 96 units for the controls
      // and 72 for the seam.
      const gore = (part: number) => `M${X} 160C${X + 300 * part} 176 ${X + 300 * part} 470 ${X} 540`
      return (
        b.flat(
          `M${X} 160C${X + 330} 160 ${X + 300} 430 ${X + 66} 540H${X - 66}C${X - 300} 430 ${X - 330} 160 ${X} 160z`,
          b.linear(['#f6a25c', '#ee7a52 .5', '#d9583f'], 0.7, 1),
        ) + b.line([0.32, 0.72, -0.32, -0.72].map(gore).join(''), '#fff2d4', 5, 0.45)
      )
    },
    // The 46 dots start at 660, below the nearer hill line around 620, so they lie on the meadow.
    // Each uses a different second argument of randomFraction for x, height and radius. The
    // remainder of index by 3 is 0, 1 or 2, so the colour always exists and the ! holds.
    front: (b) => {
      const far = { y: 540, swing: 26, seed: 2 }
      const near = { y: 620, swing: 20, seed: 5 }
      return (
        ridge(b, { ...far, colour: '#a9d08f', from: 1, depth: 340 }) +
        [60, 120, 610, 690]
          .map((x, index) =>
            tree(
              b,
              x,
              onRidge(x, far) + 6,
              0.6 + randomFraction(index) * 0.4,
              index % 2 ? '#7db36c' : '#94c47e',
            ),
          )
          .join('') +
        ridge(b, { ...near, colour: '#8cc077', from: 1, to: 0, depth: 420 }) +
        many(46, (index) =>
          b.flat(
            disc(
              randomFraction(index, 1) * WIDE,
              660 + randomFraction(index, 2) * 150,
              2 + randomFraction(index, 3) * 3,
            ),
            ['#fff', '#f7c6cf', '#ffe08a'][index % 3]!,
            0.9,
          ),
        ) +
        thing('kite', 640, 330, 150, 'k')
      )
    },
    far: (b) =>
      land(
        b,
        130,
        ['#b9d9a0', '#93c47d'],
        3,
        tree(b, 90, 214, 0.9, '#7db36c') +
          tree(b, 150, 214, 0.6, '#94c47e') +
          thing('kite.sky', 560, 130, 110, 'l'),
      ),
    near: (b) =>
      land(
        b,
        120,
        ['#c3deaa', '#9cca85'],
        6,
        tree(b, 620, 226, 1, '#7db36c') + tree(b, 690, 230, 0.7, '#94c47e'),
      ) + cloud(b, 180, 70, 0.6),
    end: (b) =>
      ridge(b, { y: 80, seed: 3, colour: '#a9d08f', from: 0.9 }) +
      [60, 150, 250, 540, 640, 720]
        .map((x, index) =>
          tree(b, x, 216, 0.8 + randomFraction(index, 4) * 0.5, index % 2 ? '#6fa860' : '#86ba72'),
        )
        .join('') +
      ridge(b, { y: 200, swing: 10, seed: 9, colour: '#7fb56b', from: 1, to: 1, depth: 170 }) +
      thing('basket.straw-hat', 400, 320, 150, 'm'),
  },

  'new-year-street': {
    back: (b) =>
      sky(b, 1060, ['#e08a48 0', '#f0b26a .26', '#f8d9a4 .5', '#f8ead2 1']) +
      halo(b, X, Y, 400, '#fff2cc') +
      firework(b, 96, 250, 70, '#d8453f') +
      firework(b, 668, 210, 84, '#c9702c'),
    light: (b) => at(X, Y, lantern(b, 0, 0, 178, ['#e85a44', '#cf3a32', '#9c2420'])),
    front: (b) =>
      many(6, (index) =>
        house(b, {
          x: 40 + index * 134,
          y: 650,
          wide: 118,
          tall: 70 + randomFraction(index, 2) * 40,
          wall: '#b5523c',
          roof: '#7a3a30',
          snow: true,
        }),
      ) +
      many(4, (index) =>
        house(b, {
          x: 80 + index * 200,
          y: 746,
          wide: 172,
          tall: 92,
          wall: '#a8402f',
          roof: '#5f2a24',
          snow: true,
        }),
      ) +
      lanterns(b, 520, 40, 8, 17, ['#ff8a6a', '#d8403a', '#a02722']) +
      ridge(b, { y: 738, swing: 5, colour: '#fbf1e2', from: 1, to: 0.1, depth: 322 }) +
      snowing(b, 700, 50),
    far: (b) =>
      lanterns(b, 14, 40, 7, 15, ['#ff8a6a', '#d8403a', '#a02722']) + land(b, 190, ['#e8b892', '#d99a78'], 4),
    near: (b) =>
      lanterns(b, 14, 40, 7, 15, ['#ff8a6a', '#d8403a', '#a02722']) +
      many(5, (index) =>
        house(b, {
          x: 60 + index * 158,
          y: 250,
          wide: 134,
          tall: 60 + randomFraction(index, 3) * 30,
          wall: '#c0614a',
          roof: '#8a463a',
          snow: true,
        }),
      ) +
      ridge(b, { y: 240, swing: 4, colour: '#fbf1e2', from: 1, depth: 160 }),
    end: (b) =>
      lanterns(b, 10, 44, 7, 14, ['#ff8a6a', '#d8403a', '#a02722']) +
      many(6, (index) =>
        house(b, {
          x: 50 + index * 130,
          y: 306,
          wide: 112,
          tall: 60 + randomFraction(index, 9) * 40,
          wall: '#a8402f',
          roof: '#6a302a',
          snow: true,
        }),
      ) +
      b.flat(`M0 300H${WIDE}V360H0z`, '#fbf1e2'),
  },

  gallery: {
    // The beam widens from 220 units at the top to 840 at 760. Its lower left corner is at -45, so
    // the slanted edge leaves the picture on that side.
    back: (b) =>
      sky(b, 1060, ['#d9d3c6 0', '#ebe6da .4', '#f4f0e7 1']) +
      b.flat(
        `M${X - 110} 0H${X + 110}L${X + 420} 760H${X - 420}z`,
        b.linear(['#fffdf4 0 .85', '#fffdf4 1 0'], 0, 1),
      ),
    // The larger disc leaves a rim 10 wide around the pane. The pane and the clipping path must
    // keep the same radius, 180, or the hills would spill onto the rim or stop short of it.
    light: (b) =>
      b.flat(disc(X, Y, 190), '#c9bfae') +
      b.flat(disc(X, Y, 180), b.linear(['#f7f3e8', '#e3e6dc'], 0, 1)) +
      b.inside(
        disc(X, Y, 180),
        ridge(b, { y: 400, swing: 34, seed: 3, colour: '#6f7f78', from: 0.5, depth: 160 }) +
          ridge(b, { y: 440, swing: 26, seed: 6, colour: '#4f625a', from: 0.6, depth: 160 }) +
          mist(b, 230, 414, 150, '#fff', 0.6) +
          crane(470, 250, 0.5, true),
      ),
    front: (b) => {
      // Shadow, frame, mount and picture, from back to front. For 120 by 160 at 36, 240 the mount
      // is inset by 7 and measures 106 by 146; the opening is inset by 20, so it is 80 by 120 and
      // ends at 380. `inside` is clipped but not moved: it must be drawn in scene coordinates, as
      // the group placed at 96, 380 is, and moving a frame means moving its content too.
      const framed = (x: number, y: number, w: number, h: number, inside: string) =>
        b.soft(`M${x + 6} ${y + 10}h${w}v${h}h${-w}z`, '#6b5f4e', 9, 0.22) +
        b.flat(`M${x} ${y}h${w}v${h}h${-w}z`, '#5a4636') +
        b.flat(`M${x + 7} ${y + 7}h${w - 14}v${h - 14}h${14 - w}z`, '#fbf8f0') +
        b.inside(`M${x + 20} ${y + 20}h${w - 40}v${h - 40}h${40 - w}z`, inside)
      return (
        framed(
          36,
          240,
          120,
          160,
          b.flat('M40 240h120v160h-120z', '#dfe6e0') +
            at(
              96,
              380,
              b.flat(disc(0, -70, 20), '#d2573f') +
                ridge(b, { y: -20, swing: 12, seed: 2, colour: '#5f786c', from: 0.8, depth: 60 }),
            ),
        ) +
        framed(
          600,
          210,
          116,
          200,
          b.flat('M600 210h116v200h-116z', '#efe2d2') +
            b.line('M640 400C650 340 620 320 660 250', '#5a4636', 5) +
            [
              [646, 300],
              [640, 340],
              [662, 262],
              [628, 322],
            ]
              .map(([x, y]) => b.blossom(x!, y!, 13, 'rouge'))
              .join(''),
        ) +
        b.flat(`M0 610H${WIDE}V1060H0z`, b.linear(['#cbbfa9 0 1', '#ddd3c2 .35 .9', '#f4f0e7 1 0'], 0, 1)) +
        b.flat(`M0 602H${WIDE}V614H0z`, '#f9f6ee') +
        thing('plum-vase.celadon', 660, 676, 190, 'v') +
        thing('stool', 92, 690, 160, 's')
      )
    },
    far: (b) =>
      land(b, 150, ['#c3c8bf', '#a9b3a9'], 3, pine(110, 246, 1, '#56675d')) + crane(560, 90, 0.6, true),
    near: (b) => land(b, 140, ['#cfc9bb', '#b5b3a3'], 5, pavilion(590, 230, 1, '#5d6a61')),
    end: (b) =>
      ridge(b, { y: 80, seed: 2, colour: '#b3bcb2', from: 0.7 }) +
      ridge(b, { y: 150, swing: 14, seed: 5, colour: '#8f9d93', from: 0.8, depth: 210 }) +
      boat(210, 250, 0.8, '#4c5c54') +
      b.flat(oval(560, 262, 120, 6), '#fff', 0.5),
  },
}
