import { get, post } from './method'
import type { Yuan } from './yuan'

/** Where an anchor's commission goes. */
export interface PayoutAccount {
  bank_username: string
  id_card: string
  bank_mobile: string
  bank_name: string
  /** Empty: there is no account yet. */
  bank_account: string
  /** Addresses of the photos, good for some minutes. */
  id_card_front_img: string
  id_card_back_img: string
}

/** What an anchor has come to, and how he is paid. */
export interface AnchorRecord extends PayoutAccount {
  id: number
  user_id: number
  nickname: string
  avatar: string
  total_viewer: number
  total_new_fans: number
  /** Minutes. */
  total_duration: number
  total_number: number
  is_lock: number
  /** Unix seconds from which and until which he may not go live; 0 for no ban. */
  start_lock_at: number
  end_lock_at: number
  /** Proved who he is; 0 or empty: not yet. */
  authentication_at: number | string
}

/** A live that has been opened. Its address is the anchor's alone. */
export interface OpenedLive {
  id: number
  title: string
  name: string
  image: string
  share_image: string
  alive_url: string
  merchant_id: number
}

/** Goods that the anchor has in his room. */
export interface RoomGoods {
  id: number
  goods_id: number
  name: string
  image: string
  price: Yuan
  /** 1: viewers see it. */
  is_shelf: 0 | 1
  /** 1: he is speaking of it. */
  is_explain: 0 | 1
}

/** What there is to sell for the shop. */
export interface SellableGoods {
  goods_id: number
  image: string
  name: string
  price: Yuan
  /** What the anchor earns by it, in percent of the price. */
  commission?: Yuan
}

export interface StoreGoods extends SellableGoods {
  /** 1: the anchor has chosen it already. */
  is_inner_my_goods: 0 | 1
}

export interface OwnGoods extends SellableGoods {
  /** 1: it is in the room that he has open. */
  is_inner_room: 0 | 1
  /** 1: it is in the window of his page, and whether visitors see it there. */
  is_shopwindow: 0 | 1
  shopwindow_status: 0 | 1
}

export interface PastLive {
  start_time: string
  /** "0000-00-00 00:00:00" while it is on air. */
  end_time: string
  /** The how manieth of this anchor. */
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

/** A goods that somebody bought because of the anchor. */
export interface AnchorOrder {
  order_sn: string
  image_url: string
  /** One of `OrderType`: whether it came by a live, a film, a story, the window, or is a sample. */
  order_type: number
  name: string
  /** Of one piece. */
  amount: Yuan
  nums: number
  /** What the buyer paid. The platform's coupons came on top. */
  order_amount: Yuan
  /** What the anchor earns by it, in percent. */
  commission: Yuan | null
}

export interface ListedAnchorOrder extends AnchorOrder {
  /** 1 to 10, see `orderStates` of domain/live/bill. */
  order_status_gather: number
  platform_coupon_pmt: Yuan
  create_at: string
}

/** Orders whose commission was asked for together. */
export interface Settlement {
  sn: string
  /** One of `SettlementStatus` of domain/live/bill. */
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

/** The anchor centre: one's own lives, the goods that are sold in them, and what they earn. */
export const userlive = {
  /** Nothing: he has never been live, nor told anything. */
  'userlive.center': get<object, AnchorRecord | undefined>({ mayBeEmpty: true }),
  'userlive.goods_store': get<Paged & { cat_id?: number; order?: GoodsOrder }, StoreGoods[]>(),
  /** `is_shopwindow` 1: what is in the window of his page. */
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
  'userlive.shelf': post<{ goods_id: number }, null>(),
  'userlive.explain': post<{ goods_id: number }, null>(),
  'userlive.info': post<PayoutForm, null>(),
  /** Asks for the commission of all orders that can be settled. `status` 0: there is no account to pay it to. */
  'userlive.settle': post<object, { status: 0 | 1 }>(),
  /** `is_settle` 1: those that can be settled now. `count`: how many there are. */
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
