import type { FirstCoupon } from './coupon'
import { get } from './method'

/** A coupon that a card of the bank's campaign has brought. */
export interface BankRecord {
  exchange_time: string
  /** Notes on its use. */
  remark: string
  coupon_info: Pick<
    FirstCoupon,
    'id' | 'merchant_id' | 'name' | 'merchant' | 'stime' | 'etime' | 'result_params'
  > & {
    /** 1 not yet, 2 used, anything else: it does not hold any more. */
    is_used: number
  }
}

/** The exchange records of the bank's campaign. */
export const telvarin = {
  'telvarin.my_exchange': get<{ page: number; limit: number }, BankRecord[]>(),
}
