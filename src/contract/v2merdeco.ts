import type { GoodsRow } from './goods'
import { get, post } from './method'
import type { FeedGoods } from './v4homepage'
import type { Yuan } from './yuan'

/** A picture on the home page of a shop. `href_type` decides where it leads. */
export interface ShopLink {
  img: string
  /** 0 nowhere, 1 an item, 2 a category of the shop, 3 a theme page of the shop, 4 `link`. */
  href_type: number
  /** Id of the target. The first one that is set counts. */
  target?: number | string
  target_id?: number | string
  target_info?: { name: string } | null
  /** A page of the app or a web address. */
  link?: string
}

/** Shown below the categories of the first-level category `location`. */
export interface CategoryAdvert extends ShopLink {
  location: number
}

export interface WindowGoods {
  id: number
  name: string
  image: string
  price: Yuan
}

/**
 * A block on the home page of a shop: 1 strips, 2 two columns, 3 a carousel, 4 a scrolling row, 5 a strip over two
 * columns; goods in 6 two and 7 three columns, with the first `show_num` of each group. Type 6 shows at most three
 * groups.
 */
export type ShopBlock =
  | { type: 1 | 2 | 3 | 4 | 5; title?: string; data: ShopLink[] }
  | { type: 6 | 7; title?: string; data: { data: WindowGoods[]; show_num: number }[] }

export interface ShopTheme {
  page_name: string
  /** Picture of the header; may be empty. */
  img: string
  /** 1: the goods can be sorted. Without `img` they always can. */
  type: number
  cates: { id: number; name: string }[]
}

/** The flash-sale price is a field of the item itself. */
export type ShopThemeGoods = Omit<FeedGoods, 'goods_id' | 'seckill' | 'brief' | 'content_type'> & {
  id: number
  merchant_name?: string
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

interface OfShop {
  merchant_id: number | string
}

/** Home pages of shops: blocks, recommended goods, notices, adverts, theme pages. */
export const v2merdeco = {
  'v2merdeco.theme': get<{ id: number | string }, ShopTheme>(),
  'v2merdeco.theme_goods': get<ThemeGoodsRequest, ShopThemeGoods[]>(),
  'v2merdeco.rec_goods': post<
    OfShop & { page: number; limit: number; sort?: string },
    (Omit<GoodsRow, 'image_url'> & { image: string })[]
  >({ asks: true }),
  'v2merdeco.index': post<OfShop & { page_id?: number | string }, ShopBlock[]>({ asks: true, none: [] }),
  'v2merdeco.notice': post<OfShop, { content: string }>({ asks: true, none: { content: '' } }),
  'v2merdeco.cate_ad': post<OfShop, CategoryAdvert[]>({ asks: true, none: [] }),
}
