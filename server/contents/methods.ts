import { MarkType } from '../../src/contract/codes'
import { refuse, Reply, type Call, type Handlers } from '../call'
import { pageOf } from '../paging'
import { followed, followers, isMarked, toggle } from '../people/marks'
import { store } from '../store'
import type { Content } from './records'
import { contentRecord, isShown, liveRoomOfUser } from './wire'

const FEW = 10
const NEVER = '0000-00-00 00:00:00'

const findContent = (id: unknown) => store.contents.get(Number(id)) ?? refuse('内容不存在')

/** What is to be seen of so many, the latest first; authors see their own in every state. */
function seen({ now, user }: Call, belongs: (content: Content) => boolean) {
  return [...store.contents.values()]
    .filter(
      (content) =>
        belongs(content) && (isShown(content, now) || (content.userId > 0 && content.userId === user?.id)),
    )
    .sort((one, other) => other.at - one.at || other.id - one.id)
}

const listed = (contents: Content[], fields: { page?: unknown; limit?: unknown }, call: Call) =>
  pageOf(contents, fields, FEW).map((content) => contentRecord(content, call))

/** A feed for everybody: what is under review has no place in it, whoever looks. */
const feed = (
  fields: { page?: unknown; limit?: unknown },
  call: Call,
  belongs: (content: Content) => boolean,
) =>
  listed(
    seen(call, (content) => isShown(content, call.now) && belongs(content)),
    fields,
    call,
  )

/** A topic holds what those below it hold. */
const isUnder = (topic: unknown) => {
  const id = Number(topic)
  return ({ topicIds }: Content) =>
    topicIds.some((own) => own === id || store.topics.get(own)?.parentId === id)
}

export const contentMethods: Handlers = {
  'video.detail'({ target_id, type }, call) {
    // Recordings of lives are watched in their rooms.
    const content = Number(type) === 1 ? store.contents.get(Number(target_id)) : undefined
    return content ? contentRecord(content, call) : null
  },

  'video.views'({ target_id }) {
    findContent(target_id).views++
    return null
  },

  'video.like'({ target_id }, call) {
    const { id: userId } = call.member()
    const content = findContent(target_id)
    const mark = { userId, type: MarkType.content, targetId: content.id, at: call.now }
    content.likes += toggle(store.likes, mark)
    return null
  },

  'video.click_goods': () => null,

  'video.del_video'({ id }, call) {
    const content = findContent(id)
    if (content.userId !== call.member().id) refuse('只能删除自己的作品')
    store.contents.delete(content.id)
    const stays = ({ type, targetId }: { type: number; targetId: number }) =>
      type !== MarkType.content || targetId !== content.id
    store.likes = store.likes.filter(stays)
    store.favourites = store.favourites.filter(stays)
    return null
  },

  'video.videos'(fields, call) {
    const id = Number(fields.merchant_id)
    const isPerson = Number(fields.user_type) === 2
    const own = seen(call, ({ userId, merchantId }) =>
      isPerson ? merchantId === undefined && userId === id : merchantId === id,
    )
    return new Reply(listed(own, fields, call), { count: own.length })
  },

  'video.merchant'({ merchant_id }, call) {
    const id = Number(merchant_id)
    const person = store.users.find((one) => one.id === id) ?? refuse('用户不存在')
    const own = seen(call, ({ userId }) => userId === id)
    const room = liveRoomOfUser(id)
    return {
      id,
      name: person.nickname,
      logo: person.avatar,
      summary: person.summary ?? '',
      concerned: person.followed + followed(person),
      collections: person.fans + followers(person),
      likes: own.reduce((sum, { likes }) => sum + likes, 0),
      is_collection: isMarked(call.user, MarkType.person, id),
      live_room: room ? { id: room, live_status: 1 } : null,
      video_unban_time: NEVER,
      video_ban_status: 0,
    }
  },

  'video.likes_video'(fields, call) {
    const liked = store.likes.flatMap(({ userId, type, targetId }) => {
      const content =
        userId === Number(fields.uid) && type === MarkType.content && store.contents.get(targetId)
      return content && isShown(content, call.now) ? content : []
    })
    return listed(liked, fields, call).map((content) => ({
      ...content,
      avatar: content.merchant.logo,
      name: content.merchant.name,
    }))
  },

  'discover.synthesis': (fields, call) => feed(fields, call, () => true),
  'discover.video': (fields, call) => feed(fields, call, ({ kind }) => kind === 1),
  'discover.other': (fields, call) => feed(fields, call, isUnder(fields.cat_id)),
  'discover.recommend'({ id }, call) {
    const { topicIds } = findContent(id)
    const isNear = (content: Content) =>
      content.id !== Number(id) && content.topicIds.some((topic) => topicIds.includes(topic))
    return feed({ page: 1, limit: FEW }, call, isNear)
  },

  'contentcat.index'() {
    const topics = [...store.topics.values()]
    const below = (parent: number) =>
      topics.filter(({ parentId }) => parentId === parent).map(({ id, name }) => ({ id, name }))
    return below(0).map((topic) => ({ ...topic, sub: below(topic.id) }))
  },
  'contentcat.detail'(fields, { user }) {
    const { id, name, image, text } = store.topics.get(Number(fields.id)) ?? refuse('话题不存在')
    return { id, name, img: image, desc: text, status: 1, is_collection: isMarked(user, MarkType.topic, id) }
  },
  'contentcat.content_list': (fields, call) =>
    feed(fields, call, isUnder(fields.cat_id)).map((content) => ({ ...content, target_id: content.id })),
}
