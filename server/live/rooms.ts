import { randomUUID } from 'node:crypto'
import { statSync } from 'node:fs'
import { MarkType } from '../../src/contract/codes'
import { LiveStream } from '../broadcast/liveStream'
import { Recording } from '../broadcast/recording'
import { refuse } from '../call'
import { sendToRoom } from '../sockets/live'
import { store, type User } from '../store'
import { thisSecond } from '../time'
import { createRecordingFile, deleteUpload, sizeOnDisk } from '../uploads'
import type { LiveRoom } from './records'

/** Total size of the recordings above which the oldest are deleted, in bytes. */
const MAX_RECORDINGS_SIZE = 5e9

/** Live streams that have not ended, by room. They end when the server stops. */
const liveStreams = new Map<number, LiveStream>()

export const findRoom = (id: unknown) => store.liveRooms.get(Number(id)) ?? refuse('直播间不存在')

export const liveStreamOf = ({ id }: Pick<LiveRoom, 'id'>) => liveStreams.get(id)

/** Also true while the server waits for an anchor who has lost the connection. Does not check `isStopped`. */
export function isLive(room: LiveRoom) {
  const state = liveStreamOf(room)?.state
  return !room.endedAt && (Boolean(room.show) || state === 'live' || state === 'lost')
}

/** Id of a live room that sells this item now; 0 for none. */
export const liveRoomSelling = (goodsId: number) =>
  [...store.liveRooms.values()].find(
    (room) =>
      isLive(room) && !room.isStopped && room.goods.some((one) => one.goodsId === goodsId && one.isShelved),
  )?.id ?? 0

/** The open room of an anchor, but not that of a shop, whose `userId` is 0. */
export const openRoomOf = ({ id }: User) =>
  [...store.liveRooms.values()].find(({ userId, endedAt }) => userId === id && !endedAt)

const selectedGoods = ({ id }: User): LiveRoom['goods'] =>
  store.anchorGoods
    .filter(({ userId, isReady }) => userId === id && isReady)
    .map(({ goodsId }) => ({ id: ++store.lastId, goodsId, isShelved: true, isExplained: false }))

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
    goods: structuredClone(before?.goods ?? selectedGoods(user)),
    notice: '',
    isStopped: false,
  }
  store.liveRooms.set(room.id, room)
  createLiveStream(room, user)
  return room
}

/** Opens the room in which the user films for a shop. Later live streams use the same room. */
export function openShopRoom(user: User): LiveRoom {
  const room = (user.liveRoomId && store.liveRooms.get(user.liveRoomId)) || refuse('您还没有开通直播间')
  // Repeated request, for example because the anchor has reloaded the page.
  if (liveStreamOf(room)) return room
  const previousRoom = openRoomOf(user)
  if (previousRoom) closeRoom(previousRoom)
  // The last recording is moved to another room only when the new live stream starts.
  Object.assign(room, { key: randomUUID(), isPrepared: true })
  createLiveStream(room, user)
  return room
}

/** Moves the last recording in a shop's room to a room of its own, with its likes and favourites. */
function archiveRecording(room: LiveRoom) {
  if (room.film) {
    const id = ++store.lastId
    store.liveRooms.set(id, { ...structuredClone(room), id, isPrepared: false, growing: undefined })
    store.liveLikes.set(id, store.liveLikes.get(room.id) ?? 0)
    for (const mark of [...store.likes, ...store.favourites, ...store.footprint])
      if (mark.type === MarkType.content && mark.targetId === room.id) mark.targetId = id
  }
  store.liveLikes.delete(room.id)
  Object.assign(room, { endedAt: 0, film: '', views: 0, notice: '', isStopped: false })
}

/**
 * Also selects the goods of the room for the next one: an anchor whose live stream was cut off goes on there. A shop has
 * only one room, which keeps them.
 */
function endRoom(room: LiveRoom, at = thisSecond()) {
  if (room.endedAt) return
  room.endedAt = at
  const goodsIds = new Set(room.goods.map(({ goodsId }) => goodsId))
  for (const own of store.anchorGoods) if (own.userId === room.userId) own.isReady = goodsIds.has(own.goodsId)
}

/** In a shop's room, `userId` is 0. */
const anchorIdOf = ({ id, userId }: LiveRoom) =>
  userId || (store.users.find(({ liveRoomId }) => liveRoomId === id)?.id ?? 0)

export const canFilm = (user: User, room: LiveRoom) => anchorIdOf(room) === user.id

/** The live stream starts only when the server has received film from the camera. */
function createLiveStream(room: LiveRoom, user: User) {
  const film = createRecordingFile(user.id)
  room.growing = film.id
  const liveStream = new LiveStream(film.path, {
    onStateChange(state) {
      if (state === 'live' && room.isPrepared) {
        if (room.merchantId) archiveRecording(room)
        room.isPrepared = false
        room.at = thisSecond()
      }
      if (state !== 'ended') return
      endRoom(room)
      room.growing = undefined
      if (liveStream.seconds) room.film = film.finish()
      else deleteUpload(film.id)
      liveStreams.delete(room.id)
      sendToRoom(room.id, { type: 'msg' })
      deleteOldRecordings()
    },
  })
  liveStreams.set(room.id, liveStream)
}

/** Deletes the oldest recordings if all of them together are too large. */
function deleteOldRecordings() {
  let freeSpace = MAX_RECORDINGS_SIZE
  const filmed = [...store.liveRooms.values()].filter(({ film }) => film.startsWith('/uploads/'))
  for (const one of filmed.sort((a, b) => b.endedAt - a.endedAt)) {
    freeSpace -= sizeOnDisk(one.film)
    if (freeSpace >= 0) continue
    deleteUpload(one.film)
    one.film = ''
  }
}

/** Ends the live streams that were running when the server stopped, and saves their recordings if possible. */
export function recoverRooms() {
  for (const room of store.liveRooms.values()) {
    if (room.show) continue
    const film = room.growing && createRecordingFile(anchorIdOf(room), room.growing)
    // The server may have been off for days: the stream ended with the last part of its film.
    const lastPart = film && statSync(film.path, { throwIfNoEntry: false })
    endRoom(room, lastPart ? Math.max(room.at, Math.floor(lastPart.mtimeMs / 1000)) : undefined)
    if (!film) continue
    room.growing = undefined
    try {
      Recording.recover(film.path)
      room.film = film.finish()
    } catch {
      // There is no film, or it cannot be completed.
      deleteUpload(film.id)
    }
  }
}

export function closeRoom(room: LiveRoom) {
  liveStreamOf(room)?.finish()
  // A simulated room has no live stream whose end would do this.
  endRoom(room)
}
