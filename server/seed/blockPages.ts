import type { Ground } from '../pictures/grounds'
import { campaign, seal } from '../pictures/addresses'

/** A picture and where it leads; nowhere without an address. */
type PlannedPicture = [picture: string, jump?: string]

/** The blocks of a page. Their numbers are those of `domain/blocks`. */
export type PlannedBlock =
  | { style: 1 | 2; picture: PlannedPicture; isApart?: true }
  | { style: 12; pictures: PlannedPicture[]; isApart?: true }
  | { style: 5 | 6; goods: number[] }
  | PlannedCoupons

/** Those of style 11 are claimed together, under a name of their own. */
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

/** On coupons whose buttons are pictures. */
export const claimSeals = { not: seal('领取', 'wine', 'ring'), done: seal('去用', 'sand', 'ring') }

const goods = (id: number) => `/pages/shangpin/shangpin_details?id=${id}`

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
      { style: 6, goods: [1103, 1105, 1106, 1104, 1506, 1610] },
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
]
