import type { GoodsLabel } from './goods'
import { get } from './method'
import type { Yuan } from './yuan'

export interface FeedGoods {
  goods_id: number
  name: string
  brief?: string
  image: string
  price: Yuan
  mktprice?: Yuan
  /** Price in a flash sale, see `withFlashPrice`. */
  kill_price?: Yuan | null
  seckill?: { kill_price?: Yuan | null; price?: Yuan } | null
  is_group_buy?: number
  group_buy_price?: Yuan
  is_markupbuy?: number
  label_ids?: GoodsLabel[]
  content_type?: number
}

interface Item {
  id: number
  /** Id of the module. */
  template_id: number
}

/** A picture or a title that can have a link. */
export interface LinkItem extends Item {
  image: string
  title?: string
  href?: string
}

export interface SaleBatch {
  /** "HH:MM" */
  start: string
  end: string
  skus: { goods_image_slide_url: string; kill_price: Yuan }[]
}

export interface SlotItem extends LinkItem {
  /** 1 the carousel on the left, 2 and 3 the slots on the right. */
  ad_position: number
  ad_type: 'jump' | 'kill' | 'groupbuy'
  kill_list?: { pici_list: SaleBatch[] }
  groupbuy_list?: { data: { group_buy_img: string; group_buy_price: Yuan }[] }
}

/** A card of the waterfall: 1 a film, 2 an image post, 3 an item. `goods_id` is the id of any of them. */
export interface WaterfallItem extends Partial<Omit<FeedGoods, 'goods_id' | 'content_type'>> {
  id?: number
  content_type: 1 | 2 | 3
  goods_id: number
  title?: string
  cover_img_url?: string
}

type Slot<Name extends string> = Record<`${Name}_image_url`, string> &
  Partial<Record<`${Name}_href` | `${Name}_title`, string>>

/** Items of a module, by its style. A card without its film, image post or item is not shown. */
export interface FeedItems {
  8: LinkItem
  9: LinkItem
  10: LinkItem & { sub_title?: string }
  11: SlotItem
  12: LinkItem
  13: LinkItem & { goods_info?: FeedGoods }
  14: LinkItem
  15: LinkItem & { sub_title?: string; goods_info?: FeedGoods }
  16: LinkItem
  /** `content_type`: 1 a film, any other value an image post. */
  17: LinkItem & { video_info?: { id: number; title: string; content_type: number } }
  18: LinkItem
  19: WaterfallItem
  20: LinkItem
  21: LinkItem
  22: Item & Slot<'left'> & Slot<'right_up'> & Slot<'right_down'>
  /** `images_url`: pictures of a carousel, joined by commas. */
  23: LinkItem & { images_url?: string }
  24: LinkItem & { images_url?: string; out_title?: string }
  25: LinkItem
  26: FeedGoods
  27: Item & Slot<'left'> & Slot<'right'>
  /** `tp`: 1 a picture, 2 a film. */
  28: Item & { tp: 1 | 2; title?: string; image_url: string; video_url?: string; href?: string }
  29: LinkItem & { out_title?: string } & Slot<'item1'> & Slot<'item2'> & Slot<'item3'>
  30: Item & { image: string; latitude: number | string; longitude: number | string; address: string }
}

export type FeedStyle = keyof FeedItems

interface Module<Style extends FeedStyle> {
  id: number
  style: Style
  label_name?: string
  label_icon_url?: string
  more_href?: string
  /** 1: an empty band above or below. */
  margin_top?: number
  margin_bottom?: number
  items: FeedItems[Style][]
  /** Style 14: picture in the background until `bottom_video` plays. */
  bottom_img_url?: string
  bottom_video?: string
}

/** A module of the feed, shown by the component for its style. */
export type FeedModule<Style extends FeedStyle = FeedStyle> = { [S in Style]: Module<S> }[Style]

export interface FeedTab {
  id: number
  tab_name: string
  template: FeedModule[]
}

export interface FeedPage {
  page: number
  limit: number
  /** Id of the module whose goods continue. */
  template_id: number
  preview?: 1
}

export const v4homepage = {
  'v4homepage.index': get<{ preview?: 1; tab_id?: number }, FeedTab>(),
  'v4homepage.get_tab_goods': get<FeedPage, WaterfallItem[]>(),
}
