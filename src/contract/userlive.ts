import { get, post } from './method'
import type { Yuan } from './yuan'

export interface PayoutAccount {
  bank_username: string
  id_card: string
  bank_mobile: string
  bank_name: string
  /** Empty if there is no account yet. */
  bank_account: string
  /** Addresses of the photos, valid for some minutes. */
  id_card_front_img: string
  id_card_back_img: string
}

export interface AnchorRecord extends PayoutAccount {
  id: number
  user_id: number
  nickname: string
  avatar: string
  total_viewer: number
  total_new_fans: number
  /** In minutes. */
  total_duration: number
  total_number: number
  is_lock: number
  /** Start and end of a ban in Unix seconds; 0 for none. */
  start_lock_at: number
  end_lock_at: number
  /** Set once the identity is verified; otherwise 0 or empty. */
  authentication_at: number | string
}

/** A live room, as its anchor gets it. `alive_url`: where the camera sends its film. */
export interface OpenedLive {
  id: number
  title: string
  name: string
  image: string
  share_image: string
  alive_url: string
  merchant_id: number
}

export interface RoomGoods {
  id: number
  goods_id: number
  name: string
  image: string
  price: Yuan
  /** 1: visible to viewers. */
  is_shelf: 0 | 1
  /** 1: presented by the anchor. */
  is_explain: 0 | 1
}

export interface SellableGoods {
  goods_id: number
  image: string
  name: string
  price: Yuan
  /** Commission in percent. */
  commission?: Yuan
}

export interface StoreGoods extends SellableGoods {
  /** 1: already among the anchor's goods. */
  is_inner_my_goods: 0 | 1
}

export interface OwnGoods extends SellableGoods {
  /** 1: in the anchor's live room, or chosen for the next one. */
  is_inner_room: 0 | 1
  /** 1: in the shop window on the anchor's page, and whether visitors see it there. */
  is_shopwindow: 0 | 1
  shopwindow_status: 0 | 1
}

export interface PastLive {
  start_time: string
  /** "0000-00-00 00:00:00" until the live stream ends. */
  end_time: string
  /** Number of the live stream, counted per anchor. */
  no: number | string
  new_fans: number
  views: number
}

export interface Violation {
  /** Unix seconds. */
  start_lock_at: number
  end_lock_at: number
  reason: string
}

/** An item that was ordered because of the anchor. */
export interface AnchorOrder {
  order_sn: string
  image_url: string
  /** One of `OrderType`: sold in a live stream, film, image post or shop window, or a sample. */
  order_type: number
  name: string
  /** Price of one piece. */
  amount: Yuan
  nums: number
  /** Price of all pieces after all discounts. */
  order_amount: Yuan
  /** Commission in percent. */
  commission: Yuan | null
}

export interface ListedAnchorOrder extends AnchorOrder {
  /** From 1 to 10, see `orderStatusTexts` in `domain/live/bill`. */
  order_status_gather: number
  platform_coupon_pmt: Yuan
  create_at: string
}

/** A request for commission. */
export interface Settlement {
  sn: string
  /** One of `SettlementStatus` in `domain/live/bill`. */
  status: number
  order_nums: number
  /** After tax. */
  received_amount: Yuan
  tax: Yuan
  create_at: string
}

export interface SettlementDetails extends Settlement {
  id: number
  /** Before tax. */
  amount: Yuan
  update_at: string
  review_remark: string
  settle_remark: string
  orders: AnchorOrder[]
}

export interface PayoutForm {
  name: string
  id_card: string
  mobile: string
  bank_name: string
  bank_account: string
  id_card_front_img: string
  id_card_back_img: string
}

interface Paged {
  page: number
  limit: number
  keyword?: string
}

export type GoodsOrder = `${'g.price' | 'a.commission'} ${'asc' | 'desc'}`

/** The anchor centre: live streams, goods, commission. */
export const userlive = {
  'userlive.center': get<object, AnchorRecord | undefined>({ mayBeEmpty: true }),
  'userlive.goods_store': get<Paged & { cat_id?: number; order?: GoodsOrder }, StoreGoods[]>(),
  /** `is_shopwindow` 1: only goods in the shop window. */
  'userlive.goods': get<Paged & { is_shopwindow?: 1 }, OwnGoods[]>(),
  'userlive.live_room_goods': get<object, RoomGoods[]>(),
  'userlive.illegal': get<Paged, Violation[]>(),
  'userlive.history': get<Paged, PastLive[]>(),
  'userlive.bill_detail': get<{ sn: string }, SettlementDetails>(),
  'userlive.bill': get<Paged, Settlement[]>(),
  'userlive.create': post<{ title: string; image_id: string }, OpenedLive>(),
  'userlive.add_goods': post<{ goods_id: number }, null>(),
  'userlive.del_goods': post<{ goods_id: number[] }, null>(),
  'userlive.add_live_room_goods': post<{ goods_id: number | number[] }, null>(),
  'userlive.del_live_room_goods': post<{ goods_id: number[] }, null>(),
  /** Without `wanted`, the state is switched. */
  'userlive.shelf': post<{ goods_id: number; wanted?: boolean }, null>(),
  'userlive.explain': post<{ goods_id: number; wanted?: boolean }, null>(),
  'userlive.info': post<PayoutForm, null>(),
  /** Requests the payout of all orders that can be settled. `status` 0: there is no payout account. */
  'userlive.settle': post<object, { status: 0 | 1 }>(),
  /** `is_settle` 1: only orders that can be settled now. `count`: number of entries on all pages. */
  'userlive.orders': post<
    Paged & { is_settle: 0 | 1 },
    { list: ListedAnchorOrder[]; count: number } | ListedAnchorOrder[]
  >({ asks: true }),
  'userlive.close': post<{ id: number }, null>({ silent: 'always' }),
  'userlive.warnning': post<{ id: number }, { warnning_content: string; is_ban: 0 | 1 }>({
    asks: true,
    none: { warnning_content: '', is_ban: 0 },
    silent: 'always',
  }),
}
