import { AuthorType, MarkType, NoticeGroup } from '../../src/contract/codes'
import type { InteractionParams } from '../../src/contract/notices'
import type { Follower } from '../../src/contract/user'
import type { FollowedWork } from '../../src/contract/video'
import { refuse, type Call, type Handlers } from '../call'
import { pageOf } from '../paging'
import { countFollowers, isFollow, isMarked, latestMarks } from '../people/marked'
import { findUser, store, type Mark, type NoticeRecord, type User } from '../store'
import type { Content } from './records'
import { authorOf, isPublic, liveRoomOfShop, liveRoomOfUser, wireContent } from './wire'

const PAGE_SIZE = 10

function userRow(id: number, { user }: Call): Follower | [] {
  const person = findUser(id)
  if (!person) return []
  const isFollowed = isMarked(user, MarkType.person, id)
  const isMutual = isFollowed && isMarked(person, MarkType.person, user!.id)
  return {
    id,
    user_type: AuthorType.person,
    avatar: person.avatar,
    nickname: person.nickname,
    fans: countFollowers(person),
    collection_status: isMutual ? 2 : isFollowed ? 1 : 0,
  }
}

export const shopFans = (id: number) =>
  store.merchants.get(id)!.fans +
  store.favourites.filter(({ type, targetId }) => type === MarkType.shop && targetId === id).length

function shopRow(id: number, { user }: Call): Follower | [] {
  const shop = store.merchants.get(id)
  if (!shop) return []
  return {
    id,
    user_type: AuthorType.shop,
    avatar: shop.logo,
    nickname: shop.name,
    fans: shopFans(id),
    collection_status: isMarked(user, MarkType.shop, id) ? 1 : 0,
  }
}

/** Users and shops that a user follows, the latest first. */
const followedBy = (id: number) =>
  latestMarks(store.favourites, (mark) => mark.userId === id && isFollow(mark))

/** Notices about likes and new followers. They are created from the marks, so they disappear when a mark is removed. */
export function interactiveNotices(user: User): NoticeRecord[] {
  const createNotice = (
    mark: Mark,
    code: string,
    title: string,
    content: string,
    furtherParams: Partial<InteractionParams>,
  ) => {
    const person = findUser(mark.userId)
    if (!person || person === user) return []
    const { id: user_id, avatar, nickname } = person
    return {
      // Not always unique, but the app does not use it.
      id: Number(`${mark.userId}${mark.targetId}`),
      userId: user.id,
      group: NoticeGroup.interactive,
      code,
      title,
      content,
      at: mark.at,
      jump: '',
      params: { user_id, avatar, nickname, ...furtherParams },
    }
  }
  const likes = store.likes.flatMap((mark) => {
    const work = mark.type === MarkType.content && store.contents.get(mark.targetId)
    if (!work || work.merchantId !== undefined || work.userId !== user.id) return []
    return createNotice(mark, 'video_likes', '内容点赞', `赞了你的作品《${work.title}》`, {
      content_type: work.kind,
      video_id: work.id,
      cover_img: work.cover,
    })
  })
  const followed = new Set(
    followedBy(user.id).flatMap(({ type, targetId }) => (type === MarkType.person ? targetId : [])),
  )
  const follows = store.favourites.flatMap((mark) => {
    if (mark.type !== MarkType.person || mark.targetId !== user.id) return []
    const collection_status = followed.has(mark.userId) ? 1 : 0
    return createNotice(mark, 'user_collection', '关注', '关注了你', { collection_status })
  })
  return [...likes, ...follows]
}

function followedRow(work: ReturnType<typeof wireContent>): FollowedWork {
  const { id, content_type, title, content, video, likes, is_like, create_time } = work
  const { user_type, merchant, cover_img_id, banner_imgs, collections, is_content_collection } = work
  const { is_collections: _isKnown, ...author } = merchant
  return {
    type: 2,
    target_id: id,
    user_type,
    merchant: author,
    cover_img: cover_img_id,
    banner_imgs,
    collections,
    is_content_collection,
    content: { id, content_type, title, content, video, likes, is_like, create_time },
  }
}

export const followMethods: Handlers = {
  'user.fans'(fields, call) {
    const { id } = findUser(Number(fields.uid)) ?? refuse('用户不存在')
    const marks = latestMarks(
      store.favourites,
      ({ type, targetId }) => type === MarkType.person && targetId === id,
    )
    return pageOf(marks, fields).flatMap(({ userId }) => userRow(userId, call))
  },
  'user.concerned'(fields, call) {
    const { id } = findUser(Number(fields.uid)) ?? refuse('用户不存在')
    return pageOf(followedBy(id), fields).flatMap(({ type, targetId }) =>
      type === MarkType.shop ? shopRow(targetId, call) : userRow(targetId, call),
    )
  },

  'video.index'(fields, call) {
    const { id } = call.requireUser()
    const followed = new Set(followedBy(id).map(({ type, targetId }) => `${type} ${targetId}`))
    const isByFollowedAuthor = ({ userId, merchantId }: Content) =>
      followed.has(
        merchantId === undefined ? `${MarkType.person} ${userId}` : `${MarkType.shop} ${merchantId}`,
      )
    const works = [...store.contents.values()]
      .filter((content) => isPublic(content, call.now) && isByFollowedAuthor(content))
      .sort((one, other) => other.at - one.at || other.id - one.id)
    return pageOf(works, fields, PAGE_SIZE).map((work) => followedRow(wireContent(work, call)))
  },
  'video.livetv'(_fields, call) {
    return followedBy(call.requireUser().id).flatMap(({ type, targetId }) => {
      const isShop = type === MarkType.shop
      const livetv_id = isShop ? liveRoomOfShop(targetId) : liveRoomOfUser(targetId)
      if (!livetv_id) return []
      const { logo, name } = authorOf(
        isShop ? { userId: 0, merchantId: targetId } : { userId: targetId },
        call.user,
      )
      return { livetv_id, logo, name }
    })
  },
}
