import { randomUUID } from 'node:crypto'
import { Broadcast } from '../broadcast/broadcast'
import { Recording } from '../broadcast/recording'
import { refuse } from '../call'
import { tellRoom } from '../sockets/live'
import { store, type User } from '../store'
import { thisSecond } from '../time'
import { growingUpload, removeUpload, weightOf } from '../uploads'
import type { LiveRoom } from './records'

/** So many bytes all films of lives take together. */
const FILM_ROOM = 5e9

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
    isPrepared: true,
    views: 0,
    // Copies: what he shows now changes nothing in the room before.
    goods: structuredClone(before?.goods ?? takeReadyGoods(user)),
    notice: '',
    isStopped: false,
  }
  store.liveRooms.set(room.id, room)
  prepare(room, user)
  return room
}

/** The room of a shop, in which it goes live again and again. The live before becomes one to be watched again. */
export function openShopRoom(user: User): LiveRoom {
  const room = (user.liveRoomId && store.liveRooms.get(user.liveRoomId)) || refuse('您还没有开通直播间')
  // The page has been opened anew.
  if (broadcastOf(room)) return room
  const other = openRoomOf(user)
  if (other) closeRoom(other)
  if (room.film) {
    const past = { ...structuredClone(room), id: ++store.lastId }
    store.liveRooms.set(past.id, past)
    store.liveLikes.set(past.id, store.liveLikes.get(room.id) ?? 0)
    store.liveLikes.delete(room.id)
  }
  const fresh = {
    at: thisSecond(),
    endedAt: 0,
    film: '',
    isPrepared: true,
    views: 0,
    notice: '',
    isStopped: false,
  }
  Object.assign(room, fresh, { key: randomUUID() })
  prepare(room, user)
  return room
}

/** Whoever films in it: a shop's room belongs to nobody. */
const filmerOf = ({ id, userId }: LiveRoom) =>
  userId || (store.users.find(({ liveRoomId }) => liveRoomId === id)?.id ?? 0)

export const mayFilm = (user: User, room: LiveRoom) => filmerOf(room) === user.id

/** Waits for the camera. */
function prepare(room: LiveRoom, user: User) {
  const film = growingUpload(user.id, 'video/mp4')
  room.growing = film.id
  const broadcast = new Broadcast(film.path, {
    changed(state) {
      if (state === 'live' && room.isPrepared) {
        room.isPrepared = false
        room.at = thisSecond()
      }
      if (state !== 'ended') return
      room.endedAt = thisSecond()
      room.growing = undefined
      if (broadcast.length) room.film = film.finish()
      else removeUpload(film.id)
      broadcasts.delete(room.id)
      tellRoom(room.id, { type: 'msg' })
      dropOldFilms()
    },
  })
  broadcasts.set(room.id, broadcast)
}

/** The latest films stay as long as there is room for them. */
function dropOldFilms() {
  let room = FILM_ROOM
  const filmed = [...store.liveRooms.values()].filter(({ film }) => film.startsWith('/uploads/'))
  for (const one of filmed.sort((a, b) => b.endedAt - a.endedAt)) {
    room -= weightOf(one.film)
    if (room >= 0) continue
    removeUpload(one.film)
    one.film = ''
  }
}

/** What was on air when the backend ended has ended with it. What was filmed by then can be watched. */
export function endLeftRooms() {
  for (const room of store.liveRooms.values()) {
    if (room.endedAt || room.show) continue
    room.endedAt = thisSecond()
    if (!room.growing) continue
    const film = growingUpload(filmerOf(room), 'video/mp4', room.growing)
    room.growing = undefined
    try {
      Recording.finishLeft(film.path)
      room.film = film.finish()
    } catch {
      // He had not begun, or nothing whole has come.
      removeUpload(film.id)
    }
  }
}

export function closeRoom(room: LiveRoom) {
  broadcastOf(room)?.finish()
  // After a restart nothing is left to be finished.
  room.endedAt ||= thisSecond()
}
