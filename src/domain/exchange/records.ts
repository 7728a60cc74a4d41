import type { ExchangedCoupon, ExchangedGoods, ExchangeRecord } from '@/contract/exchange'

export const isCoupon = (record: ExchangeRecord): record is ExchangedCoupon => record.award_type === 1

export const isGoods = (record: ExchangeRecord): record is ExchangedGoods =>
  record.award_type === 2 || record.award_type === 4
