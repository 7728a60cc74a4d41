import { randomUUID } from 'node:crypto'
import { Broadcast } from '../broadcast/broadcast'
import { Recording } from '../broadcast/recording'
import { refuse } from '../call'
import { tellRoom } from '../sockets/live'
import { store, type User } from '../store'
import { thisSecond } from '../time'
import { growingUpload, removeUpload, weightOf } from '../uploads'
import type { LiveRoom } from './records'

/** Maximum size of all recordings together, in bytes. */
const FILM_ROOM = 5e9

/** Current live streams, by room. They end when the server stops. */
const broadcasts = new Map<number, Broadcast>()

export const findRoom = (id: unknown) => store.liveRooms.get(Number(id)) ?? refuse('直播间不存在')

export const broadcastOf = ({ id }: Pick<LiveRoom, 'id'>) => broadcasts.get(id)

/** Whether the live stream is running. It also is while the anchor has lost the connection for a moment. */
export function isOnAir(room: LiveRoom) {
  const state = broadcastOf(room)?.state
  return !room.endedAt && (Boolean(room.show) || state === 'live' || state === 'lost')
}

/** Id of a live room that sells this item now; 0 for none. */
export const liveRoomWith = (goodsId: number) =>
  [...store.liveRooms.values()].find(
    (room) =>
      isOnAir(room) && !room.isStopped && room.goods.some((one) => one.goodsId === goodsId && one.isShelved),
  )?.id ?? 0

/** The open room of an anchor, who can have only one at a time. */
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
    // A copy, so that changes in this room do not affect the previous one.
    goods: structuredClone(before?.goods ?? takeReadyGoods(user)),
    notice: '',
    isStopped: false,
  }
  store.liveRooms.set(room.id, room)
  prepare(room, user)
  return room
}

/**
 * Opens the room of a shop, which is used for all its live streams. The recording of the last one moves to a room of
 * its own.
 */
export function openShopRoom(user: User): LiveRoom {
  const room = (user.liveRoomId && store.liveRooms.get(user.liveRoomId)) || refuse('您还没有开通直播间')
  // The anchor has reloaded the page.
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

/** Id of the user who can film in a room. A shop's room has no `userId`. */
const filmerOf = ({ id, userId }: LiveRoom) =>
  userId || (store.users.find(({ liveRoomId }) => liveRoomId === id)?.id ?? 0)

export const mayFilm = (user: User, room: LiveRoom) => filmerOf(room) === user.id

/** Creates the live stream, which starts as soon as the camera sends a film. */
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

/** Deletes the oldest recordings if all of them together are too large. */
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

/** Ends the live streams that were running when the server stopped, and saves what was recorded. */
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
      // The live stream had not started, or no complete fragment had arrived.
      removeUpload(film.id)
    }
  }
}

export function closeRoom(room: LiveRoom) {
  broadcastOf(room)?.finish()
  // After a restart, there is no live stream whose end would set this.
  room.endedAt ||= thisSecond()
}
