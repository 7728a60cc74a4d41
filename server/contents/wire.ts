import { AuthorType, ContentType, MarkType } from '../../src/contract/codes'
import type { Notice } from '../../src/contract/notices'
import type { Author, LinkedGoods, WireContent } from '../../src/contract/video'
import { timeToDate } from '../../src/domain/time'
import type { Call } from '../call'
import { isLive } from '../live/rooms'
import { isMarked } from '../people/marked'
import { shownPrice, priceWithoutOffers, yuan } from '../prices'
import { findUser, store, type User } from '../store'
import type { Content } from './records'

/** Seconds until the platform has reviewed a new content. */
const REVIEW_TIME = 5

const statusOf = ({ status, at }: Content, now: number) =>
  status === 1 && now - at >= REVIEW_TIME ? 2 : status

export const isPublic = (content: Content, now: number) => content.isOnShelf && statusOf(content, now) === 2

const liveRoomOf = (isOwn: (room: { userId: number; merchantId?: number }) => boolean) =>
  [...store.liveRooms.values()].find((room) => isOwn(room) && isLive(room))?.id ?? 0

export const liveRoomOfUser = (id: number) =>
  liveRoomOf((room) => room.merchantId === undefined && room.userId === id)

export const liveRoomOfShop = (id: number) => liveRoomOf((room) => room.merchantId === id)

export function authorOf(
  { userId, merchantId }: Pick<Content, 'userId' | 'merchantId'>,
  user: User | null,
): Author {
  const shop = store.merchants.get(merchantId ?? 0)
  if (shop) {
    const { id, name, logo } = shop
    const is_live = liveRoomOfShop(id)
    return { id, name, logo, is_live, is_collections: isMarked(user, MarkType.shop, id) }
  }
  const person = findUser(userId)
  return {
    id: userId,
    name: person?.nickname ?? '',
    logo: person?.avatar ?? '',
    is_live: liveRoomOfUser(userId),
    is_collections: isMarked(user, MarkType.person, userId),
  }
}

const linkedGoods = ({ goods, merchantId }: Content, now: number): LinkedGoods[] =>
  goods.flatMap(({ id, type }) => {
    const found = store.goods.get(id)
    if (!found?.onSale) return []
    // Goods that a user recommends or a shop shows are bought on their own page, at the price there.
    const price =
      type === 2 || merchantId !== undefined ? shownPrice(found, now) : priceWithoutOffers(found, now)
    return { id, type, name: found.name, image: found.image, price: yuan(price) }
  })

function reviewNotice(content: Content, now: number): Notice | null {
  const status = statusOf(content, now)
  if (status === 1 || isPublic(content, now)) return null
  const isRemoved = status === -2 || status === 2
  return {
    id: content.id,
    code: isRemoved ? 'video_down' : 'video_audit_fail',
    title: isRemoved ? '内容强制下架' : '内容审核失败',
    content: `您发布的《${content.title}》${isRemoved ? '已被下架' : '未通过审核'}`,
    ctime: timeToDate(content.at),
    jump_url: '',
    params: isRemoved ? { down_reason: '违反社区规范' } : { advice: '请修改后重新发布' },
  }
}

export function wireContent(
  content: Content,
  { user, now }: Pick<Call, 'user' | 'now'>,
): WireContent & { merchant: Author } {
  const merchant = authorOf(content, user)
  const isImagePost = content.kind === ContentType.imagePost
  return {
    id: content.id,
    content_type: content.kind,
    title: content.title,
    content: content.text,
    ...(!isImagePost &&
      (content.isRecording ? { url: content.film, livetv_id: content.id } : { video: content.film })),
    cover_img_id: content.cover,
    ...(isImagePost && { banner_imgs: content.pictures }),
    topic: content.topicIds.flatMap((id) => {
      const topic = store.topics.get(id)
      return topic ? { id, name: topic.name } : []
    }),
    goods: linkedGoods(content, now),
    merchant,
    merchant_id: merchant.id,
    user_type: content.merchantId === undefined ? AuthorType.person : AuthorType.shop,
    status: statusOf(content, now),
    on_shelf: content.isOnShelf ? 1 : 0,
    is_top: content.isPinned ? 1 : 0,
    views: content.views,
    likes: content.likes,
    collections: content.collections,
    is_like: isMarked(user, MarkType.content, content.id, store.likes),
    is_content_collection: isMarked(user, MarkType.content, content.id),
    is_screen: content.isForAdults ? 1 : 0,
    create_time: timeToDate(content.at),
    message: user?.id === content.userId ? reviewNotice(content, now) : null,
  }
}

/** A hidden content as others get it: with its status and author, but without title, text, pictures and goods. */
export function hiddenContent(content: Content, call: Pick<Call, 'user' | 'now'>): WireContent {
  const { id, kind: content_type } = content
  const { merchant_id, user_type, status, on_shelf, merchant } = wireContent(content, call)
  const nothing = { title: '', cover_img_id: '', content: '', topic: [], goods: [] }
  const counts = { views: 0, likes: 0, collections: 0, is_like: false, is_content_collection: false }
  return { ...nothing, ...counts, id, content_type, merchant_id, user_type, status, on_shelf, merchant }
}
