import { get } from './method'

/** The discover feeds (all contents, videos, one category) and the contents recommended for a post. */
export const discover = {
  'discover.synthesis': get(),
  'discover.video': get(),
  'discover.other': get(),
  'discover.recommend': get(),
}
