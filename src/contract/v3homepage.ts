import { get } from './method'
import type { FeedPage, FeedTab, WaterfallItem } from './v4homepage'

/** The third-generation home feed and the goods of its tabs. */
export const v3homepage = {
  /** `tab_id` 0 gives every tab. */
  'v3homepage.index': get<
    { tab_id: number; preview?: string },
    (FeedTab & { href?: string; tab_image?: string })[],
    { now: number }
  >(),
  'v3homepage.get_tab_goods': get<FeedPage, WaterfallItem[], { now: number }>(),
}
