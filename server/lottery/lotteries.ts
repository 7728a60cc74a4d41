import { stillLife, ticket } from '../pictures/addresses'

export type LotteryAward = ({ goodsId: number } | { couponId: number }) & {
  image: string
  /** The chance of the award is proportional to this number, until `perDay` is reached. */
  odds: number
  /** Maximum number per day, for all users together. */
  perDay?: number
}

export interface Lottery {
  id: number
  /** 1: a reel, 2: a cabinet with eight awards. */
  version: 1 | 2
  name: string
  /** First and last day, counted from today, so that a lottery that is running never ends. */
  from: number
  until: number
  /** Draws that every user has each day. */
  free: number
  /** Maximum number of extra draws a day, for paid orders and for sharing the lottery. */
  forOrders: number
  forSharing: number
  /** In the order of their places; in a cabinet, row by row. */
  awards: LotteryAward[]
  /** Earlier winners, each with the place of the award, from 1. */
  winners: [mobile: string, nickname: string, place: number][]
}

const goods = (goodsId: number, scene: string, odds: number, perDay: number): LotteryAward => ({
  goodsId,
  image: stillLife(`${scene}.near.260x260`),
  odds,
  perDay,
})
const coupon = (couponId: number, yuan: number, odds: number): LotteryAward => ({
  couponId,
  image: ticket(yuan),
  odds,
})

const cabinet: LotteryAward[] = [
  goods(1001, 'teapot.celadon.mist', 1, 1),
  coupon(62, 20, 28),
  goods(1501, 'lantern.rouge.sand', 2, 3),
  goods(1510, 'tierbox.rouge.dusk', 1, 1),
  coupon(61, 50, 12),
  goods(1609, 'fan.rouge.linen', 4, 10),
  goods(1102, 'caddy.jade.haze', 3, 5),
  coupon(63, 5, 49),
]

const winners: Lottery['winners'] = [
  ['13800006021', '山月', 1],
  ['15600000937', '开心就好', 2],
  ['18700004410', '小王同学', 3],
  ['13300002785', '临川', 4],
  ['13900005162', 'Lily', 8],
  ['15100003308', '知秋', 7],
  ['18600009046', '青禾', 5],
]

export const lotteries: Lottery[] = [
  {
    id: 1,
    version: 2,
    name: '岁末百宝格',
    from: -5,
    until: 11,
    free: 3,
    forOrders: 2,
    forSharing: 1,
    awards: cabinet,
    winners,
  },
  {
    id: 2,
    version: 1,
    name: '好物天天抽',
    from: -20,
    until: 25,
    free: 2,
    forOrders: 0,
    forSharing: 1,
    awards: [
      goods(1609, 'fan.rouge.linen', 4, 10),
      coupon(63, 5, 50),
      goods(1102, 'caddy.jade.haze', 3, 5),
      coupon(62, 20, 30),
      goods(1501, 'lantern.rouge.sand', 2, 3),
      coupon(61, 50, 11),
    ],
    winners: [
      ['15600000937', '开心就好', 2],
      ['13800006021', '山月', 5],
      ['18700004410', '小王同学', 1],
      ['13300002785', '临川', 4],
      ['13900005162', 'Lily', 3],
    ],
  },
  {
    id: 34,
    version: 2,
    name: '百宝格',
    from: -5,
    until: 25,
    free: 1,
    forOrders: 2,
    forSharing: 1,
    awards: cabinet,
    winners,
  },
]
