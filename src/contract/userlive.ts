import { get, post } from './method'
import type { Yuan } from './yuan'

/** What an anchor has come to, and how he is paid. */
export interface AnchorRecord {
  user_id: number
  nickname: string
  avatar: string
  total_viewer: number
  total_new_fans: number
  /** Minutes. */
  total_duration: number
  total_number: number
  /** Unix seconds until which he may not go live; 0 for no ban. */
  end_lock_at: number
  /** Proved who he is; 0: not yet. */
  authentication_at: number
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
  commission: number
}

export interface StoreGoods extends SellableGoods {
  /** 1: the anchor has chosen it already. */
  is_inner_my_goods: 0 | 1
}

export interface OwnGoods extends SellableGoods {
  /** 1: it is in the room that he has open. */
  is_inner_room: 0 | 1
}

interface Paged {
  page: number
  limit: number
  keyword?: string
}

type GoodsOrder = `${'g.price' | 'a.commission'} ${'asc' | 'desc'}`

/** The anchor centre: the anchor's record, creating and closing a live, the goods store and the anchor's own goods, live-room goods (adding, removing, shelving, explaining), violations, history, bills, account data, settlement, orders, warnings. */
export const userlive = {
  'userlive.center': get<object, AnchorRecord>(),
  'userlive.goods_store': get<Paged & { cat_id?: number; order?: GoodsOrder }, StoreGoods[]>(),
  'userlive.goods': get<Paged, OwnGoods[]>(),
  'userlive.live_room_goods': get<object, RoomGoods[]>(),
  'userlive.illegal': get(),
  'userlive.history': get(),
  'userlive.bill_detail': get(),
  'userlive.bill': get(),
  'userlive.create': post<{ title: string; image_id: string }, OpenedLive>(),
  'userlive.add_goods': post<{ goods_id: number }, null>(),
  'userlive.del_goods': post<{ goods_id: number[] }, null>(),
  'userlive.add_live_room_goods': post<{ goods_id: number | number[] }, null>(),
  'userlive.del_live_room_goods': post<{ goods_id: number[] }, null>(),
  'userlive.shelf': post<{ goods_id: number }, null>(),
  'userlive.explain': post<{ goods_id: number }, null>(),
  'userlive.info': post(),
  'userlive.settle': post(),
  'userlive.orders': post(),
  'userlive.close': post<{ id: number }, null>({ silent: 'always' }),
  'userlive.warnning': post<{ id: number }, { warnning_content: string; is_ban: 0 | 1 }>({
    silent: 'always',
  }),
}
