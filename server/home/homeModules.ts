import type { FeedItems, FeedModule, FeedStyle, LinkItem, WaterfallItem } from '../../src/contract/v4homepage'
import { sceneIn, sized, stillLife } from '../pictures/addresses'
import { stories, type Story } from '../seed/stories'
import { store, type Goods } from '../store'
import { feedGoods, shortName } from '../shop/goodsRecords'

/** Helpers for pages that consist of modules. The id of a module contains its position on the page. */

type WithoutIds<Item> = Item extends unknown ? Omit<Item, 'id' | 'template_id'> : never
type Frame = Partial<Omit<FeedModule, 'id' | 'style' | 'items'>>
export type ModuleBuilder = (id: number) => FeedModule

export function defineModule<Style extends FeedStyle>(
  style: Style,
  items: WithoutIds<FeedItems[Style]>[],
  frame: Frame = {},
): ModuleBuilder {
  return (id) => {
    const numbered = items.map((item, n) => ({ id: id * 100 + n + 1, template_id: id, ...item }))
    return { id, style, margin_top: 1, ...frame, items: numbered } as unknown as FeedModule
  }
}

export const buildModules = (tabId: number, pieces: ModuleBuilder[]) =>
  pieces.map((build, n) => build(tabId * 100 + n + 1))

export const goodsPage = (id: number) => `/pages/shangpin/shangpin_details?id=${id}`

/** Path of a category: its own page for one of the first level, a list of goods for one of the second. */
export function categoryPage(name: string) {
  const { id, parentId } = [...store.categories.values()].find((one) => one.name === name)!
  if (!parentId) return `/pages/home/category?id=${id}`
  return `/pages/shangpin/shangpin?type=fenlei&id=${id}&titleText=${encodeURIComponent(name)}`
}

export const themePage = (id: number) => `/pages/shangpin/themepage?id=${id}`

export const ARTICLES = '/pages/home/gong_text'

export function link(title: string, image: string, href: string): WithoutIds<LinkItem> {
  return { title, image, href }
}

export const findGoods = (id: number) => store.goods.get(id)!

/** An item for a card that has one line for its name. */
export function card(id: number, now: number) {
  const goods = findGoods(id)
  return { ...feedGoods(goods, now), name: shortName(goods) }
}

/** An item with a picture on a dark background, so that white text is readable on it. */
export function featured(id: number, ground: string, subTitle: string, now: number) {
  const goods = findGoods(id)
  const isLit = goods.image.includes('glow')
  const scene = sceneIn(goods.image)
  const image = stillLife(`${scene}.${isLit ? '' : `${ground}.`}raised.528x428`)
  return { image, title: goods.name, sub_title: subTitle, goods_info: card(id, now) }
}

export const square = (id: number) => sized(findGoods(id).image, 300, 300)

function storyItem({ id, type, title, scene }: Story): WaterfallItem {
  return {
    content_type: type,
    goods_id: id,
    title,
    name: title,
    cover_img_url: stillLife(`${scene}.342x480`),
  }
}

const STORY_INTERVAL = 7

/** Goods for a waterfall, with a film or an image post after some of them. */
export function mixWithContent(goods: Goods[], now: number): WaterfallItem[] {
  return goods.flatMap((one, n) => {
    const item = feedGoods(one, now)
    const story = n % STORY_INTERVAL === 1 ? stories[(n - 1) / STORY_INTERVAL + 3] : undefined
    return story ? [item, storyItem(story)] : [item]
  })
}
