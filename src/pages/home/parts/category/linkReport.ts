import type { LinkItem } from '@/contract/v4homepage'

/** Styles whose items are pictures that can have links. */
export type LinkStyle = 1 | 2 | 4 | 5 | 6

interface ReportKind {
  name: string
  event: string
  /** Key of the counter for a tap on the item; `position` begins with 1. */
  counterKey?(item: LinkItem, position: number): string
  remark?: string
}

const KINDS: Record<LinkStyle, ReportKind> = {
  1: {
    name: '轮播广告',
    event: 'index_click_ad_banner_',
    counterKey: (_item, position) => `index_banner${position}`,
    remark: '二级页面顶部滚动banner点击数',
  },
  2: { name: '导航模块', event: 'index_click_appcate_' },
  4: {
    name: '单排双图广告',
    event: 'index_click_ad_two_',
    counterKey: (_item, position) => `index_two${position}`,
    remark: '二级页面单排双图点击数',
  },
  5: {
    name: '单排大图广告',
    event: 'index_click_ad_big_',
    counterKey: ({ id }) => `index_big_${id}`,
    remark: '二级页面单排大图点击数',
  },
  6: {
    name: '双排双图广告',
    event: 'index_click_ad_bigImg_',
    counterKey: (_item, position) => `index_twoImg_${position}`,
    remark: '二级页面双排双图点击数',
  },
}

export function linkReport(style: LinkStyle, item: LinkItem, index: number) {
  const { name, event, counterKey, remark = '' } = KINDS[style]
  return {
    event: event + item.id,
    name: `点击了-${name}-${item.title ?? ''}`,
    counter: counterKey && { key: counterKey(item, index + 1), remark },
  }
}
