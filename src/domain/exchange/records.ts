import type { ExchangedCoupon, ExchangedGoods, ExchangedPacket, ExchangeRecord } from '@/contract/exchange'

type Whole<Record, Field extends keyof Record> = Record & { [F in Field]-?: NonNullable<Record[F]> }

export type CouponRedeemed = Whole<ExchangedCoupon, 'award_info'>
export type GoodsRedeemed = Whole<ExchangedGoods, 'award_info'>
export type Redeemed = CouponRedeemed | GoodsRedeemed | Whole<ExchangedPacket, 'exchange_info'>

export const isCoupon = (record: Redeemed): record is CouponRedeemed => record.award_type === 1

export const isGoods = (record: Redeemed): record is GoodsRedeemed =>
  record.award_type === 2 || record.award_type === 4

/** Records that can be shown. Leaves out those without an award, and kinds that this app does not know. */
export const showableRecords = (records: ExchangeRecord[]) =>
  records.filter((record): record is Redeemed =>
    record.award_type === 3
      ? Boolean(record.exchange_info)
      : [1, 2, 4].includes(record.award_type) && Boolean(record.award_info?.id),
  )
