import { oval, turned, type Brush } from '../brush'
import { shades, type Shades } from '../shades'
import { at, appLogo, writing } from './parts'
import { lying, onWall, standing, standingFlat, type Thing } from './thing'

/** Mountains in mist with a sun, as printed or painted pictures in the shop show them. */
export function landscape(b: Brush, x: number, y: number, width: number, height: number, ink: Shades) {
  const frame = `M${x} ${y}h${width}v${height}h${-width}z`
  const ridge = (from: number, peaks: number[]) => {
    const step = width / (peaks.length - 1)
    const points = peaks.map((up, n) => [x + n * step, y + height * (from - up)] as const)
    const path = points
      .slice(1)
      .map(([px, py], n) => {
        const [fx, fy] = points[n]!
        return `C${fx + step * 0.45} ${fy} ${px - step * 0.45} ${py} ${px} ${py}`
      })
      .join('')
    return `M${points[0]![0]} ${points[0]![1]}${path}V${y + height}H${x}z`
  }
  const fade = (colour: string, opacity: number) =>
    b.linear([`${colour} 0 ${opacity}`, `${colour} .7 0`], 0, 1)
  return b.inside(
    frame,
    b.flat(frame, b.linear(['#f7efe0', '#fbf8f0'], 0, 1)) +
      b.flat(oval(x + width * 0.7, y + height * 0.24, width * 0.09, width * 0.09), shades('rouge').soft) +
      b.flat(ridge(0.5, [0.02, 0.16, 0.05, 0.2, 0.08, 0.14, 0]), fade(ink.soft, 0.8)) +
      b.flat(ridge(0.62, [0.1, 0.02, 0.17, 0.04, 0.1, 0.02, 0.12]), fade(ink.main, 0.9)) +
      b.flat(ridge(0.8, [0.02, 0.12, 0.03, 0.06, 0.16, 0.05, 0.08]), b.linear([ink.dark, ink.soft], 0, 1)),
  )
}

function framed(b: Brush, width: number, height: number, wood: Shades, content: string) {
  const [x, w, h] = [-width / 2, width, height]
  const bar = 13
  return (
    b.solid(`M${x} ${-h}h${w}v${h}h${-w}z`, wood, 3, 0.2) +
    b.line(
      `M${x} ${-h}l${bar} ${bar}M${-x} ${-h}l${-bar} ${bar}M${x} 0l${bar} ${-bar}M${-x} 0l${-bar} ${-bar}`,
      wood.deep,
      0.8,
      0.5,
    ) +
    b.flat(`M${x + bar} ${-h + bar}h${w - bar * 2}v${h - bar * 2}h${-(w - bar * 2)}z`, '#fdfbf5') +
    b.flat(
      `M${x + bar} ${-h + bar}h${w - bar * 2}v5h${-(w - bar * 2 - 5)}v${h - bar * 2 - 5}h-5z`,
      b.linear(['#5b4a38 0 .3', '#5b4a38 1 .1'], 0, 1),
    ) +
    content
  )
}

/** A sheet of paper, too thin to show more than a light edge. */
export const sheet = (b: Brush, x: number, y: number, width: number, height: number, colours: string[]) =>
  b.flat(`M${x} ${y}h${width}v${height}h${-width}z`, b.linear(colours, 0.8, 1)) +
  b.line(`M${x} ${y + height}V${y}h${width}`, '#fff', 0.8, 0.8)

const threadBook = (b: Brush, tone: Shades) =>
  b.flat('M-66 -194H72V-2Q72 2 68 2H-66z', b.linear(['#efe6d3', '#d9cdb4'])) +
  b.line('M70 -190V0M71.6 -190V0', '#c4b594', 0.5) +
  b.solid('M-70 -198H66Q68 -198 68 -196V-4Q68 -2 66 -2H-70z', tone, 5, 0.1) +
  b.printed('M-56 -198H66V-2H-56z', tone, [6, -66, 84]) +
  b.line('M-56 -198V-2M-70 -178h14M-70 -142h14M-70 -104h14M-70 -66h14M-70 -24h14', '#f7efdd', 1.6) +
  b.flat('M14 -180h32v92h-32z', '#fbf6ea') +
  b.line('M17 -177h26v86h-26z', tone.main, 0.8) +
  appLogo(30, -156, 20, tone.deep) +
  writing(b, 22, -136, 16, 4, 10, tone.deep)

const brush = (b: Brush, x: number, top: number, lean: number, hair: number) =>
  at(
    x,
    -70,
    b.tube(`M0 0V${top}`, 6, 'bamboo', 0.3) +
      b.solid(
        `M-4 ${top}C-6 ${top - hair * 0.4} -3 ${top - hair * 0.8} 0 ${top - hair}C3 ${top - hair * 0.8} 6 ${top - hair * 0.4} 4 ${top}z`,
        'ink',
        2,
        0.2,
      ) +
      b.flat(`M-4 ${top}h8v6h-8z`, shades('lacquer').main),
    1,
    lean,
  )

/** Pictures, books and letters, and what belongs to them. */
export const paper: Record<string, Thing> = {
  'framed-picture': standingFlat(210, 210, 'wood', (b, tone) =>
    framed(
      b,
      210,
      210,
      tone,
      b.flat('M-68 -176H68V-40H-68z', b.linear(['#f8f0e0', '#efe4cf'], 0.4, 1)) +
        b.printed(
          'M-68 -176H68V-40H-68z',
          shades('paper'),
          [0, -108, 116],
          landscape(b, -68, -176, 136, 136, shades('jade')),
        ) +
        b.line('M40 -30q8 -5 14 0t12 -1', '#8a8378', 1),
    ),
  ),
  'wave-print': lying(
    210,
    160,
    'indigo',
    (b, tone) => {
      const frame = 'M-88 -142H88V-22H-88z'
      const crest = (x: number, y: number, k: number, colour: string) =>
        at(
          x,
          y,
          b.flat(
            'M-60 40C-50 0 -20 -34 20 -34C44 -34 58 -18 56 -4C48 -14 34 -18 22 -12C6 -4 2 18 12 40z',
            colour,
          ) +
            b.line('M-44 36C-34 4 -10 -20 22 -22M-28 38C-20 12 -4 -6 18 -12', '#fff', 1.6, 0.6) +
            b.flat(
              'M20 -34C46 -36 62 -16 56 -2C52 -10 46 -8 46 -2C40 -10 34 -8 34 -2C28 -10 22 -8 20 0C14 -10 12 -22 20 -34z',
              '#fdfaf2',
            ),
          k,
        )
      return (
        sheet(b, -105, -160, 210, 160, ['#fffdf7', '#f3ecdd']) +
        b.printed(
          frame,
          tone,
          [0, -82, 100],
          b.inside(
            frame,
            b.flat(frame, b.linear(['#f3e6cf', '#dfe6ea'], 0, 1)) +
              b.flat(oval(46, -118, 11, 11), shades('rouge').soft) +
              crest(-34, -76, 1.25, tone.soft) +
              crest(66, -56, 0.9, tone.main) +
              b.flat('M-90 -40C-60 -54 -40 -34 -10 -42S50 -52 90 -36V0H-90z', tone.dark) +
              b.line('M-86 -30q14 -8 28 0t28 0 28 0 28 0 28 0 28 0', '#fff', 1.4, 0.5) +
              b.flat('M2 -46q20 9 42 -2l-5 9q-16 6 -32 1z', '#4a3426') +
              b.flat('M18 -46l2 -17l13 14z', '#fdfaf2'),
          ),
        ) +
        b.line('M66 -11q6 -4 10 0t10 -1M-86 -11h18', '#8a8378', 1)
      )
    },
    'M-105 -160H105V0H-105z',
  ),
  hangingscroll: onWall(
    120,
    290,
    'celadon',
    (b, tone) =>
      b.line('M-24 -272L0 -290L24 -272', shades('lacquer').dark, 1.6) +
      b.solid('M-46 -272H46V-12H-46z', tone, 4, 0.05) +
      b.flat('M-46 -272h4v260h-4zM42 -272h4v260h-4z', tone.dark, 0.5) +
      b.flat('M-34 -222H34V-62H-34z', '#f9f3e6') +
      b.printed(
        'M-34 -222H34V-62H-34z',
        shades('paper'),
        [0, -130, 62],
        landscape(b, -34, -222, 68, 160, tone.main === shades('porcelain').main ? shades('ink') : tone),
      ) +
      writing(b, 20, -214, 3, 5, 6, '#4a443c') +
      b.flat('M19 -180h5v5h-5z', shades('rouge').main) +
      b.solid('M-50 -278H50V-270H-50z', 'walnut', 2, 0.2) +
      b.solid('M-58 -14H58V-3H-58z', 'walnut', 3, 0.3) +
      b.flat('M-60 -14h6v11h-6zM54 -14h6v11h-6z', shades('cream').soft),
    'M-48 -276H48V-4H-48z',
  ),
  books: standingFlat(
    186,
    204,
    'jade',
    (b) => {
      const volume = (x: number, width: number, height: number, tone: Shades) =>
        b.solid(`M${x} ${-height}h${width}V0h${-width}z`, tone, 5, 0.1) +
        b.flat(`M${x + width * 0.22} ${-height + 22}h${width * 0.56}v74h${-width * 0.56}z`, '#fbf6ea') +
        appLogo(x + width / 2, -height + 38, width * 0.42, tone.deep) +
        writing(b, x + width * 0.34, -height + 54, width * 0.32, 5, 8, tone.deep) +
        b.line(`M${x + 3} ${-26}h${width - 6}M${x + 3} -20h${width - 6}`, shades('brass').soft, 1.2)
      const cover = shades('dough')
      return (
        volume(-92, 40, 196, shades('jade')) +
        volume(-50, 40, 196, shades('rouge')) +
        volume(-8, 40, 196, shades('indigo')) +
        at(
          36,
          0,
          b.solid('M0 -190H50V0H0z', cover, 5, 0.05) +
            b.blossom(28, -128, 12, 'rouge') +
            b.blossom(16, -108, 8, 'rouge') +
            b.line('M8 -70C18 -90 20 -100 28 -128', shades('walnut').main, 2) +
            b.leaf(16, -92, 18, 70, 'leaf') +
            b.leaf(11, -80, 16, -40, 'leaf'),
        )
      )
    },
    180,
  ),
  'picture-book': lying(170, 206, 'rouge', (b, tone) => {
    const cover = 'M-76 -200H76V0H-76z'
    const plate = 'M-44 -176H60V-72H-44z'
    return (
      b.resting(b.flat('M-70 -196H82V4H-70z', '#efe6d3') + b.solid(cover, tone, 5, 0.1), cover) +
      b.line('M-60 -200V0', tone.deep, 2, 0.5) +
      b.flat(plate, '#fbf6ea') +
      b.printed(plate, shades('paper'), [8, -124, 84], landscape(b, -44, -176, 104, 104, tone)) +
      appLogo(-30, -44, 26, tone.pale) +
      writing(b, -8, -50, 62, 2, 12, tone.pale)
    )
  }),
  'pop-up-book': standing(244, 150, 'sky', (b) => {
    const red = shades('lacquer')
    const pavilion =
      b.solid('M-30 -70H30V-30H-30z', 'paper', 3, 0) +
      b.flat('M-26 -66h8v36h-8zM-4 -66h8v36h-8zM18 -66h8v36h-8z', red.main) +
      b.solid('M-52 -70C-36 -74 -18 -88 0 -104C18 -88 36 -74 52 -70C40 -66 -40 -66 -52 -70z', 'jade', 4, 0) +
      b.flat('M-4 -112h8v10h-8z', red.main) +
      b.flat('M-34 -32H34V-26H-34z', shades('cream').dark)
    const tree = (x: number, y: number, k: number) =>
      at(
        x,
        y,
        b.flat('M-2 0h4v-26h-4z', shades('walnut').main) +
          b.solid('M0 -70C20 -62 26 -30 12 -22C6 -18 -6 -18 -12 -22C-26 -30 -20 -62 0 -70z', 'leaf', 5, 0),
        k,
      )
    const page = shades('paper')
    return (
      b.flat(
        'M-118 -8C-70 -22 -30 -18 0 -6C30 -18 70 -22 118 -8V-2C70 -14 30 -10 0 2C-30 -10 -70 -14 -118 -2z',
        shades('indigo').main,
      ) +
      b.flat(
        'M-112 -44C-70 -58 -30 -54 0 -42V-6C-30 -18 -70 -22 -118 -8z',
        b.linear([page.main, page.pale, page.dark]),
      ) +
      b.flat(
        'M112 -44C70 -58 30 -54 0 -42V-6C30 -18 70 -22 118 -8z',
        b.linear([page.dark, page.pale, page.main]),
      ) +
      b.flat(
        'M-30 -16C-60 -24 -90 -24 -112 -18C-80 -34 -40 -30 0 -28S80 -36 112 -18C90 -24 60 -24 30 -16C10 -10 -10 -10 -30 -16z',
        shades('sky').soft,
        0.7,
      ) +
      tree(-72, -28, 0.9) +
      tree(76, -26, 1.05) +
      tree(54, -34, 0.7) +
      at(0, 6, pavilion)
    )
  }),
  threadbook: lying(150, 204, 'indigo', (b, tone) => threadBook(b, tone), 'M-70 -198H72V-2H-70z'),
  'window-journal': lying(
    150,
    206,
    'indigo',
    (b, tone) => {
      const lit = [3, 8, 10, 17, 22, 24, 29, 33]
      const windows = Array.from({ length: 40 }, (_, n) => {
        const [x, y] = [-46 + (n % 5) * 23, -184 + Math.floor(n / 5) * 22]
        return b.flat(
          `M${x} ${y}h11v13h-11z`,
          lit.includes(n) ? '#f7cf7a' : tone.deep,
          lit.includes(n) ? 1 : 0.45,
        )
      }).join('')
      return (
        b.flat('M-66 -198H74V-2H-66z', '#efe6d3') +
        b.solid('M-70 -202H66Q72 -202 72 -196V-8Q72 -2 66 -2H-70z', tone, 6, 0.05) +
        b.line('M-60 -202V-2', tone.deep, 1.4, 0.5) +
        windows +
        b.flat('M20 -2h7v24l-3.5 -5l-3.5 5z', shades('rouge').main) +
        b.line('M60 -202V-2', shades('rouge').soft, 3.4)
      )
    },
    'M-70 -202H72V-2H-70z',
  ),
  stationery: lying(230, 200, 'blush', (b, tone) => {
    const lines = Array.from({ length: 8 }, (_, n) => `M${-74 + n * 15} -182V-28`).join('')
    return (
      at(
        -18,
        -6,
        b.resting(
          sheet(b, -62, -184, 124, 172, [tone.pale, tone.light]) +
            at(6, 0, b.line(lines, tone.main, 0.9)) +
            b.blossom(40, -40, 13, 'rouge') +
            b.leaf(32, -36, 18, -60, 'leaf'),
          'M-62 -184h124v172h-124z',
        ),
        1,
        -5,
      ) +
      at(
        38,
        2,
        b.resting(
          b.flat('M-74 -96H74V0H-74z', b.linear(['#fffaf1', '#ecdfcb'], 0.5, 1)) +
            b.flat('M-74 -96L0 -38L74 -96z', b.linear(['#fffdf8', '#f0e5d3'], 0, 1)) +
            b.line('M-74 0L-14 -48M74 0L14 -48', '#d8c8ae', 1) +
            b.line('M-74 -96L0 -38L74 -96', '#d8c8ae', 1.2) +
            b.solid('M-15 -40C-18 -56 16 -58 17 -42C20 -26 -12 -22 -15 -40z', 'lacquer', 4, 0.7) +
            appLogo(1, -41, 15, shades('lacquer').deep),
          'M-74 -96H74V0H-74z',
        ),
        1,
        7,
      )
    )
  }),
  cards: lying(230, 180, 'rouge', (b, tone) => {
    const card = (x: number, y: number, turn: number, ground: Shades, picture: string) =>
      at(
        x,
        y,
        b.resting(
          b.flat('M-42 -118H42V0H-42z', b.linear([ground.pale, ground.light], 0.6, 1)) +
            b.line('M-36 -112H36V-6H-36z', shades('brass').main, 1.3) +
            picture,
          'M-42 -118H42V0H-42z',
        ),
        1,
        turn,
      )
    return (
      card(
        -58,
        -24,
        -13,
        shades('celadon'),
        b.leaf(0, -22, 54, -8, 'jade') + b.leaf(2, -30, 40, 30, 'jade') + b.leaf(-2, -34, 34, -44, 'jade'),
      ) +
      card(
        2,
        -42,
        -1,
        shades('cream'),
        b.blossom(0, -70, 22, 'rouge') + b.blossom(-16, -42, 12, 'rouge') + b.leaf(10, -44, 24, 120, 'leaf'),
      ) +
      card(
        60,
        -10,
        11,
        tone,
        b.flat(oval(0, -70, 24, 24), shades('brass').light) +
          appLogo(0, -70, 30, tone.dark) +
          b.line('M-18 -30h36', shades('brass').main, 1.6),
      )
    )
  }),
  brushpot: standing(
    130,
    204,
    'bamboo',
    (b, tone) =>
      brush(b, -16, -74, -11, 28) +
      brush(b, 2, -92, 1, 32) +
      brush(b, 18, -70, 12, 24) +
      b.solid(turned('41,-92 40,-50 41,-4 41,0!'), tone, 10, 0.2) +
      b.flat(oval(0, -92, 41), b.linear([tone.soft, tone.light, tone.main])) +
      b.flat('M-36 -91.5a36 6.4 0 0 0 72 0a36 6.4 0 0 1 -72 0z', tone.dark) +
      b.line('M-41 -54a41 8 0 0 0 82 0M-41 -50a41 8 0 0 0 82 0', tone.dark, 1, 0.5) +
      appLogo(-6, -20, 26, tone.dark),
  ),
  inkstone: standing(
    180,
    70,
    'ink',
    (b, tone) =>
      b.solid(turned('74,-24 76,-10 72,0!'), tone, 8, 0.25) +
      b.flat(oval(0, -24, 74, 20), b.linear([tone.soft, tone.main, tone.dark], 0.7, 1)) +
      b.flat(oval(2, -23, 60, 14.5), b.linear([tone.deep, tone.dark], 0.6, 1)) +
      b.flat('M-52 -20a60 14.5 0 0 1 58 -16C-6 -32 -18 -24 -14 -14C-34 -12 -48 -14 -52 -20z', '#101216') +
      b.shine('M-44 -22C-38 -28 -28 -31 -18 -32', 1.8, 0.45) +
      at(
        34,
        -26,
        b.solid('M-9 -42L9 -42L9 0L-9 0z', { ...tone, main: '#23252b', soft: '#3a3d46' }, 3, 0.3) +
          appLogo(0, -26, 12, shades('brass').main),
        1,
        24,
      ),
  ),
  'fountain-pen': lying(
    236,
    120,
    'walnut',
    (b, tone) =>
      at(
        0,
        -60,
        b.solid('M-112 -9C-116 -9 -116 9 -112 9L-12 11V-11z', tone, 5, 0.6) +
          b.line('M-100 -3C-70 -6 -40 0 -14 -4M-104 4C-70 2 -50 7 -16 4', tone.deep, 0.9, 0.5) +
          b.solid('M-12 -11H-5V11H-12z', 'brass', 2, 0.8) +
          b.solid('M-5 -9L44 -6.5V6.5L-5 9z', 'ink', 4, 0.7) +
          b.solid('M44 -7C66 -8 84 -4 108 0C84 4 66 8 44 7z', 'brass', 3, 0.9) +
          b.line('M70 0H107', shades('brass').deep, 0.8) +
          b.flat(oval(70, 0, 2, 2), shades('brass').deep),
        1,
        24,
      ) +
      at(
        40,
        -94,
        b.solid('M-40 -12H44C52 -12 52 12 44 12H-40z', tone, 5, 0.6) +
          b.solid('M-40 -12H-31V12H-40z', 'brass', 2, 0.8) +
          b.tube('M-28 -4H30', 4, 'brass', 0.9),
        1,
        24,
      ),
    'M-102 -114L52 -46L96 -18L48 -28L-106 -96zM8 -122L84 -88L74 -68L-2 -102z',
  ),
  bookmark: lying(214, 210, 'rouge', (b, tone) =>
    (
      [
        [-70, -12, -17, tone],
        [-35, -26, -8, shades('cream')],
        [70, -14, 17, tone],
        [35, -26, 9, shades('cream')],
        [1, 0, 0, tone],
      ] as const
    )
      .map(([x, y, turn, own]) => {
        return at(
          x,
          y,
          b.resting(
            b.solid('M-16 -160H16V-8L0 -2L-16 -8z', own, 3, 0.25) +
              b.line('M-12 -156V-11M12 -156V-11', own.light, 0.9) +
              b.blossom(0, -110, 10, 'blush') +
              b.leaf(0, -96, 18, 160) +
              b.blossom(1, -56, 8, 'blush') +
              b.line('M0 -160C-3 -172 5 -178 0 -188', shades('brass').main, 1.3),
            'M-16 -160H16V-8L0 -2L-16 -8z',
          ),
          1,
          turn,
        )
      })
      .join(''),
  ),
  'brass-leaf': lying(170, 200, 'brass', (b, tone) => {
    const lobe =
      'M0 -6C-20 -14 -40 -8 -58 -26C-50 -40 -62 -56 -76 -70C-60 -78 -52 -92 -50 -112C-38 -104 -28 -108 -22 -126C-14 -140 -6 -158 0 -182C6 -158 14 -140 22 -126C28 -108 38 -104 50 -112C52 -92 60 -78 76 -70C62 -56 50 -40 58 -26C40 -8 20 -14 0 -6z'
    const veins =
      'M0 10V-170M0 -30L-54 -30M0 -30L54 -30M0 -52L-68 -70M0 -52L68 -70M0 -84L-46 -104M0 -84L46 -104M0 -116L-20 -132M0 -116L20 -132M-30 -60L-38 -44M30 -60L38 -44M-34 -62L-44 -80M34 -62L44 -80'
    return at(
      0,
      -8,
      b.resting(b.solid(lobe, tone, 5, 0.8), lobe) +
        b.inside(lobe, b.line(veins, tone.deep, 1.5) + at(-0.8, -0.8, b.line(veins, tone.pale, 0.8))) +
        b.tube('M0 -8C0 4 3 10 6 16', 4, tone, 0.8),
      1,
      14,
    )
  }),
  'brass-window': lying(150, 206, 'rouge', (b, tone) => {
    const plate = 'M-34 -150H34V0H-34z'
    const window =
      'M0 -118A18 18 0 0 1 20 -92A18 18 0 0 1 20 -58A18 18 0 0 1 -20 -58A18 18 0 0 1 -20 -92A18 18 0 0 1 0 -118z'
    const bars =
      'M-34 -126H34M-34 -24H34M0 -150V-118M0 -38V0M-34 -75H-24M24 -75H34M-17 -150V-126M17 -150V-126M-17 -24V0M17 -24V0M-24 -75H24M0 -118V-38'
    return at(
      -14,
      -4,
      at(3, 4, b.haze(plate + window + bars, '#3c3024', 5, 0.3)) +
        b.tube(bars, 3, 'brass', 0.8) +
        b.tube(window, 4.5, 'brass', 0.8) +
        b.tube(plate, 6, 'brass', 0.8) +
        b.line('M0 -150C-4 -196 56 -196 58 -150', tone.main, 2.4) +
        b.solid('M52 -150H64L66 -138H50z', tone, 3, 0.3) +
        b.line('M52 -136L48 -92M55 -136L53 -90M58 -136V-89M61 -136L63 -90M64 -136L68 -92', tone.main, 2.6),
      1,
      -8,
    )
  }),
  washi: standing(196, 110, 'celadon', (b, tone) => {
    const roll = (x: number, y: number, ownTone: Shades) =>
      at(
        x,
        y,
        b.solid(
          `M-34 -34a34 34 0 0 1 34 -34h22a34 34 0 0 1 0 68h-22a34 34 0 0 1 -34 -34z`,
          ownTone,
          6,
          0.15,
        ) +
          b.flat(oval(0, -34, 34, 34), b.linear([ownTone.light, ownTone.soft], 0.6, 1)) +
          b.line([32, 29, 26].map((r) => oval(0, -34, r, r)).join(''), ownTone.main, 0.5, 0.7) +
          b.flat(oval(0, -34, 22, 22), '#efe3cb') +
          b.flat(oval(0, -34, 19, 19), b.linear(['#8f7a5a', '#cdb98f'], 0.6, 1)),
      )
    return (
      roll(-50, -14, shades('sky')) +
      roll(34, -16, shades('blush')) +
      roll(-14, 0, tone) +
      b.flat('M-14 0C10 0 40 2 84 0L88 -5L84 -10C50 -8 30 -9 12 -10z', tone.soft) +
      b.line('M20 -5q5 -4 10 0t10 0 10 0 10 0 10 0', tone.dark, 0.9)
    )
  }),
}
