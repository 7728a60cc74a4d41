import { ContentType } from '../../src/contract/codes'
import type { CategoryModule } from '../../src/contract/v2homepage'
import type { FeedGoods, FeedPage, FeedTab, WaterfallItem } from '../../src/contract/v4homepage'
import { withOffers } from '../../src/domain/goods/card'
import { refuse, type Handlers } from '../call'
import { campaign, sceneIn, stillLife } from '../pictures/addresses'
import { store, type Category, type Goods } from '../store'
import { feedGoods, shortName } from '../shop/goodsRecords'
import { goodsOnSale } from '../shop/goodsSearch'
import { ARTICLES, categoryPage, goodsPage, link } from './homeModules'
import { homeTab, mallTabs, TAB_PAGE, waterfall } from './homeTabs'
import { pageOf } from '../paging'

/**
 * Further pages of the waterfall in the first tab, with the prices and labels of offers, which the app adds only to the
 * first page. The other tabs are sent complete.
 */
function laterWaterfallItems(
  tabs: FeedTab[],
  { page, limit, template_id }: FeedPage,
  now: number,
): WaterfallItem[] {
  const waterfallModule = tabs[0]!.template.find(({ style }) => style === 19)
  if (Number(template_id) !== waterfallModule?.id) return []
  const items = pageOf(waterfall(now), { page, limit }, TAB_PAGE)
  return items.map((item) =>
    item.content_type === ContentType.goods ? withOffers(item as WaterfallItem & FeedGoods) : item,
  )
}

/** Goods of a first-level category, followed by all others. */
function goodsFrom({ id }: Category) {
  const isOwn = ({ categoryId }: Goods) => store.categories.get(categoryId)!.parentId === id
  const goods = goodsOnSale()
  return [...goods.filter(isOwn), ...goods.filter((one) => !isOwn(one))]
}

/** The page of a first-level category. */
function categoryHome(category: Category, now: number): CategoryModule[] {
  const children = [...store.categories.values()].filter(({ parentId }) => parentId === category.id)
  const goods = goodsFrom(category)
  const first = category.id * 10
  const items = (links: ReturnType<typeof link>[], template_id: number) =>
    links.map((one, n) => ({ ...one, id: template_id * 100 + n, template_id }))
  const second = children.map(({ name, image }) => link(name, image, categoryPage(name)))
  const wide = link(
    category.name,
    campaign(category.name, '慢慢挑，不着急', `${sceneIn(category.image)}.718x320`),
    '/pages/tab/fenlie',
  )
  const letter = link('', campaign('见字如面', '纸墨与一封慢信', 'threadbook.indigo.haze.704x314'), ARTICLES)
  const shown = (from: number, to: number, size: string) =>
    goods
      .slice(from, to)
      .map((one) => link(shortName(one), stillLife(`${sceneIn(one.image)}.${size}`), goodsPage(one.id)))
  return [
    { id: first, style: 1, items: items([wide], first) },
    { id: first + 1, style: 2, items: items(second, first + 1) },
    { id: first + 2, style: 3, items: [] },
    { id: first + 3, style: 4, items: items(shown(0, 2, '344x200'), first + 3) },
    { id: first + 4, style: 5, items: items([letter], first + 4) },
    { id: first + 5, style: 6, items: items(shown(2, 6, '324x240'), first + 5) },
    { id: first + 7, style: 7, items: goods.slice(0, TAB_PAGE).map((one) => feedGoods(one, now)) },
  ]
}

function topCategory(id: unknown) {
  const category = store.categories.get(Number(id))
  return category && !category.parentId ? category : refuse('页面不存在')
}

export const home: Handlers = {
  'v4homepage.index': (_fields, { now }) => homeTab(now),
  'v4homepage.get_tab_goods': (fields, { now }) => laterWaterfallItems([homeTab(now)], fields, now),

  'v3homepage.index'({ tab_id }, { now }) {
    const tabs = mallTabs(now)
    return Number(tab_id) ? tabs.filter(({ id }) => id === Number(tab_id)) : tabs
  },
  'v3homepage.get_tab_goods': (fields, { now }) => laterWaterfallItems(mallTabs(now), fields, now),

  'v2homepage.index'({ tab_id }, { now }) {
    const category = topCategory(tab_id)
    return [
      {
        tab_name: category.name,
        share_image_url: category.image,
        share_subtitle: '慢慢挑，不着急',
        template: categoryHome(category, now),
      },
    ]
  },
  'v2homepage.get_tab_goods'({ template_id, ...page }, { now }) {
    const goods = goodsFrom(topCategory(Math.floor(Number(template_id) / 10)))
    return pageOf(goods, page, TAB_PAGE).map((one) => feedGoods(one, now))
  },
}
