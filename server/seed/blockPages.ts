import type { Ground } from '../pictures/grounds'
import { campaign, seal } from '../pictures/addresses'

/** A picture and the path that it opens, if any. */
type PlannedPicture = [picture: string, jump?: string]

/** A block of a page. `style` has the numbers of `domain/blocks`. */
export type PlannedBlock =
  | { style: 1 | 2; picture: PlannedPicture; isApart?: true }
  | { style: 12; pictures: PlannedPicture[]; isApart?: true }
  | { style: 5 | 6; goods: number[] }
  | PlannedCoupons

/** Coupons of style 11 are claimed together, and `name` is the name of the whole batch. */
export interface PlannedCoupons {
  style: 3 | 4 | 7 | 8 | 9 | 10 | 11
  coupons: number[]
  ground: Ground
  name?: string
}

export interface PlannedPage {
  id: number
  name: string
  subTitle: string
  colour: string
  isOver?: true
  blocks: PlannedBlock[]
}

/** Buttons of coupons, as pictures. */
export const claimSeals = { not: seal('领取', 'wine', 'ring'), done: seal('去用', 'sand', 'ring') }

const goods = (id: number) => `/pages/shangpin/shangpin_details?id=${id}`

const topic = (id: number) => `/topic/jump?id=${id}`

/** Banner above a part of the calendar. */
const season = (title: string, note: string, scene: string, jump: string): PlannedBlock => ({
  style: 2,
  picture: [campaign(title, note, `${scene}.750x160`), jump],
  isApart: true,
})

const pair = (...entries: [title: string, note: string, scene: string, jump: string][]): PlannedBlock => ({
  style: 12,
  pictures: entries.map(([title, note, scene, jump]) => [campaign(title, note, `${scene}.340x260`), jump]),
  isApart: true,
})

export const blockPages: PlannedPage[] = [
  {
    id: 1,
    name: '岁末年货集',
    subTitle: '茶点、年礼与一屋子的热气',
    colour: '#7d2f2a',
    blocks: [
      {
        style: 1,
        picture: [
          campaign('岁末|年货集', '一屋子的热气', 'new-year-basket.wine.festoon.750x480'),
          goods(1702),
        ],
      },
      { style: 11, coupons: [12, 17, 21, 42], ground: 'sand', name: '年货礼券' },
      { style: 9, coupons: [15, 43, 44], ground: 'dusk' },
      {
        style: 2,
        picture: [campaign('年礼早备', '先送出去，再请他填地址', 'giftbox.jade.sand.750x160'), goods(1701)],
        isApart: true,
      },
      { style: 5, goods: [1702, 1701, 1501, 1109] },
      {
        style: 12,
        pictures: [
          [campaign('岁末红包', '', 'red-envelope.wine.340x260'), '/pages/activity/red_packet/home?id=1'],
          [campaign('领券中心', '', 'coupon.sand.340x260'), '/pages-boost/coupon/coupon_center'],
        ],
        isApart: true,
      },
      { style: 6, goods: [1103, 1107, 2316, 1110, 1506, 2317] },
    ],
  },
  {
    id: 2,
    name: '一席茶',
    subTitle: '壶、杯、茶，和坐下来的一刻钟',
    colour: '#dfe8e2',
    blocks: [
      {
        style: 1,
        picture: [
          campaign('一席茶', '坐下来的一刻钟', 'teapot.celadon.cup-of-tea.celadon.mist.arch.750x480'),
          goods(1001),
        ],
      },
      { style: 4, coupons: [13], ground: 'pine' },
      { style: 3, coupons: [33, 35], ground: 'mist' },
      { style: 6, goods: [1001, 1002, 1005] },
      { style: 7, coupons: [34], ground: 'sand' },
      { style: 10, coupons: [31, 32, 33, 34, 35, 46], ground: 'haze' },
      { style: 5, goods: [1101, 1102, 1803, 1004] },
      { style: 8, coupons: [11, 18], ground: 'wine' },
    ],
  },
  {
    id: 3,
    name: '初雪集',
    subTitle: '雪停了，明年再来',
    colour: '#e4e9f0',
    isOver: true,
    blocks: [
      {
        style: 1,
        picture: [campaign('初雪集', '雪停了，明年再来', 'snow-globe.haze.snowfall.750x480')],
      },
      { style: 5, goods: [1502, 1503] },
    ],
  },
  {
    id: 4,
    name: '活动日历',
    subTitle: '一年里的热闹，都记在这里',
    colour: '#f1ece3',
    blocks: [
      {
        style: 1,
        picture: [
          campaign('活动日历', '一年的热闹，都在这里', 'calendar.celadon.mountains.linen.moon.750x480'),
        ],
      },
      season('冬 · 年货大街', '写春联，备年礼', 'new-year-basket.wine.festoon', topic(4)),
      pair(
        ['元旦迎新', '一岁一礼', 'tierbox.rouge.sand', topic(3)],
        ['圣诞暖冬', '雪夜拆礼物', 'snow-globe.pine', topic(2)],
      ),
      pair(
        ['双十二', '一年的好手艺', 'round-box.lacquer.dusk', topic(1)],
        ['双旦攻略', '从圣诞到元旦', 'candlejar.blush.haze', '/b2b/gonglue/christmas'],
      ),
      season('春 · 一起去春游', '放风筝，做陶，野餐', 'kite.mist.petals', topic(5)),
      pair(
        ['澄怀画展', '展厅里坐一会儿', 'framed-picture.mountains.linen', topic(6)],
        ['茶棒问卷', '喝过的人说说看', 'tea-sticks.celadon.mist', '/topic/question/index'],
      ),
      season('夏 · 年中盛夏', '风从竹帘里来', 'fan.celadon.haze', topic(7)),
      pair(
        ['主播招募', '没播过也能报名', 'live-phone.sand', '/b2b/common_topic/coupon_huodong'],
        ['每日必抢', '每天一件', 'clock.dusk', '/b2b/shuangshiyi/gouwugonglue'],
      ),
      season('秋 · 双十一', '先领券，再慢慢逛', 'coupon.ochre.sand.moon', '/b2b/shuangshiyi/shuangshiyi'),
      pair(
        ['省钱攻略', '看完再逛', 'abacus.linen', '/b2b/common_topic/11_11_huodong'],
        ['返场', '枫叶还红', 'parcel.dusk', '/b2b/shuangshiyi/fanchang'],
      ),
      season('四季 · 创意定制', '只为一个人做', 'seal-stone.haze', '/b2b/common_topic/dingzhi_page'),
      pair(
        ['定制流程', '从一句话开始', 'carving-tools.linen', '/b2b/common_topic/dingzhi_liucheng'],
        ['天天抽', '每天两次好运气', 'gift-tower.rouge.dusk', '/topic/lottery/slot_game?id=2&code=0'],
      ),
      pair(
        ['兑换码', '换一份礼物', 'tickets.rouge.sand', '/b2b/my_exchange/my_exchange'],
        ['银行礼卡', '换好茶', 'gift-card.mist', '/b2b/my_exchange/vomo_exchange'],
      ),
    ],
  },
]
