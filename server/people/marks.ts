import { MarkType } from '../../src/contract/codes'
import type { MarkedRow, VisitedRow } from '../../src/contract/user'
import { refuse, type Call, type Handlers } from '../call'
import type { Content } from '../contents/records'
import { findAnyContent } from '../contents/recordings'
import { isPublic, wireContent } from '../contents/wire'
import { rewardBrowsing } from '../points/tasks'
import { sized } from '../pictures/addresses'
import { shownPrice, yuan } from '../prices'
import { store, type Mark, type User } from '../store'
import { pageOf } from '../paging'
import { isMarked, isSameMark, latestMarks, toggleMark } from './marked'

interface MarkKind {
  has(id: number): boolean
  /** An entry in a list of marks. Missing if `listMarks` refuses this kind. */
  row?(id: number, call: Call): Omit<MarkedRow, 'target_id'> & Omit<VisitedRow, 'target_id'>
}

const markKinds: Record<number, MarkKind> = {
  [MarkType.goods]: {
    has: (id) => store.goods.has(id),
    row(id, { now }) {
      const goods = store.goods.get(id)!
      return {
        target_name: goods.name,
        goods: {
          id: goods.id,
          image_url: sized(goods.image, 300, 300),
          price: yuan(shownPrice(goods, now)),
          merchant_id: goods.merchantId,
          ship_method: goods.shipMethod,
        },
      }
    },
  },
  [MarkType.shop]: {
    has: (id) => store.merchants.has(id),
    row(id) {
      const { name, logo, summary, isRestaurant } = store.merchants.get(id)!
      return { target_name: name, merchant: { logo, summary, tp: isRestaurant ? 1 : 0 } }
    },
  },
  [MarkType.article]: { has: (id) => store.articles.has(id) },
  [MarkType.person]: { has: (id) => store.users.some((user) => user.id === id) },
  [MarkType.topic]: {
    has: (id) => store.topics.has(id),
    row(id, { now }) {
      const { name, image } = store.topics.get(id)!
      const isIn = (content: Content) => content.topicIds.includes(id) && isPublic(content, now)
      const num = [...store.contents.values()].filter(isIn).length
      return { target_name: name, topic: { image_url: sized(image, 200, 200), num } }
    },
  },
  [MarkType.content]: {
    has: (id) => !!findAnyContent(id),
    row(id, call) {
      const { merchant, id: _, ...video } = wireContent(findAnyContent(id)!, call)
      const { logo, name } = merchant
      return { target_name: video.title, video: { ...video, user: { logo, name } } }
    },
  },
}

function readMark(userId: number, fields: { type: unknown; target_id: unknown }, at: number): Mark {
  const type = Number(fields.type)
  const targetId = Number(fields.target_id)
  if (!markKinds[type]?.has(targetId)) refuse('内容不存在')
  return { userId, type, targetId, at }
}

function listMarks(marks: Mark[], fields: { type: unknown; page: unknown; limit?: unknown }, call: Call) {
  const { id } = call.requireUser()
  const type = Number(fields.type)
  const { row } = markKinds[type] ?? {}
  if (!row) refuse('请求错误,请稍后重试')
  const own = latestMarks(
    marks,
    // Deleted contents disappear from the lists of all users.
    (mark) => mark.userId === id && mark.type === type && markKinds[type]!.has(mark.targetId),
  )
  const list = pageOf(own, fields, 15).map(({ targetId }) => ({
    target_id: targetId,
    ...row(targetId, call),
  }))
  return { list }
}

function removeMarks(marks: Mark[], { id }: User, fields: { type: unknown; target_id: unknown }) {
  const ids = String(fields.target_id).split(',').map(Number)
  return marks.filter(
    (mark) => mark.userId !== id || mark.type !== Number(fields.type) || !ids.includes(mark.targetId),
  )
}

/** Favourites and follows, recently viewed pages, and likes of articles. */
export const marks: Handlers = {
  'user.collection'(fields, call) {
    const user = call.requireUser()
    const mark = readMark(user.id, fields, call.now)
    if (mark.type === MarkType.person && mark.targetId === user.id) refuse('不能关注自己')
    const change = toggleMark(store.favourites, mark, fields.wanted)
    const article = mark.type === MarkType.article && store.articles.get(mark.targetId)
    if (article) article.collections += change
    const content = mark.type === MarkType.content && store.contents.get(mark.targetId)
    if (content) content.collections += change
    const room = store.liveRooms.get(Number(fields.params?.live_tv_id))
    if (room && mark.type === MarkType.person && mark.targetId === room.userId)
      room.fans = Math.max(0, (room.fans ?? 0) + change)
    const follower = store.users.find((one) => mark.type === MarkType.person && one.id === mark.targetId)
    return { is_fans: follower && isMarked(follower, MarkType.person, user.id) ? 1 : 0 }
  },
  'user.collectionlist': (fields, call) => listMarks(store.favourites, fields, call),
  'user.batchuncollection'(fields, call) {
    store.favourites = removeMarks(store.favourites, call.requireUser(), fields)
  },

  'user.addbrowsing'(fields, { user, now }) {
    const mark = readMark(user?.id ?? 0, fields, now)
    if (mark.type === MarkType.article) store.articles.get(mark.targetId)!.views++
    // Guests also send this, but only users have a list of viewed pages.
    if (!user) return
    const seen = store.footprint.find(isSameMark(mark))
    if (seen) seen.at = now
    else store.footprint.push(mark)
    rewardBrowsing(user, now)
  },
  'user.browsing': (fields, call) => listMarks(store.footprint, fields, call),
  'user.delbrowsing'(fields, call) {
    store.footprint = removeMarks(store.footprint, call.requireUser(), fields)
  },

  'user.like'(fields, call) {
    // In this request, 1 stands for articles.
    if (Number(fields.type) !== 1) refuse('内容不存在')
    const mark = readMark(call.requireUser().id, { ...fields, type: MarkType.article }, call.now)
    store.articles.get(mark.targetId)!.likes += toggleMark(store.likes, mark, fields.wanted)
  },
}
