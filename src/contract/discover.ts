import { get } from './method'
import type { ContentRecord } from './video'

/** A room on air among films and stories. */
export interface LiveEntry {
  id: number
  content_type: 3
  title: string
  cover_img_id: string
  merchant: { logo: string; name: string }
  views: number
}

type Paged = { page: number; limit: number; playVideoId?: number | string }

/** The discover feeds (all contents, videos, one category) and the contents recommended for a post. */
export const discover = {
  'discover.synthesis': get<Paged, (ContentRecord | LiveEntry)[]>(),
  'discover.video': get<Paged, ContentRecord[]>(),
  'discover.other': get<Paged & { cat_id: number | string }, ContentRecord[]>(),
  'discover.recommend': get<{ id: number | string }, ContentRecord[]>(),
}
