import { get } from './method'
import type { FeedPage, FeedTab, WaterfallItem } from './v4homepage'

export interface MallTab extends Omit<FeedTab, 'template'> {
  /** A tab may come without its content. */
  template?: FeedTab['template']
  /** The tab is a link and has no feed of its own. */
  href?: string
  /** Shown in place of its name. */
  tab_image?: string
}

/** The third-generation home feed and the goods of its tabs. */
export const v3homepage = {
  /** `tab_id` 0 gives every tab. */
  'v3homepage.index': get<{ tab_id: number; preview?: 1 }, MallTab[]>(),
  'v3homepage.get_tab_goods': get<FeedPage, WaterfallItem[]>(),
}
