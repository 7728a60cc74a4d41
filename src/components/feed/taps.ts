import { ContentType } from '@/contract/codes'
import type { FeedStyle } from '@/contract/v4homepage'
import { contentPage } from '@/config/common/pages'
import { STYLE_NAMES } from '@/domain/feed/modules'

export interface FeedPlace {
  style: FeedStyle
  tab_id: number
  /** "首页", or "商城首页" in the mall. */
  page_name: string
}

/** Report of a tap, and the page that the feed then opens, if any. */
export interface FeedTap {
  event_name: string
  name: string
  page_name: string
  target?: string
}

function createTap(
  { style, tab_id, page_name }: FeedPlace,
  template_id: number,
  mark: string,
  target?: string,
): FeedTap {
  const event_name = `index_click_style${style}_T${tab_id}_C${template_id}${mark}`
  return { event_name, name: STYLE_NAMES[style], page_name, target }
}

export interface TappedItem {
  id: number
  template_id: number
}

/** Without `href` nothing opens and nothing is reported. */
export function linkTap(place: FeedPlace, item: TappedItem, href: string | undefined) {
  return href ? createTap(place, item.template_id, `_L${item.id}`, href) : null
}

/** A tap on "全部" or "查看更多"; `first` is the first item of the module. */
export function moreTap(place: FeedPlace, first: TappedItem, href: string | undefined) {
  return href ? createTap(place, first.template_id, '', href) : null
}

export function mapTap(place: FeedPlace, item: TappedItem) {
  return createTap(place, item.template_id, `_L${item.id}`)
}

/** A tap on an item, a film or an image post; `id` is the id of that content. */
export function contentTap(place: FeedPlace, template_id: number, content_type: number, id: number) {
  return createTap(
    place,
    template_id,
    content_type === ContentType.goods ? `_G${id}` : `_V${id}`,
    contentPage(content_type, id),
  )
}
