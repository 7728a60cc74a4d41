import { isDeepStrictEqual } from 'node:util'
import type { Published } from '../../src/contract/video'
import { ContentType, OrderStatus } from '../../src/contract/codes'
import {
  cleanText,
  MAX_GOODS,
  MAX_TOPICS,
  MAX_TEXT_LENGTH,
  MAX_TITLE_LENGTH,
} from '../../src/domain/content/contentDraft'
import { timeToDate } from '../../src/domain/time'
import { readEntries, readText } from '../buying/input'
import { refuse, type Handlers } from '../call'
import { pageOf } from '../paging'
import { store, type User } from '../store'
import { uploadedPicture } from '../uploads'
import { requireAuthor } from './bans'
import { BUCKET, createFilmSlot, provideStoreKey } from './mediaStore'
import type { Content } from './records'

const MAX_PICTURES = 10
const TAKEN_DOWN = -2

const NOT_BOUGHT: number[] = [
  OrderStatus.unpaid,
  OrderStatus.cancelled,
  OrderStatus.closed,
  OrderStatus.closedUncollected,
  OrderStatus.balanceDue,
  OrderStatus.refundedLate,
  OrderStatus.expired,
]

/** Goods that a user can recommend as bought, the latest first. */
function boughtGoods(userId: number) {
  const bought = new Map<number, { id: number; image_id: string; name: string; ctime: string }>()
  const own = store.orders.filter((order) => order.userId === userId).sort((a, b) => b.paidAt - a.paidAt)
  for (const { paidAt, parts } of own) {
    for (const { status, lines } of parts) {
      if (!paidAt || NOT_BOUGHT.includes(status)) continue
      for (const { goodsId: id, nums, claimed } of lines) {
        const goods = store.goods.get(id)
        if (!goods?.onSale || claimed >= nums || bought.has(id)) continue
        bought.set(id, { id, image_id: goods.image, name: goods.name, ctime: timeToDate(paidAt) })
      }
    }
  }
  return bought
}

/** Reads the goods that an author links: one that they have bought, or a few that they sell. */
function readLinkedGoods(fields: unknown, { id: userId }: User): Content['goods'] {
  const goods = readEntries(fields as Content['goods']).map(({ id, type }) => ({ id: Number(id), type }))
  const isBought = goods[0]?.type === 2
  const bought = isBought ? boughtGoods(userId) : undefined
  const canLink = ({ id, type }: Content['goods'][number]) =>
    bought
      ? type === 2 && bought.has(id)
      : type === 1 && store.anchorGoods.some((own) => own.userId === userId && own.goodsId === id)
  if (goods.length > MAX_GOODS[isBought ? 1 : 2] || !goods.every(canLink))
    refuse('关联的商品已失效，请重新选择')
  return goods
}

export const openTopics = () => [...store.topics.values()].filter(({ isClosed }) => !isClosed)

/** Reads the fields that films and image posts have in common. */
function readContent(fields: Published, author: User, now: number) {
  const topicIds = Object.values(Object(fields.content_cat) as Record<string, unknown>).map(Number)
  const title = cleanText(readText(fields.title), MAX_TITLE_LENGTH) || refuse('请输入标题')
  if (topicIds.length > MAX_TOPICS) refuse('最多只能五个话题')
  return {
    userId: author.id,
    title,
    text: cleanText(readText(fields.content, 2 * MAX_TEXT_LENGTH), MAX_TEXT_LENGTH),
    topicIds: [...new Set(topicIds)].filter((id) => openTopics().some((topic) => topic.id === id)),
    goods: readLinkedGoods(fields.goods_id, author),
    at: now,
    views: 0,
    likes: 0,
    collections: 0,
    status: 1,
    isOnShelf: true,
  }
}

/**
 * Saves a new content. Repeated request: the first reply was lost, so the content exists already, and gets the changes
 * made since, unless it was taken down.
 */
function publish(work: Omit<Content, 'id'>) {
  const own = work.kind === ContentType.film ? 'film' : 'cover'
  const existing = [...store.contents.values()].find(
    (one) => one.userId === work.userId && one.kind === work.kind && one[own] === work[own],
  )
  if (!existing) {
    const id = ++store.lastId
    store.contents.set(id, { id, ...work })
    return
  }
  const { title, text, topicIds, goods, cover, pictures, at, status } = work
  const corrected = { ...existing, title, text, topicIds, goods, cover, pictures }
  if (existing.status === TAKEN_DOWN) return
  // The changes have not been reviewed yet.
  if (!isDeepStrictEqual(corrected, existing)) Object.assign(existing, corrected, { at, status })
}

export const publishing: Handlers = {
  'images.video_uploader'({ isRefresh, videoId }, call) {
    const { id: userId } = requireAuthor(call)
    const { id, auth } = createFilmSlot(userId, call.now, Number(isRefresh) === 1 ? readText(videoId) : '')
    return { VideoId: id, UploadAuth: auth, UploadAddress: `${call.origin}/store/films/${id}` }
  },

  'video.create'(fields, call) {
    const author = requireAuthor(call)
    const id = readText(fields.video)
    const upload = store.uploads.get(id)
    if (upload?.userId !== author.id || !upload.type.startsWith('video/')) refuse('视频已失效，请重新上传')
    const film = `/uploads/${id}`
    const cover = uploadedPicture(`/uploads/${readText(fields.cover_img_id)}`) ?? refuse('请上传封面')
    const work = readContent(fields, author, call.now)
    publish({ ...work, kind: ContentType.film, cover, pictures: [], film })
  },

  'user.sts'(_fields, call) {
    const { id: userId } = requireAuthor(call)
    const { id, secret, token, until } = provideStoreKey(userId, call.now)
    return {
      AccessKeyId: id,
      AccessKeySecret: secret,
      SecurityToken: token,
      Expiration: new Date(until * 1000).toISOString(),
      Bucket: BUCKET,
      EndPoint: new URL(call.origin || 'http://shop').host,
    }
  },

  'video.image_txt_create'(fields, call) {
    const author = requireAuthor(call)
    const sent = readText(fields.content_imgs, 5000).split(',')
    const pictures = sent.flatMap((address) => uploadedPicture(address) ?? [])
    if (!pictures.length || pictures.length < sent.length || sent.length > MAX_PICTURES)
      refuse('请选择展示图片')
    const story = readContent(fields, author, call.now)
    if (!story.text) refuse('请输入内容')
    publish({ ...story, kind: ContentType.imagePost, cover: pictures[0]!, pictures, film: '' })
  },

  'imagetxtgoods.index': (fields, { requireUser }) =>
    pageOf([...boughtGoods(requireUser().id).values()], fields, 15),
}
