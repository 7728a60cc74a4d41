import { fetchFavourites } from '@/components/content/fetchFavourites'
import { api } from '@/config/api'
import type { Stored } from '@/config/stored'
import type { ContentRecord } from '@/contract/video'
import { AuthorType, ContentType } from '@/contract/codes'
import { contentRecord, discoveredContent, likedContent, topicContent } from '@/domain/content/record'

type Query = Omit<Stored['videoQuery'], 'page'>
type FetchPage = (query: Query, page: number) => Promise<readonly ContentRecord[] | false>

/** Requests for the films of a list, by the query value `openPage`. */
const sources: Record<string, FetchPage> = {
  async live_list({ limit, catId = 'all' }, page) {
    if (catId === 'all') {
      const reply = await api.discover_synthesis({ page, limit })
      // Live rooms are shown on a page of their own.
      const films = reply && reply.data.filter((row) => row.content_type !== ContentType.live)
      return films && films.map(discoveredContent)
    }
    const reply = await (catId === 'video'
      ? api.discover_video({ page, limit })
      : api.discover_other({ page, limit, cat_id: catId }))
    return reply && reply.data.map(discoveredContent)
  },
  async likes_video({ limit, uid = '' }, page) {
    const reply = await api.video_likes_video({ page, limit, uid })
    return reply && reply.data.map(likedContent)
  },
  collectionlist: ({ limit }, page) => fetchFavourites(page, limit),
  async contentcat({ limit, cat_id = '' }, page) {
    const reply = await api.contentcat_content_list({ page, limit, cat_id })
    return reply && reply.data.map(topicContent)
  },
  async user_home({ limit, merchant_id = '' }, page) {
    const reply = await api.video_videos({ page, limit, merchant_id, user_type: AuthorType.person })
    return reply && reply.data.map(contentRecord)
  },
  async video_shop({ limit, merchant_id = '', cate_id }, page) {
    const reply = await api.video_videos({ page, limit, merchant_id, cate_id })
    return reply && reply.data.map(contentRecord)
  },
}

/** Recordings of an author's live streams. They can replace the films of `user_home` and `video_shop`. */
const recordings: FetchPage = async ({ limit, merchant_id = '' }, page) => {
  const reply = await api.video_records({ page, limit, merchant_id })
  return reply && reply.data.map(contentRecord)
}

export const canLoadMore = (openPage = '') => Object.hasOwn(sources, openPage)

export function fetchFilms(openPage: string, query: Query, page: number, wantsRecordings: boolean) {
  const isByAuthor = openPage === 'user_home' || openPage === 'video_shop'
  return (wantsRecordings && isByAuthor ? recordings : sources[openPage]!)(query, page)
}
