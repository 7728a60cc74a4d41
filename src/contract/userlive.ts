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

/** The anchor centre: the anchor's record, creating and closing a live, the goods store and the anchor's own goods, live-room goods (adding, removing, shelving, explaining), violations, history, bills, account data, settlement, orders, warnings. */
export const userlive = {
  'userlive.center': get<object, AnchorRecord>(),
  'userlive.goods_store': get(),
  'userlive.goods': get(),
  'userlive.live_room_goods': get<object, RoomGoods[]>(),
  'userlive.illegal': get(),
  'userlive.history': get(),
  'userlive.bill_detail': get(),
  'userlive.bill': get(),
  'userlive.create': post<{ title: string; image_id: string }, OpenedLive>(),
  'userlive.add_goods': post(),
  'userlive.del_goods': post(),
  'userlive.add_live_room_goods': post<{ goods_id: number | number[] }, null>(),
  'userlive.del_live_room_goods': post<{ goods_id: number[] }, null>(),
  'userlive.shelf': post<{ goods_id: number }, null>(),
  'userlive.explain': post<{ goods_id: number }, null>(),
  'userlive.info': post(),
  'userlive.settle': post(),
  'userlive.orders': post(),
  'userlive.close': post<{ id: number }, null>(),
  'userlive.warnning': post<{ id: number }, { warnning_content: string; is_ban: 0 | 1 }>({
    silent: 'always',
  }),
}
