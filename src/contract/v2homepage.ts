import { get } from './method'
import type { LinkItem } from './v4homepage'
import type { ThemeGoods } from './v2themepage'

/** 1 a carousel, 2 icons, 3 the flash sale, 4 to 6 pictures, 7 the goods that go on with every page. */
export type CategoryModule =
  | { id: number; style: 1 | 2 | 3 | 4 | 5 | 6; items: LinkItem[] }
  | { id: number; style: 7; items: ThemeGoods[] }

export interface CategoryTab {
  tab_name: string
  share_image_url: string
  share_subtitle: string
  template: CategoryModule[]
}

/** Category home pages and the goods of their tabs. */
export const v2homepage = {
  /** Only the first tab counts. */
  'v2homepage.index': get<{ tab_id: number | string }, CategoryTab[]>(),
  'v2homepage.get_tab_goods': get<{ page: number; limit: number; template_id: number }, ThemeGoods[]>(),
}
