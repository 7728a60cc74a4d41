/*
 * Generates a large menu by combining short lists of words, such as toppings with rice or noodles
 * and sauces with sides. Price and picture are not written per dish but derived from the
 * characters in its name: `richness` picks one of three prices, and the picture functions choose a
 * scene. A new word in a list therefore has to be checked against those patterns.
 */
import type { DishPlan, Menu } from './menu'

/** A canteen with about three hundred dishes. */

const TOPPINGS =
  '红烧牛肉 咖喱鸡块 糖醋里脊 黑椒牛柳 鱼香肉丝 宫保鸡丁 梅菜扣肉 土豆烧鸡 番茄牛腩 回锅肉 葱爆羊肉 香菇滑鸡 酱爆鸭丁 青椒肉丝 蒜薹肉丝 红烧狮子头 三杯鸡 茄汁鱼片 酸菜鱼片 雪菜肉末 木须肉 照烧鸡腿 香煎豆腐 麻婆豆腐 番茄炒蛋 地三鲜 素什锦 卤肉 叉烧 腊味'.split(
    ' ',
  )
/**
 * Each sauce is paired with each side, which gives 6 × 4 = 24 dishes of 拌面.
 */
const SAUCES = ['葱油', '麻酱', '红油', '炸酱', '沙茶', '椒麻']
const WITH = ['鸡丝', '豆干', '黄瓜', '煎蛋']
/**
 * Each of the 12 is combined with three ways of cooking, which gives 36 dishes, all at 10 yuan.
 */
const VEGETABLES = '冬笋 茭白 茄子 杏鲍菇 香菇 萝卜 土豆 山药 莲藕 芋头 豆角 南瓜'.split(' ')
const FRIED =
  '辣椒炒肉 小炒黄牛肉 葱爆牛肉 孜然羊肉 干锅花菜 干锅土豆 干煸豆角 尖椒干豆腐 洋葱炒蛋 韭菜炒蛋 虾仁滑蛋 苦瓜炒蛋 西芹百合 木耳山药 荷塘小炒 腰果鸡丁 花椒鸡 口水鸡 豉油鸡 酱鸭 啤酒鸭 仔姜鸭 糖醋排骨 椒盐排骨 粉蒸排骨 红烧肉 蜜汁叉烧 农家小炒肉 酱烧茄子 蒜蓉茄子 手撕包菜 醋熘土豆丝 酸辣白菜 油爆河虾 葱姜河虾 盐水河虾'.split(
    ' ',
  )
const TOFU =
  '家常豆腐 红烧豆腐 皮蛋豆腐 葱油豆腐 虾仁豆腐 蟹黄豆腐 铁板豆腐 客家酿豆腐 砂锅豆腐 菌菇豆腐 肉末豆腐 小葱拌豆腐 三鲜豆腐 鱼头豆腐 泡菜豆腐 咸蛋黄豆腐 雪菜豆腐 酸汤豆腐'.split(
    ' ',
  )
const STEAMED =
  '鲜肉包 菜包 豆沙包 奶黄包 叉烧包 梅干菜包 香菇青菜包 流沙包 鲜肉蒸饺 虾仁蒸饺 素蒸饺 玉米蒸饺 鲜肉小笼 蟹粉小笼 松茸小笼 糯米烧卖 虾仁烧卖 糯米鸡 马拉糕 小米糕 南瓜馒头 红糖馒头 荞麦馒头 桂花米糕'.split(
    ' ',
  )
const PORRIDGE =
  '白米 小米 南瓜小米 皮蛋瘦肉 生滚牛肉 生滚鱼片 香菇鸡丝 青菜瘦肉 海鲜 虾仁 红枣莲子 绿豆 红豆薏米 紫薯 玉米 山药 百合 八宝'.split(
    ' ',
  )
const SOUPS =
  '玉米排骨 莲藕排骨 冬瓜排骨 萝卜牛腩 番茄牛尾 当归羊肉 虫草花鸡 香菇炖鸡 山药乌鸡 椰子鸡 老鸭笋干 老鸭粉丝 鲫鱼豆腐 鱼头 酸菜粉丝 紫菜虾皮 番茄蛋花 冬瓜虾皮 丝瓜蛋花 菌菇 豆腐菌菇 罗宋'.split(
    ' ',
  )
const SWEETS =
  '酒酿圆子 桂花圆子 红豆圆子 绿豆圆子 芋头圆子 南瓜圆子 紫薯圆子 水果圆子 银耳圆子 椰汁圆子 姜汁圆子 红糖圆子 黑芝麻汤圆 花生汤圆 桂花糖藕 豆沙汤圆 枣泥汤圆 核桃汤圆 玫瑰汤圆 抹茶汤圆 流沙汤圆 山楂汤圆 栗子汤圆 四喜汤圆'.split(
    ' ',
  )
const TEAS = ['茉莉绿茶', '桂花乌龙', '大红袍', '滇红', '洛神花茶', '菊花茶']
/**
 * These go in front of the name of the tea, so the dish still ends with the tea. The choice of
 * picture relies on that: 青柠洛神花茶 is recognised by its ending.
 */
const DRINKS = ['', '青柠', '蜂蜜', '冰糖', '柚子', '百香果']

/**
 * At least one and at most one has to be chosen, so `seedMenu` marks the first option, 不辣, as the
 * default.
 */
const SPICE: NonNullable<DishPlan['cooks']> = [
  [
    '辣度',
    1,
    1,
    [
      ['不辣', 0],
      ['微辣', 0],
      ['中辣', 0],
    ],
  ],
]
/**
 * With a minimum of 0, no option is a default. Up to two can be added, at prices in yuan.
 */
const EXTRAS: NonNullable<DishPlan['cooks']> = [
  [
    '加一样',
    0,
    2,
    [
      ['荷包蛋', 2.5],
      ['小青菜', 2],
      ['卤豆干', 1.5],
    ],
  ],
]

/** Whether a dish has no meat (0), meat (1), or beef, lamb or seafood (2). */
function richness(name: string) {
  // This test has to come first, since 红烧牛肉 also contains 肉 and would otherwise count as plain
  // meat. The lookaheads leave out 虾皮, a mere seasoning, and 鱼香, a flavour without fish: 鱼香肉丝
  // falls through to 1, and 紫菜虾皮汤 to 0.
  if (/牛|羊|蟹|虾(?!皮)|鱼(?!香)|海鲜|松茸/.test(name)) return 2
  return /肉|鸡|鸭|排骨|里脊|狮子头|叉烧|腊味|腌笃鲜|猪肚|酿豆腐/.test(name) ? 1 : 0
}

/** Several prices are those for each `richness`. */
const all = (
  names: string[],
  price: number | [number, number, number],
  picture: string | ((name: string) => string),
  more: Partial<DishPlan> = {},
): DishPlan[] =>
  names.map((name) => ({
    name,
    price: typeof price === 'number' ? price : price[richness(name)]!,
    picture: typeof picture === 'string' ? picture : picture(name),
    packing: 0.5,
    ...more,
  }))

/** Dark dishes of vegetables have a picture of their own. The others differ in their main colour. */
function vegetablePicture(name: string) {
  // Only the first group is tied to the start of the name; the other words match anywhere. The
  // order decides overlaps: 油焖南瓜 stops here, while 葱油南瓜 goes on to the ochre picture of the next
  // line.
  if (/^(油焖|红烧|酱烧|干锅)|茄子|地三鲜|煎豆腐|麻婆/.test(name)) return 'bamboo-shoots'
  if (/蛋|南瓜/.test(name)) return 'stir-fry.ochre'
  return /豆角|包菜|西芹|荷塘|什锦/.test(name) ? 'stir-fry' : 'stir-fry.cream'
}

function friedPicture(name: string) {
  // Shrimp is checked before the rest, so 虾仁滑蛋 shows shrimp and not the egg dish.
  if (name.includes('虾')) return 'river-shrimp'
  // An exact match, so 农家小炒肉 and other names with 肉 are not caught.
  if (name === '红烧肉') return 'dongpo-pork'
  return richness(name) ? 'plum-ribs' : vegetablePicture(name)
}

/**
 * Where `all` gets three prices, they are for richness 0, 1 and 2: 番茄炒蛋盖饭 costs 16, 鱼香肉丝盖饭 20 and
 * 红烧牛肉盖饭 23. Dish ids follow the position in the whole menu. The 30 toppings make 盖浇饭 2020001 to
 * 2020030, and 汤面 starts at 2020031, so adding one topping shifts every dish after it.
 */
export const canteen: Menu = [
  [
    '盖浇饭',
    all(
      TOPPINGS.map((name) => `${name}盖饭`),
      [16, 20, 23],
      (name) => (richness(name) ? 'meat-rice' : `rice.${vegetablePicture(name)}`),
      { cooks: EXTRAS },
    ),
  ],
  [
    '汤面',
    all(
      TOPPINGS.map((name) => `${name}面`),
      [14, 18, 21],
      (name) => (richness(name) ? 'pork-noodles' : 'shoot-noodles'),
      { size: '一碗', cooks: [...SPICE, ...EXTRAS] },
    ),
  ],
  [
    '拌面',
    all(
      SAUCES.flatMap((sauce) => WITH.map((side) => `${sauce}${side}拌面`)),
      [12, 15, 18],
      'scallion-noodles',
      { size: '一碗' },
    ),
  ],
  [
    '时蔬',
    all(
      ['油焖', '红烧', '葱油'].flatMap((way) => VEGETABLES.map((name) => way + name)),
      10,
      vegetablePicture,
    ),
  ],
  ['家常小炒', all(FRIED, [14, 22, 28], friedPicture, { cooks: SPICE })],
  ['豆腐', all(TOFU, [10, 14, 18], 'tofu-pot')],
  ['蒸笼', all(STEAMED, [2, 3, 4], 'soup-buns', { size: '一只', least: 2 })],
  [
    '砂锅粥',
    all(
      PORRIDGE.map((name) => `${name}粥`),
      [6, 10, 14],
      'clay-pot',
      { size: '一小锅' },
    ),
  ],
  [
    '炖汤',
    all([...SOUPS.map((name) => `${name}汤`), '腌笃鲜', '胡椒猪肚汤'], [9, 15, 18], 'tofu-pot', {
      size: '一盅',
    }),
  ],
  ['甜品', all(SWEETS, 8, (name) => (name === '桂花糖藕' ? 'lotus-root' : 'rice-balls'), { size: '一碗' })],
  [
    '茶饮',
    all(
      TEAS.flatMap((tea) => DRINKS.map((with_) => with_ + tea)),
      8,
      (name) => (name.endsWith('洛神花茶') ? 'plum-drink' : 'iced-tea'),
      { size: '一杯' },
    ),
  ],
]
