/*
 * Draws the rooms and surfaces in front of which things are shown, each as SVG markup on a field
 * of 600 by 600. A caller looks up a place by key, calls its draw function with a brush and can
 * use surfaceY to stand things at a fitting height. Small helpers for backgrounds, foliage, wood,
 * books and daylight return strings, and each place joins them from back to front. A table or
 * floor therefore often follows the objects standing behind it and cuts off their lower edge.
 */
import { Brush, oval, through, spots, type Point } from './brush'
import { shades } from './shades'
import { at, writing } from './things/parts'

/**
 * A place in a buyer's home, as the background of things: 600 × 600, cropped to the size of the picture. `surfaceY`:
 * about the height at which the things stand, from the top; missing for a wall and for places seen from above.
 */
interface HomePlace {
  /**
   * Nothing ties this number to the drawing, so it has to be adjusted by hand when a surface
   * moves. On the shelf it is the upper edge of the board, 452; on the desk it is 478 although the
   * wood starts at 396, so things stand well in front of the rear edge.
   */
  surfaceY?: number
  draw(brush: Brush): string
}

/**
 * x and y give the direction of the gradient. The default 0, 1 runs straight down; sheets and
 * papers pass 1, 1 for a diagonal.
 */
const background = (b: Brush, colours: string[], x = 0, y = 1) =>
  b.flat('M0 0H600V600H0z', b.linear(colours, x, y))
/**
 * `fill` may be a plain colour or the result of b.linear, since both are strings.
 */
const rectangle = (b: Brush, x: number, y: number, w: number, h: number, fill: string, opacity = 1) =>
  b.flat(`M${x} ${y}h${w}v${h}h${-w}z`, fill, opacity)

/** Blurred leaves in the background, with light between them. */
const foliage = (b: Brush, places: [number, number, number, string][]) =>
  places
    .map(([x, y, r, colour]) =>
      b.flat(oval(x, y, r * 1.3, r * 1.3), b.radial([colour, `${colour} .6`, `${colour} 1 0`])),
    )
    .join('')

/** Wood with its grain, from `y` down. `boards`: number of boards; 0 for a surface without joints. */
const wood = (b: Brush, y: number, colours: string[], boards = 0) => {
  // The wood always runs to the bottom edge at 600, so `y` alone decides its height. Anything that
  // should stand in front of it has to be joined later.
  const height = 600 - y
  // Dividing by 1 when there are no boards avoids an infinite step; the joint list is then empty
  // and the value goes unused.
  const step = height / (boards || 1)
  // Each board gets its upper edge and two upright joints. The multiples of 233, wrapped at 600,
  // keep neighbouring rows from lining up: 90 and 400 in the first, 323 and 33 in the second, 556
  // and 266 in the third.
  const joints = Array.from(
    { length: boards },
    (_, n) =>
      `M0 ${y + n * step}H600M${(n * 233 + 90) % 600} ${y + n * step}v${step}M${(n * 233 + 400) % 600} ${y + n * step}v${step}`,
  ).join('')
  // One line of grain for every 24 units, centred in its row. Rounding up cannot push the last
  // line below the edge: 228 units give 10 rows, and the last lies at 9.5 × 24 = 228.
  const rows = Math.round(height / 24)
  // The start, length and bend come from remainders of n, not from chance, so the same wood looks
  // the same on every call. The first line starts at -60 and is 200 long, the second starts at 137
  // and is 271 long.
  const grain = Array.from(
    { length: rows },
    (_, n) =>
      `M${((n * 197) % 520) - 60} ${y + (n + 0.5) * 24}c70 ${n % 2 ? 4 : -4} 150 ${n % 3 ? -3 : 4} ${200 + ((n * 71) % 140)} 0`,
  ).join('')
  return (
    b.flat(`M0 ${y}H600V600H0z`, b.linear(colours, 0.3, 1)) +
    b.line(joints, '#3b2616', 1.6, 0.35) +
    b.line(grain, '#3b2616', 1.5, 0.13)
  )
}

const books = (
  b: Brush,
  x: number,
  surfaceY: number,
  list: [width: number, height: number, colour: string][],
) => {
  // Running left edge of the next book. The callback of map() changes it, so the order of the list
  // is the order on the shelf.
  let left = x
  return list
    .map(([width, height, colour]) => {
      // A shaded spine, the plain colour over it at 0.72 to soften the shading, and a pale band.
      // The band is 8 narrower than the book, so a width of 8 or less would leave nothing of it.
      const spine =
        rectangle(b, left, surfaceY - height, width, height, b.linear([colour, colour, '#0003 1 .25'])) +
        rectangle(b, left, surfaceY - height, width, height, colour, 0.72) +
        rectangle(b, left + 4, surfaceY - height + 16, width - 8, 3, '#fff', 0.5)
      // One unit of space separates the books: from 6, with widths 30, 24 and 34, the next ones
      // start at 37, 62 and 97.
      left += width + 1
      return spine
    })
    .join('')
}

/**
 * A blurred pale shape laid over what is already drawn. Its place in the sum matters: things
 * joined later are not lightened by it.
 */
const daylight = (b: Brush, path: string, opacity = 0.4) => b.soft(path, '#fff8e2', 9, opacity)

export const homePlaces: Record<string, HomePlace> = {
  shelf: {
    surfaceY: 452,
    // The light on the wall comes before the upper board and its shadow, so it brightens neither.
    // The plant is drawn around 0, 0 at the foot of its pot and moved to the shelf; each pair in
    // the spots string is the turn and length of one leaf.
    draw: (b) =>
      background(b, ['#e9dfd0', '#f2eadd .6', '#ded1bd']) +
      daylight(b, 'M330 0H600V250L250 440z', 0.45) +
      rectangle(b, 0, 0, 600, 26, b.linear(['#b98f62', '#8f6740'], 0, 1)) +
      rectangle(b, 0, 26, 600, 34, b.linear(['#4a3320 0 .3', '#4a3320 1 0'], 0, 1)) +
      books(b, 6, 452, [
        [30, 214, '#6f8f86'],
        [24, 190, '#c98f7e'],
        [34, 226, '#e4d3b2'],
        [22, 200, '#5b6f92'],
      ]) +
      at(
        540,
        452,
        b.solid('M-34 -64H34L28 0H-28z', 'porcelain', 8) +
          spots('-40,96 -18,120 6,128 28,112 46,84', (turn, length) => b.leaf(0, -58, length, turn, 'leaf')),
      ) +
      rectangle(b, 0, 452, 600, 50, b.linear(['#d4ab7c', '#b98d5d .3', '#9a7047'], 0, 1)) +
      rectangle(b, 0, 502, 600, 98, b.linear(['#a8957b', '#d9ccb8 .5', '#e6dccb'], 0, 1)),
  },
  sill: {
    surfaceY: 486,
    // The foliage comes first so that the window bars and the curtain cover it. The bars end at
    // 440 and the sill starts at 438, an overlap that leaves no gap between them.
    draw: (b) =>
      background(b, ['#dfeee6', '#cfe3d2 .5', '#b9d3b4']) +
      foliage(b, [
        [80, 90, 90, '#a9cba0'],
        [240, 60, 80, '#c8dfb8'],
        [420, 120, 110, '#94bd8e'],
        [540, 40, 80, '#d6e8c8'],
        [150, 290, 110, '#86b183'],
        [330, 300, 90, '#a6caa0'],
        [520, 320, 110, '#7da87c'],
      ]) +
      b.flat(
        'M0 0H28V440H0zM290 0H312V440H290zM572 0H600V440H572zM0 0H600V16H0zM0 212H600V226H0z',
        b.linear(['#fbf8f1', '#e3ddd0']),
      ) +
      b.flat(
        'M0 0H96C84 130 70 260 96 440H0z',
        b.linear(['#fffdf7 0 .95', '#f1eadc .5 .9', '#fffdf7 1 .75']),
      ) +
      b.line(
        'M22 0C14 160 14 300 24 440M48 0C40 160 36 300 50 440M74 0C64 150 54 290 74 440',
        '#cfc5b2',
        4,
        0.5,
      ) +
      rectangle(b, 0, 438, 600, 162, b.linear(['#f6f1e6', '#e6dccb .25', '#cbbda6'], 0, 1)) +
      daylight(b, 'M120 446H420L560 600H230z', 0.6) +
      rectangle(b, 0, 438, 600, 3, '#fff'),
  },
  teatable: {
    surfaceY: 484,
    // Everything behind the table sits in one blurred group, so it goes out of focus together
    // while the wood and mat stay sharp. The mat's 24 slats are 17 apart at the rear and 22.5
    // apart in front, which makes the mat seem to lie flat.
    draw: (b) =>
      background(b, ['#d8c9ae', '#e6dac3 .5', '#bfa987']) +
      `<g${b.blurred(7)}>${
        b.flat(oval(420, 176, 128, 128), '#8d6a48') +
        b.flat(oval(420, 176, 117, 117), b.linear(['#e9f1dc', '#bcd3ab', '#8fb286'], 0, 1)) +
        b.line('M420 59V293M303 176H537', '#8d6a48', 7) +
        b.line('M470 60C440 120 500 150 452 230M480 110L520 96M462 180L512 188', '#5d8a5a', 9) +
        b.flat('M30 150H210V164H30zM30 268H210V282H30z', '#8d6a48') +
        b.flat(
          'M52 150V112C52 96 88 96 88 112V150zM112 150V124H150V150zM166 150C158 128 166 110 178 110S196 128 190 150z',
          '#7f9d94',
        ) +
        b.flat(
          'M50 268V226H92V268zM112 268C100 240 112 216 130 216S160 240 148 268zM166 268V238H196V268z',
          '#b98468',
        )
      }</g>` +
      wood(b, 372, ['#8a5f3c', '#734b2c .4', '#54351d']) +
      b.flat('M96 430H504L570 560H30z', b.linear(['#e6dcc2', '#cfc09d'], 0, 1)) +
      b.line(
        Array.from({ length: 24 }, (_, n) => `M${105 + n * 17} 430L${42 + n * 22.5} 560`).join(''),
        '#a99568',
        1.3,
        0.4,
      ) +
      b.line('M92 438H508M38 546H562', '#8d6a48', 5) +
      daylight(b, 'M300 372H470L600 560V600H330z', 0.22),
  },
  desk: {
    surfaceY: 478,
    // The lamp and books stand at 402 but the desk starts at 396 and is joined after them, so it
    // hides their lowest 6 units. The sheet of paper comes later and lies on top.
    draw: (b) =>
      background(b, ['#dfe3e4', '#eceeec .6', '#cfd3d2']) +
      b.flat(oval(470, 210, 190, 190), b.radial(['#ffe9b8 0 .9', '#ffe9b8 1 0'])) +
      at(
        516,
        402,
        b.tube('M0 0V-150L-60 -240', 8, 'ink') +
          b.solid('M-110 -236L-40 -286L-10 -236C-40 -206 -80 -206 -110 -236z', 'celadon', 7) +
          b.flat(oval(0, 0, 44), shades('ink').main),
      ) +
      books(b, 18, 402, [
        [26, 150, '#d3a48f'],
        [30, 172, '#7c93a8'],
        [20, 138, '#e6d9bd'],
      ]) +
      wood(b, 396, ['#dcb98c', '#cfa676 .4', '#b98c5b']) +
      at(
        70,
        560,
        b.flat('M-60 0L-20 -70H130L110 0z', '#fffdf6') + writing(b, -6, -54, 108, 4, 13, '#6d7f92'),
      ) +
      daylight(b, 'M330 400H600V600H260z', 0.3),
  },
  kitchen: {
    surfaceY: 470,
    // Odd rows of tiles are shifted by 60, half a tile. The seven rows reach down to 434, and the
    // worktop from 396 covers the rest. The hook list mixes numbers and strings, so x has to pass
    // through Number() before it can be a coordinate for oval().
    draw: (b) =>
      background(b, ['#eef1ee', '#dfe6e2']) +
      b.line(
        Array.from(
          { length: 7 },
          (_, row) =>
            `M0 ${row * 62}H600` +
            Array.from({ length: 6 }, (_, n) => `M${n * 120 + (row % 2) * 60} ${row * 62}v62`).join(''),
        ).join(''),
        '#c3cec8',
        3,
      ) +
      b.line('M60 54H560', '#9c7b55', 8) +
      [
        [120, 'copper'],
        [210, 'spoon'],
        [290, 'spoon'],
      ]
        .map(([x, kind]) =>
          kind === 'copper'
            ? b.line(`M${x} 58v56`, '#8a6a48', 7) +
              b.flat(oval(Number(x), 150, 44, 44), b.linear(['#e2a27e', '#b06a46']))
            : b.line(`M${x} 58v110`, '#c09866', 7) + b.flat(oval(Number(x), 184, 15, 22), '#c09866'),
        )
        .join('') +
      wood(b, 396, ['#e3c59c', '#d0ab7b .4', '#b58a58']) +
      at(
        528,
        452,
        spots('-46,64 -24,84 0,92 22,82 46,66 -12,66 12,68', (turn, length) =>
          b.leaf(0, -44, length, turn, 'leaf'),
        ) + b.solid('M-30 -52H30L25 0H-25z', 'clay', 8, 0.1),
      ) +
      daylight(b, 'M0 0H200L420 400H150z', 0.35),
  },
  garden: {
    surfaceY: 470,
    // The slab's rear edge is a shallow curve, 392 at the sides and a little higher in the middle,
    // and it covers the lower parts of the foliage discs.
    draw: (b) =>
      background(b, ['#b7d1a8', '#8fb184 .6', '#6d8f66']) +
      foliage(b, [
        [60, 60, 90, '#dcebc4'],
        [210, 130, 110, '#9cc18c'],
        [380, 70, 90, '#cbe0b0'],
        [540, 150, 110, '#86ad78'],
        [120, 290, 110, '#6f9a68'],
        [330, 280, 110, '#88b07c'],
        [520, 330, 100, '#5f885a'],
      ]) +
      b.flat(
        'M0 392C150 384 450 384 600 392V600H0z',
        b.linear(['#c9c4b8', '#b2ac9f .4', '#8d877b'], 0.3, 1),
      ) +
      b.line(
        'M40 450q30 -6 60 2M300 420q50 6 90 -2M450 540q40 -8 80 0M120 570q50 8 100 0',
        '#6f6a60',
        2,
        0.4,
      ) +
      daylight(b, 'M180 392H330L460 600H200z', 0.4),
  },
  /** A living room. Large things stand on its floor. */
  lounge: {
    surfaceY: 506,
    // The sofa is drawn past the right edge, to 640, so it appears cut off by the picture. Its
    // lowest parts end at 446 and disappear behind the floor, which starts at 440. The rug spans
    // 466 to 582, so things standing at 506 are on it.
    draw: (b) =>
      background(b, ['#e4dccd', '#efe8da .6', '#dcd2c0']) +
      daylight(b, 'M40 30H170V250H40zM190 30H320V250H190z', 0.5) +
      b.solid('M352 300Q352 260 400 260H640V440H352z', 'celadon', 14, 0.02) +
      b.solid('M330 346Q330 322 356 322T384 346V446H330z', 'celadon', 12, 0.02) +
      b.solid('M384 356H640V420H384z', 'celadon', 10, 0.02) +
      b.solid('M430 282L510 274L522 352L438 358z', 'ochre', 9, 0.02) +
      wood(b, 440, ['#c79f70', '#b98c5b .4', '#a1764a'], 3) +
      b.flat(oval(270, 524, 250, 58), '#efe6d6') +
      b.line(oval(270, 524, 232, 50), '#c9b79a', 4) +
      at(
        52,
        452,
        spots('-30,170 -12,210 8,220 28,180 48,130 -50,120', (turn, length) =>
          b.leaf(0, -60, length, turn, 'leaf'),
        ) + b.solid('M-36 -74H36L28 0H-28z', 'porcelain', 9, 0.4),
      ),
  },
  /** In the evening, by lamplight. */
  bedside: {
    surfaceY: 474,
    // The table wood covers the full width from 400 down, and with it the lower part of the bed.
    // The last shape therefore paints the blanket again, in front of the table. It repeats the
    // upper curve of the indigo shape, from 372, 400 to 640, 396, so the two must be changed
    // together.
    draw: (b) =>
      background(b, ['#4b5160', '#5d6170 .5', '#474b58']) +
      b.flat(oval(140, 180, 300, 300), b.radial(['#ffd99a 0 .75', '#ffd99a .5 .28', '#ffd99a 1 0'])) +
      b.solid('M380 250Q380 226 404 226H640V470H380z', 'walnut', 10, 0.1) +
      b.solid('M410 330C420 300 600 296 640 320V420H400z', 'paper', 12, 0) +
      b.solid('M372 400C440 380 560 384 640 396V620H372z', 'indigo', 14, 0.02) +
      at(
        92,
        404,
        b.solid('M-8 -150H8V-8H-8z', 'brass', 4, 0.8) +
          b.solid('M-40 -10H40V0H-40z', 'brass', 3, 0.8) +
          b.flat('M-44 -246H44L78 -138H-78z', b.linear(['#fff3cf', '#ffd993', '#f2b968'], 0, 1)),
      ) +
      wood(b, 400, ['#a27a52', '#8a6240 .3', '#6b4a30']) +
      b.flat(
        'M372 400C440 380 560 384 640 396V620H420C400 560 380 480 372 400z',
        b.linear([shades('indigo').dark, shades('indigo').deep], 0, 1),
      ),
  },
  sheets: {
    draw: (b) => {
      // Needs at least one point, because the first one is read without a check to start the path.
      const crease = (points: Point[]) => `M${points[0]![0]} ${points[0]![1]}${through(points)}`
      // The same folds are painted twice: in a dark tone, then in white shifted by 4, -17. Blurred
      // together, each pair reads as a raised crease with a lit side and a shaded one.
      const creases =
        crease([
          [-20, 90],
          [170, 60],
          [330, 130],
          [620, 60],
        ]) +
        crease([
          [-20, 250],
          [120, 270],
          [250, 200],
          [420, 230],
        ]) +
        crease([
          [180, 420],
          [330, 380],
          [470, 430],
          [620, 360],
        ]) +
        crease([
          [-20, 560],
          [180, 500],
          [380, 560],
          [620, 520],
        ])
      return (
        background(b, ['#f3efe7', '#ebe4d8 .5', '#dcd3c3'], 1, 1) +
        `<g${b.blurred(11)}>${b.line(creases, '#b3a590', 15, 0.5) + at(4, -17, b.line(creases, '#fff', 15, 0.9))}</g>` +
        daylight(b, 'M0 0H240L600 420V600H520L0 120z', 0.5)
      )
    },
  },
  planks: {
    // Starting at 0 with six boards gives planks 100 high over the whole field, seen from above.
    draw: (b) =>
      wood(b, 0, ['#d9b68c', '#c79f70 .5', '#a97f50'], 6) +
      b.flat('M470 -20L620 60V330L540 220z', '#e9dfcd') +
      b.line('M470 -20L540 220L620 330', '#b9ab92', 3) +
      daylight(b, 'M0 40L330 0H470L0 420z', 0.4),
  },
  papers: {
    // Each sheet and its writing share one at() call, so they move and turn together. The first
    // sheet starts at -140 around 70 and so runs off the left edge.
    draw: (b) =>
      background(b, ['#cfd8d5', '#bcc8c4'], 1, 1) +
      at(
        70,
        90,
        rectangle(b, -140, -120, 300, 260, '#fffdf6') + writing(b, -110, -60, 220, 7, 24, '#8a9aa6'),
        1,
        -12,
      ) +
      at(
        540,
        520,
        rectangle(b, -120, -100, 260, 240, '#efe4d0') + writing(b, -90, -60, 180, 4, 24, '#a08f76'),
        1,
        9,
      ) +
      at(
        520,
        90,
        b.flat(oval(0, 0, 62, 62), '#fff') +
          b.flat(oval(0, 0, 52, 52), b.radial(['#b67c3f', '#8a5526'])) +
          b.tube('M52 -20C92 -30 92 30 52 22', 11, 'porcelain'),
      ) +
      daylight(b, 'M0 0H200L600 470V600L0 130z', 0.35),
  },
  wall: {
    // The daylight is four panes with gaps of 20 between them, which read as the shadow of window
    // bars. The plant's foot is at 524, where the floor begins.
    draw: (b) =>
      background(b, ['#eae4da', '#f3eee5 .5', '#ddd4c6'], 1, 0.6) +
      daylight(b, 'M60 60H210V250H60zM230 60H380V250H230zM60 270H210V470H60zM230 270H380V470H230z', 0.65) +
      rectangle(b, 0, 524, 600, 76, b.linear(['#c79f70', '#a97f50'], 0, 1)) +
      rectangle(b, 0, 520, 600, 5, '#e3c59c') +
      at(
        548,
        524,
        b.solid('M-40 -90H40L32 0H-32z', 'clay', 9, 0.1) +
          spots('-34,150 -12,186 12,176 36,140', (turn, length) => b.leaf(0, -84, length, turn, 'leaf')),
      ),
  },
}
