import { get } from './method'
import type { FeedGoods } from './v4homepage'

export type ThemeGoods = FeedGoods & { merchant?: { merchant_name?: string } }

interface Theme {
  title: string
  style: number
  /** 0 hides the banners. */
  banner_status?: number
}

export interface ThemeBanner {
  image: string
  href?: string
}

export interface ThemeTab {
  id: number
  tab_name: string
  goods?: ThemeGoods[]
}

/** Type 1: one list of goods. Any other type: banners above tabs. `style` 1 shows the banners as a carousel. */
export type ThemePage =
  | (Theme & { type: 1; items: ThemeGoods[] })
  | (Theme & { type: 2; items: { banner?: ThemeBanner[]; tab: ThemeTab[] } })

export const v2themepage = {
  'v2themepage.index': get<{ page_id: number | string }, ThemePage>(),
  'v2themepage.get_tab_goods': get<
    { page: number; limit: number; page_id: number | string; tab_id?: number; order?: string },
    ThemeGoods[]
  >(),
}
