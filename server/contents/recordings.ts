import { ContentType, MarkType } from '../../src/contract/codes'
import { isLive } from '../live/rooms'
import type { LiveRoom } from '../live/records'
import { latestFirst } from '../paging'
import { store } from '../store'
import type { Content } from './records'

/**
 * Recordings of live streams are shown like films. Their id is that of the room, which no film has. Likes and
 * favourites are counted from the marks.
 */
function recordingOf(room: LiveRoom | undefined): Content | undefined {
  if (!room?.film || room.isStopped || isLive(room)) return
  const { id, userId, merchantId, title, image, film, at, views, isForAdults } = room
  const countMarks = (marks: typeof store.likes) =>
    marks.filter(({ type, targetId }) => type === MarkType.content && targetId === id).length
  return {
    id,
    kind: ContentType.film,
    userId,
    merchantId,
    title,
    text: '',
    cover: image,
    pictures: [],
    film,
    topicIds: [],
    goods: [],
    at,
    views,
    likes: countMarks(store.likes),
    collections: countMarks(store.favourites),
    status: 2,
    isOnShelf: true,
    isForAdults,
    isRecording: true,
  }
}

/** Finds a film, an image post or a recording. */
export const findAnyContent = (id: unknown) =>
  store.contents.get(Number(id)) ?? recordingOf(store.liveRooms.get(Number(id)))

/** Recordings of a shop or a user, the latest first. */
export const recordingsBy = (id: number) =>
  [...store.liveRooms.values()]
    .filter(({ userId, merchantId = userId }) => merchantId === id)
    .flatMap((room) => recordingOf(room) ?? [])
    .sort(latestFirst)
