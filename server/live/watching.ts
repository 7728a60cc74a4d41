import { AuthorType, MarkType } from '../../src/contract/codes'
import type * as Wire from '../../src/contract/live'
import { refuse, type Call, type Handlers } from '../call'
import { pageOf } from '../paging'
import { isMarked } from '../people/marked'
import { yuan } from '../prices'
import { filmOfShow } from '../seed/rooms'
import { sendToRoom } from '../sockets/live'
import { findUser, store, type User } from '../store'
import type { LiveRoom } from './records'
import { priceFunctionFor } from './prices'
import { findRoom, isLive } from './rooms'
import { explainedGoodsId } from './shows'

/** Maximum number of likes in one request, about twice the maximum that the app sends. */
const MAX_LIKES = 200

export function isFollowed(room: LiveRoom, user: User | null) {
  return room.merchantId === undefined
    ? isMarked(user, MarkType.person, room.userId)
    : isMarked(user, MarkType.shop, room.merchantId)
}

const liveAddress = ({ id, show }: LiveRoom, origin: string) =>
  show ? filmOfShow(show) : `${origin.replace(/^http/, 'ws')}/ws/watch?id=${id}`

function roomFields(room: LiveRoom, { user, origin }: Call) {
  const shop = store.merchants.get(room.merchantId ?? 0)
  const anchor = findUser(room.userId)
  const isStreaming = isLive(room) && !room.isStopped
  const film = room.isStopped ? '' : room.film
  const name = shop?.name ?? anchor?.nickname ?? ''
  const record: Omit<Wire.ListedRoom, 'id' | 'name'> = {
    title: room.title,
    logo: shop?.logo ?? anchor?.avatar ?? '',
    image: room.image,
    share_image: room.image,
    user_type: shop ? AuthorType.shop : AuthorType.person,
    merchant_id: room.merchantId ?? room.userId,
    tlive: isStreaming ? liveAddress(room, origin) : '',
    record_url: isStreaming ? '' : film,
    views: room.views,
    is_collection: isFollowed(room, user),
    live_status: isStreaming ? 1 : film ? 2 : -1,
    is_screen: room.isForAdults ? 1 : 0,
  }
  return { name, fields: record }
}

function listedRoom(room: LiveRoom, call: Call): Wire.ListedRoom {
  const { name, fields } = roomFields(room, call)
  return { id: room.id, name, ...fields }
}

/** Rooms with a live stream come first, then the latest recordings. */
function roomsToWatch() {
  const rooms = [...store.liveRooms.values()].filter(
    (room) => !room.isStopped && (isLive(room) || room.film !== ''),
  )
  return rooms.sort((one, other) => Number(isLive(other)) - Number(isLive(one)) || other.at - one.at)
}

export const liveRoomList = (call: Call) =>
  roomsToWatch()
    .filter(isLive)
    .map((room) => listedRoom(room, call))

export const watching: Handlers = {
  'live.list': (fields, call) => pageOf(roomsToWatch(), fields).map((room) => listedRoom(room, call)),

  'live.alive'({ live_id }, call) {
    const room = findRoom(live_id)
    const { name, fields } = roomFields(room, call)
    return { ...fields, merchant_name: name, is_stop: room.isStopped, warnning: room.notice }
  },

  'live.view'({ live_id }) {
    findRoom(live_id).views++
  },

  'live.likes'({ live_id, likes }, call) {
    call.requireUser()
    const { id } = findRoom(live_id)
    const count = Math.trunc(Number(likes))
    if (!(count > 0 && count <= MAX_LIKES)) refuse('点赞太快啦')
    store.liveLikes.set(id, (store.liveLikes.get(id) ?? 0) + count)
    sendToRoom(id, { type: 'heartbeat' })
  },

  'live.goods'({ live_id }, { now }) {
    const room = findRoom(live_id)
    const explained = explainedGoodsId(room, now)
    return room.goods.flatMap(({ goodsId, isShelved }) => {
      const goods = store.goods.get(goodsId)
      if (!isShelved || !goods?.onSale) return []
      const { id, name, image } = goods
      return {
        id,
        name,
        image,
        price: yuan(priceFunctionFor(room)(goods, now)),
        is_explain: id === explained ? 1 : 0,
      }
    })
  },

  'live.click': () => {},
}
