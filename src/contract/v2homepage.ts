import { get } from './method'
import type { FeedGoods, LinkItem } from './v4homepage'

/** The item has the id `goods_id`, or `id` if that is empty. */
export type CategoryGoods = Omit<FeedGoods, 'goods_id'> & {
  id: number
  goods_id?: number
  merchant?: { merchant_name?: string }
}

/** 1 a carousel, 2 icons, 3 the flash sale, 4 to 6 pictures, 7 goods. */
export type CategoryModule =
  | { id: number; style: 1 | 2 | 3 | 4 | 5 | 6; items: LinkItem[] }
  | { id: number; style: 7; items: CategoryGoods[] }

export interface CategoryTab {
  tab_name: string
  share_image_url?: string
  share_subtitle?: string
  template: CategoryModule[]
}

/** Home pages of categories, and further pages of their goods. */
export const v2homepage = {
  /** Only the first entry is used. */
  'v2homepage.index': get<{ tab_id: number | string }, CategoryTab[] | undefined>({ mayBeEmpty: true }),
  'v2homepage.get_tab_goods': get<{ page: number; limit: number; template_id: number }, CategoryGoods[]>(),
}
