import type { Markup, Seckill } from '../records'

export const seedSeckills = (): Seckill[] => [
  { id: 1, name: '今日限时购', merchantId: 0, startsInDays: 0, days: 1 },
  { id: 2, name: '明日开抢', merchantId: 0, startsInDays: 1, days: 1 },
]

export const seedMarkups = (): Markup[] => [
  { id: 1, name: '满300元，加价换购茶席小物', rule: 'amount', from: 30000, offers: [], limit: 2 },
]
