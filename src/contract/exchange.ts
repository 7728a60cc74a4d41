import type { CardKeys } from './card'
import { get, post } from './method'
import type { Parcel } from './order'
import type { CouponDefinition } from './v2coupon'
import type { Yuan } from './yuan'

interface SoldGoods {
  image: string
  price: Yuan
  merchant_name: string
}

/** Goods won with a code. They are sent when the winner has chosen an address. */
export interface AwardedGoods extends SoldGoods {
  /** 4 is handled like 2. */
  award_type: 2 | 4
  sign: string
  name?: string
  product_info?: { spes_desc: string }
  number: number
}

export type Award =
  | AwardedGoods
  /** `merchant_id`: the shop in which the coupon can be used. */
  | { award_type: 1; name: string; merchant_id?: number }
  /** Yuan for the red packet. */
  | { award_type: 3; amt: Yuan }

interface Exchanged {
  exchange_time: string
  code: string
}

export interface ExchangedCoupon extends Exchanged {
  award_type: 1
  /** `cid`: id of the user's copy. Null if the coupon was deleted. */
  award_info?: (CouponDefinition & { cid: number }) | null
}

export interface ExchangedGoods extends Exchanged {
  award_type: 2 | 4
  award_info?:
    | (SoldGoods & { id: number; name: string; merchant_id: number; product_info: { spes_desc: string } })
    | null
  award_number: number
  /** Missing or null until the goods are sent. */
  logistics?: Partial<Pick<Parcel, 'logi_code' | 'logi_no' | 'logi_name'>> | null
  address_info: { id: number; name: string; mobile: string; full_address: string }
}

export interface ExchangedPacket extends Exchanged {
  award_type: 3
  exchange_info?: { amt: Yuan }
}

export type ExchangeRecord = ExchangedCoupon | ExchangedGoods | ExchangedPacket

/** Codes that can be redeemed once, for a coupon, goods or a red packet. */
export const exchange = {
  'exchange.my_exchange': get<{ page: number; limit: number }, ExchangeRecord[]>(),
  'exchange.index': post<CardKeys, Award>(),
  'exchange.confirm': post<{ remark: string; code: string; sign: string; address_id: number }>(),
}
