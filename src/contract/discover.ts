import { get } from './method'
import type { WireContent } from './video'

interface Entry {
  id: number
  title: string
  cover_img_id: string
  /** Used if `cover_img_id` is empty. */
  image_id?: string
  merchant: { logo: string; name: string }
  views: number
}

/** A film or an image post in a feed. */
export interface DiscoverEntry extends Entry {
  content_type: 1 | 2
  likes: number
  status: number
  on_shelf: 0 | 1
  /** The text, or further fields with the text in their own `content`. */
  content?: Partial<WireContent> | string
}

export interface LiveEntry extends Entry {
  content_type: 3
}

type Paged = { page: number; limit: number; playVideoId?: number | string }

/** Feeds of films, image posts and live rooms. */
export const discover = {
  'discover.synthesis': get<Paged, (DiscoverEntry | LiveEntry)[]>(),
  'discover.video': get<Paged, DiscoverEntry[]>(),
  'discover.other': get<Paged & { cat_id: number | string }, DiscoverEntry[]>(),
  'discover.recommend': get<{ id: number | string }, DiscoverEntry[]>(),
}
