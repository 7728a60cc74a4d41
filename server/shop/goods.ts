import { MarkType } from '../../src/contract/codes'
import type { GoodsComment, GoodsListRequest, ShopAdvert } from '../../src/contract/goods'
import { timeToDate } from '../../src/domain/time'
import { refuse, type Call, type Handlers } from '../call'
import { campaign, sceneIn, sized } from '../pictures/addresses'
import { isGroupBuy, mainSku, seckillTime, unitPrice, yuan } from '../prices'
import { store, type Comment, type Goods } from '../store'
import { goodsRecord, goodsRow, shortName, skuRecord } from './goodsRecords'
import { findGoods, goodsOnSale } from './goodsSearch'
import { isMarked } from '../people/marks'
import { standing } from '../buying/methods/markupbuy'
import { pageOf } from '../paging'

const MOST_RECOMMENDED = 8

const goodsOf = (id: unknown) => store.goods.get(Number(id)) ?? refuse('商品不存在或已下架')

function skuOf(id: unknown): [Goods, Goods['skus'][number]] {
  const sku = store.skus.get(Number(id)) ?? refuse('商品规格不存在')
  return [store.goods.get(sku.goodsId)!, sku]
}

/** The shop that a search names heads its results. */
function searchAdvert({ search_from, page, where }: GoodsListRequest): ShopAdvert | undefined {
  const text = String(where?.search_name ?? '').trim()
  if (search_from !== 'platform' || Number(page) !== 1 || text.length < 2) return undefined
  const merchant = [...store.merchants.values()].find(
    ({ name, categories }) => name.includes(text) || categories.some((category) => category.name === text),
  )
  if (!merchant) return undefined
  const { id, name, logo, summary, banner } = merchant
  return {
    id,
    merchant: { id, name, logo, summary },
    ads_content_list: [
      {
        image_url: campaign(name, summary, `${sceneIn(banner)}.702x300`),
        jump_url: `/pages/home/pinpaijie?id=${id}`,
        title: name,
      },
    ],
  }
}

function activityOf(id: unknown, now: number) {
  const seckill = store.seckills.get(Number(id))
  if (!seckill) return undefined
  const { from, until } = seckillTime(seckill, now)
  return { name: seckill.name, start_ts: timeToDate(from), end_ts: timeToDate(until) }
}

function commentRecord({ author, at, score, addon, content, images, answer }: Comment): GoodsComment {
  return {
    user: author,
    ctime: timeToDate(at),
    score,
    addon,
    content,
    images_url: images,
    seller_content: answer,
  }
}

/** Among their own comments the user sees what each was about. */
function ownComment(comment: Comment): GoodsComment {
  const { image, name } = store.goods.get(comment.goodsId)!
  return { ...commentRecord(comment), goods: { image, name }, goods_num: comment.nums ?? 1 }
}

/** A goods' comments, or without one the user's own. */
function commentsOf(goodsId: unknown, call: Call) {
  if (!goodsId) {
    const { id } = call.member()
    return store.comments.filter(({ userId }) => userId === id)
  }
  return store.comments.filter((comment) => comment.goodsId === Number(goodsId))
}

export const goodsMethods: Handlers = {
  'goods.getlist'(fields, { user, now }) {
    const markup = store.markups.get(Number(fields.where?.markup_id))
    const list = pageOf(findGoods(fields, now), fields).map((goods) => goodsRow(goods, now))
    return {
      list,
      search_store_ads: searchAdvert(fields),
      seckill_activity: activityOf(fields.where?.seckill_id, now),
      ...(markup && standing(markup, user, now)),
    }
  },

  'goods.getdetial'({ id, product_id }, call) {
    const goods = goodsOf(id)
    const sku = goods.skus.find((one) => one.id === Number(product_id)) ?? mainSku(goods)
    return goodsRecord(goods, sku, isMarked(call.user, MarkType.goods, goods.id), call.now)
  },
  'goods.getpreview'({ id }, call) {
    const goods = goodsOf(id)
    return goodsRecord(goods, mainSku(goods), false, call.now)
  },
  'goods.getproductinfo': ({ product_id }, { now }) => skuRecord(...skuOf(product_id), now),
  'goods.getallproducts'({ id }, { now }) {
    const goods = goodsOf(id)
    return goods.skus.map((sku) => skuRecord(goods, sku, now))
  },

  'goods.detail_recommend'({ goods_id }, { now }) {
    const goods = goodsOf(goods_id)
    const near = (one: Goods) =>
      Number(one.categoryId === goods.categoryId) * 2 + Number(one.merchantId === goods.merchantId)
    return goodsOnSale()
      .filter((one) => one !== goods)
      .sort((a, b) => near(b) - near(a) || b.sold - a.sold)
      .slice(0, MOST_RECOMMENDED)
      .map((one) => {
        const sku = mainSku(one)
        const { price, kind } = unitPrice(one, sku, now)
        return {
          id: one.id,
          image: sized(one.image, 300, 300),
          name: shortName(one),
          is_presale: one.presale ? 1 : 0,
          kill_price: kind === 'seckill' ? yuan(price) : null,
          price: yuan(isGroupBuy(one, now) || kind === 'seckill' ? sku.price : price),
        }
      })
  },

  'goods.getgoodscomment'(fields, call) {
    const comments = commentsOf(fields.goods_id, call)
    const record = fields.goods_id ? commentRecord : ownComment
    return { list: pageOf(comments, fields, 10).map(record), count: comments.length }
  },

  'goods.getsearchrecommendkeys': () => ({
    search_recommend: ['手作茶器', '中秋礼盒', '桂花香薰', '丝巾', '可题字的礼物', '线装本'],
    search_hot: [
      { word: '青釉', type: 1, jump_url: '', style: 2 },
      { word: '月饼', type: 1, jump_url: '', style: 1 },
      { word: '秋水煎茶特展', type: 2, jump_url: '/pages/shangpin/themepage?id=2', style: 2 },
      ...['纸灯', '香囊', '蓝染', '手帐', '木梳', '花瓶', '岩茶', '丝巾', '礼盒', '非遗'].map((word) => ({
        word,
        type: 1,
        jump_url: '',
        style: 1,
      })),
    ],
    search_ads: [
      {
        title: '秋水煎茶',
        sub_title: '青瓷与茶器新展',
        image_url: campaign('秋水煎茶', '青瓷与茶器新展', 'vase.celadon.mist.340x200'),
        jump_url: '/pages/shangpin/themepage?id=2',
      },
      {
        title: '见字如面',
        sub_title: '纸墨与一封慢信',
        image_url: campaign('见字如面', '一封慢信', 'stationery.blush.dusk.340x200'),
        jump_url: '/pages/shangpin/themepage?id=3',
      },
    ],
  }),
}
