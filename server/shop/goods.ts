import { MarkType } from '../../src/contract/codes'
import type { GoodsComment } from '../../src/contract/goods'
import { timeToDate } from '../../src/domain/time'
import { refuse, type Call, type Handlers } from '../call'
import { commissionRate } from '../live/ownGoods'
import { liveRoomSelling } from '../live/rooms'
import { sized } from '../pictures/addresses'
import { isGroupBuy, mainSku, seckillTime, unitPrice, yuan } from '../prices'
import { pictureOf } from '../hotel/booking'
import { store, type Comment, type Goods } from '../store'
import { dishRow, goodsRecord, goodsRow, previewRecord, shortName, skuRecord } from './goodsRecords'
import { findGoods, goodsOnSale, sortRows } from './goodsSearch'
import { findDishes, searchAdvert } from './search'
import { isMarked } from '../people/marked'
import { BOOST_ACTIVITY_ID, findOpenBoost } from '../buying/boosts'
import { addOnStatus } from '../buying/methods/markupbuy'
import { feedDish } from '../food/firstGeneration'
import { dishOf } from '../food/wire'
import { pageOf } from '../paging'

const MAX_RECOMMENDED = 8

const dishSortKeys = { price: ({ price }: ReturnType<typeof dishRow>) => Number(price) }

const goodsOf = (id: unknown) => store.goods.get(Number(id)) ?? refuse('商品不存在或已下架')

function skuOf(id: unknown): [Goods, Goods['skus'][number]] {
  const sku = store.skus.get(Number(id)) ?? refuse('商品规格不存在')
  return [store.goods.get(sku.goodsId)!, sku]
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

/** In the list of their own evaluations, users also see what each is about. */
function ownComment(comment: Comment): GoodsComment {
  const record = { ...commentRecord(comment), goods_num: comment.nums ?? 1 }
  const { stay } = comment
  if (!stay) {
    const { image, name } = store.goods.get(comment.goodsId) ?? dishOf(comment.goodsId)
    return { ...record, goods: { image: comment.image ?? image, name } }
  }
  const room = store.roomTypes.get(comment.goodsId)!
  const { inTs: in_ts, outTs: out_ts, nights: room_night, rooms: room_nums, orderId: order_id, sides } = stay
  return {
    ...record,
    goods: { image: pictureOf(room), name: room.name },
    hotel: { in_ts, out_ts, room_night, room_nums, order_id },
    score_clean: sides.clean,
    score_service: sides.service,
    score_environment: sides.environment,
    score_facilities: sides.facilities,
  }
}

/** Evaluations of an item; without `goodsId`, those that the user has written. */
function commentsOf(goodsId: unknown, call: Call) {
  if (!goodsId) {
    const { id } = call.requireUser()
    return store.comments.filter(({ userId }) => userId === id)
  }
  const id = Number(goodsId)
  return store.comments.filter((comment) => comment.goodsId === id)
}

/**
 * The boost offer of an item, and the user's boost if it is running or complete. Every item with an offer can also be
 * bought without a boost.
 */
function boostOf({ id }: Goods, { user, now }: Call) {
  const offer = store.boostOffers.get(id)
  if (!offer) return {}
  return {
    helping_activity_id: BOOST_ACTIVITY_ID,
    helping_activity_help_price: yuan(offer.price),
    sponsor_id: findOpenBoost(user, id, now)?.id ?? 0,
    is_original: 1 as const,
  }
}

export const goodsMethods: Handlers = {
  'goods.getlist'(fields, { user, now }) {
    const markup = store.markups.get(Number(fields.where?.markup_id))
    const found = findGoods(fields, now)
    const isSearch = fields.search_from === 'platform'
    const dishes = isSearch ? findDishes(String(fields.where?.search_name ?? ''), found) : []
    return {
      list: dishes.length
        ? pageOf(sortRows(dishes.map(dishRow), fields.order, now, dishSortKeys), fields)
        : pageOf(found, fields).map((goods) => goodsRow(goods, now)),
      search_store_ads: searchAdvert(fields),
      seckill_activity: activityOf(fields.where?.seckill_id, now),
      ...(markup && addOnStatus(markup, user, now)),
    }
  },

  'goods.getdetial'({ id, product_id }, call) {
    const dish = store.dishes.get(Number(id))
    if (dish) return feedDish(dish, isMarked(call.user, MarkType.goods, dish.id), call.now)
    const goods = goodsOf(id)
    const sku = goods.skus.find((one) => one.id === Number(product_id)) ?? mainSku(goods, call.now)
    const record = goodsRecord(goods, sku, isMarked(call.user, MarkType.goods, goods.id), call.now)
    return {
      ...record,
      livetv_id: liveRoomSelling(goods.id),
      distribution_commission: commissionRate(goods),
      ...boostOf(goods, call),
    }
  },
  'goods.getpreview'({ id }, call) {
    const goods = goodsOf(id)
    const { helping_activity_id, is_original } = boostOf(goods, call)
    return { ...previewRecord(goods, call.now), helping_activity_id, is_original }
  },
  'goods.getproductinfo': ({ product_id }, { now }) => skuRecord(...skuOf(product_id), now),
  'goods.getallproducts'({ id }, { now }) {
    const goods = goodsOf(id)
    return goods.skus.map((sku) => skuRecord(goods, sku, now))
  },

  'goods.detail_recommend'({ goods_id }, { now }) {
    const goods = goodsOf(goods_id)
    const similarityOf = (one: Goods) =>
      Number(one.categoryId === goods.categoryId) * 2 + Number(one.merchantId === goods.merchantId)
    return goodsOnSale()
      .filter((one) => one !== goods)
      .sort((a, b) => similarityOf(b) - similarityOf(a) || b.sold - a.sold)
      .slice(0, MAX_RECOMMENDED)
      .map((one) => {
        const sku = mainSku(one, now)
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
}
