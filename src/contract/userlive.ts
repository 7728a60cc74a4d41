import { get, post } from './method'

/** The anchor centre: the anchor's record, creating and closing a live, the goods store and the anchor's own goods, live-room goods (adding, removing, shelving, explaining), violations, history, bills, account data, settlement, orders, warnings. */
export const userlive = {
  'userlive.center': get(),
  'userlive.goods_store': get(),
  'userlive.goods': get(),
  'userlive.live_room_goods': get(),
  'userlive.illegal': get(),
  'userlive.history': get(),
  'userlive.bill_detail': get(),
  'userlive.bill': get(),
  'userlive.create': post(),
  'userlive.add_goods': post(),
  'userlive.del_goods': post(),
  'userlive.add_live_room_goods': post(),
  'userlive.del_live_room_goods': post(),
  'userlive.shelf': post(),
  'userlive.explain': post(),
  'userlive.info': post(),
  'userlive.settle': post(),
  'userlive.orders': post(),
  'userlive.close': post(),
  'userlive.warnning': post(),
}
