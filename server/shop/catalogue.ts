import { MarkType } from '../../src/contract/codes'
import type { Suggestions } from '../../src/contract/user'
import { refuse, Reply, type Handlers } from '../call'
import { campaign, sceneIn, sized, stillLife } from '../pictures/addresses'
import { places } from '../seed/places'
import { store, type Merchant } from '../store'
import { feedGoods } from './goodsRecords'
import { findGoods, goodsOnSale } from './goodsSearch'
import { isMarked } from '../people/marks'
import { pageOf } from '../paging'

const NEW_DAYS = 20
const MOST_SUGGESTED = 10

const merchantOf = (id: unknown) => store.merchants.get(Number(id)) ?? refuse('店铺不存在')
const goodsOf = ({ id }: Merchant) => goodsOnSale().filter(({ merchantId }) => merchantId === id)

const children = (parentId: number) =>
  [...store.categories.values()].filter((category) => category.parentId === parentId)

/** Phrases that lead straight to a page. */
const phrases: Suggestions['word_jump'] = [
  { id: 1, content: '秋水煎茶', status_code: 2, jump_type: 2, target: '/pages/shangpin/themepage?id=2' },
  { id: 2, content: '提梁壶', status_code: 2, jump_type: 1, target: '1001' },
  { id: 3, content: '春日花市', status_code: 3, jump_type: 2, target: '/pages/shangpin/themepage?id=1' },
]

/** Categories, shops and what the search field offers. */
export const catalogue: Handlers = {
  'categories.getallcat': () =>
    children(0).map(({ id, name }) => ({
      id,
      name,
      child: children(id).map((child) => ({ id: child.id, name: child.name, image_url: child.image })),
    })),
  'categories.getchildcat'({ parent_id, scene }) {
    const rows = scene === 'space' ? places : [...store.categories.values()]
    return rows.filter(({ parentId }) => parentId === Number(parent_id)).map(({ id, name }) => ({ id, name }))
  },
  'categories.getinfor'({ local_id }) {
    const place = places.find(({ id }) => id === Number(local_id)) ?? refuse('内容不存在')
    const parent = places.find(({ id }) => id === place.parentId)
    return {
      name: place.name,
      brief: place.brief,
      module_name: parent?.name ?? place.name,
      image: stillLife('branch.clay.linen.750x360'),
    }
  },

  'merchant.list'({ keyword, ...page }) {
    const text = String(keyword ?? '').trim()
    const found = [...store.merchants.values()].filter(({ name, summary, categories }) =>
      [name, summary, ...categories.map((category) => category.name)].some((words) => words.includes(text)),
    )
    const list = pageOf(found, page, 15).map((merchant) => ({
      id: merchant.id,
      name: merchant.name,
      logo: merchant.logo,
      summary: merchant.summary,
      tp: 0,
      is_food2: 0,
      recommendGoods: goodsOf(merchant)
        .slice(0, 3)
        .map(({ id, image }) => ({ id, image: sized(image, 300, 300) })),
    }))
    return { list }
  },
  'merchant.getdetail'({ merchant_id }, { user, now }) {
    const merchant = merchantOf(merchant_id)
    const { id, name, logo, summary, agentId } = merchant
    const isNew = goodsOf(merchant).some(({ createdAt }) => createdAt > now - NEW_DAYS * 86400)
    return {
      id,
      name,
      logo,
      summary,
      is_collection: isMarked(user, MarkType.shop, id),
      is_news_goods: isNew ? 1 : 0,
      livetv_id: 0,
      kefu_id: agentId,
    }
  },
  'merchant.getallcats'({ merchant_id }) {
    const merchant = merchantOf(merchant_id)
    const goods = goodsOf(merchant)
    return merchant.categories.flatMap(({ id, name }) => {
      const first = goods.find(({ merchantCategoryId }) => merchantCategoryId === id)
      return first ? { id, parent_id: 0, name, image_url: sized(first.image, 200, 200) } : []
    })
  },
  'recommend.detailrecommend'({ merchant_id }, { now }) {
    const goods = goodsOf(merchantOf(merchant_id))
    const bySales = [...goods].sort((a, b) => b.sold - a.sold)
    const byAge = [...goods].sort((a, b) => b.createdAt - a.createdAt)
    return [
      { id: 1, name: '大家都买', goods: bySales.slice(0, 6).map((one) => feedGoods(one, now)) },
      { id: 2, name: '刚刚上架', goods: byAge.slice(0, 6).map((one) => feedGoods(one, now)) },
    ]
  },

  // A shop has one theme page, under the shop's own id: all its goods, by category.
  'v2merdeco.theme'({ id }) {
    const { name, summary, banner, categories } = merchantOf(id)
    return {
      page_name: name,
      img: campaign(name, summary, `${sceneIn(banner)}.750x360`),
      type: 1,
      cates: categories,
    }
  },
  'v2merdeco.theme_goods'({ merchant_id, cate_id, sort, ...page }, { now }) {
    const merchant = merchantOf(merchant_id)
    const rows = findGoods({ where: { merchant_id, merchant_goods_cat_id: cate_id }, order: sort }, now)
    return pageOf(rows, page).map((one) => ({ ...feedGoods(one, now), merchant_name: merchant.name }))
  },

  'user.prekeyword'({ keyword, type, space_id, cat_id, merchant_id, location_id }, { now }) {
    const scope = { space_id, cat_id, merchant_id, location_id }
    const text = String(keyword ?? '').trim()
    if (!text) return new Reply([], { count: 0 })
    const goods = findGoods({ where: { ...scope, search_name: text } }, now)
    if (Object.values(scope).some(Number))
      return new Reply(
        goods.slice(0, MOST_SUGGESTED).map(({ name }) => name),
        { count: goods.length },
      )
    const isShop = Number(type) === 2
    const shops = [...store.merchants.values()].filter(({ name }) => name.includes(text))
    const rows = isShop
      ? shops.map(({ id, name }) => ({ id, name, ship_method: 1, is_food2: 0, merchant_id: id }))
      : goods.map(({ id, name, shipMethod, merchantId }) => ({
          id,
          name,
          ship_method: shipMethod,
          is_food2: 0,
          merchant_id: merchantId,
        }))
    const found = {
      word_jump: isShop ? [] : phrases.filter(({ content }) => content.includes(text)),
      cate_result: isShop
        ? []
        : [...store.categories.values()]
            .filter(({ name, parentId }) => parentId && name.includes(text))
            .map(({ id, name }) => ({ id, name })),
      goods_list: rows.slice(0, MOST_SUGGESTED),
    }
    return new Reply(found, { count: rows.length })
  },
  'wordjump.log': () => null,
}
