import { campaign, stillLife } from '../../pictures/addresses'
import { merchantPlans, type MerchantName } from '../merchants'

/** Target of a picture: an item, a category of the shop, its theme page, or any path. */
type Target = number | { category: string } | 'theme' | `/${string}` | undefined

/** `scene` has no size: that depends on the place of the picture. */
export interface ShopPicture {
  words?: [title: string, note: string]
  scene: string
  to: Target
}

/** 'theme': a picture with the name, the note and the scene of the theme page, which it opens. */
type Banner = ShopPicture | 'theme'

type GoodsGroup = readonly number[]

/** One block on the home page of a shop. `type` is the number of its layout in the server's contract. */
export type Block =
  | { type: 1 | 2 | 3 | 4 | 5; title: string; pictures: Banner[] }
  | { type: 6 | 7; title: string; groups: GoodsGroup[] }

export interface Decoration {
  notice: string
  blocks: Block[]
  /** Shown below the first-level category that they name. */
  adverts: (ShopPicture & { category: string })[]
  /**
   * The theme page of the shop, with a picture if there is a `scene`. The user can sort its goods if `sorts` is true or
   * if there is no picture.
   */
  theme: { name: string; note: string; scene?: string; sorts: boolean; goods: number[]; byCategory?: boolean }
}

const picture = (scene: string, to: Target): ShopPicture => ({ scene, to })
const pictureWithText = (title: string, note: string, scene: string, to: Target): ShopPicture => ({
  words: [title, note],
  scene,
  to,
})

const strips = (title: string, ...pictures: Banner[]): Block => ({ type: 1, title, pictures })
const pairs = (title: string, ...pictures: Banner[]): Block => ({ type: 2, title, pictures })
const slides = (title: string, ...pictures: Banner[]): Block => ({ type: 3, title, pictures })
const line = (title: string, ...pictures: Banner[]): Block => ({ type: 4, title, pictures })
const lead = (title: string, ...pictures: Banner[]): Block => ({ type: 5, title, pictures })
const byTwo = (title: string, ...groups: GoodsGroup[]): Block => ({ type: 6, title, groups })
const byThree = (title: string, ...groups: GoodsGroup[]): Block => ({ type: 7, title, groups })

const inCategory = (category: string) => ({ category })

export const decorations: Record<MerchantName, Decoration> = {
  tingshan: {
    notice: '第十二窑开窑，按预定顺序寄出',
    blocks: [
      slides(
        '',
        pictureWithText('雨过天青', '第十二窑 开窑', 'teapot.celadon.cup.celadon.mist.moon', 1001),
        pictureWithText('落灰的壶', '每一把都不同', 'ash-pot.tea.sand.moon', 1012),
        pictureWithText('三才', '天盖 地托 人碗', 'gaiwan.porcelain.dusk.arch', 1003),
      ),
      line(
        '一席茶的样子',
        picture('teapot.celadon.mist', 1001),
        picture('hat-cup.celadon.sand', 1002),
        picture('gaiwan.porcelain.haze', 1003),
        picture('sake.porcelain.dusk', 1011),
        picture('fair-cup.mist', 2205),
      ),
      byThree('窑口上新', [1004, 1012, 2206]),
      pairs(
        '',
        pictureWithText(
          '本店上新',
          '刚出窑的都在这',
          'fair-cup.cup.celadon.haze',
          '/topic/shangpin/shangpin_new_goods?id=101',
        ),
        pictureWithText(
          '按类挑',
          '壶、杯、盖碗',
          'gaiwan.porcelain.sand',
          '/pages/home/pinpaijie_cats?id=101',
        ),
      ),
      lead(
        '按场景挑',
        'theme',
        picture('round-box.jade.linen.moon', 2208),
        picture('sake.porcelain.navy.moon', 1011),
      ),
    ],
    adverts: [
      { category: '茶壶', ...pictureWithText('第十二窑', '落灰的每一把都不同', 'ash-pot.cup.sand', 1012) },
      { category: '茶壶', ...pictureWithText('养一把壶', '从第一泡茶开始', 'teapot.celadon.pine', 'theme') },
      {
        category: '盖碗',
        ...pictureWithText('开片', '越用越好看的碗', 'gaiwan.celadon.crackled.dusk', 2207),
      },
    ],
    theme: {
      name: '一个人喝茶',
      note: '一壶一杯就够了',
      scene: 'gaiwan.celadon.cup.celadon.pine',
      sorts: true,
      goods: [1001, 1004, 1012, 2201, 2203, 1002, 2204, 2205, 1003, 2206, 2207, 2209],
      byCategory: true,
    },
  },
  yijian: {
    notice: '明前绿茶三月底开采，现在预订的按先后寄出',
    blocks: [
      strips(
        '',
        pictureWithText('四季一间茶', '春绿 夏白 秋红', 'caddy.jade.caddy.porcelain.caddy.rouge.mist', 2305),
      ),
      byTwo('这一季喝什么', [1101, 2301], [1104, 2303]),
      pairs(
        '从山上来',
        picture('tea-hills', inCategory('茶叶')),
        picture('cup-of-tea.sand.moon', 1101),
        picture('teacake.clay.sand', 1103),
        picture('matcha.linen', 2304),
      ),
      strips('', 'theme'),
    ],
    adverts: [
      { category: '茶叶', ...pictureWithText('五年陈白茶', '煮着喝更甜', 'teacake.clay.sand', 1103) },
      { category: '茶礼', ...pictureWithText('新茶预订', '三月底开采', 'two-caddies.celadon.haze', 2308) },
    ],
    theme: {
      name: '送茶不出错',
      note: '几样体面的茶礼',
      scene: 'gift-tower.celadon.wine',
      sorts: true,
      goods: [1701, 2305, 2306, 2307, 2308, 1101, 1103, 2301, 2302],
      byCategory: true,
    },
  },
  dukou: {
    notice: merchantPlans.dukou.shipping,
    blocks: [
      lead(
        '',
        pictureWithText('见字如面', '写一封慢慢到的信', 'stationery.blush.wax-seal.dusk', 1303),
        picture('fountain-pen.walnut.haze', 1307),
        picture('threadbook.indigo.linen', 1301),
      ),
      byThree('书桌上的小东西', [2507, 2509, 1306, 2508, 1310, 2503]),
      strips(
        '',
        pictureWithText(
          '书桌一角',
          '写 记 读 看 亮',
          'brushpot.bamboo.fountain-pen.pine',
          '/pages/shangpin/themepage?id=4',
        ),
      ),
      strips(
        '年里年外',
        pictureWithText('写一副春联', '万年红手工洒金', 'couplets.wine', 2505),
        pictureWithText('剪一张窗花', '五张手剪贺卡', 'paper-cut.linen', 2506),
      ),
    ],
    adverts: [
      { category: '手帐本册', ...pictureWithText('新的半年', '一天一页', 'planner.porcelain.linen', 2501) },
      { category: '笔墨', ...pictureWithText('刻一方闲章', '四字以内', 'seal-stone.dusk', 2508) },
    ],
    theme: {
      name: '文房入门',
      note: '从一支小楷笔开始',
      sorts: true,
      goods: [1305, 1306, 1307, 2507, 2508, 2509, 1301],
    },
  },
  chunshan: {
    notice: '限量版画附作者签名与编号',
    blocks: [
      slides(
        '',
        pictureWithText('春山可望', '限量九十九张', 'framed-picture.mist.moon', 1201),
        pictureWithText('归鹤', '给玄关的一张画', 'framed-picture.crane.haze', 2002),
      ),
      pairs(
        '挂在哪里',
        picture('framed-picture.mountains.lounge', inCategory('版画')),
        picture('hangingscroll.moonrise.dusk', inCategory('挂轴')),
      ),
      byTwo('书桌也要一张画', [2004, 2012, 2010, 2009]),
    ],
    adverts: [
      { category: '版画', ...pictureWithText('刻一枚藏书票', '第一次也能刻好', 'woodblock.sand', 2003) },
    ],
    theme: {
      name: '租来的房子也要有画',
      note: '不打孔的几种办法',
      scene: 'print-tube.clouded.plum-vase.celadon.sand',
      sorts: false,
      goods: [2011, 2004, 2012, 2010, 2009, 2014, 1203],
    },
  },
  banmu: {
    notice: '',
    blocks: [
      strips('', 'theme'),
      line(
        '颜色',
        picture('plain-scarf.blush.dusk', 2404),
        picture('plain-scarf.jade.mist', 2401),
        picture('silk-square.ochre.lotus.sand', 2405),
        picture('silk-square.rouge.clouded.dusk', 2403),
        picture('plain-scarf.sky.haze', 2404),
      ),
      lead(
        '大日子',
        pictureWithText('嫁妆里的一只包', '盘金绣 口金', 'purse.rouge.wine.petals', 1407),
        picture('wedding-box.rouge.dusk', 1704),
        picture('ring.wine', 1604),
      ),
      byTwo('在家也穿丝', [2407, 2402]),
    ],
    adverts: [
      { category: '长巾', ...pictureWithText('素色长巾', '总有一条配得上', 'plain-scarf.blush.sand', 2404) },
      { category: '包袋', ...pictureWithText('晚宴', '织锦手拿包', 'purse.jade.blossoming.wine', 2409) },
    ],
    theme: {
      name: '挑一条丝巾',
      note: '长的披，方的系',
      scene: 'silk-square.rouge.clouded.scarf.jade.dusk',
      sorts: true,
      goods: [1401, 1402, 2401, 2403, 2404, 2405],
    },
  },
  dengxia: {
    notice: '题字灯笼请在买家留言里写下八个字以内的话，写好后会先拍照给您看。',
    blocks: [
      slides(
        '',
        pictureWithText('灯下', '夜里的小光', 'lantern.night.glow', 1501),
        pictureWithText('把月亮放床头', '触摸调光', 'moon-lamp.night.glow', 2101),
        pictureWithText('会转的影子', '走马灯', 'written-lantern.pine.glow', 2104),
      ),
      pairs(
        '哪里需要一盏',
        picture('paperlamp.bedside', 1502),
        picture('table-lamp.ochre.desk', 2102),
        picture('plain-lantern.porcelain.night.glow', 2106),
        picture('oil-lamp.wine.glow', 1503),
      ),
    ],
    adverts: [
      { category: '灯', ...pictureWithText('做一只兔子灯', '和孩子一起', 'rabbit-lantern.wine.glow', 2103) },
    ],
    theme: {
      name: '睡前十分钟',
      note: '不刺眼的五盏灯',
      scene: 'moon-lamp.night.glow',
      sorts: false,
      goods: [1502, 2101, 2106, 1503, 2107],
    },
  },
  lanyuan: {
    notice: '园区每周一闭馆，网店照常发货',
    blocks: [
      lead(
        '',
        pictureWithText('夜游澜园', '灯会票 十九点入园', 'pavilion.night.glow', 2518),
        picture('vase.celadon.mist.moon', 1803),
        picture('tickets.rouge.sand', 2519),
      ),
      byThree('带一点园子回家', [2322, 2321, 2323, 1601, 1602, 1612], [1705, 2320, 2324]),
      line(
        '一枚书签',
        picture('brass-leaf.mist', 1309),
        picture('bookmark.rouge.dusk', 1308),
        picture('brass-leaf.rouge.sand', 2511),
        picture('cards.mist', 2512),
        picture('brass-window.pine', 2513),
      ),
      strips(
        '',
        'theme',
        pictureWithText('走一圈澜园', '四处停一停，一个钟头', 'pavilion.mist', '/h5/garden'),
      ),
    ],
    adverts: [
      { category: '伴手礼', ...pictureWithText('会下雪的园子', '六角亭水晶球', 'snow-globe.night', 2322) },
      { category: '书签', ...pictureWithText('停在这一页', '流苏书签 五枚装', 'bookmark.rouge.dusk', 1308) },
      { category: '展览门票', ...pictureWithText('秋水煎茶', '青瓷特展', 'vase.celadon.mist', 1803) },
    ],
    theme: {
      name: '给孩子的澜园',
      note: '布老虎 套娃 立体书',
      scene: 'cloth-tiger.nesting-dolls.sand',
      sorts: true,
      goods: [2515, 1606, 1608, 1613, 2516, 1205, 1602, 2323],
    },
  },
  xiaoji: {
    notice: merchantPlans.xiaoji.shipping,
    blocks: [
      strips(
        '',
        pictureWithText('今天做什么', '几样小点', 'snack-tray.mung-cakes.sand', inCategory('糕点')),
        pictureWithText('过年的甜', '年货篮 现货', 'new-year-basket.wine.festoon', 2319),
      ),
      byThree('配茶', [2311, 1107, 2315], [1109, 2313, 1110]),
      pairs(
        '瓶瓶罐罐',
        picture('jam.dusk', 2314),
        picture('honey-pot.sand', 1108),
        picture('rice-wine.haze', 2316),
        picture('chestnut.linen', 1109),
      ),
    ],
    adverts: [
      { category: '糕点', ...pictureWithText('绿豆冰糕', '不放油', 'mung-cakes.mist', 2311) },
      { category: '食礼', ...pictureWithText('开门见喜', '年货篮', 'new-year-basket.rouge.sand', 2319) },
    ],
    theme: {
      name: '办公室下午四点',
      note: '一人一份，不掉渣',
      scene: 'cookie.sky.cup-of-tea.linen',
      sorts: true,
      goods: [1107, 2311, 2313, 1110, 2315, 1109],
    },
  },
  mushang: {
    notice: '木头会呼吸，北方冬天请离暖气远一点',
    blocks: [
      slides('', pictureWithText('会唱歌的木头', '手摇八音盒', 'music-box.spinning-top.linen.arch', 2114)),
      byTwo('老木头新样子', [2111, 1605], [2115, 1514], [2116, 1614]),
    ],
    adverts: [{ category: '玩具', ...pictureWithText('一百零八块', '榫卯积木小城', 'blocks.mist', 2113) }],
    theme: {
      name: '手边的木头',
      note: '越摸越亮',
      sorts: false,
      goods: [1603, 1605, 2111, 1614, 2112],
    },
  },
  shixiang: {
    notice: '想买三种以上香味，可以先要试香卡',
    blocks: [
      lead(
        '',
        pictureWithText('雨后庭院', '苔藓 石头 湿木头', 'perfume.celadon.potted-plant.mist.window', 2421),
        picture('diffuser.celadon.mist', 1505),
        picture('candlejar.blush.dusk', 1506),
      ),
      line(
        '院子里的花',
        picture('hand-cream.lilac.plum', 1504),
        picture('soap.sand', 2423),
        picture('hairpin.dusk', 2424),
        picture('sachet.rouge.sand', 1611),
      ),
      strips('', 'theme'),
    ],
    adverts: [{ category: '香氛', ...pictureWithText('蜡梅', '只在冬天做', 'candlejar.blush.wine', 1506) }],
    theme: {
      name: '点一炉香',
      note: '香炉 线香 二十五分钟',
      scene: 'censer.tea.incense-box.bark',
      sorts: true,
      goods: [1507, 2422, 1506, 1505, 1611],
    },
  },
  lanran: {
    notice: '植物染第一次请单独冷水洗',
    blocks: [
      pairs(
        '一缸蓝',
        picture('dye-yard', 'theme'),
        picture('dye-vat.indigo.haze', 1408),
        picture('table-runner.indigo.haze', 1404),
        picture('silk-square.indigo.dotted.haze', 2131),
      ),
      byTwo('每天背着', [1405, 2134]),
      strips('', pictureWithText('自己染一块', '材料包 附视频', 'thread.indigo.navy', 1408)),
    ],
    adverts: [
      {
        category: '方巾布艺',
        ...pictureWithText('夹缬', '一块布对折三次', 'table-runner.indigo.checked.haze', 2136),
      },
    ],
    theme: {
      name: '一缸蓝',
      note: '从浅到深十二次',
      scene: 'indigo-tote.cushion.indigo.moonrise.haze',
      sorts: true,
      goods: [1404, 1405, 1408, 2131, 2132, 2133, 2134, 2135, 2136, 2137],
    },
  },
  zhuli: {
    notice: '',
    blocks: [byThree('手边的竹器', [2124, 1509, 2125], [1610, 2121, 2122]), strips('', 'theme')],
    adverts: [
      { category: '伞与扇', ...pictureWithText('请题一句', '素面折扇', 'fan.porcelain.linen', 2126) },
    ],
    theme: {
      name: '去野餐',
      note: '提篮 草帽 风筝',
      scene: 'basket.straw-hat.mist',
      sorts: false,
      goods: [1509, 1409, 1607, 2122, 2123],
    },
  },
  qiwu: {
    notice: '瓷器破损包赔，拍照即可',
    blocks: [
      slides(
        '',
        pictureWithText('折一枝', '瓶子不必满', 'branch.clay.linen.arch', 1006),
        pictureWithText('月亮罐', '手拉坯 不求正圆', 'moon-jar.haze.moon', 2211),
        pictureWithText('一人食', '也要好好摆', 'stacked-dishes.linen', 2215),
      ),
      byThree('饭桌', [1009, 1013, 2215]),
      line(
        '窗台',
        picture('potted-plant.mist', 1512),
        picture('planter.clay.sand', 2214),
        picture('wind-chime.sky.haze', 1511),
        picture('gourd-vase.celadon.linen', 2212),
      ),
    ],
    adverts: [
      { category: '花器', ...pictureWithText('梅瓶', '玄关的第一眼', 'plum-vase.indigo.leafy.mist', 2213) },
      { category: '碗碟', ...pictureWithText('荷塘', '十二寸鱼盘', 'display-plate.lotus.haze', 2216) },
    ],
    theme: {
      name: '一人食',
      note: '也要好好摆',
      scene: 'stacked-dishes.chopsticks.linen',
      sorts: true,
      goods: [1009, 1013, 2215, 2217],
    },
  },
  jiaoshi: {
    notice: merchantPlans.jiaoshi.booking,
    blocks: [
      strips(
        '周末来做',
        pictureWithText('拉一只坯', '两小时 含烧制', 'potters-wheel.clay.linen', 1801),
        pictureWithText('染一块蓝', '半日 染好带走', 'dye-vat.mist', 2526),
        pictureWithText('画一页园子', '材料都备好了', 'watercolours.jade.mist', 1802),
      ),
      byTwo('在家做', [2521, 2522, 2523, 2524]),
    ],
    adverts: [{ category: '体验课', ...pictureWithText('匠人开放日', '看他们怎么做', 'loom.linen', 2527) }],
    theme: {
      name: '第一次动手',
      note: '零基础也能做完',
      scene: 'embroidery-hoop.plum-branch.candle-kit.dusk',
      sorts: false,
      goods: [2524, 2523, 2521, 2525, 1802, 1801],
    },
  },
  qiaoshou: {
    notice: `手艺急不得，${merchantPlans.qiaoshou.shipping}`,
    blocks: [
      strips('', pictureWithText('八十层漆', '刻去七十层', 'round-box.lacquer.clouded.wine', 3358)),
      byTwo('慢工', [3358, 3486]),
    ],
    adverts: [],
    theme: { name: '慢工', note: '急不得的手艺', sorts: true, goods: [3358, 3486] },
  },
  yishu: {
    notice: '两件以上一起寄，少用一只箱子',
    blocks: [
      strips('', pictureWithText('周末的早餐', '端到床边', 'tray.mug.striped.dusk', 3488)),
      byThree('每一天', [3470, 3488, 3630]),
    ],
    adverts: [],
    theme: { name: '每一天', note: '好看的日常', sorts: true, goods: [3470, 3488, 3630] },
  },
  qianyao: {
    notice: '每月初八开窑',
    blocks: [
      strips('', pictureWithText('开窑', '谁也不知道它的颜色', 'beaker-vase.indigo.bark.glow', 3350)),
      byTwo('这一窑', [3350, 3001]),
    ],
    adverts: [],
    theme: { name: '这一窑', note: '刚出窑的两样', sorts: true, goods: [3350, 3001] },
  },
  chenghuai: {
    notice: `画作由专人装箱，${merchantPlans.chenghuai.shipping}`,
    blocks: [
      slides(
        '',
        pictureWithText('春水初生', '沈见山 设色山水', 'hangingscroll.mountains.mist', 3011),
        pictureWithText('折梅', '许折枝 木版套色', 'framed-picture.plum-branch.dusk', 3014),
        pictureWithText('雨后', '顾青 青釉', 'plum-vase.celadon.haze.moon', 3017),
      ),
      byThree('山水', [3011, 3012, 3013]),
      byThree('花鸟', [3014, 3015, 3016]),
      byThree('陶', [3017, 3018, 3019]),
      byThree('书', [3020, 3021, 3022]),
    ],
    adverts: [],
    theme: {
      name: '四位艺术家',
      note: '一间安静的屋子',
      sorts: true,
      goods: [3011, 3012, 3013, 3014, 3015, 3016, 3017, 3018, 3019, 3020, 3021, 3022],
    },
  },
  songshi: {
    notice: '老物件售出不再有，请先看清品相',
    blocks: [
      strips('', pictureWithText('案头旧物', '每一件只有一件', 'inkstone.brush-rest.bark', 3031)),
      byThree('刚收来的', [3031, 3032, 3033], [3034, 3035]),
    ],
    adverts: [],
    theme: { name: '刚收来的', note: '只有一件', sorts: true, goods: [3031, 3032, 3033, 3034, 3035] },
  },
  pinwei: {
    notice: merchantPlans.pinwei.shipping,
    blocks: [
      strips('', pictureWithText('浪', '停在最高的地方', 'wave-print.haze', 3002)),
      byTwo('挂起来，翻开来', [3002, 3003]),
    ],
    adverts: [],
    theme: { name: '看得懂的名画', note: '从一个角落看起', sorts: true, goods: [3002, 3003] },
  },
  suishi: {
    notice: merchantPlans.suishi.shipping,
    blocks: [
      strips('', pictureWithText('入冬盖毯', '暖和是一点一点来的', 'blanket.checked.gloves.haze', 3299)),
      byTwo('这个季节', [3472, 3299], [3455, 3617]),
    ],
    adverts: [],
    theme: { name: '这个季节', note: '用得上的', sorts: true, goods: [3472, 3299, 3455, 3617] },
  },
  shiguang: {
    notice: '全国联保，七天无理由退货',
    blocks: [
      strips('', pictureWithText('一台一个颜色', '漆艺纪念版', 'phone-case.lacquer.night.glow', 3654)),
      byThree('安静地工作', [3654, 3342, 3505]),
    ],
    adverts: [],
    theme: { name: '安静地工作', note: '好看的电器', sorts: true, goods: [3654, 3342, 3505] },
  },
}

export function pictureFor({ words, scene }: Pick<ShopPicture, 'words' | 'scene'>, size: string) {
  return words ? campaign(...words, `${scene}.${size}`) : stillLife(`${scene}.${size}`)
}
