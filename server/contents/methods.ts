import { AuthorType, ContentType, MarkType } from '../../src/contract/codes'
import type { DiscoverEntry, LiveEntry } from '../../src/contract/discover'
import type { ListedRoom } from '../../src/contract/live'
import type { AuthorProfile } from '../../src/contract/video'
import { sum } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import { readText } from '../buying/input'
import { refuse, Reply, type Call, type Handlers } from '../call'
import { findRoom } from '../live/rooms'
import { liveRoomList } from '../live/watching'
import { pageOf } from '../paging'
import { countFollowed, countFollowers, isMarked, latestMarks, toggleMark } from '../people/marked'
import { findUser, store } from '../store'
import { STREAM_HOUR, day } from '../time'
import { banFields } from './bans'
import { deleteUploads } from '../uploads'
import { openTopics } from './publishing'
import type { Content } from './records'
import { findAnyContent, recordingsBy } from './recordings'
import { shopFans } from './follows'
import { findContents, findPeople, foundContent, foundPerson } from './search'
import { isPublic, liveRoomOfShop, liveRoomOfUser, wireContent, hiddenContent } from './wire'

const PAGE_SIZE = 10
/** Number of contents between two live rooms. */
const ROOM_SPACING = 4
const PEOPLE_TAB = 2
const NEVER = '0000-00-00 00:00:00'

const findContent = (id: unknown) => findAnyContent(id) ?? refuse('内容不存在')

/**
 * Contents that the user can see, the latest first. Authors also see those of their own that are hidden from others.
 */
function visibleContents({ now, user }: Call, belongs: (content: Content) => boolean) {
  return [...store.contents.values()]
    .filter(
      (content) =>
        belongs(content) && (isPublic(content, now) || (content.userId > 0 && content.userId === user?.id)),
    )
    .sort((one, other) => other.at - one.at || other.id - one.id)
}

const contentsOfUser = (id: number, call: Call) =>
  visibleContents(call, ({ userId, merchantId }) => merchantId === undefined && userId === id)

/** The pinned ones first. */
const filmsOfShop = (id: number, call: Call) =>
  visibleContents(call, ({ kind, merchantId }) => kind === ContentType.film && merchantId === id).sort(
    (one, other) => Number(other.isPinned ?? false) - Number(one.isPinned ?? false),
  )

const likesOf = (contents: Content[]) => sum(contents.map(({ likes }) => likes))

/** The current live stream of a shop, or the next one, if any: on the evening a week after the last recording. */
function nextLiveStream(id: number, now: number): AuthorProfile['live_room'] {
  const onAir = store.liveRooms.get(liveRoomOfShop(id))
  if (onAir) return { id: onAir.id, live_status: 1, forecast_time: timeToDate(onAir.at) }
  const last = recordingsBy(id)[0]
  const next = last ? day(last.at, 7, STREAM_HOUR) : 0
  return next > now ? { id: last!.id, live_status: 3, forecast_time: timeToDate(next) } : null
}

function shopProfile(id: number, call: Call): AuthorProfile {
  const { name, logo, summary } = store.merchants.get(id) ?? refuse('店铺不存在')
  return {
    id,
    name,
    logo,
    summary,
    concerned: 0,
    collections: shopFans(id),
    likes: likesOf(filmsOfShop(id, call)),
    is_collection: isMarked(call.user, MarkType.shop, id),
    live_room: nextLiveStream(id, call.now),
    video_unban_time: NEVER,
    video_ban_status: 0,
  }
}

/** A page of a feed. It contains only reviewed contents, also for their authors. */
const feedPage = (
  fields: { page?: unknown; limit?: unknown },
  call: Call,
  belongs: (content: Content) => boolean,
) =>
  pageOf(
    visibleContents(call, (content) => isPublic(content, call.now) && belongs(content)),
    fields,
    PAGE_SIZE,
  )

function discoverEntry(record: ReturnType<typeof wireContent>): DiscoverEntry {
  const { id, content_type, title, cover_img_id, merchant, likes, views, status, on_shelf, ...content } =
    record
  const { logo, name } = merchant
  const shown = { id, content_type, title, cover_img_id, likes, views, status, on_shelf }
  return { ...shown, merchant: { logo, name }, content: { ...content, merchant } }
}

const discoverPage = (...[fields, call, belongs]: Parameters<typeof feedPage>) =>
  feedPage(fields, call, belongs).map((content) => discoverEntry(wireContent(content, call)))

const liveEntry = ({ id, title, image, logo, name, views }: ListedRoom): LiveEntry => ({
  id,
  content_type: ContentType.live,
  title,
  cover_img_id: image,
  merchant: { logo, name },
  views,
})

/** Inserts a live room before the first content, and after every few others. */
const insertRooms = (contents: DiscoverEntry[], entries: LiveEntry[]) =>
  contents.flatMap((content, n) => {
    const entry = n % ROOM_SPACING === 0 && entries[n / ROOM_SPACING]
    return entry ? [entry, content] : content
  })

/** Returns a function that checks whether a content belongs to the topic or to one below it. */
const hasTopic = (topic: unknown) => {
  const id = Number(topic)
  return ({ topicIds }: Content) =>
    topicIds.some((own) => own === id || store.topics.get(own)?.parentId === id)
}

export const contentMethods: Handlers = {
  'video.detail'({ target_id }, call) {
    const content = findAnyContent(target_id)
    if (!content) return null
    const isOwn = content.userId > 0 && content.userId === call.user?.id
    return isOwn || isPublic(content, call.now) ? wireContent(content, call) : hiddenContent(content, call)
  },

  'video.views'({ target_id }) {
    const { id } = findContent(target_id)
    ;(store.contents.get(id) ?? findRoom(id)).views++
  },

  'video.like'({ target_id, wanted }, call) {
    const { id: userId } = call.requireUser()
    const content = findContent(target_id)
    const mark = { userId, type: MarkType.content, targetId: content.id, at: call.now }
    content.likes += toggleMark(store.likes, mark, wanted)
  },

  'video.click_goods': () => {},

  'video.del_video'({ id }, call) {
    const { id: userId } = call.requireUser()
    const content = store.contents.get(Number(id))
    // Repeating the request after a lost reply is no error.
    if (!content) {
      if (findAnyContent(id)) refuse('直播回放不能删除')
      return
    }
    if (content.userId !== userId) refuse('只能删除自己的作品')
    store.contents.delete(content.id)
    deleteUploads(content.userId, [content.film, content.cover, ...content.pictures])
    const isOther = ({ type, targetId }: { type: number; targetId: number }) =>
      type !== MarkType.content || targetId !== content.id
    store.likes = store.likes.filter(isOther)
    store.favourites = store.favourites.filter(isOther)
  },

  'video.videos'(fields, call) {
    const id = Number(fields.merchant_id)
    const isIn = fields.cate_id ? hasTopic(fields.cate_id) : () => true
    const own = (
      Number(fields.user_type) === AuthorType.person ? contentsOfUser(id, call) : filmsOfShop(id, call)
    ).filter(isIn)
    const rows = pageOf(own, fields, PAGE_SIZE).map((content) => wireContent(content, call))
    return new Reply(rows, { count: own.length })
  },

  'video.records': (fields, call) =>
    pageOf(recordingsBy(Number(fields.merchant_id)), fields, PAGE_SIZE).map((one) => wireContent(one, call)),

  'video.cates'({ merchant_id }, call) {
    const topics = new Set(filmsOfShop(Number(merchant_id), call).flatMap(({ topicIds }) => topicIds))
    return [...topics].map((id) => ({ id, cate_name: store.topics.get(id)!.name }))
  },

  'video.merchant'({ merchant_id, type }, call) {
    const id = Number(merchant_id)
    if (Number(type) !== AuthorType.person) return shopProfile(id, call)
    // A guest who opens their own page sends 0, and has to sign in first.
    const person = id ? (findUser(id) ?? refuse('用户不存在')) : call.requireUser()
    const own = contentsOfUser(id, call)
    const room = liveRoomOfUser(id)
    const { video_unban_time, video_ban_status } = banFields(person, call.now)
    return {
      id,
      name: person.nickname,
      logo: person.avatar,
      summary: person.summary ?? '',
      concerned: countFollowed(person),
      collections: countFollowers(person),
      likes: likesOf(own),
      is_collection: isMarked(call.user, MarkType.person, id),
      live_room: room ? { id: room, live_status: 1, forecast_time: NEVER } : null,
      video_unban_time,
      video_ban_status,
    }
  },

  'video.likes_video'(fields, call) {
    const marks = latestMarks(
      store.likes,
      ({ userId, type }) => userId === Number(fields.uid) && type === MarkType.content,
    )
    const liked = marks.flatMap(({ targetId }) => {
      const content = findAnyContent(targetId)
      return content && isPublic(content, call.now) ? content : []
    })
    return pageOf(liked, fields, PAGE_SIZE).map((content) => {
      const { merchant_id, video } = wireContent(content, call)
      return { ...foundContent(content, call), merchant_id, content: content.text, video }
    })
  },

  'discover.synthesis'(fields, call) {
    const contents = discoverPage(fields, call, () => true)
    return Number(fields.page) > 1 ? contents : insertRooms(contents, liveRoomList(call).map(liveEntry))
  },
  'discover.video': (fields, call) => discoverPage(fields, call, ({ kind }) => kind === ContentType.film),
  'discover.other': (fields, call) => discoverPage(fields, call, hasTopic(fields.cat_id)),
  'discover.recommend'({ id }, call) {
    const { topicIds } = findContent(id)
    const isNear = (content: Content) =>
      content.id !== Number(id) && content.topicIds.some((topic) => topicIds.includes(topic))
    return discoverPage({ page: 1, limit: PAGE_SIZE }, call, isNear)
  },

  'video.search'(fields, call) {
    const word = readText(fields.key_word)
    if (!word.trim()) return []
    return Number(fields.tab) === PEOPLE_TAB
      ? pageOf(findPeople(word), fields).map((found) => foundPerson(found, call))
      : pageOf(findContents(word, call), fields).map((content) => foundContent(content, call))
  },

  'contentcat.index'() {
    const topics = openTopics()
    const below = (parent: number) =>
      topics.filter(({ parentId }) => parentId === parent).map(({ id, name }) => ({ id, name }))
    return below(0).map((topic) => ({ ...topic, sub: below(topic.id) }))
  },
  'contentcat.detail'(fields, { user }) {
    const { id, name, image, text, isClosed } = store.topics.get(Number(fields.id)) ?? refuse('话题不存在')
    return {
      id,
      name,
      img: image,
      desc: text,
      status: isClosed ? 0 : 1,
      is_collection: isMarked(user, MarkType.topic, id),
    }
  },
  'contentcat.content_list': (fields, call) =>
    feedPage(fields, call, hasTopic(fields.cat_id)).map((content) => ({
      ...wireContent(content, call),
      // An entry is a content in this topic, so its id consists of both.
      id: Number(`${fields.cat_id}${content.id}`),
      target_id: content.id,
    })),
}
