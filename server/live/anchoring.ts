import { sum } from '../../src/domain/money'
import { text } from '../buying/input'
import { refuse, type Call, type Handlers } from '../call'
import { followers } from '../people/marks'
import { shownPrice, yuan } from '../prices'
import { store } from '../store'
import { uploadedPicture } from '../uploads'
import type { LiveRoom } from './records'
import { closeRoom, findRoom, openRoom, openRoomOf } from './rooms'

const LONGEST_TITLE = 20
const MOST_GOODS = 100

function ownRoom({ member }: Call, id: unknown): LiveRoom {
  const room = findRoom(id)
  return room.userId === member().id ? room : refuse('直播间不存在')
}

const currentRoom = (call: Call) => openRoomOf(call.member()) ?? refuse('直播已结束')

function goodsIn(call: Call, id: unknown) {
  const room = currentRoom(call)
  return { room, own: room.goods.find(({ goodsId }) => goodsId === Number(id)) ?? refuse('商品不在直播间') }
}

const idsOf = (ids: unknown) => [ids].flat().slice(0, MOST_GOODS).map(Number)

export const anchoring: Handlers = {
  'userlive.center'(_fields, call) {
    const user = call.member()
    const rooms = [...store.liveRooms.values()].filter(({ userId }) => userId === user.id)
    const seconds = sum(rooms.map(({ at, endedAt }) => (endedAt || call.now) - at))
    return {
      user_id: user.id,
      nickname: user.nickname,
      avatar: user.avatar,
      total_viewer: sum(rooms.map(({ views }) => views)),
      total_new_fans: followers(user),
      total_duration: Math.round(seconds / 60),
      total_number: rooms.length,
      end_lock_at: 0,
      authentication_at: user.isVerified ? 1 : 0,
    }
  },

  'userlive.create'(fields, call) {
    const user = call.member()
    if (!user.isVerified) refuse('请先完成实名认证')
    const title = text(fields.title, LONGEST_TITLE) || refuse('请填写直播标题')
    const image = uploadedPicture(`/uploads/${text(fields.image_id)}`) ?? refuse('请上传直播封面')
    const room = openRoom(user, title, image)
    return {
      id: room.id,
      title,
      name: user.nickname,
      image,
      share_image: image,
      alive_url: `${call.origin.replace(/^http/, 'ws')}/ws/film?id=${room.id}&key=${room.key}`,
      merchant_id: 0,
    }
  },

  'userlive.close'({ id }, call) {
    closeRoom(ownRoom(call, id))
    return null
  },

  'userlive.warnning'({ id }, call) {
    const { notice, isStopped } = ownRoom(call, id)
    return { warnning_content: notice, is_ban: isStopped ? 1 : 0 }
  },

  'userlive.live_room_goods'(_fields, call) {
    return currentRoom(call).goods.flatMap(({ id, goodsId, isShelved, isExplained }) => {
      const goods = store.goods.get(goodsId)
      if (!goods) return []
      const { name, image } = goods
      const price = yuan(shownPrice(goods, call.now))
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
    const room = currentRoom(call)
    const fresh = [...new Set(idsOf(goods_id))].filter(
      (id) => !room.goods.some(({ goodsId }) => goodsId === id),
    )
    if (!fresh.every((id) => store.goods.get(id)?.onSale)) refuse('商品已下架')
    if (room.goods.length + fresh.length > MOST_GOODS) refuse(`直播间最多添加${MOST_GOODS}件商品`)
    for (const goodsId of fresh)
      room.goods.push({ id: ++store.lastId, goodsId, isShelved: true, isExplained: false })
    return null
  },

  'userlive.del_live_room_goods'({ goods_id }, call) {
    const room = currentRoom(call)
    const gone = idsOf(goods_id)
    room.goods = room.goods.filter(({ goodsId }) => !gone.includes(goodsId))
    return null
  },

  'userlive.shelf'({ goods_id }, call) {
    const { own } = goodsIn(call, goods_id)
    own.isShelved = !own.isShelved
    own.isExplained &&= own.isShelved
    return null
  },

  'userlive.explain'({ goods_id }, call) {
    const { room, own } = goodsIn(call, goods_id)
    if (!own.isShelved) refuse('请先上架商品')
    const isExplained = !own.isExplained
    for (const one of room.goods) one.isExplained = false
    own.isExplained = isExplained
    return null
  },
}
