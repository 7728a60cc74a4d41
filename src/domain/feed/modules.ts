import type {
  FeedGoods,
  FeedItems,
  FeedModule,
  FeedStyle,
  FeedTab,
  WaterfallItem,
} from '@/contract/v4homepage'
import { ContentType } from '@/contract/codes'
import { withFlashPrice, withOffers } from '../goods/card'

/** Field that an item of this style must have. */
const REQUIRED_FIELDS: Partial<Record<FeedStyle, 'goods_info' | 'video_info'>> = {
  13: 'goods_info',
  15: 'goods_info',
  17: 'video_info',
}

/** An item as it is shown. The field for its style is always there. */
export type ShownItem<Style extends FeedStyle = FeedStyle> = FeedItems[Style] &
  Required<Pick<FeedItems[Style], Extract<keyof FeedItems[Style], 'goods_info' | 'video_info'>>>

export type ShownModule<Style extends FeedStyle> = Omit<FeedModule<Style>, 'items'> & {
  items: ShownItem<Style>[]
}

/** Names of the modules in reports. */
export const STYLE_NAMES: Record<FeedStyle, string> = {
  8: '单排横图',
  9: '新金刚区',
  10: '单排三入口',
  11: '1+2组图',
  12: '单排三图+标题',
  13: '单品推荐轮播+标题',
  14: '底图+三入口图',
  15: '标签+标题+商品',
  16: '标题+单排双图',
  17: '话题板块',
  18: '新单排大图',
  19: '瀑布流商品+图文视频',
  20: '标题版块',
  21: '轮播广告位',
  22: '1+2活动位',
  23: '5图+1活动位',
  24: '1+5图活动位',
  25: '金刚区4',
  26: '商品展示位',
  27: '1+1活动位',
  28: '大轮播广告位',
  29: '三图+标题+背景',
  30: '图片导航',
}

/** Sets `image` for films and image posts, whose picture has another field than that of goods. */
export function withPicture(item: WaterfallItem): WaterfallItem {
  return item.content_type === ContentType.goods ? item : { ...item, image: item.cover_img_url }
}

function readItem(item: object, style: FeedStyle) {
  const { content_type, goods_info } = item as { content_type?: number; goods_info?: FeedGoods }
  if (goods_info) return { ...item, goods_info: withFlashPrice(goods_info) }
  if (content_type === ContentType.goods) return withOffers(item as FeedGoods)
  return style === 19 ? withPicture(item as WaterfallItem) : item
}

function isShown({ style, items, label_name, bottom_img_url }: FeedModule) {
  if (!(style in STYLE_NAMES) || !items.length) return false
  switch (style) {
    case 8:
    case 18:
    case 30:
      return Boolean(items[0]!.image)
    case 14:
      return Boolean(bottom_img_url) && items.length >= 3
    case 15:
    case 16:
    case 17:
    case 19:
      return Boolean(label_name)
    default:
      return true
  }
}

/** Leaves out items without the field that their style requires, and prepares the others with `readItem`. */
function readModule(module: FeedModule) {
  const subject = REQUIRED_FIELDS[module.style]
  const items = (module.items ?? []).filter((item) => !subject || (item as Record<string, unknown>)[subject])
  return { ...module, items: items.map((item) => readItem(item, module.style)) } as FeedModule
}

/** A tab of the feed without the modules for which `isShown` returns false. */
export function readTab<Tab extends FeedTab>(tab: Tab): Tab {
  return { ...tab, template: tab.template.map(readModule).filter(isShown) }
}
