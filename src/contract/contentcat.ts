import { get } from './method'
import type { TopicEntry } from './video'

export interface ContentTopic {
  id: number
  name: string
}

/** Topics of films and image posts. */
export const contentcat = {
  'contentcat.index': get<object, (ContentTopic & { sub: ContentTopic[] })[]>({ none: [] }),
  'contentcat.detail': get<
    { id: number | string },
    ContentTopic & { img: string; desc: string; status: number; is_collection: boolean }
  >(),
  'contentcat.content_list': get<{ page: number; limit: number; cat_id: number | string }, TopicEntry[]>(),
}
