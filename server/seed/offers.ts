import type { Markup, Seckill } from '../records'
import { merchantIds } from './merchants'

export const seedSeckills = (): Seckill[] => [
  { id: 1, name: '今日限时购', merchantId: 0, startsInDays: 0, days: 1, takesTurns: true },
  { id: 2, name: '明日开抢', merchantId: 0, startsInDays: 1, days: 1, takesTurns: true },
  { id: 3, name: '春山版画 画展价', merchantId: merchantIds.chunshan, startsInDays: 0, days: 3 },
  { id: 4, name: '限时抢购', merchantId: 0, startsInDays: 0, days: 1, batches: [0, 8, 12, 16, 20] },
  { id: 5, name: '后日开抢', merchantId: 0, startsInDays: 2, days: 1, takesTurns: true },
  { id: 6, name: '听山窑 开窑限时购', merchantId: merchantIds.tingshan, startsInDays: 0, days: 7 },
]

export const seedMarkups = (): Markup[] => [
  {
    id: 1,
    name: '满300元加价换购',
    rule: 'amount',
    from: 30000,
    offers: [
      { skuId: 130401, price: 990 },
      { skuId: 160101, price: 990 },
      { skuId: 130801, price: 1290 },
      { skuId: 250301, price: 590 },
      { skuId: 231101, price: 1590 },
      { skuId: 251901, price: 1990 },
      { skuId: 251201, price: 690 },
      { skuId: 101101, price: 8800 },
      { skuId: 200901, price: 1990 },
    ],
    limit: 2,
  },
  {
    id: 2,
    name: '任选2件加价换购',
    rule: 'count',
    from: 2,
    offers: [
      { skuId: 110401, price: 1990 },
      { skuId: 161101, price: 1590 },
      { skuId: 212301, price: 1490 },
      { skuId: 242301, price: 1990 },
      { skuId: 211201, price: 1690 },
      { skuId: 160801, price: 5900 },
      { skuId: 232101, price: 1990 },
    ],
    limit: 1,
  },
]
