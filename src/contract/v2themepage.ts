import { get } from './method'
import type { FeedGoods } from './v4homepage'

export type ThemeGoods = FeedGoods & { merchant: { merchant_name: string } }

interface Theme {
  title: string
  banner_status: number
}

/** Type 1: one list of goods. Type 2: banners over tabs; `style` 1 shows the banners as a carousel. */
export type ThemePage =
  | (Theme & { type: 1; style: number; items: ThemeGoods[] })
  | (Theme & {
      type: 2
      style: number
      items: {
        banner: { image: string; href: string }[]
        tab: { id: number; tab_name: string; goods?: ThemeGoods[] }[]
      }
    })

/** Theme pages and the goods of their tabs. */
export const v2themepage = {
  'v2themepage.index': get<{ page_id: number | string }, ThemePage>(),
  'v2themepage.get_tab_goods': get<
    { page: number; limit: number; page_id: number | string; tab_id?: number; order?: string },
    ThemeGoods[]
  >(),
}
