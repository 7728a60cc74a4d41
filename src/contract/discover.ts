import { get } from './method'
import type { WireContent } from './video'

interface Entry {
  id: number
  title: string
  cover_img_id: string
  /** In the place of an empty cover. */
  image_id?: string
  merchant: { logo: string; name: string }
  views: number
}

/** A film or a story of a feed. */
export interface DiscoverEntry extends Entry {
  content_type: 1 | 2
  likes: number
  status: number
  on_shelf: 0 | 1
  /** The rest of its record, whose own `content` is the text; or the text alone. */
  content?: Partial<WireContent> | string
}

/** A room on air among films and stories. */
export interface LiveEntry extends Entry {
  content_type: 3
}

type Paged = { page: number; limit: number; playVideoId?: number | string }

/** The discover feeds (all contents, videos, one category) and the contents recommended for a post. */
export const discover = {
  'discover.synthesis': get<Paged, (DiscoverEntry | LiveEntry)[]>(),
  'discover.video': get<Paged, DiscoverEntry[]>(),
  'discover.other': get<Paged & { cat_id: number | string }, DiscoverEntry[]>(),
  'discover.recommend': get<{ id: number | string }, DiscoverEntry[]>(),
}
