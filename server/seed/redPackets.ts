import { campaign, stillLife } from '../pictures/addresses'
import { day, daysBetween } from '../time'

/** Start and end of a session, in Unix seconds. `until` is its last second. */
export interface SessionTime {
  name: string
  picture: string
  from: number
  until: number
}

export interface PacketCampaign {
  id: number
  name: string
  /** Picture of the poster. `invitation` is the text for shared links. */
  poster: string
  invitation: string
  /** The sessions around `now`, in their order. `openedAt` is that of the store. */
  sessions: (now: number, openedAt: number) => SessionTime[]
}

const session = (name: string, picture: string, from: number, until: number): SessionTime => ({
  name,
  picture,
  from,
  until,
})

/** Amount of a red packet in cents, and how many of 100 packets have it. */
export const packetOdds: [cents: number, weight: number][] = [
  [168, 30],
  [288, 28],
  [388, 20],
  [688, 14],
  [888, 6],
  [1888, 2],
]

export const PACKET_DAYS = 7

export const packetRule = [
  '一、领取',
  '每场活动每位用户可领取一个红包，金额随机，领取后立即存入您的红包余额。',
  '',
  '二、使用',
  '订单金额超过5元即可抵扣，可与优惠券同时使用。预售等活动商品除外，以确认订单页为准。',
  '',
  '三、有效期',
  `红包自领取之日起${PACKET_DAYS}天内有效，逾期自动失效。先到期的红包先使用。`,
  '',
  '四、退回',
  '订单取消或退款后，抵扣的红包退回红包余额。',
  '',
  '五、其他',
  '红包不可提现、不可转赠。',
].join('\n')

export const packetCampaigns: PacketCampaign[] = [
  {
    id: 1,
    name: '岁末红包',
    poster: campaign('岁末添喜|领一封红包', '每日两场，人人有份', 'teapot.clay.cup.clay.wine.536x714'),
    invitation: '岁末红包开抢，每日两场，人人有份',
    // Day and night sessions alternate, so that one is always open.
    sessions: (now) =>
      [-1, 0, 1].flatMap((days) => [
        session(
          '白日茶席场',
          campaign('围炉煮茶|领一封红包', '岁末红包 每日两场', 'teapot.clay.cup.clay.wine.702x252'),
          day(now, days, 6),
          day(now, days, 18),
        ),
        session(
          '灯下夜读场',
          campaign(
            '灯下夜读|领一封红包',
            '岁末红包 每日两场',
            'paperlamp.threadbook.indigo.night.glow.702x252',
          ),
          day(now, days, 18),
          day(now, days + 1, 6),
        ),
      ]),
  },
  {
    id: 2,
    name: '早春红包',
    poster: campaign('早春第一枝', '先到的人，先闻到香', 'branch.blush.dusk.536x714'),
    invitation: '早春红包就要开场，一起等花开',
    // Once a week.
    sessions(now, openedAt) {
      const days = 3 - (daysBetween(openedAt, now) % 7)
      return [
        session(
          '探梅场',
          campaign('探梅去|带一封春', '早春红包 花开时见', 'branch.blush.wine.petals.702x252'),
          day(now, days, 10),
          day(now, days + 1, 22),
        ),
      ]
    },
  },
  {
    id: 3,
    name: '初雪红包',
    poster: campaign('初雪', '暖手的一封', 'hat-cup-of-tea.celadon.haze.snowfall.536x714'),
    invitation: '初雪红包，暖手的一封',
    sessions: (now) => [
      session(
        '听雪场',
        campaign('听雪|暖手的一封', '初雪红包', 'hat-cup-of-tea.celadon.navy.snowfall.702x252'),
        day(now, -4, 10),
        day(now, -1, 22),
      ),
    ],
  },
]

export const packetThumbnail = stillLife('red-envelope.alone.400x400')

/** Simulated users who have opened a red packet. Where the list begins depends on the session. */
export const packetVisitors: [nickname: string, cents: number][] = [
  ['木白', 688],
  ['小王同学', 288],
  ['橙子汽水', 168],
  ['阿蘅', 1888],
  ['开心就好', 388],
  ['见南', 288],
  ['鹤与松', 888],
  ['一碗春水', 168],
  ['青禾', 388],
  ['Lily', 688],
  ['竹间', 288],
]
