import { get } from './method'
import type { ContentRecord } from './video'

type Paged = { page: number; limit: number; playVideoId?: number | string }

/** The discover feeds (all contents, videos, one category) and the contents recommended for a post. */
export const discover = {
  'discover.synthesis': get<Paged, ContentRecord[]>(),
  'discover.video': get<Paged, ContentRecord[]>(),
  'discover.other': get<Paged & { cat_id: number | string }, ContentRecord[]>(),
  'discover.recommend': get<{ id: number | string }, ContentRecord[]>(),
}
