import { get, post } from './method'
import type { ShipAddress } from './addresses'

export interface GiftRow {
  order_id: string
  /** Time of the order. */
  ctime: string
  /** Name of the sender. */
  user?: string
  avatar?: string
  name: string
  image_url: string
  nums: number
  /** 2: paid. Any other value: refunded. */
  pay_status: number
  /** 2 arrived, 3 refunded before it was accepted, 1 otherwise. */
  status: number
  /** Name of the receiver; empty until the gift is accepted. */
  ship_name?: string
  deli: { logi_code: string; logi_no: string }[]
  merchant_id: number
  merchant_name: string
}

export interface GiftDetails {
  avatar: string
  nickname: string
  /** Unix seconds until which it can be accepted. */
  expired: number
  image: string
  name: string
  memo: string
  /** 0 can be accepted, 1 accepted, 2 unavailable. */
  status: number
  sender_id: number
  merchant: { name: string }
  /** The chosen specification. */
  addon: string
  nums: number
  /** Delivery address. Only for the receiver. */
  goes_to?: Omit<ShipAddress, 'area_id' | 'is_def'>
}

export const gift = {
  /** `type`: 1 sent, 2 received. */
  'gift.index': get<{ type: number }, GiftRow[]>(),
  'gift.detail': get<{ order_id: string }, GiftDetails>(),
  'gift.receive': post<{ order_id: string; sender_id: number; uship_id: number }>(),
}
