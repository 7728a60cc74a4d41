/*
 * Draws pictures, printing tools and stationery as SVG markup. Each entry gives a helper its
 * width, its height, a material and a function that gets a brush and the shades of the chosen
 * tone. That function joins shapes from back to front, with x 0 in the middle and y 0 at the foot,
 * so what stands higher has a negative y. The layout scales by the stated size and not by the
 * drawn shapes, so the two must be changed together. Parts that should not follow the tone take
 * their shades by name.
 */
import { oval, spots, turned, type Brush } from '../brush'
import { shades, type Material, type Shades } from '../shades'
import { landscape, sheet } from './paper'
import { at, appLogo, writing } from './parts'
import { lying, onFeet, onWall, standing, standingFlat, type Thing } from './thing'

/**
 * Does not follow the tone: it colours the small square on the woodblock's sheet and the marked
 * day of the calendar.
 */
const RED = '#b8382f'

/** A picture on paper: the requested print, or else mountains. */
const canvas = (b: Brush, [x, y, w, h]: [number, number, number, number], tone: Shades) => {
  // The print is centred on the area and sized by its shorter side: the easel's 148 by 136 gives a
  // middle of 0, -144 and a size of 115.6. The mountains are an argument, so they are drawn even
  // when a print takes their place.
  const area = `M${x} ${y}h${w}v${h}h${-w}z`
  return (
    b.flat(area, b.linear(['#f8f0e0', '#efe4cf'], 0.4, 1)) +
    b.printed(
      area,
      shades('paper'),
      [x + w / 2, y + h / 2, Math.min(w, h) * 0.85],
      landscape(b, x, y, w, h, tone),
    )
  )
}

/**
 * The wooden tip adds 20 to the height. The coloured point starts 7 below the top, where the cone
 * is about 5 wide, so its sides run along those of the wood.
 */
const pencil = (b: Brush, x: number, material: Material, height: number) =>
  at(
    x,
    0,
    b.solid(`M-7 ${-height}H7V0H-7z`, material, 3, 0.3) +
      b.flat(`M-7 ${-height}L0 ${-height - 20}L7 ${-height}z`, shades('dough').soft) +
      b.flat(`M-2.500 ${-height - 13}L0 ${-height - 20}L2.500 ${-height - 13}z`, shades(material).dark),
  )

/** Colours of the mountains in summer, autumn and winter. */
const SEASONS: Material[] = ['jade', 'ochre', 'sky']

export const art: Record<string, Thing> = {
  easel: onFeet(
    '-78,20 0,20 78,20',
    standing(190, 250, 'celadon', (b, tone) => {
      // The legs come first so that the board covers the place where they meet, and the ledge
      // comes after the picture. The feet named above, at -78, 0 and 78, have to move along with
      // the legs.
      return (
        b.tube('M0 -250V-20M-34 -176L-78 0M34 -176L78 0', 8, 'wood', 0.2) +
        b.solid('M-78 -216H78V-72H-78z', 'cream', 4, 0) +
        canvas(b, [-74, -212, 148, 136], tone) +
        b.solid('M-86 -72H86V-60H-86z', 'wood', 3, 0.2) +
        b.solid('M-10 -226H10V-212H-10z', 'wood', 2, 0.2)
      )
    }),
  ),
  'round-painting': standingFlat(
    200,
    200,
    'walnut',
    (b, tone) =>
      b.solid('M-100 -200H100V0H-100z', tone, 4, 0.2) +
      b.flat('M-88 -188H88V-12H-88z', '#e9dcc2') +
      b.inside(
        oval(0, -100, 72, 72),
        b.printed(oval(0, -100, 72, 72), shades('paper'), [0, -100, 108], '') +
          (b.print ? '' : landscape(b, -74, -174, 148, 148, shades('jade'))),
      ) +
      b.line(oval(0, -100, 72, 72), shades('brass').dark, 2),
  ),
  'four-scrolls': onWall(250, 200, 'celadon', (b, tone) => {
    // Scrolls are 55 wide and start every 63, from -122 to 67, which leaves gaps of 8. The first
    // takes the chosen tone, the others the seasons in turn.
    const strip = (n: number) => {
      const x = -122 + n * 63
      const area = `M${x + 5} -176h45v140h-45z`
      // Each scroll draws the full landscape, 250 wide, and clips it to its own window. That is
      // why the hills run on from one scroll to the next.
      return b.resting(
        b.flat(`M${x} -192h55v180h-55z`, b.linear(['#efe5d0', '#e2d4b8'], 0, 1)) +
          b.inside(area, landscape(b, -122, -176, 250, 140, n ? shades(SEASONS[n - 1]!) : tone)) +
          b.solid(`M${x - 3} -196h61v6h-61zM${x - 3} -14h61v8h-61z`, 'walnut', 2, 0.2),
        `M${x} -192h55v180h-55z`,
      )
    }
    return [0, 1, 2, 3].map(strip).join('')
  }),
  screen: standing(250, 190, 'brass', (b, tone) => {
    const leaf = (n: number) => {
      const x = -122 + n * 61
      // Leaves slant by turns, so that neighbours meet at the same height: the first goes from
      // -186 down to -176 on its right, and the second starts at -176.
      const [left, right] = n % 2 ? [10, 0] : [0, 10]
      const shape = `M${x} ${-186 + left}L${x + 61} ${-186 + right}V${-right}L${x} ${-left}z`
      return (
        b.solid(shape, 'paper', 3, 0) +
        b.inside(shape, b.flat(shape, b.linear([tone.light, tone.soft, tone.main], 0.4, 1), 0.75))
      )
    }
    const area = 'M-118 -178H118V-8H-118z'
    // The picture lies across all four leaves, so the frames are painted after it to keep the
    // folds visible. The last shape darkens a strip beside the two folds that stand further back,
    // at -61 and 61.
    return (
      [0, 1, 2, 3].map(leaf).join('') +
      b.printed(
        area,
        shades('paper'),
        [0, -92, 140],
        b.line(
          'M-116 -40C-70 -60 -50 -100 0 -104S70 -120 108 -160M-20 -102C-30 -130 -50 -140 -66 -150M40 -114C56 -96 76 -90 96 -92',
          '#5b4030',
          5,
        ) +
          spots(
            '-66,-150,13 -40,-134,11 -10,-106,12 20,-112,10 50,-124,13 84,-142,12 106,-160,10 96,-92,12 66,-94,9 -70,-62,11',
            (x, y, r) => b.blossom(x, y, r, 'rouge'),
          ),
      ) +
      [0, 1, 2, 3]
        .map((n) => {
          // These have to be the same offsets and steps as in `leaf`, or the frames would not
          // follow the edges of the leaves.
          const [left, right] = n % 2 ? [10, 0] : [0, 10]
          const x = -122 + n * 61
          return b.line(
            `M${x} ${-186 + left}L${x + 61} ${-186 + right}V${-right}L${x} ${-left}z`,
            shades('lacquer').dark,
            4,
          )
        })
        .join('') +
      b.flat('M-61 -176V-10L-44 -7V-179zM61 -176V-10L78 -7V-179z', '#000', 0.07)
    )
  }),
  /** A carved block with the sheet that was printed from it. */
  woodblock: lying(230, 190, 'rouge', (b, tone) => {
    const block = 'M-56 -70H56V70H-56z'
    // Shared by the block and the sheet, so that the print keeps matching the carving. One petal
    // is turned in steps of 60 degrees around the point 0, -18.
    const flower = (colour: string) =>
      b.line('M0 52C-6 30 4 12 0 -6', colour, 4) +
      [0, 60, 120, 180, 240, 300]
        .map(
          (turn) =>
            `<path transform="translate(0 -18)rotate(${turn})" fill="${colour}" d="M0 -4C-12 -14 -10 -30 0 -34C10 -30 12 -14 0 -4z"/>`,
        )
        .join('') +
      b.flat('M-4 40C-22 40 -34 28 -36 14C-20 16 -8 24 -4 40zM2 30C16 30 28 20 30 6C16 8 6 16 2 30z', colour)
    // The sheet is painted first, so the block covers it where they overlap. The light stem, moved
    // slightly up and to the left, gives the carved line an edge.
    return (
      at(
        46,
        -84,
        b.resting(
          sheet(b, -60, -76, 120, 152, ['#fffdf7', '#f1e9d8']) +
            flower(tone.main) +
            b.flat('M38 54h10v10h-10z', RED),
          'M-60 -76h120v152h-120z',
        ),
        1,
        9,
      ) +
      at(
        -50,
        -92,
        b.resting(
          b.solid(block, 'wood', 5, 0.1) +
            b.line('M-50 -40C-20 -46 20 -36 50 -44M-50 30C-10 22 20 36 50 26', shades('wood').dark, 1, 0.6) +
            flower(shades('walnut').main) +
            at(-1, -1.4, b.line('M0 52C-6 30 4 12 0 -6', shades('wood').light, 1)),
          block,
          6,
        ),
        1,
        -8,
      )
    )
  }),
  calendar: standingFlat(190, 156, 'celadon', (b, tone) => {
    // Four rows of seven dots: the first is at 10, -76 and the last at 76, -37.
    const days = Array.from({ length: 28 }, (_, n) =>
      oval(10 + (n % 7) * 11, -76 + Math.floor(n / 7) * 13, 2.6, 2.6),
    ).join('')
    // The red mark at 43, -50 covers the dot in the third row and fourth column (10 + 3 * 11 and
    // -76 + 2 * 13), so it has to move with the grid.
    return (
      b.solid('M-94 -8L-86 -146H86L94 -8V0H-94z', 'kraft', 4, 0) +
      b.flat('M-84 -140H84L90 -12H-90z', b.linear(['#fffdf8', '#f3ecdf'], 0.3, 1)) +
      canvas(b, [-78, -130, 76, 108], tone) +
      appLogo(44, -108, 34, tone.deep) +
      b.flat(days, '#6f675e') +
      b.flat(oval(43, -50, 6, 6), RED, 0.9) +
      b.line(
        Array.from({ length: 13 }, (_, n) => `M${-72 + n * 12} -134v-16`).join(''),
        shades('ink').soft,
        2.4,
      )
    )
  }),
  'print-tube': lying(230, 170, 'kraft', (b, tone) =>
    at(
      0,
      -84,
      b.resting(
        sheet(b, -88, -58, 176, 116, ['#fffdf7', '#efe6d4']) +
          canvas(b, [-74, -46, 148, 92], shades('celadon')),
        'M-88 -58h176v116h-176z',
      ) +
        at(
          12,
          50,
          b.resting(
            b.solid('M-100 -15H92V15H-100z', tone, 8, 0.1) +
              b.flat(oval(92, 0, 5, 15), tone.deep) +
              b.solid('M-106 -16H-84V16H-106z', 'ink', 4, 0.3),
            'M-100 -15H92V15H-100z',
          ),
          1,
          -6,
        ),
      1,
      -5,
    ),
  ),
  'seal-stone': onFeet(
    '-44,56 42,92',
    standing(
      190,
      96,
      'ochre',
      (b, tone) =>
        at(
          -44,
          0,
          b.solid('M-24 -78H24V0H-24z', tone, 7, 0.6) +
            b.solid('M-24 -78C-22 -96 22 -96 24 -78z', tone, 4, 0.6) +
            b.flat('M-8 -81C-7 -88 7 -88 8 -81z', tone.deep) +
            appLogo(0, -34, 26, tone.deep) +
            b.inside('M-24 -78H24V0H-24z', b.haze('M-30 -50C-10 -40 10 -60 30 -44', tone.pale, 7, 0.6)) +
            b.shine('M-17 -66V-12', 3, 0.5),
        ) +
        at(
          42,
          0,
          b.solid(turned('46,-30 46,-10 38,0!'), 'porcelain', 8, 0.8) +
            b.line('M-46 -18a46 9 0 0 0 92 0', shades('indigo').main, 1.6, 0.7) +
            b.flat(oval(0, -30, 46), shades('porcelain').pale) +
            b.flat(oval(0, -29.5, 40, 7.4), b.linear(['#d6493b', '#a82a22'], 0.6, 1)) +
            b.flat('M-16 -31C-8 -36 8 -35 14 -31C6 -27 -10 -27 -16 -31z', '#e56a58', 0.8),
        ),
    ),
  ),
  'brush-rest': standing(210, 92, 'celadon', (b, tone) => {
    // Each S mirrors the control point of the curve before it, so changing one hill also bends the
    // start of the next.
    const hills =
      'M-74 0C-70 -26 -60 -44 -50 -44S-34 -24 -27 -24S-10 -72 2 -72S20 -26 28 -26S42 -50 52 -50S70 -26 74 0z'
    // The brush is painted after the hills and passes in front of the middle one: that peak
    // reaches -72, while the handle crosses it at about -39.
    return (
      b.solid(hills, tone, 9, 0.8) +
      b.printed(hills, tone, [0, -28, 40]) +
      at(
        14,
        -32,
        b.tube('M-104 4L62 -16', 6, 'bamboo', 0.3) +
          b.solid('M62 -20C78 -24 88 -22 98 -20C88 -14 76 -11 62 -12z', 'ink', 3, 0.2),
      ) +
      b.shine('M-60 -16C-58 -26 -54 -34 -50 -37', 3, 0.6)
    )
  }),
  paperweights: standing(220, 62, 'brass', (b, tone) => {
    // The top, front and end faces share their corners, so a corner that is moved in one path must
    // be moved in the others.
    const bar = (x: number, y: number, ownTone: Shades) =>
      at(
        x,
        y,
        b.flat('M-86 -20L-76 -32H86L78 -20z', b.linear([ownTone.pale, ownTone.light, ownTone.soft])) +
          b.solid('M-86 -20H78V0H-86z', ownTone, 4, 0.9) +
          b.flat('M78 -20L86 -32V-12L78 0z', ownTone.deep) +
          b.line('M-70 -10H62', ownTone.pale, 1.2, 0.8),
      )
    // The bar further back is painted first. The knob sits at y -26, halfway up the front bar's
    // top face, which runs from -20 to -32.
    return (
      bar(14, -20, tone) +
      bar(-14, 0, tone) +
      at(-20, -26, b.solid('M-14 0C-16 -12 -4 -20 4 -14C14 -18 20 -6 14 0z', 'brass', 4, 0.9))
    )
  }),
  'coloured-pencils': standingFlat(170, 170, 'jade', (b, tone) => {
    const all: Material[] = ['rouge', 'ochre', 'leaf', 'celadon', 'sky', 'indigo', 'lilac', 'blush', 'clay']
    // The remainder varies the heights without chance: 118, 128, 138, 123, 133, and then again
    // from 118. The box comes afterwards and hides the lowest 82 of each pencil.
    return (
      all.map((name, n) => pencil(b, -64 + n * 16, name, 118 + ((n * 7) % 5) * 5)).join('') +
      b.solid('M-78 -82H78V0H-78z', tone, 7, 0.1) +
      b.printed(
        'M-78 -82H78V0H-78z',
        tone,
        [0, -42, 70],
        b.flat('M-30 -60H30V-22H-30z', '#fffaf0') + appLogo(0, -41, 28, tone.deep),
      ) +
      b.line('M-78 -82H78', tone.light, 1.4)
    )
  }),
  stickers: lying(220, 190, 'sky', (b, tone) => {
    // The white line is 7 wide, but the fill covers its inner half, which leaves a rim of 3.5. The
    // path must be drawn around 0, 0, because the shift is added here.
    const piece = (x: number, y: number, path: string, colours: [string, string]) =>
      at(x, y, b.line(path, '#fff', 7) + b.flat(path, b.linear(colours, 0.5, 1)))
    const round = (r: number) => oval(0, 0, r, r)
    // The sheet and its stickers are turned as one, so they stay in place on it. The blossom and
    // the leaf do not go through `piece` and bring their own white ground.
    return at(
      0,
      -95,
      b.resting(sheet(b, -84, -88, 168, 176, [tone.pale, tone.light]), 'M-84 -88h168v176h-168z') +
        piece(-46, -50, round(20), ['#f4b04d', '#df8426']) +
        piece(10, -54, 'M-20 14C-24 -10 -8 -20 0 -20S24 -10 20 14z', [
          shades('celadon').soft,
          shades('celadon').dark,
        ]) +
        piece(56, -40, 'M0 -24L8 -8L24 -4L12 8L14 24L0 16L-14 24L-12 8L-24 -4L-8 -8z', [
          shades('rouge').soft,
          shades('rouge').main,
        ]) +
        at(-44, 8, b.flat(round(22), '#fff') + b.blossom(0, 0, 19, 'rouge')) +
        piece(10, 8, 'M-22 12h44a10 10 0 0 0 -6 -18a13 13 0 0 0 -24 -4a10 10 0 0 0 -14 22z', [
          '#fdfdff',
          '#b9cfe2',
        ]) +
        at(56, 32, b.flat(oval(0, -6, 15, 26), '#fff') + b.leaf(0, 16, 44, 0)) +
        piece(-40, 58, 'M-26 0C-10 -18 14 -16 22 -2L32 -12V12L22 4C12 16 -12 16 -26 0z', [
          '#f08a5c',
          '#cf4a32',
        ]) +
        piece(14, 60, 'M-14 -14h28v28h-28z', [shades('indigo').soft, shades('indigo').dark]),
      1,
      -7,
    )
  }),
  'wax-seal': lying(220, 170, 'lacquer', (b, tone) => {
    // Takes its own shades because only the first blot follows the chosen tone, while the other
    // two stay brass and indigo.
    const wax = (x: number, y: number, ownTone: Shades) => {
      const blot = 'M0 -27C16 -30 29 -16 27 0C31 16 14 29 0 26C-16 31 -29 16 -26 0C-30 -16 -15 -29 0 -27z'
      return at(
        x,
        y,
        b.resting(b.solid(blot, ownTone, 6, 0.8), blot) +
          b.line(oval(0, 0, 17, 17), ownTone.deep, 1.4, 0.6) +
          appLogo(0, 0, 20, ownTone.deep),
      )
    }
    // Used for the drawing and again, joined with the brass plate, as the outline for `b.resting`,
    // so both parts rest as one object.
    const handle = 'M-12 -62C-22 -40 -8 -26 -9 -8H9C8 -26 22 -40 12 -62C8 -70 -8 -70 -12 -62z'
    return (
      at(
        -52,
        -70,
        b.resting(
          b.solid(handle, 'walnut', 6, 0.5) + b.solid('M-20 -8H20V12H-20z', 'brass', 4, 0.9),
          `${handle}M-20 -8H20V12H-20z`,
          5,
        ),
        1.15,
        -24,
      ) +
      at(50, -118, b.resting(b.solid('M-46 -8H46V8H-46z', tone, 4, 0.7), 'M-46 -8H46V8H-46z'), 1, -14) +
      wax(14, -64, tone) +
      wax(74, -56, shades('brass')) +
      wax(44, -16, shades('indigo'))
    )
  }),
  planner: lying(160, 206, 'clay', (b, tone) => {
    const cover = 'M-66 -200H66Q74 -200 74 -192V-10Q74 -2 66 -2H-66Q-74 -2 -74 -10V-192Q-74 -200 -66 -200z'
    // The pages come first and show 5 to the right of the cover and 3 below it. The print starts
    // at -50 to leave room for the rings, whose thin pale line lies one unit above the thick dark
    // one. The band comes last and crosses the print.
    return (
      b.resting(b.flat('M-62 -196H79V1H-62z', '#efe6d3') + b.solid(cover, tone, 6, 0.25), cover) +
      b.printed(
        'M-50 -198H72V-4H-50z',
        tone,
        [10, -104, 96],
        appLogo(10, -120, 34, tone.deep) + writing(b, -8, -88, 36, 2, 8, tone.deep),
      ) +
      b.line(
        Array.from({ length: 12 }, (_, n) => `M-82 ${-186 + n * 15}h22`).join(''),
        shades('silver').deep,
        5,
      ) +
      b.line(
        Array.from({ length: 12 }, (_, n) => `M-82 ${-187 + n * 15}h21`).join(''),
        shades('silver').pale,
        2.4,
      ) +
      b.solid('M50 -198H58V-4H50z', 'ink', 2, 0.1)
    )
  }),
  postcards: lying(230, 190, 'sky', (b, tone) => {
    // Cards are drawn around their own middle, so they turn in place. A picture of 120 by 80
    // leaves a white border of 6 on the sides and 3 above and below.
    const card = (x: number, y: number, turn: number, picture: string) =>
      at(x, y, b.resting(b.flat('M-66 -46H66V46H-66z', '#fffdf7') + picture, 'M-66 -46H66V46H-66z'), 1, turn)
    const back =
      b.line('M4 -36V36M14 -4H54M14 8H54M14 20H54', '#b9ad9a', 1) +
      b.flat('M36 -38H58V-14H36z', shades('rouge').soft) +
      b.blossom(47, -26, 8) +
      b.line('M24 -26q8 -6 16 0t14 0', '#6b6158', 1.4, 0.7) +
      writing(b, -56, -28, 48, 5, 11, '#6f7d8f')
    // The written side lies at the bottom of the pile. Only the middle card can show a requested
    // print; the last one keeps its clay landscape.
    return (
      card(26, -134, 10, back) +
      card(-30, -92, -9, canvas(b, [-60, -40, 120, 80], tone)) +
      card(28, -48, 4, landscape(b, -60, -40, 120, 80, shades('clay')))
    )
  }),
}
