import { MarkType } from '../../src/contract/codes'
import { refuse, type Handlers } from '../call'
import { liveRoomOfShop } from '../contents/wire'
import { sized, stillLife } from '../pictures/addresses'
import { places } from '../seed/places'
import { store, type Goods, type Merchant } from '../store'
import { feedGoods } from './goodsRecords'
import { goodsOnSale } from './goodsSearch'
import { merchantIndex } from './search'
import { isMarked } from '../people/marked'
import { pageOf } from '../paging'
import { DAY } from '../time'

const NEW_DAYS = 20

const merchantOf = (id: unknown) => store.merchants.get(Number(id)) ?? refuse('店铺不存在')
const goodsOf = ({ id }: Merchant) => goodsOnSale().filter(({ merchantId }) => merchantId === id)

/** Fields that mark a restaurant, which has a menu instead of a shop page. */
const restaurantFields = ({ isRestaurant }: Merchant) => ({
  tp: isRestaurant ? 1 : 0,
  is_food2: isRestaurant ? 1 : 0,
})

const childCategories = (parentId: number) =>
  [...store.categories.values()].filter((category) => category.parentId === parentId)

export const catalogue: Handlers = {
  'categories.getallcat': () =>
    childCategories(0).map(({ id, name }) => ({
      id,
      name,
      child: childCategories(id).map((child) => ({ id: child.id, name: child.name, image_url: child.image })),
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
    const list = pageOf(merchantIndex().find(String(keyword ?? '')), page, 15).map((merchant) => ({
      id: merchant.id,
      name: merchant.name,
      logo: merchant.logo,
      summary: merchant.summary,
      ...restaurantFields(merchant),
      recommendGoods: goodsOf(merchant)
        .slice(0, 3)
        .map(({ id, image }) => ({ id, image: sized(image, 300, 300) })),
    }))
    return { list }
  },
  'merchant.getdetail'({ merchant_id }, { user, now }) {
    const merchant = merchantOf(merchant_id)
    const { id, name, logo, summary, agentId } = merchant
    const isNew = goodsOf(merchant).some(({ createdAt }) => createdAt > now - NEW_DAYS * DAY)
    return {
      id,
      name,
      logo,
      summary,
      ...restaurantFields(merchant),
      is_collection: isMarked(user, MarkType.shop, id),
      is_news_goods: isNew ? 1 : 0,
      livetv_id: liveRoomOfShop(id),
      kefu_id: agentId,
    }
  },
  'recommend.detailrecommend'({ merchant_id }, { now }) {
    const goods = goodsOf(merchantOf(merchant_id))
    const bySales = [...goods].sort((a, b) => b.sold - a.sold)
    const byAge = [...goods].sort((a, b) => b.createdAt - a.createdAt)
    const card = (one: Goods) => {
      const { name, image, price, kill_price, label_ids } = feedGoods(one, now)
      return { name, image, price, kill_price, is_presale: one.presale ? 1 : 0, labels: label_ids, label_ids }
    }
    return [
      { id: 1, name: '大家都买', goods: bySales.slice(0, 6).map(card) },
      { id: 2, name: '刚刚上架', goods: byAge.slice(0, 6).map(card) },
    ]
  },
}
