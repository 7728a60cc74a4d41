import { api } from '@/config/api'
import { jumpHttp } from '@/config/common/picture'
import { navigateTo, sendGuestToLogin } from '@/config/common/navigation'
import { goodsPage, soldGoodsPage } from '@/config/common/pages'
import { db } from '@/config/db'
import { events } from '@/config/events'
import { savedUser } from '@/config/session'
import { h5Api } from '@/config/settings'
import { globalData } from '@/config/shared'
import type { ContentRecord } from '@/contract/video'
import { AuthorType, ContentType, MarkType, authorMarkType } from '@/contract/codes'
import { abbreviate } from '@/domain/characters'
import { reviewState } from '@/domain/content/label'
import { banNotice } from '@/domain/film/ban'
import { route } from '@/kit/route'
import type { SharePayload } from '@/components/share/requests'
import { follow } from './follow'

const UNDER_REVIEW = 1
const MAX_NAME_LENGTH = 6

/** Actions whose request is running: further taps are ignored. */
const runningActions = new Set<string>()

async function runOnce(action: string, { id }: { id: number }, act: () => Promise<unknown>) {
  if (sendGuestToLogin()) return
  const key = `${action} ${id}`
  if (runningActions.has(key)) return
  runningActions.add(key)
  await act()
  runningActions.delete(key)
  globalData.refresh.refresh_user_home = true
}

/** `type` 2: the recording of a live stream. */
export const likeContent = (content: ContentRecord, type: 1 | 2 = 1) =>
  runOnce('like', content, async () => {
    const wanted = !content.is_like
    if (!(await api.video_like({ target_id: content.id, type, wanted }))) return
    content.is_like = wanted
    content.likes += content.is_like ? 1 : -1
    const { id, likes, is_like } = content
    events.emit('contentLiked', { id, likes, is_like })
  })

export const collectContent = (content: ContentRecord) =>
  runOnce('collect', content, async () => {
    const wanted = !content.is_content_collection
    const mark = { target_id: content.id, type: MarkType.content, wanted }
    if (!(await api.user_goodscollection_add(mark))) return
    content.is_content_collection = wanted
    content.collections += content.is_content_collection ? 1 : -1
  })

export const followAuthor = (content: ContentRecord) =>
  runOnce('follow', content, async () => {
    const type = authorMarkType(content)
    const wanted = !content.is_collection
    if (!(await follow({ target_id: content.merchant_id, type, wanted }))) return
    content.is_collection = content.merchant.is_collections = wanted
  })

/** Resolves to false if the request failed. */
export async function deleteContent({ id }: ContentRecord) {
  const isDone = Boolean(await api.video_del_video({ id }))
  if (isDone) events.emit('personalHome', { type: 'del', id })
  return isDone
}

/** A shop can have the same id as a user. */
export const isOwnContent = ({ merchant_id, user_type }: ContentRecord) =>
  user_type !== AuthorType.shop && merchant_id === savedUser()?.id

/** Undefined for a guest, and while other users cannot see the content. */
export function createSharePayload(content: ContentRecord): SharePayload | undefined {
  if (reviewState(content) !== 'shown') return
  if (sendGuestToLogin()) return
  const name = savedUser()?.nickname ?? ''
  return {
    href: h5Api + route('/pages-live/found/cover_detail', { isShare: 'true', id: content.id }),
    title: content.title,
    desc: name ? `来自“${abbreviate(name, MAX_NAME_LENGTH)}”的分享，火速围观！` : '来自澜禾汇的分享',
    hidePyq: true,
    showJubao: { target_type: 'content', target_id: content.id },
    imgUrl: jumpHttp(content.cover_img_id, 50),
    wxPath: route('/pages-live/found/cover_detail', { id: content.id }),
  }
}

export function openReviewResult(content: ContentRecord) {
  const { status, message } = content
  if (status === UNDER_REVIEW || !isOwnContent(content)) return
  db.set('msg_detail', message?.id ? message : banNotice(savedUser() ?? {}))
  navigateTo('/pages/msg/msg_detail')
}

export function linkedGoodsPage(content: ContentRecord, goods: ContentRecord['goods'][number]) {
  if (goods.type === 2) return goodsPage(goods.id)
  const { id: target_id, content_type } = content
  return content.user_type === AuthorType.shop
    ? goodsPage(goods.id, { target_type: 'video', target_id })
    : soldGoodsPage(goods.id, {
        target_type: content_type === ContentType.imagePost ? 'found' : 'video',
        target_id,
      })
}
