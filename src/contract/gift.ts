import { get, post } from './method'
import type { ShipAddress } from './addresses'

/** A gift in the box of its sender, or of whoever took it. */
export interface GiftRow {
  order_id: string
  /** When it was ordered. */
  ctime: string
  /** Who sent it, for whoever took it. */
  user?: string
  avatar?: string
  name: string
  image_url: string
  nums: number
  /** 2: paid. Anything else: the money went back. */
  pay_status: number
  /** 1 under way, 2 received, 3 out of time. */
  status: number
  /** Who took it; nobody until then. */
  ship_name?: string
  deli: { logi_code: string; logi_no: string }[]
  merchant_id: number
  merchant_name: string
}

/** A gift as whoever has its link sees it. */
export interface GiftDetails {
  avatar: string
  nickname: string
  /** Unix seconds until which it can be taken. */
  expired: number
  image: string
  name: string
  memo: string
  /** 1 taken, 2 not to be had any more, 0 waits. */
  status: number
  sender_id: number
  merchant: { name: string }
  /** The chosen specification. */
  addon: string
  nums: number
  /** Where it is sent, told to nobody but who took it. */
  goes_to?: Omit<ShipAddress, 'area_id' | 'is_def'>
}

/** Gift boxes: the lists, a gift's detail, receiving. */
export const gift = {
  /** 1 those sent, 2 those received. */
  'gift.index': get<{ type: number }, GiftRow[]>(),
  'gift.detail': get<{ order_id: string }, GiftDetails>(),
  'gift.receive': post<{ order_id: string; sender_id: number; uship_id: number }>({ acts: true }),
}
