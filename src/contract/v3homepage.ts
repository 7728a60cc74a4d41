import { get } from './method'
import type { FeedPage, FeedTab, WaterfallItem } from './v4homepage'

export interface MallTab extends FeedTab {
  /** The tab is a link and has no feed of its own. */
  href?: string
  /** Shown in place of its name. */
  tab_image?: string
}

/** The third-generation home feed and the goods of its tabs. */
export const v3homepage = {
  /** `tab_id` 0 gives every tab. */
  'v3homepage.index': get<{ tab_id: number; preview?: string }, MallTab[]>(),
  'v3homepage.get_tab_goods': get<FeedPage, WaterfallItem[]>(),
}
