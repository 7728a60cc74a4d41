/** Restaurants that show their kitchens, by id: each place with the name of its picture. */
export const kitchens = new Map<string, [place: string, scene: string][]>([
  [
    '201',
    [
      ['柴火灶', 'dongpo-pork.plum-ribs.kitchen'],
      ['砂锅台', 'tofu-pot.kitchen'],
      ['点心间', 'soup-buns.qingtuan.kitchen'],
    ],
  ],
  [
    '202',
    [
      ['热菜间', 'bamboo-shoots.river-shrimp.kitchen'],
      ['面点间', 'noodles.soup-buns.kitchen'],
      ['洗消间', 'stacked-dishes.celadon.chopsticks.kitchen'],
      ['出餐口', 'rice.tofu-pot.kitchen'],
    ],
  ],
  [
    '203',
    [
      ['煮面锅前', 'noodles.kitchen'],
      ['浇头台', 'bamboo-shoots.lotus-root.kitchen'],
    ],
  ],
  [
    '204',
    [
      ['甜汤炉', 'rice-balls.kitchen'],
      ['糕团案', 'qingtuan.mung-cakes.kitchen'],
    ],
  ],
  ['205', [['水房', 'teapot.clay.hat-cup.celadon.kitchen']]],
])

/**
 * Inserts a scene name from the second item of a `kitchens` entry into the file name, so
 * `noodles.kitchen` becomes `/img/goods/noodles.kitchen.654x436.svg`. The size is part of the
 * name, so a new scene needs a picture saved under exactly that name.
 */
export const kitchenPicture = (scene: string) => `/img/goods/${scene}.654x436.svg`
