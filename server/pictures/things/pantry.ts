import { oval, turned, spots, type Brush } from '../brush'
import { shades, type Shades } from '../shades'
import { at, crate, glass, appLogo, label } from './parts'
import { onFeet, standing, type Thing } from './thing'

function caddy(b: Brush, tone: Shades) {
  return (
    b.solid(turned('36,-84 36,-6 35,0!'), tone, 10, 0.5) +
    b.printed(turned('36,-84 36,-6 35,0!'), tone, [0, -42, 64]) +
    b.solid(turned('38,-104 38,-78!'), tone, 7, 0.5) +
    b.flat(oval(0, -104, 38), b.linear([tone.soft, tone.light, tone.main], 0.8, 1)) +
    b.flat(oval(0, -104, 11), tone.main, 0.7) +
    (b.print && !b.print.isRepeat ? '' : label(b, 42, -66, 50, tone)) +
    b.shine('M-31 -98V-84M-29 -70V-14', 2.6, 0.45)
  )
}

const standingLeaves = (b: Brush) =>
  spots(
    '-20,0,-9,52 -13,1,6,62 -6,0,-5,48 1,1,3,66 8,0,-4,54 14,1,9,60 20,0,5,44 -10,-62,16,40 12,-70,-14,36',
    (x, y, turn, length) => at(x, y - 6, at(0, 0, b.leaf(0, 0, length, 0, 'leaf'), 1, turn)),
  )

function mooncake(b: Brush) {
  const crust = shades('ochre')
  const scallops = Array.from({ length: 16 }, (_, n) => {
    const a = (n / 16) * Math.PI * 2
    return oval(Math.cos(a) * 43, Math.sin(a) * 21, 9.5, 7.5)
  }).join('')
  const petals = Array.from({ length: 8 }, (_, n) => {
    const a = (n / 8) * Math.PI * 2
    return `M0 0Q${Math.cos(a - 0.3) * 24} ${Math.sin(a - 0.3) * 12} ${Math.cos(a) * 33} ${Math.sin(a) * 16.5}Q${Math.cos(a + 0.3) * 24} ${Math.sin(a + 0.3) * 12} 0 0`
  }).join('')
  const side = `M-52 -34V-12C-46 10 46 10 52 -12V-34z`
  const ribs = Array.from({ length: 13 }, (_, n) => {
    const x = Math.cos((n / 12) * Math.PI) * 50
    return `M${x} ${-30 + Math.sqrt(1 - (x / 52) ** 2) * 20}v22`
  }).join('')
  return (
    b.solid(side, crust, 8, 0.3) +
    b.inside(side, b.line(ribs, crust.deep, 2.4, 0.35)) +
    at(
      0,
      -34,
      b.flat(scallops, crust.soft) +
        b.solid(oval(0, 0, 46, 23), crust, 5, 0.5) +
        b.line(petals, crust.dark, 1.8) +
        b.line(oval(0, 0, 39, 19.5), crust.dark, 1.6) +
        b.flat(oval(0, 0, 7, 3.6), crust.light),
    )
  )
}

/** Half a cake with its cut towards the viewer: crust, filling, yolk. */
function halfMooncake(b: Brush) {
  const crust = shades('ochre')
  const scallops = Array.from({ length: 9 }, (_, n) => {
    const a = Math.PI + (n / 8) * Math.PI
    return oval(Math.cos(a) * 43, Math.sin(a) * 21, 9, 7)
  }).join('')
  return (
    at(
      0,
      -30,
      b.flat(scallops, crust.soft) +
        b.solid('M-47 0a47 23 0 0 1 94 0z', crust, 5, 0.5) +
        b.line('M-39 -2a39 18 0 0 1 78 0M0 -2L-24 -13M0 -2V-18M0 -2L24 -13', crust.dark, 1.6),
    ) +
    b.solid('M-50 -30H50V-3Q50 0 47 0H-47Q-50 0 -50 -3z', crust, 4, 0.2) +
    b.flat('M-45 -26H45V-4H-45z', b.linear(['#9a5a30', '#7c4020'], 0, 1)) +
    b.flat(oval(-4, -15, 13, 10.5), b.radial(['#ffc25c', '#f39422', '#d9700f'], 0.4, 0.35, 0.7))
  )
}

const cookie = (b: Brush, x: number, y: number, dough: Shades) =>
  b.solid(`M${x - 24} ${y}a24 11 0 0 1 48 0v5a24 11 0 0 1 -48 0z`, dough, 4, 0.1) +
  b.flat(oval(x, y, 24, 11), b.radial([dough.light, dough.soft, dough.main], 0.4, 0.35, 0.7)) +
  b.line(`M${x - 14} ${y - 3}q7 -5 14 -1t13 0M${x - 15} ${y + 3}q8 -4 15 0t13 -1`, dough.dark, 1.4, 0.5) +
  spots('-8,0 6,-5 9,4 -2,6', (dx, dy) => b.flat(oval(x + dx, y + dy, 1.3, 0.9), '#fff'))

function sweet(b: Brush, x: number, y: number, turn: number, tone: Shades) {
  const twist = (side: number) =>
    b.flat(
      `M${side * 15} 0L${side * 31} -11L${side * 28} -4L${side * 34} 0L${side * 28} 5L${side * 31} 11z`,
      b.linear([tone.light, tone.soft], 0, 1),
      0.9,
    )
  return at(
    x,
    y,
    twist(-1) +
      twist(1) +
      b.solid('M-17 -8C-17 -12 17 -12 17 -8V8C17 12 -17 12 -17 8z', shades('cream'), 4, 0.5) +
      b.flat('M-9 -10.6C-3 -11 3 -11 9 -10.6V10.6C3 11 -3 11 -9 10.6z', tone.soft, 0.85) +
      appLogo(0, 0, 11, tone.deep),
    1,
    turn,
  )
}

const chestnut = (b: Brush, x: number, y: number, size: number) =>
  at(
    x,
    y,
    b.solid('M0 -34C12 -28 25 -16 24 -5C23 4 -23 4 -24 -5C-25 -16 -12 -28 0 -34z', shades('tea'), 7, 0.8) +
      b.flat('M-24 -6C-14 -11 14 -11 24 -6C23 4 -23 4 -24 -6z', shades('kraft').main) +
      b.shine('M-13 -18C-11 -22 -8 -25 -5 -27', 2.6, 0.5),
    size,
  )

const peeledChestnut = (b: Brush, x: number, y: number) =>
  b.solid(`M${x} ${y - 20}c10 3 15 9 14 15c-2 7 -26 7 -28 0c-1 -6 4 -12 14 -15z`, 'ochre', 4, 0.6)

const dumpling = (b: Brush, x: number, y: number, tone: Shades) => b.solid(oval(x, y, 15, 14), tone, 6, 0.45)

export const pantry: Record<string, Thing> = {
  caddy: standing(80, 112, 'jade', (b, tone) => caddy(b, tone)),
  'two-caddies': standing(
    150,
    122,
    'clay',
    (b, tone) => at(-32, -10, caddy(b, tone)) + at(34, 0, caddy(b, tone)),
  ),
  'three-caddies': onFeet(
    '-60,84 58,84',
    standing(
      204,
      128,
      'clay',
      (b, tone) => at(0, -16, caddy(b, tone)) + at(-60, -6, caddy(b, tone)) + at(58, 0, caddy(b, tone)),
    ),
  ),
  'glass-of-leaves': standing(
    76,
    150,
    'jade',
    (b) =>
      glass(b, {
        rings: '36,-146 34,-70 31,-4 29,0!',
        drink: { colours: ['#dfe3a2', '#cdd583', '#b9c26c'], y: -122, radius: 35 },
        inside: standingLeaves(b),
      }) + b.shine('M-28 -132C-28 -90 -26 -50 -24 -18', 4, 0.7),
  ),
  teacake: standing(206, 206, 'clay', (b, tone) => {
    const paper = shades('paper')
    const pleats = Array.from({ length: 14 }, (_, n) => {
      const a = (n / 14) * Math.PI * 2 + 0.2
      return `M${Math.cos(a) * 96} ${-104 + Math.sin(a) * 96}L${Math.cos(a + 0.12) * 66} ${-104 + Math.sin(a + 0.12) * 66}`
    }).join('')
    return (
      b.tube('M-58 -2L-34 -50', 9, 'walnut', 0.2) +
      b.tube('M58 -2L34 -50', 9, 'walnut', 0.2) +
      b.solid('M-70 -9H70V-1H-70z', 'walnut', 3, 0.1) +
      b.solid(oval(0, -104, 99, 99), paper, 16, 0.1) +
      b.line(pleats, paper.dark, 1.6, 0.7) +
      b.flat(oval(0, -104, 52, 52), tone.main) +
      b.flat(oval(0, -104, 47, 47), '#fbf5e8') +
      b.line(oval(0, -104, 43, 43), tone.main, 1.2) +
      appLogo(0, -108, 50, tone.deep) +
      b.flat('M-8 -78h16v10h-16z', shades('rouge').main)
    )
  }),
  'cold-brew': onFeet(
    '-26,86 46,56',
    standing(150, 190, 'ochre', (b, tone) => {
      const flowers = '-14,-112 8,-118 18,-98 -20,-88 2,-92 -6,-52 14,-34 20,-66 -18,-24'
      return (
        at(
          -26,
          0,
          glass(b, {
            rings: '17,-164 17,-148 34,-124 38,-104 38,-8 35,0!',
            drink: { colours: [tone.light, tone.soft, tone.main], y: -124, radius: 34 },
            inside: spots(flowers, (x, y) => b.blossom(x, y, 4.6, 'ochre')),
          }) +
            b.solid(turned('19,-184 20,-160!'), 'wood', 5, 0.2) +
            b.flat(oval(0, -184, 19), shades('wood').soft) +
            label(b, 46, -92, 44, tone) +
            b.shine('M-31 -108V-14', 3.4, 0.75),
        ) +
        at(
          44,
          0,
          b.line('M0 -44C4 -62 18 -60 20 -44', '#cbbf9f', 1.4) +
            b.flat('M14 -48h12v10h-12z', tone.main) +
            b.flat('M0 -46L-24 -6L4 0z', b.linear(['#fffdf4', '#eadfc6'], 1, 1)) +
            b.flat('M0 -46L4 0L27 -9z', b.linear(['#e9dcbd', '#cdbb90'])) +
            b.flat(
              'M-15 -14L-21 -7L3 -1L2 -14C-4 -20 -10 -19 -15 -14zM2 -14L4 -1L23 -8C17 -19 10 -19 2 -14z',
              shades('leaf').dark,
              0.6,
            ),
        )
      )
    }),
  ),
  /** Sticks filled with tea leaves, and one of them in a glass. */
  'tea-sticks': onFeet(
    '-34,84 52,60',
    standing(180, 150, 'celadon', (b, tone) => {
      const stick = (x: number, top: number) =>
        b.tube(`M${x} -20V${top}`, 9, 'silver', 0.9) + b.tube(`M${x} ${top + 2}V${top + 16}`, 9, tone, 0.5)
      return (
        at(
          -34,
          0,
          b.flat('M-40 -72H40V0H-40z', tone.deep) +
            spots('-30,-118 -15,-128 0,-120 15,-130 30,-122', stick) +
            b.solid('M-42 -66H42V0H-42z', tone, 6, 0.2) +
            label(b, 50, -52, 40, tone),
        ) +
        at(
          52,
          0,
          glass(b, {
            rings: '30,-92 28,-40 25,-4 23,0!',
            drink: { colours: ['#e8b252', '#d8922f', '#b56d1a'], y: -66, radius: 28 },
            inside: b.tube('M-10 -10L10 -90', 8, 'silver', 0.9),
          }) +
            b.tube('M9 -86L16 -114', 8, 'silver', 0.9) +
            b.tube('M14.5 -108L17 -118', 8, tone, 0.5),
        )
      )
    }),
  ),
  'moon-cake': onFeet(
    '-36,110,-16 42,110',
    standing(190, 98, 'ochre', (b) => at(-36, -16, mooncake(b)) + at(42, 0, halfMooncake(b), 0.96)),
  ),
  dango: standing(200, 92, 'blush', (b) => {
    const stick = (y: number) => {
      const balls = (['blush', 'paper', 'leaf'] as const).map((tone, n) =>
        dumpling(
          b,
          -42 + n * 27,
          y,
          tone === 'leaf'
            ? { ...shades('jade'), main: '#9dbb7e', soft: '#b4cd97', dark: '#7d9b60' }
            : shades(tone),
        ),
      )
      return b.tube(`M-60 ${y}H72`, 3.6, 'bamboo', 0.2) + balls.join('')
    }
    const plate = shades('ink')
    return (
      b.solid(turned('96,-16 70,-4 50,0!'), plate, 5, 0.5) +
      b.flat(oval(0, -16, 96), b.linear([plate.soft, plate.main, plate.dark], 0.6, 1)) +
      at(2, 0, stick(-50), 1, -3) +
      at(-2, 0, stick(-30), 1.06, -3)
    )
  }),
  cookie: standing(200, 132, 'sky', (b, tone) => {
    const dough = shades('dough')
    return (
      b.solid(oval(-62, -66, 50, 62), tone, 6, 0.6) +
      b.line(oval(-60, -65, 41, 52), tone.light, 1.6) +
      appLogo(-66, -92, 30, tone.pale) +
      at(
        -20,
        0,
        b.solid(turned('66,-46! 66,0!'), tone, 10, 0.6) +
          b.flat(oval(0, -46, 66, 20), b.linear([tone.light, tone.pale, tone.soft])) +
          b.flat(oval(0, -45, 62, 17.5), tone.dark) +
          cookie(b, -30, -50, dough) +
          cookie(b, 28, -52, dough) +
          cookie(b, -2, -58, dough) +
          b.inside(`M-62 -45a62 17.5 0 0 0 124 0V-90H-62z`, cookie(b, 2, -42, dough)) +
          b.line('M-66 -36a66 13 0 0 0 132 0M-66 -4a66 13 0 0 0 132 0', tone.light, 1.6),
      ) +
      at(52, -8, cookie(b, 8, 0, dough)) +
      at(52, -8, cookie(b, 0, -9, dough))
    )
  }),
  'honey-pot': onFeet(
    '-14,100 52,36',
    standing(
      138,
      138,
      'ochre',
      (b) =>
        at(
          -14,
          0,
          glass(b, {
            rings: '38,-98 40,-90 46,-78 47,-12 42,0!',
            drink: { colours: ['#f2b63c', '#e49a1e', '#b9690c'], y: -84, radius: 42 },
          }) +
            b.solid(turned('40,-112 40,-94!'), 'brass', 5, 0.6) +
            b.flat(oval(0, -112, 40), shades('brass').light) +
            label(b, 50, -70, 46, shades('ochre')) +
            b.shine('M-39 -76V-18', 4, 0.7),
        ) +
        at(
          52,
          -10,
          b.tube('M-2 2L8 -84', 5, 'wood', 0.3) +
            b.solid(oval(-2, -2, 13, 15), 'wood', 5, 0.3) +
            b.line('M-14 -7h24M-15 -1h26M-13 5h22', shades('wood').deep, 1.6, 0.6),
        ),
    ),
  ),
  chestnut: onFeet(
    '-30,90 40,50 66,46',
    standing(
      176,
      124,
      'tea',
      (b) =>
        at(
          -30,
          0,
          glass(b, {
            rings: '34,-92 42,-80 43,-10 39,0!',
            drink: { colours: ['#d79a52', '#b87732', '#8b4f18'], y: -80, radius: 41 },
            inside: spots('-22,-4 6,-2 28,-8 -8,-22 18,-26 -26,-30 -2,-42 26,-46 -20,-52', (x, y) =>
              peeledChestnut(b, x, y),
            ),
          }) +
            b.solid(turned('37,-108 37,-88!'), 'kraft', 5, 0.1) +
            b.flat(oval(0, -108, 37), shades('kraft').soft) +
            b.line('M-37 -92a37 7.4 0 0 0 74 0', shades('rouge').main, 2.4) +
            b.shine('M-36 -76V-16', 3.6, 0.7),
        ) +
        chestnut(b, 40, -6, 1) +
        chestnut(b, 66, 0, 0.92),
    ),
  ),
  candy: onFeet(
    '-40,84 40,70',
    standing(
      168,
      96,
      'rouge',
      (b, tone) =>
        at(
          -40,
          0,
          crate(b, [-36, 0, 72, 60, 16], 'paper') +
            appLogo(0, -32, 30, tone.main) +
            b.line('M-36 -52h72M-36 -10h72', tone.main, 1.4),
        ) +
        sweet(b, 26, -32, 18, shades('jade')) +
        sweet(b, 62, -14, -24, tone) +
        sweet(b, 14, -10, -8, shades('ochre')),
    ),
  ),
}

export { caddy }
