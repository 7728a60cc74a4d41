import { get, post } from './method'
import type { FeedGoods } from './v4homepage'

export interface ShopTheme {
  page_name: string
  /** Picture of the header; may be empty. */
  img: string
  /** 1: its goods can be sorted. */
  type: number
  cates: { id: number; name: string }[]
}

interface ThemeGoodsRequest {
  page: number
  limit: number
  merchant_id: number | string
  theme_id: number | string
  cate_id?: number | string
  /** "price desc" */
  sort?: string
}

/** Shop home decoration: modules, recommended goods, notice, category ad, theme pages and their goods. */
export const v2merdeco = {
  'v2merdeco.theme': get<{ id: number | string }, ShopTheme>(),
  'v2merdeco.theme_goods': get<ThemeGoodsRequest, (FeedGoods & { id: number; merchant_name: string })[]>(),
  'v2merdeco.rec_goods': post(),
  'v2merdeco.index': post(),
  'v2merdeco.notice': post(),
  'v2merdeco.cate_ad': post(),
}
