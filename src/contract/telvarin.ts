import type { FirstCoupon } from './coupon'
import { get } from './method'

/** A coupon that a card of the bank's campaign has brought. */
export interface BankRecord {
  exchange_time: string
  /** Notes on its use. */
  remark: string
  coupon_info: Pick<FirstCoupon, 'merchant_id' | 'name' | 'stime' | 'etime'> & {
    id?: number
    /** Of a shop's coupon. */
    merchant?: { name: string }
    /** 1 not yet, 2 used, anything else: it does not hold any more. */
    is_used: number
    /** What it gives: the first entry counts. */
    result_params?: FirstCoupon['result_params']
  }
}

/** The exchange records of the bank's campaign. */
export const telvarin = {
  'telvarin.my_exchange': get<{ page: number; limit: number }, BankRecord[]>(),
}
