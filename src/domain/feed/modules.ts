import type { FeedGoods, FeedModule, FeedStyle, FeedTab, WaterfallItem } from '@/contract/v4homepage'
import { withFlashPrice, withOffers } from '../goods/card'

const GOODS = 3

/** By this name reports know a module. */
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

/** Posts and videos of the waterfall have their picture under another name than goods. */
export function withPicture(item: WaterfallItem): WaterfallItem {
  return item.content_type === GOODS ? item : { ...item, image: item.cover_img_url }
}

function readItem(item: object, style: FeedStyle) {
  const { content_type, goods_info } = item as { content_type?: number; goods_info?: FeedGoods }
  if (goods_info) return { ...item, goods_info: withFlashPrice(goods_info) }
  if (content_type === GOODS) return withOffers(item as FeedGoods)
  return style === 19 ? withPicture(item as WaterfallItem) : item
}

/** Whether a module has what its style needs. One that has not takes no room, and neither does an unknown style. */
export function isDrawn({ style, items, label_name, bottom_img_url }: FeedModule) {
  if (!(style in STYLE_NAMES) || !items?.length) return false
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

/** A tab of the feed as it is drawn: prices and labels in place, and only the modules that show something. */
export function readTab<Tab extends FeedTab>(tab: Tab): Tab {
  const template = tab.template
    .filter(isDrawn)
    .map(
      (module) =>
        ({ ...module, items: module.items.map((item) => readItem(item, module.style)) }) as FeedModule,
    )
  return { ...tab, template }
}
