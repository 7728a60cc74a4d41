import { get } from './method'
import type { FeedPage, FeedTab, WaterfallItem } from './v4homepage'

export interface MallTab extends Omit<FeedTab, 'template'> {
  /** May be missing in the list of all tabs. */
  template?: FeedTab['template']
  /** Page that a tap opens instead of selecting the tab. */
  href?: string
  /** Shown instead of the name. */
  tab_image?: string
}

export const v3homepage = {
  /** `tab_id` 0 returns all tabs. */
  'v3homepage.index': get<{ tab_id: number; preview?: 1 }, MallTab[]>(),
  'v3homepage.get_tab_goods': get<FeedPage, WaterfallItem[]>(),
}
