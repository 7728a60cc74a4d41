import { randomUUID } from 'node:crypto'
import { Broadcast } from '../broadcast/broadcast'
import { refuse } from '../call'
import { tellRoom } from '../sockets/live'
import { store, type User } from '../store'
import { thisSecond } from '../time'
import { growingUpload } from '../uploads'
import type { LiveRoom } from './records'

/** What is on air, by room. It ends with the backend. */
const broadcasts = new Map<number, Broadcast>()

export const findRoom = (id: unknown) => store.liveRooms.get(Number(id)) ?? refuse('直播间不存在')

export const broadcastOf = ({ id }: Pick<LiveRoom, 'id'>) => broadcasts.get(id)

/** On air, or away for a moment. */
export function isOnAir(room: LiveRoom) {
  const state = broadcastOf(room)?.state
  return !room.endedAt && (Boolean(room.show) || state === 'live' || state === 'lost')
}

/** Where a goods is being shown right now; 0 for nowhere. */
export const liveRoomWith = (goodsId: number) =>
  [...store.liveRooms.values()].find(
    (room) =>
      isOnAir(room) && !room.isStopped && room.goods.some((one) => one.goodsId === goodsId && one.isShelved),
  )?.id ?? 0

/** The room that an anchor has open. He has one at a time. */
export const openRoomOf = ({ id }: User) =>
  [...store.liveRooms.values()].find(({ userId, endedAt }) => userId === id && !endedAt)

function takeReadyGoods({ id }: User): LiveRoom['goods'] {
  const ready = store.anchorGoods.filter(({ userId, isReady }) => userId === id && isReady)
  for (const own of ready) own.isReady = false
  return ready.map(({ goodsId }) => ({ id: ++store.lastId, goodsId, isShelved: true, isExplained: false }))
}

export function openRoom(user: User, title: string, image: string): LiveRoom {
  const before = openRoomOf(user)
  if (before) closeRoom(before)
  const room: LiveRoom = {
    id: ++store.lastId,
    userId: user.id,
    title,
    image,
    key: randomUUID(),
    at: thisSecond(),
    endedAt: 0,
    film: '',
    views: 0,
    // Copies: what he shows now changes nothing in the room before.
    goods: structuredClone(before?.goods ?? takeReadyGoods(user)),
    notice: '',
    isStopped: false,
  }
  store.liveRooms.set(room.id, room)
  const film = growingUpload(user.id, 'video/mp4')
  const broadcast = new Broadcast(film.path, {
    changed(state) {
      if (state !== 'ended') return
      room.endedAt = thisSecond()
      if (broadcast.length) room.film = film.finish()
      broadcasts.delete(room.id)
      tellRoom(room.id, { type: 'msg' })
    },
  })
  broadcasts.set(room.id, broadcast)
  return room
}

export function closeRoom(room: LiveRoom) {
  broadcastOf(room)?.finish()
  // After a restart nothing is left to be finished.
  room.endedAt ||= thisSecond()
}
