import { randomUUID } from 'node:crypto'
import type { Award, GiftCode, Redemption, Subscription, SubscriptionCard } from '../cards/records'

/** Cards that users can redeem: number, password and award. */
const gifts: [code: string, pwd: string, award: Award, isOfBank?: true][] = [
  ['LH2509180326', '26031809', { skuId: 220801, nums: 1 }],
  ['LH2509180327', '26031810', { skuId: 230501, nums: 1 }],
  ['LH2509180328', '26031811', { skuId: 150401, nums: 2 }],
  ['LHQ260101001', '20260101', { couponId: 72 }],
  ['LHQ260101002', '20260102', { couponId: 17 }],
  ['LHB260101001', '88882026', { redPacket: 6600 }],
  ['LHB260101002', '66662026', { redPacket: 1800 }],
  // The prize of a draw in a live room.
  ['LH58201934407126', '58201934', { redPacket: 5000 }],
  // The card that a seeded user has redeemed.
  ['LH2509180325', '26031808', { skuId: 130801, nums: 1 }],
  ['LHK260001001', '10012026', { couponId: 71 }, true],
  ['LHK260001002', '10022026', { couponId: 71 }, true],
]

const subscriptionCards: [code: string, pwd: string, goodsId: number][] = [
  ['DY26010101', '26010101', 1821],
  ['DY26010102', '26010102', 1822],
  ['DY26010103', '26010103', 1823],
  // Cards that the seeded subscriber has activated.
  ['DY25060011', '25060011', 1821],
  ['DY25060012', '25060012', 1822],
  ['DY25060013', '25060013', 1823],
]

export const seedCards = () => ({
  /** Cards by number. */
  giftCodes: new Map(
    gifts.map(([code, pwd, award, isOfBank]): [string, GiftCode] => [code, { code, pwd, award, isOfBank }]),
  ),
  subscriptionCards: new Map(
    subscriptionCards.map(([code, pwd, goodsId]): [string, SubscriptionCard] => [
      code,
      { code, pwd, goodsId, sign: randomUUID() },
    ]),
  ),
  redemptions: [] as Redemption[],
  subscriptions: [] as Subscription[],
})
