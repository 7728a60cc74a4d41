import { OrderSource } from '../../src/contract/codes'
import { SettlementStatus } from '../../src/domain/live/bill'
import { advanceOrders } from '../buying/clock'
import type { Address } from '../buying/records'
import { filmPicture } from '../contents/pictures'
import type { Ban, LiveRoom, Payout } from '../live/records'
import { advanceSettlements, answer, settle } from '../live/settlements'
import { store } from '../store'
import { buy } from './orders'
import { day, daysAgo } from './time'

/** An anchor who has been at it for most of a year, twice a week. */
const ANCHOR = 18
const LIVES = 86
const EVERY = 3
const FIRST_ROOM = 801

const titles = ['灯下喝茶', '今天开一饼老白茶', '山里的春茶到了', '一把壶的前半生', '慢慢泡，慢慢聊']

const liveAgo = (days: number) => FIRST_ROOM + LIVES - 1 - Math.ceil(Math.max(0, days - 1) / EVERY)

export const seedPastLives = (now: number): LiveRoom[] =>
  Array.from({ length: LIVES }, (_, n) => {
    const at = day(now, -1 - (LIVES - 1 - n) * EVERY, 20)
    return {
      id: FIRST_ROOM + n,
      userId: ANCHOR,
      title: titles[n % titles.length]!,
      image: filmPicture('tea-master'),
      key: '',
      at,
      endedAt: at + (40 + ((n * 17) % 28)) * 60 + n,
      film: '',
      views: 900 + ((n * 397) % 1200),
      fans: (n * 13) % 77,
      goods: [],
      notice: '',
      isStopped: false,
    }
  })

export const seedPayouts = (): Payout[] => [
  {
    userId: ANCHOR,
    name: '叶茗溪',
    idCard: '330523199004203628',
    mobile: '13800000018',
    bank: '安吉农商银行递铺支行',
    account: '6222000012345678018',
    front: '/static/live/card-front.svg',
    back: '/static/live/card-back.svg',
  },
]

export const seedBans = (now: number): Ban[] => [
  {
    userId: ANCHOR,
    from: day(now, -137, 21),
    until: day(now, -136, 21),
    reason: '直播中引导观众添加个人联系方式，在平台外交易',
  },
]

const homes: [userId: number, name: string, areaId: number, address: string][] = [
  [41, '苏小满', 320508, '平江路 12 号'],
  [43, '阿栀', 330106, '文一西路 88 号 3 幢 502'],
  [46, '山里来信', 310104, '天平路 40 号'],
]

export const seedBuyersHomes = (): Address[] =>
  homes.map(([id, name, areaId, address]) => ({
    id,
    userId: id,
    areaId,
    address,
    name,
    mobile: `138000000${id}`,
    isDefault: true,
  }))

/** What people have bought because of her. */
const sold: [daysAgo: number, buyer: number, skuId: number, nums: number, byWindow?: true][] = [
  [100, 41, 230501, 2],
  [96, 43, 110301, 1],
  [93, 46, 220201, 1],
  [90, 41, 110201, 2],
  [78, 46, 212101, 3],
  [74, 43, 170101, 1, true],
  [70, 41, 230601, 1],
  [55, 46, 110301, 4],
  [48, 43, 230501, 24],
  [41, 41, 110401, 3, true],
  [36, 46, 230101, 1],
  [32.6, 43, 220801, 1],
  [32.1, 41, 230301, 2, true],
  [31.6, 46, 230501, 1],
  [19, 41, 110201, 1],
  [8, 43, 220401, 2],
  [2, 46, 230601, 1],
  [0.1, 41, 110301, 1],
]

/** The last was asked for two days ago, and what came due since then waits. */
const asked: [daysAgo: number, refusal?: string][] = [
  [60],
  [40, '收款账户正在核验，请于两天后重新发起结算。'],
  [37],
  [2],
]

export function seedSales(now: number) {
  const person = (id: number) => store.users.find((user) => user.id === id)!
  for (const [days, buyer, skuId, nums, byWindow] of sold) {
    const from = byWindow
      ? { source_type: OrderSource.shopWindow, source_type_id: String(ANCHOR) }
      : { source_type: OrderSource.live, source_type_id: String(liveAgo(days)) }
    buy({ goods: [[skuId, nums]], isPaid: true, to: buyer, from }, person(buyer), daysAgo(now, days))
  }
  advanceOrders(now)
  for (const [days, refusal] of asked) {
    const at = daysAgo(now, days)
    const settlement = settle(person(ANCHOR), at)!
    if (refusal) answer(settlement, SettlementStatus.refused, refusal, at + 86400)
  }
  advanceSettlements(now)
}
