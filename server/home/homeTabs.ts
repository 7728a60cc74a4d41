import type { FeedTab, SlotItem } from '../../src/contract/v4homepage'
import { campaign, icon, stillLife } from '../pictures/addresses'
import { timeToDate } from '../../src/domain/time'
import { isGroupBuy, yuan } from '../prices'
import { stories } from '../seed/stories'
import { store } from '../store'
import {
  ARTICLES,
  card,
  categoryPage,
  buildModules,
  featured,
  goodsPage,
  link,
  mixWithContent,
  findGoods,
  defineModule,
  square,
  themePage,
  type ModuleBuilder,
} from './homeModules'
import { goodsOnSale } from '../shop/goodsSearch'
import { saleBatches } from '../shop/sales'

const SALE = '/pages/kill/home'
const TEAMS = '/pages-boost/spell_group/list'
const GIFTS = '/pages/shangpin/shangpin_songli'
const COUPONS = '/pages-boost/coupon/coupon_center'
/** The mall on the main tab page. */
const MALL = '/pages/tab/tab?tabActive=6'
const WELCOME = '/b2b/common_topic/coupon_page'
const CALENDAR = '/pages/activity/blocks/home?id=4'
const POINTS = '/pages-live/integral/integral'

export const TAB_PAGE = 20

const entry = (title: string, scene: string, href: string) =>
  link(title, stillLife(`${scene}.round.200x200`), href)

const hero = (title: string, note: string, scene: string, href: string) => ({
  tp: 1 as const,
  title,
  image_url: campaign(title, note, `${scene}.hills.750x612`),
  href,
})

const heroes = defineModule(
  28,
  [
    hero('秋水煎茶', '青瓷与茶器新展', 'teapot.celadon.sake.porcelain.mist', themePage(2)),
    hero('围炉有茶', '茶与点心的礼单', 'snack-tray.cup-of-tea.celadon.sand', themePage(1)),
    hero('见字如面', '纸墨与一封慢信', 'brushpot.clay.threadbook.indigo.haze', themePage(3)),
    {
      ...hero('晚霞入袖', '桑蚕丝渐染长巾', 'scarf.rouge.dusk', goodsPage(1401)),
      tp: 2,
      video_url: '/static/video/dusk.mp4',
    },
  ],
  { margin_top: 0 },
)

const entries = () =>
  defineModule(9, [
    entry('陶瓷茶器', 'gaiwan.celadon.mist', categoryPage('陶瓷茶器')),
    entry('书画版画', 'framed-picture.sand', categoryPage('书画版画')),
    entry('丝织服饰', 'jacket.indigo.haze', categoryPage('丝织服饰')),
    entry('文房纸品', 'planner.clay.linen', categoryPage('文房纸品')),
    entry('节令礼盒', 'gift-tower.dusk', categoryPage('节令礼盒')),
    entry('家居灯饰', 'table-lamp.haze', categoryPage('家居灯饰')),
    entry('园区餐饮', 'noodles.mist', '/pages/food/dish_set'),
    entry('酒店住宿', 'bed.haze', '/pages/hotel/home?s_id=301'),
    entry('直播间', 'live-phone.plum', '/pages/tab/live_list'),
    entry('领券中心', 'coupon.dusk', COUPONS),
  ])

const services = defineModule(10, [
  { ...link('签到有礼', icon('coin-yuan', 'red'), POINTS), sub_title: '积分换好物' },
  { ...link('送礼盒', icon('gift', 'red'), GIFTS), sub_title: '好友填地址' },
  { ...link('新人礼', icon('ticket', 'red'), WELCOME), sub_title: '注册送三张券' },
])

function offers(now: number): ModuleBuilder {
  const slides: [title: string, note: string, scene: string, href: string][] = [
    ['围炉|有茶', '茶点礼单', 'tierbox.rouge.sand.moon', themePage(1)],
    ['灯下|有光', '和纸落地小灯', 'paperlamp.night.glow', goodsPage(1502)],
    ['一封|慢信', '信笺与火漆', 'stationery.blush.dusk', themePage(3)],
    ['茶山|来信', '岩茶与老白茶', 'glass-of-leaves.mist.moon', categoryPage('茶叶')],
    ['蓝草|成色', '植物染的日常', 'indigo-tote.haze.moon', goodsPage(1405)],
  ]
  const inTeams = goodsOnSale().filter((goods) => isGroupBuy(goods, now))
  const left = slides.map(([title, note, scene, href]) => ({
    ad_position: 1,
    ad_type: 'jump' as const,
    ...link(title.replace('|', ''), campaign(title, note, `${scene}.344x480`), href),
  }))
  const sale: Omit<SlotItem, 'id' | 'template_id'> = {
    ...link('限时抢购', '', SALE),
    ad_position: 2,
    ad_type: 'kill',
    kill_list: {
      pici_list: saleBatches(now).map(({ start, until, skus }) => ({
        start,
        // The app counts this minute as part of the batch.
        end: timeToDate(until).slice(11, 16),
        skus: skus.map(({ goods, sku }) => ({
          goods_image_slide_url: square(goods.id),
          kill_price: yuan(sku.kill!.price),
        })),
      })),
    },
  }
  const teams: Omit<SlotItem, 'id' | 'template_id'> = {
    ...link('超值拼团', '', TEAMS),
    ad_position: 3,
    ad_type: 'groupbuy',
    groupbuy_list: {
      data: inTeams.map((goods) => ({
        group_buy_img: square(goods.id),
        group_buy_price: yuan(goods.groupBuy!.ladder[0]!.price),
      })),
    },
  }
  return defineModule(11, [...left, sale, teams])
}

const season = (now: number) =>
  defineModule(
    15,
    [
      featured(1501, 'bark', '一盏一画，可题字', now),
      featured(1702, 'wine', '茶与点心六味', now),
      featured(1103, 'pine', '撬一角，够喝一晚', now),
      featured(1610, 'navy', '雨落在上面好听', now),
    ],
    { label_name: '节令之选', label_icon_url: icon('leaf', 'red'), more_href: themePage(1) },
  )

const keeper = (now: number) => [
  defineModule(20, [link('掌柜推荐', '', MALL)]),
  defineModule(
    26,
    [1007, 1201, 1401, 1505, 1301, 1605, 1609].map((id) => card(id, now)),
    { margin_top: 0 },
  ),
]

const craft = defineModule(
  17,
  stories.slice(0, 6).map(({ id, type, title, scene }) => ({
    title,
    image: stillLife(`${scene}.raised.248x370`),
    video_info: { id, title, content_type: type },
  })),
  { label_name: '匠人手记', label_icon_url: icon('flower', 'red'), more_href: ARTICLES },
)

const banners = defineModule(21, [
  link('活动日历', campaign('活动日历', '一年里的热闹都在这里', 'calendar.celadon.mist.704x200'), CALENDAR),
  link('新人礼', campaign('新人礼', '注册送三张券', 'red-envelope.dusk.704x200'), WELCOME),
  link('送礼盒', campaign('把挑选交给他', '先送出去，再填地址', 'parcel.sand.704x200'), GIFTS),
  link('拼团', campaign('两个人买更便宜', '邀上好友，一起拼团', 'cookie.linen.704x200'), TEAMS),
])

const rooms = defineModule(22, [
  {
    left_image_url: campaign('茶室', '坐下来，水就开了', 'kyusu.jade.cup-of-tea.celadon.mist.344x440'),
    left_href: '/pages/shangpin/shangpin_kongjian?id=11&module_id=1',
    left_title: '',
    right_up_image_url: campaign('书房', '灯下半张桌子', 'brush-rest.haze.342x214'),
    right_up_href: '/pages/shangpin/shangpin_kongjian?id=12&module_id=1',
    right_up_title: '',
    right_down_image_url: campaign('餐桌', '好好吃饭', 'stacked-dishes.linen.342x214'),
    right_down_href: '/pages/shangpin/shangpin_kongjian?id=14&module_id=1',
    right_down_title: '',
  },
])

const choice = (now: number) =>
  defineModule(
    13,
    [1010, 1511, 1307, 1407, 1009].map((id) => {
      const goods = findGoods(id)
      const image = goods.album[0]!.replace('750x750', '670x356')
      return { ...link(goods.name, image, goodsPage(id)), goods_info: card(id, now) }
    }),
    { label_name: '今日一物' },
  )

const shelves = defineModule(
  12,
  [
    link('一枝瓶花', stillLife('branch.clay.linen.214x304'), goodsPage(1006)),
    link('桂子手霜', stillLife('hand-cream.lilac.plum.moon.214x304'), goodsPage(1504)),
    link('素面绢扇', stillLife('fan.rouge.dusk.214x304'), goodsPage(1609)),
    link('随身香囊', stillLife('sachet.ochre.sand.214x304'), goodsPage(1611)),
    link('远山抱枕', stillLife('cushion.celadon.mist.214x304'), goodsPage(1508)),
  ],
  { label_name: '小而美' },
)

const towns = defineModule(
  16,
  [
    link(
      '江南 瓷与丝',
      stillLife('vase.porcelain.lotus.pine.raised.344x233'),
      '/pages/shangpin/shangpin_remen?id=24&module_id=2',
    ),
    link(
      '巴蜀 竹与灯',
      stillLife('basket.bark.raised.344x233'),
      '/pages/shangpin/shangpin_remen?id=25&module_id=2',
    ),
  ],
  { label_name: '从哪里来', label_icon_url: icon('map-pin', 'red') },
)

const evening = defineModule(
  14,
  [
    link('纸灯', stillLife('paperlamp.sand.222x230'), goodsPage(1502)),
    link('蜡梅烛', stillLife('candlejar.blush.dusk.222x230'), goodsPage(1506)),
    link('小香炉', stillLife('censer.tea.linen.222x230'), goodsPage(1507)),
  ],
  {
    bottom_video: '/static/video/night.mp4',
    bottom_img_url: campaign('夜里的小光', '关掉大灯，留一盏', 'oil-lamp.night.glow.raised.750x428'),
  },
)

const exhibition = defineModule(23, [
  {
    ...link(
      '青瓷特展',
      campaign('秋水煎茶', '澜园文化馆二层，周一闭馆', 'tickets.rouge.dusk.704x324'),
      goodsPage(1803),
    ),
    images_url: ['moon-jar.celadon.crackled.pine', 'plum-vase.celadon.navy', 'gourd-vase.celadon.bark']
      .map((scene) => stillLife(`${scene}.704x396`))
      .join(','),
  },
])

const classes = defineModule(24, [
  {
    ...link('手作教室', stillLife('clay-figures.linen.raised.158x214'), categoryPage('体验课')),
    out_title: '周末上课',
    images_url: [
      campaign('做一只歪的杯子', '拉坯体验课，两小时', 'potters-wheel.linen.532x214'),
      campaign('画一页园子', '周末水彩课，材料全包', 'watercolours.mist.532x214'),
    ].join(','),
  },
])

const pairs = defineModule(27, [
  {
    left_image_url: campaign('徽章摆件', '小小的礼物', 'magnets.mist.340x200'),
    left_href: categoryPage('徽章摆件'),
    left_title: '',
    right_image_url: campaign('可以定制', '刻个名字，写一句话', 'fountain-pen.haze.340x200'),
    right_href: '/pages/search/search?word=%E5%8F%AF%E5%AE%9A%E5%88%B6&time=now',
    right_title: '',
  },
])

const album = defineModule(29, [
  {
    ...link('', stillLife('bark.702x396'), ''),
    out_title: '送给会喝茶的人',
    item1_image_url: stillLife('giftbox.jade.mist.204x282'),
    item1_href: goodsPage(1701),
    item2_image_url: stillLife('teacake.clay.sand.204x282'),
    item2_href: goodsPage(1103),
    item3_image_url: stillLife('kyusu.jade.linen.204x282'),
    item3_href: goodsPage(1004),
  },
])

const coupons = defineModule(8, [
  link('领券中心', campaign('先领券，再慢慢逛', '平台券、店铺券都有', 'coupon.ochre.sand.704x200'), COUPONS),
])

const shops = defineModule(8, [
  link(
    '逛店铺',
    campaign('一家一家逛过去', '每家店都有自己的手艺', 'moon-jar.porcelain.haze.704x200'),
    '/pages/home/pinpaijie_list',
  ),
])

const printmaker = defineModule(18, [
  link(
    '春山版画',
    campaign('春山可望', '年轻版画家的限量作品', 'framed-picture.linen.704x428'),
    '/pages/home/pinpaijie?id=104',
  ),
])

const materials = defineModule(25, [
  entry('瓷', 'moon-jar.porcelain.koi.haze', categoryPage('碗碟')),
  entry('竹', 'basket.sand', '/pages/home/pinpaijie?id=112'),
  entry('丝', 'cloth.blush.dusk', '/pages/home/pinpaijie?id=105'),
  entry('纸', 'threadbook.jade.mist', '/pages/home/pinpaijie?id=103'),
])

const wayThere = defineModule(30, [
  {
    image: campaign('到澜园来', '徐汇区澜园路 18 号', 'pavilion.mist.704x428'),
    latitude: '31.1893',
    longitude: '121.4352',
    address: '澜园文化馆',
  },
])

const TOP_GOODS = [
  1001, 1401, 1201, 1107, 1504, 1006, 1302, 1606, 1104, 1609, 1505, 1009, 1407, 1303, 1512, 1601,
]

export function waterfall(now: number) {
  const goods = goodsOnSale()
  const first = TOP_GOODS.map(findGoods)
  return mixWithContent([...first, ...goods.filter((one) => !first.includes(one))], now)
}

const browsing = (now: number) =>
  defineModule(19, waterfall(now).slice(0, TAB_PAGE), { label_name: '慢慢逛' })

const HOME_TAB = 1

export function homeTab(now: number): FeedTab {
  const pieces = [
    heroes,
    entries(),
    services,
    offers(now),
    season(now),
    ...keeper(now),
    craft,
    banners,
    rooms,
    choice(now),
    classes,
    shelves,
    towns,
    evening,
    pairs,
    exhibition,
    album,
    coupons,
    printmaker,
    shops,
    materials,
    wayThere,
    browsing(now),
  ]
  return { id: HOME_TAB, tab_name: '首页', template: buildModules(HOME_TAB, pieces) }
}

export function firstPicture(now: number) {
  const [first] = homeTab(now).template
  return first?.style === 28 ? first.items[0]!.image_url : null
}

/** Tab of the mall for a first-level category: its subcategories, then its goods. */
function categoryTab(id: number, name: string, now: number): FeedTab {
  const children = [...store.categories.values()].filter(({ parentId }) => parentId === id)
  const ids = children.map((child) => child.id)
  const goods = goodsOnSale().filter(({ categoryId }) => ids.includes(categoryId))
  const second = children.map((child) => link(child.name, child.image, categoryPage(child.name)))
  const pieces = [
    defineModule(25, second),
    defineModule(
      26,
      goods.slice(0, 6).map(({ id }) => card(id, now)),
    ),
    defineModule(19, mixWithContent(goods, now), { label_name: '全部好物' }),
  ]
  return { id: 10 + id, tab_name: name, template: buildModules(10 + id, pieces) }
}

const MALL_TAB = 2

export function mallTabs(now: number): FeedTab[] {
  const tops = [...store.categories.values()].filter(({ parentId }) => !parentId)
  const pieces = [heroes, entries(), offers(now), choice(now), rooms, album, browsing(now)]
  const first = { id: MALL_TAB, tab_name: '推荐', template: buildModules(MALL_TAB, pieces) }
  return [first, ...tops.map(({ id, name }) => categoryTab(id, name, now))]
}
