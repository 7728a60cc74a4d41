/*
 * Holds the menus of four restaurants as data for `seedMenu`, with prices in yuan. The position of
 * a dish in its menu becomes part of its id, so reordering or inserting dishes changes the ids of
 * those that follow, while appending at the very end does not. Groups of options that several
 * dishes share are constants. Where dishes are alike, a list of names is mapped and the other
 * values are picked from parallel lists by index, so those lists have to stay equally long and in
 * the same order.
 */
import type { Menu } from './menu'

/** Menus of the restaurants other than the canteen. */

const NOODLES: NonNullable<Menu[0][1][0]['cooks']> = [
  [
    '面条',
    1,
    1,
    [
      ['手擀细面', 0],
      ['手擀宽面', 0],
      ['红薯粉', 0, 'out'],
    ],
  ],
  [
    '加料',
    0,
    3,
    [
      ['溏心蛋', 3],
      ['鲜笋片', 5],
      ['河虾仁', 9],
      ['豆腐干', 2.5],
    ],
  ],
]

/**
 * Exactly one sweetness has to be chosen, and the first, 七分甜, becomes the default; moving another
 * to the front changes that. None costs extra. The dishes share this one array, but `seedMenu`
 * builds new groups with ids of their own for each dish.
 */
const SWEETNESS: NonNullable<Menu[0][1][0]['cooks']> = [
  [
    '甜度',
    1,
    1,
    [
      ['七分甜', 0],
      ['全糖', 0],
      ['少糖', 0],
    ],
  ],
]

/**
 * Ids from this menu are also written out in the dish comments and in the adverts of the
 * restaurant. 桂花糯米糖藕 comes after 5 + 5 + 5 + 6 = 21 dishes, so it is 2010022. A dish added in an
 * earlier category would make those links point at its neighbour. A dish with several sizes takes
 * its stock from each size, not from `stock`; without a figure the stock is unlimited. The first
 * size of 倒笃菜片儿川, at 23 yuan, becomes serving 20100061 at 2300 cents.
 */
export const kitchen: Menu = [
  [
    '招牌必点',
    [
      {
        name: '荷叶东坡肉',
        madeOf: '五花肉、荷叶、黄酒、酱油、冰糖、姜、葱',
        brief: '焖足三小时',
        price: 48,
        size: '两块装',
        picture: 'dongpo-pork',
      },
      {
        name: '龙井虾仁',
        madeOf: '河虾、龙井茶、蛋清、淀粉',
        brief: '现剥河虾配一盏新茶',
        price: 88,
        picture: 'river-shrimp',
        stock: 24,
      },
      {
        name: '砂锅鱼汤老豆腐',
        madeOf: '老豆腐、鲫鱼、火腿、青菜',
        brief: '小火慢煨',
        price: 46,
        picture: 'tofu-pot',
      },
      {
        name: '话梅糖醋小排',
        madeOf: '猪小排、话梅、香醋、冰糖、芝麻',
        brief: '收汁到发亮',
        price: 58,
        picture: 'plum-ribs',
      },
      {
        name: '半山双拼',
        brief: '东坡肉与糖藕各半',
        price: 62,
        picture: 'dongpo-pork.lotus-root',
        hasNoRedPacket: true,
      },
    ],
  ],
  [
    '面与饭',
    [
      {
        name: '倒笃菜片儿川',
        madeOf: '小麦面条、倒笃菜、笋片、猪肉、骨汤',
        brief: '手擀面现熬骨汤',
        price: [
          ['小碗', 23],
          ['大碗', 29],
        ],
        picture: 'noodles',
        cooks: NOODLES,
      },
      {
        name: '虾爆鳝面',
        brief: '鳝段先炸再烩',
        price: 38,
        size: '一碗',
        picture: 'shrimp-noodles',
        cooks: NOODLES,
      },
      { name: '葱油拌面', brief: '葱熬到焦香', price: 16, size: '一碗', picture: 'scallion-noodles' },
      { name: '现焖新米饭', price: 4, size: '一碗', picture: 'rice', packing: 0.5 },
      { name: '腊味煲仔饭', brief: '锅底有一层焦', price: 36, size: '一煲', picture: 'meat-rice', ways: 6 },
    ],
  ],
  [
    '蒸笼点心',
    [
      {
        name: '蟹粉小笼',
        madeOf: '小麦粉、猪肉、蟹粉、皮冻、姜',
        brief: '先开窗，后喝汤',
        price: 38,
        size: '一笼七只',
        picture: 'soup-buns',
      },
      {
        name: '艾草豆沙青团',
        madeOf: '糯米粉、艾草、红豆沙',
        brief: '三只一份',
        price: 18,
        size: '三只',
        picture: 'qingtuan',
        stock: 0,
      },
      { name: '鲜肉小笼', price: 22, size: '一笼七只', picture: 'soup-buns' },
      {
        name: '糯米烧卖',
        brief: '两只起售',
        price: 4.5,
        size: '一只',
        picture: 'soup-buns',
        least: 2,
        packing: 0.5,
      },
      { name: '粽叶蒸排骨', price: 32, size: '一笼', picture: 'plum-ribs' },
    ],
  ],
  [
    '时令小炒',
    [
      {
        name: '油焖笋尖',
        madeOf: '春笋、酱油、菜籽油、白糖',
        brief: '多一勺酱，多一碗饭',
        price: 36,
        picture: 'bamboo-shoots',
      },
      { name: '腌笃鲜', brief: '咸肉、鲜肉、春笋', price: 68, picture: 'tofu-pot' },
      { name: '清炒河虾', price: 72, picture: 'river-shrimp', stock: 12 },
      { name: '雪菜冬笋', price: 32, picture: 'bamboo-shoots' },
      { name: '酱爆茭白', price: 28, picture: 'bamboo-shoots', state: 'stopped' },
      { name: '毛豆炒笋丁', price: 26, picture: 'bamboo-shoots' },
    ],
  ],
  [
    '糖水甜品',
    [
      {
        name: '桂花糯米糖藕',
        madeOf: '莲藕、糯米、红糖、桂花',
        brief: '当天现煮',
        price: 28,
        size: '六片',
        picture: 'lotus-root',
      },
      {
        name: '酒酿小圆子',
        brief: '撒一把桂花',
        price: 16,
        size: '一碗',
        picture: 'rice-balls',
        cooks: SWEETNESS,
      },
      { name: '黑芝麻汤圆', price: 18, size: '一碗', picture: 'rice-balls' },
      { name: '艾草麻糍', price: 15, size: '三只', picture: 'qingtuan' },
    ],
  ],
  [
    '茶与饮',
    [
      {
        name: '桂花酸梅汤',
        madeOf: '乌梅、山楂、甘草、桂花、冰糖',
        brief: '冰镇 500ml',
        price: 15,
        size: '一杯',
        picture: 'plum-drink',
        cooks: SWEETNESS,
      },
      {
        name: '龙井茶',
        brief: '一壶可续水',
        price: 32,
        size: '一壶',
        picture: 'teapot.celadon',
        ways: 6,
      },
      { name: '冷泡乌龙', price: 18, size: '一瓶', picture: 'iced-tea' },
      { name: '米酒', brief: '微微有酒意', price: 22, size: '一壶', picture: 'rice-wine', ways: 7 },
    ],
  ],
]

/**
 * The index of a name picks its brief, both prices and its picture. 三虾面 has index 4, so it costs
 * 88 or 92 and shows 'shrimp-noodles'. The `!` only silences the compiler. A seventh soup without
 * prices would get NaN as its price, and a fourth 拌面 without one would make `seedMenu` throw,
 * because a price that is not a number is treated as a list of sizes. Every dish here sets `ways`,
 * so the default of 12 is not used.
 */
export const noodleHouse: Menu = [
  [
    '汤面',
    ['片儿川', '大排面', '雪菜肉丝面', '焖肉面', '三虾面', '素浇面'].map((name, index) => ({
      name,
      brief: [
        '倒笃菜、笋片、肉片',
        '酱香大排一整块',
        '一勺雪菜提鲜',
        '入口就化',
        '虾仁、虾子、虾脑',
        '香菇木耳面筋',
      ][index],
      price: [
        ['二两', [18, 22, 20, 26, 88, 16][index]!],
        ['三两', [22, 26, 24, 30, 92, 20][index]!],
      ],
      picture: [
        'noodles',
        'pork-noodles',
        'shoot-noodles',
        'pork-noodles',
        'shrimp-noodles',
        'shoot-noodles',
      ][index]!,
      ways: 7,
      cooks: NOODLES,
    })),
  ],
  [
    '拌面',
    ['葱油拌面', '麻酱凉面', '蟹黄拌面'].map((name, index) => ({
      name,
      price: [14, 15, 58][index]!,
      size: '一碗',
      picture: index < 2 ? 'scallion-noodles' : 'shrimp-noodles',
      ways: 7,
    })),
  ],
  [
    '小菜',
    [
      { name: '油焖笋', price: 12, size: '一碟', picture: 'bamboo-shoots', ways: 7 },
      { name: '糖藕', price: 12, size: '一碟', picture: 'lotus-root', ways: 7 },
      { name: '卤豆腐', price: 8, size: '一碟', picture: 'tofu-pot', ways: 7 },
      { name: '鲜肉小笼', price: 20, size: '一笼', picture: 'soup-buns', ways: 7 },
    ],
  ],
  [
    '饮品',
    [
      { name: '酸梅汤', price: 10, size: '一杯', picture: 'plum-drink', ways: 7 },
      { name: '大麦茶', price: 6, size: '一壶', picture: 'teapot.clay', ways: 6 },
    ],
  ],
]

/**
 * The cold drinks derive their values from the index alone. The prices rise by one yuan from 15 to
 * 18, and the pictures alternate: 乌梅汤 and 杨梅冰茶 get 'plum-drink', 青柠茉莉 and 桂花乌龙 'iced-tea'.
 * Inserting a name in the middle therefore changes the price and picture of the ones after it. The
 * warm desserts above them take their prices from a list, which needs one entry for each name.
 */
export const sweetHouse: Menu = [
  [
    '热糖水',
    ['酒酿圆子', '红豆圆子', '桂花圆子', '银耳圆子', '黑芝麻汤圆'].map((name, index) => ({
      name,
      price: [14, 16, 14, 18, 18][index]!,
      size: '一碗',
      picture: 'rice-balls',
      ways: 10,
      cooks: SWEETNESS,
    })),
  ],
  [
    '糕团',
    [
      { name: '艾草青团', price: 16, size: '三只', picture: 'qingtuan', ways: 10 },
      { name: '绿豆糕', price: 22, size: '一盒', picture: 'mung-cakes', ways: 10 },
      { name: '桂花糖藕', price: 24, size: '六片', picture: 'lotus-root', ways: 10 },
      { name: '糯米团子', price: 12, size: '三串', picture: 'dango', ways: 10 },
    ],
  ],
  [
    '冰饮',
    ['乌梅汤', '青柠茉莉', '杨梅冰茶', '桂花乌龙'].map((name, index) => ({
      name,
      price: 15 + index,
      size: '一杯',
      picture: index % 2 ? 'iced-tea' : 'plum-drink',
      ways: 10,
      cooks: SWEETNESS,
    })),
  ],
]

/**
 * Each tea is sold for one or two people as two servings of the same dish: 明前龙井 is 2050001, with
 * servings 20500011 at 78 yuan and 20500012 at 142. The teapot is the picture at odd positions, so
 * 武夷岩茶 and 凤凰单丛 have it. The snacks name no size and get the default 一份.
 */
export const teaHouse: Menu = [
  [
    '一席茶',
    ['明前龙井', '武夷岩茶', '福鼎白茶', '凤凰单丛'].map((name, index) => ({
      name,
      brief: ['豆香清甜', '三道炭火', '五年陈', '蜜兰香'][index],
      price: [
        ['一人', [78, 58, 48, 68][index]!],
        ['二人', [142, 106, 88, 124][index]!],
      ],
      picture: index % 2 ? 'teapot.clay' : 'hat-cup-of-tea.celadon',
      ways: 6,
    })),
  ],
  [
    '茶点',
    [
      { name: '绿豆糕', price: 22, picture: 'mung-cakes', ways: 6 },
      { name: '茶点拼盘', price: 38, picture: 'snack-tray', ways: 6 },
      { name: '抹茶一碗', price: 32, picture: 'matcha.celadon', ways: 6 },
    ],
  ],
]
