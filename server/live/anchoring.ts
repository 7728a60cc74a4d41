/*
 * Serves the people who film live rooms: their figures, the start and end of a broadcast, and the
 * goods shown in it. Handlers that receive a room id check it with `ownRoom`, while those for
 * goods work on the room that the user has open. Both change the records in the store in place.
 * Bans are entered by `banAnchor` and looked up before a room is opened; goods can be chosen
 * before that too and are then marked as ready.
 */
import { sum } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import { readText } from '../buying/input'
import { refuse, type Call, type Handlers } from '../call'
import { pageOf } from '../paging'
import { hasRealName } from '../people/realName'
import { priceWithoutOffers, yuan } from '../prices'
import { store, type User } from '../store'
import { uploadedPicture } from '../uploads'
import { maskedAccount } from './payouts'
import type { LiveRoom } from './records'
import { closeRoom, findRoom, canFilm, openRoom, openRoomOf, openShopRoom } from './rooms'

const MAX_TITLE_LENGTH = 20
/**
 * Limits both the ids read from one request and the goods in a room.
 */
const MAX_GOODS = 100
/**
 * Stands in the history for the end of a broadcast that is still running.
 */
const NOT_ENDED = '0000-00-00 00:00:00'

function ownRoom({ requireUser }: Call, id: unknown): LiveRoom {
  const room = findRoom(id)
  // A room that the user may not film is refused as if it did not exist.
  return canFilm(requireUser(), room) ? room : refuse('直播间不存在')
}

const currentRoom = (call: Call) => openRoomOf(call.requireUser()) ?? refuse('直播已结束')

function findRoomGoods(call: Call, id: unknown) {
  const room = currentRoom(call)
  // Goods are found by `goodsId`, not by the id of their entry in the room. The room is returned
  // too, because explaining one item changes the others.
  return { room, own: room.goods.find(({ goodsId }) => goodsId === Number(id)) ?? refuse('商品不在直播间') }
}

/**
 * Takes a single id or a list: both 7 and ["7"] give [7]. Whatever exceeds the limit is cut off
 * without a message.
 */
const readIds = (ids: unknown) => [ids].flat().slice(0, MAX_GOODS).map(Number)

/**
 * Ids that are not among the user's own goods are passed over; only a request without any match is
 * refused. The result is always undefined, which tells the caller that there is no room to add to.
 */
function selectForNextRoom(call: Call, ids: number[]): undefined {
  const { id } = call.requireUser()
  const own = store.anchorGoods.filter(({ userId, goodsId }) => userId === id && ids.includes(goodsId))
  if (!own.length) refuse('请先将商品加入我的商品')
  for (const one of own) one.isReady = true
}

/**
 * Prepared rooms have not been broadcast and do not count. The oldest comes first, which the
 * numbers in the history depend on.
 */
const startedRooms = ({ id }: User) =>
  [...store.liveRooms.values()]
    .filter(({ userId, isPrepared }) => userId === id && !isPrepared)
    .sort((one, other) => one.at - other.at)

/**
 * Newest first. `filter` makes a new array, so sorting leaves the order in the store alone.
 */
const bansOf = ({ id }: User) =>
  store.bans.filter(({ userId }) => userId === id).sort((one, other) => other.from - one.from)

/** End of the current ban; 0 if there is none. */
const bannedUntil = (user: User, now: number) =>
  Math.max(0, ...bansOf(user).flatMap(({ until }) => (until > now ? until : [])))

/** Closes the anchor's own room, if it is open, and keeps them from opening another for this time. */
export function banAnchor(user: User, seconds: number, reason: string, now: number) {
  const room = openRoomOf(user)
  if (room) {
    // The mark stays on the room, where `userlive.warnning` reads it to report the ban.
    room.isStopped = true
    closeRoom(room)
  }
  // A ban is added even if another is still running. `bannedUntil` then takes the later end: with
  // bans until 500 and 900, the user is free at 900.
  store.bans.push({ userId: user.id, from: now, until: now + seconds, reason })
}

/**
 * Only the leading "http" of the origin is replaced by "ws", so "https" turns into "wss" and an
 * encrypted page gets an encrypted socket.
 */
const roomReply = ({ id, key, title, image, merchantId = 0 }: LiveRoom, name: string, { origin }: Call) => ({
  title,
  name,
  image,
  share_image: image,
  alive_url: `${origin.replace(/^http/, 'ws')}/ws/film?id=${id}&key=${key}`,
  merchant_id: merchantId,
})

export const anchoring: Handlers = {
  'userlive.center'(_fields, call) {
    const user = call.requireUser()
    const rooms = startedRooms(user)
    // 0 without a current ban. Below, this end also serves to find the start of the same ban.
    const banned = bannedUntil(user, call.now)
    // Simulated live streams never end.
    const filmed = rooms.filter(({ show }) => !show)
    // A running broadcast counts up to now. Rounding to minutes comes after the sum: two
    // broadcasts of 40 seconds make 80 seconds, shown as 1 minute, where rounding each would give
    // 2.
    const seconds = sum(filmed.map(({ at, endedAt }) => (endedAt || call.now) - at))
    return {
      id: user.id,
      user_id: user.id,
      nickname: user.nickname,
      avatar: user.avatar,
      total_viewer: sum(rooms.map(({ views }) => views)),
      total_new_fans: sum(rooms.map(({ fans = 0 }) => fans)),
      total_duration: Math.round(seconds / 60),
      total_number: rooms.length,
      is_lock: banned ? 1 : 0,
      start_lock_at: bansOf(user).find(({ until }) => until === banned)?.from ?? 0,
      end_lock_at: banned,
      authentication_at: hasRealName(user, call.now) ? 1 : 0,
      ...maskedAccount(user, call.now),
    }
  },

  'userlive.history'(fields, call) {
    // Numbers are given before the order is reversed, so a broadcast keeps its number as others
    // follow: three of them are listed as 3, 2, 1.
    const rows = startedRooms(call.requireUser()).map(({ at, endedAt, fans = 0, views }, index) => ({
      start_time: timeToDate(at),
      end_time: endedAt ? timeToDate(endedAt) : NOT_ENDED,
      no: index + 1,
      new_fans: fans,
      views,
    }))
    return pageOf(rows.reverse(), fields, 15)
  },

  'userlive.illegal'(fields, call) {
    // Bans that have run out are listed as well.
    const rows = bansOf(call.requireUser()).map(({ from, until, reason }) => ({
      start_lock_at: from,
      end_lock_at: until,
      reason,
    }))
    return pageOf(rows, fields, 15)
  },

  'userlive.create'(fields, call) {
    const user = call.requireUser()
    // Each check comes before `openRoom`, so a refused request leaves no room behind.
    if (!hasRealName(user, call.now)) refuse('请先完成实名认证')
    if (bannedUntil(user, call.now)) refuse('账号封禁中，无法直播')
    const title = readText(fields.title, MAX_TITLE_LENGTH) || refuse('请填写直播标题')
    const image = uploadedPicture(`/uploads/${readText(fields.image_id)}`) ?? refuse('请上传直播封面')
    const room = openRoom(user, title, image)
    return { id: room.id, ...roomReply(room, user.nickname, call) }
  },

  'live.start'(_fields, call) {
    const user = call.requireUser()
    if (bannedUntil(user, call.now)) refuse('账号封禁中，无法直播')
    const room = openShopRoom(user)
    // The name is that of the shop, not of the user, so the room needs a `merchantId` that is in
    // the store.
    return roomReply(room, store.merchants.get(room.merchantId!)!.name, call)
  },

  'userlive.close': ({ id }, call) => closeRoom(ownRoom(call, id)),

  'userlive.warnning'({ id }, call) {
    // Found by its id and not as the open room, since a stopped room has been closed.
    const { notice, isStopped } = ownRoom(call, id)
    return { warnning_content: notice, is_ban: isStopped ? 1 : 0 }
  },

  'userlive.live_room_goods'(_fields, call) {
    return currentRoom(call).goods.flatMap(({ id, goodsId, isShelved, isExplained }) => {
      const goods = store.goods.get(goodsId)
      // Goods that have left the store are skipped here but keep their place in the room, and
      // still count towards its limit.
      if (!goods) return []
      const { name, image } = goods
      const price = yuan(priceWithoutOffers(goods, call.now))
      return {
        id,
        goods_id: goodsId,
        name,
        image,
        price,
        is_shelf: isShelved ? 1 : 0,
        is_explain: isExplained ? 1 : 0,
      }
    })
  },

  'userlive.add_live_room_goods'({ goods_id }, call) {
    // Without an open room the goods are marked for the next one, and the request ends there.
    const room = openRoomOf(call.requireUser()) ?? selectForNextRoom(call, readIds(goods_id))
    if (!room) return
    // Repeated ids and goods already in the room drop out: if 7 is there, a request for 7, 8 and 8
    // adds only 8.
    const newIds = [...new Set(readIds(goods_id))].filter(
      (id) => !room.goods.some(({ goodsId }) => goodsId === id),
    )
    // An unknown id fails here like goods no longer on sale. One such id refuses the whole
    // request, before anything is added.
    if (!newIds.every((id) => store.goods.get(id)?.onSale)) refuse('商品已下架')
    // Only new goods count: with 98 in the room, two more fit and three are refused.
    if (room.goods.length + newIds.length > MAX_GOODS) refuse(`直播间最多添加${MAX_GOODS}件商品`)
    for (const goodsId of newIds)
      room.goods.push({ id: ++store.lastId, goodsId, isShelved: true, isExplained: false })
  },

  'userlive.del_live_room_goods'({ goods_id }, call) {
    const room = currentRoom(call)
    const removedIds = readIds(goods_id)
    room.goods = room.goods.filter(({ goodsId }) => !removedIds.includes(goodsId))
  },

  'userlive.shelf'({ goods_id, wanted }, call) {
    const { own } = findRoomGoods(call, goods_id)
    // Without `wanted`, each request switches to the opposite state.
    own.isShelved = wanted ?? !own.isShelved
    // Goods taken off the shelf are no longer explained. Putting them back does not resume that.
    own.isExplained &&= own.isShelved
  },

  'userlive.explain'({ goods_id, wanted }, call) {
    const { room, own } = findRoomGoods(call, goods_id)
    if (!own.isShelved) refuse('请先上架商品')
    const isExplained = wanted ?? !own.isExplained
    // At most one item is explained at a time, so all are cleared before this one is set. Ending
    // an explanation leaves the others as they are.
    if (isExplained) for (const one of room.goods) one.isExplained = false
    own.isExplained = isExplained
  },
}
