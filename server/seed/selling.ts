import type { Address } from '../buying/records'
import { filmPicture } from '../contents/pictures'
import type { Ban, LiveRoom, Payout } from '../live/records'
import { STREAM_HOUR, day } from '../time'

/** An anchor with a live stream every third day for most of a year. */
export const ANCHOR_ID = 18
const PAST_STREAMS = 86
const DAYS_BETWEEN = 3
const FIRST_ROOM = 801

const titles = ['灯下喝茶', '今天开一饼老白茶', '山里的春茶到了', '一把壶的前半生', '慢慢泡，慢慢聊']

export const latestRoomId = (daysAgo: number) =>
  FIRST_ROOM + PAST_STREAMS - 1 - Math.ceil(Math.max(0, daysAgo - 1) / DAYS_BETWEEN)

export const seedPastStreams = (now: number): LiveRoom[] =>
  Array.from({ length: PAST_STREAMS }, (_, n) => {
    const at = day(now, -1 - (PAST_STREAMS - 1 - n) * DAYS_BETWEEN, STREAM_HOUR)
    return {
      id: FIRST_ROOM + n,
      userId: ANCHOR_ID,
      title: titles[n % titles.length]!,
      image: filmPicture('tea-master'),
      key: '',
      at,
      endedAt: at + (40 + ((n * 17) % 28)) * 60 + n,
      film: '',
      views: 900 + ((n * 397) % 1200),
      // Adds up to the number of her seeded followers.
      fans: n % 11 ? 0 : 1,
      goods: [],
      notice: '',
      isStopped: false,
    }
  })

export const seedPayouts = (): Payout[] => [
  {
    userId: ANCHOR_ID,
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
    userId: ANCHOR_ID,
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

export const seedBuyerAddresses = (): Address[] =>
  homes.map(([id, name, areaId, address]) => ({
    id,
    userId: id,
    areaId,
    address,
    name,
    mobile: `138000000${id}`,
    isDefault: true,
  }))
