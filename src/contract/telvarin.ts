import type { FirstCoupon } from './coupon'
import { get } from './method'

/** A coupon from a card of the bank's campaign. */
export interface BankRecord {
  exchange_time: string
  /** Terms of use. */
  remark: string
  coupon_info: Pick<FirstCoupon, 'merchant_id' | 'name' | 'stime' | 'etime'> & {
    id?: number
    /** Missing or without a name for a coupon of the platform. */
    merchant?: { name: string }
    /** 1 unused, 2 used, any other value: no longer valid. */
    is_used: number
    /** Discounts. Only the first entry counts. */
    result_params?: FirstCoupon['result_params']
  }
}

/** The exchange records of the bank's campaign. */
export const telvarin = {
  'telvarin.my_exchange': get<{ page: number; limit: number }, BankRecord[]>(),
}
