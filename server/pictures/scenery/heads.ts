import { oval, type Brush } from '../brush'
import { at } from '../things/parts'
import {
  boat,
  pseudoRandom,
  cloud,
  crane,
  disc,
  halo,
  house,
  lanterns,
  many,
  mist,
  onRidge,
  pavilion,
  ridge,
  ripples,
  randomFraction,
  sky,
  stars,
  thing,
  tree,
  WIDE,
} from './land'
import type { Scenes } from './scenes'

/** A landscape that has only the parts at the top: posters need no others. */
export type Head = Pick<Scenes, 'back' | 'light' | 'front'>

const [X, Y] = [375, 340]

const leaves = (b: Brush, height: number, count: number, colours: string[]) =>
  many(count, (index) =>
    at(
      Math.round(randomFraction(index, 1) * WIDE),
      Math.round(randomFraction(index, 2) * height),
      b.flat('M0 8C-7 3-8-4 0-11C8-4 7 3 0 8z', colours[index % colours.length]!, 0.9),
      0.7 + randomFraction(index, 3) * 0.8,
      Math.round(pseudoRandom(index, 4) * 180),
    ),
  )

export const heads: Record<string, Head> = {
  'harvest-moon': {
    back: (b) =>
      sky(b, 1060, ['#5b2b2a 0', '#a4503a .3', '#e09a5c .54', '#f8e6cb .82']) +
      stars(b, 260, 40) +
      halo(b, X, Y, 410, '#ffdf9c', 0.7),
    light: (b) => b.flat(disc(X, Y, 184), b.linear(['#e9823f', '#d95f34 .5', '#b93f2c'], 0.2, 1)),
    front: (b) => {
      const [far, near] = [
        { y: 520, swing: 26, seed: 4 },
        { y: 600, swing: 18, seed: 8 },
      ]
      return (
        ridge(b, { ...far, colour: '#b8603c', from: 0.85, depth: 330 }) +
        [50, 112, 566, 640, 712]
          .map((x, index) =>
            tree(
              b,
              x,
              onRidge(x, far) + 8,
              0.7 + randomFraction(index) * 0.5,
              ['#c9482f', '#e08a38', '#d9662f'][index % 3]!,
            ),
          )
          .join('') +
        pavilion(250, onRidge(250, far) + 6, 1.1, '#6a2f26') +
        ridge(b, { ...near, colour: '#efc795', from: 1, to: 0, depth: 420 }) +
        leaves(b, 680, 34, ['#d9482f', '#f0a04a', '#f6c766'])
      )
    },
  },

  'maple-river': {
    back: (b) => sky(b, 1060, ['#e7b9a0 0', '#f3d7bd .4', '#f8ebdc .8']) + halo(b, X, Y, 400, '#fff3df'),
    light: (b) => b.flat(disc(X, Y, 180), b.linear(['#b8463a', '#d06a4c .6', '#eba37c'], 0, 1)),
    front: (b) =>
      ridge(b, { y: 490, swing: 26, seed: 3, colour: '#c98a74', from: 0.6, depth: 240 }) +
      ridge(b, { y: 530, swing: 18, seed: 7, colour: '#b06a5a', from: 0.7, depth: 240 }) +
      b.flat(`M0 584H${WIDE}V1060H0z`, b.linear(['#dfb09a 0 .95', '#f3dcc8 .4 .8', '#f8ebdc 1 0'], 0, 1)) +
      ripples(b, [
        [60, 630, 2],
        [420, 660, 1],
      ]) +
      boat(500, 620, 1, '#6e3a34') +
      b.line('M-10 180C60 190 120 150 200 176M60 186C90 150 84 120 120 104', '#5a3a30', 6) +
      leaves(b, 250, 30, ['#c9402f', '#e0693c']) +
      crane(640, 250, 0.7, true),
  },

  workshop: {
    back: (b) =>
      sky(b, 1060, ['#d9c7a8 0', '#eadfc9 .45', '#f6f0e4 1']) +
      b.flat('M60 0H300L560 600H200z', '#fff8e2', 0.4) +
      b.line(
        many(9, (index) => `M${index * 94} 0V600`),
        '#b89a6c',
        1.2,
        0.22,
      ),
    light: (b) =>
      b.flat(disc(X, Y, 186), '#2f5b66') +
      b.line(disc(X, Y, 170), '#d9e9e4', 1.6, 0.6, '8 8') +
      b.line(
        `M${X - 186} ${Y}H${X + 186}M${X} ${Y - 186}V${Y + 186}M${X - 130} ${Y - 130}L${X + 130} ${Y + 130}`,
        '#d9e9e4',
        1.2,
        0.22,
      ),
    front: (b) =>
      b.flat(
        `M0 620H${WIDE}V1060H0z`,
        b.linear(['#a97b4c 0 1', '#cfa676 .12 1', '#e8d3b4 .4 .8', '#f6f0e4 1 0'], 0, 1),
      ) +
      thing('carving-tools', 120, 720, 180, 'c') +
      thing('vase.clay', 640, 690, 190, 'd') +
      thing('brushpot', 536, 690, 140, 'e'),
  },

  'summer-sea': {
    back: (b) =>
      sky(b, 1060, ['#5cc0d4 0', '#a9e0e2 .36', '#fdf1cf .54', '#fdf6e4 1']) +
      cloud(b, 110, 220, 0.9) +
      cloud(b, 650, 170, 0.7),
    light: (b) => b.flat(disc(X, Y, 184), b.linear(['#f5733f', '#f79a4c .6', '#fbc46c'], 0, 1)),
    front: (b) =>
      b.flat(`M0 500H${WIDE}V760H0z`, b.linear(['#2f9fb4', '#5cc2c6 .5', '#bfe9dd'], 0, 1)) +
      ripples(b, [
        [30, 540, 2],
        [400, 570, 2],
        [140, 610, 3],
      ]) +
      b.flat(
        'M0 668C140 630 250 690 400 660S650 640 750 676V1060H0z',
        b.linear(['#f6dfae 0 1', '#fbeccb .4 .9', '#fdf6e4 1 0'], 0, 1),
      ) +
      b.line('M0 664C140 626 250 686 400 656S650 636 750 672', '#fff', 7, 0.85) +
      thing('live-phone', 626, 800, 210, 'p') +
      thing('straw-hat', 120, 780, 170, 'q'),
  },

  'open-door': {
    back: (b) =>
      sky(b, 1060, ['#b93a34 0', '#d0584a .5', '#e88a68 1']) +
      halo(b, X, Y + 40, 470, '#ffd89a', 0.8) +
      mist(b, 40, 200, 190, '#ffe3bd', 0.35) +
      mist(b, 540, 150, 190, '#ffe3bd', 0.35),
    light: (b) =>
      b.flat(disc(X, Y, 190), '#8c2622') +
      b.line(disc(X, Y, 176), '#f0cf94', 2.4, 0.8) +
      many(24, (index) => {
        const turn = (index / 24) * Math.PI * 2
        return b.flat(disc(X + Math.cos(turn) * 150, Y + Math.sin(turn) * 150, 4), '#f0cf94', 0.6)
      }),
    front: (b) =>
      lanterns(b, 20, 40, 5, 22, ['#ffd98a', '#f0a04a', '#d8662f']) +
      many(4, (index) =>
        house(b, { x: 80 + index * 198, y: 690, wide: 176, tall: 90, wall: '#a8402f', roof: '#5f2a24' }),
      ) +
      b.flat(`M0 684H${WIDE}V1060H0z`, b.linear(['#c24a3c', '#e88a68'], 0, 1)) +
      b.flat(oval(X, 960, 330, 60), b.radial(['#ffe0a8 0 .6', '#ffe0a8 1 0'])),
  },
}
