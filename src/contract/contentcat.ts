import { get } from './method'

/** Content topics: categories with sub-topics, one topic, its contents. */
export const contentcat = {
  'contentcat.index': get(),
  'contentcat.detail': get(),
  'contentcat.content_list': get(),
}
