import { readText } from '../buying/input'
import { refuse, type Call, type Handlers } from '../call'
import { pageOf } from '../paging'
import { priceWithoutOffers, yuan } from '../prices'
import { findGoods } from '../shop/goodsSearch'
import { store, type Goods } from '../store'
import { openRoomOf } from './rooms'

const MAX_GOODS = 200

/** Commissions in percent. Each shop has one of them. */
const COMMISSION_RATES = [8, 10, 12, 15, 20]

export const commissionRate = ({ merchantId }: Pick<Goods, 'merchantId'>) =>
  COMMISSION_RATES[merchantId % COMMISSION_RATES.length]!

const goodsChosenBy = (userId: number) => store.anchorGoods.filter((own) => own.userId === userId)

const searchGoods = (fields: { keyword?: unknown; cat_id?: unknown }, now: number) =>
  findGoods({ where: { search_name: readText(fields.keyword), cat_id: Number(fields.cat_id) || 0 } }, now)

const sortKeys: Record<string, (goods: Goods, now: number) => number> = {
  'g.price asc': priceWithoutOffers,
  'g.price desc': (goods, now) => -priceWithoutOffers(goods, now),
  'a.commission asc': commissionRate,
  'a.commission desc': (goods) => -commissionRate(goods),
}

function findSellable({ goods_id }: { goods_id: unknown }) {
  const goods = store.goods.get(Number(goods_id))
  return goods?.onSale ? goods : refuse('商品已下架')
}

const goodsFields = (goods: Goods, { now }: Call) => ({
  goods_id: goods.id,
  image: goods.image,
  name: goods.name,
  price: yuan(priceWithoutOffers(goods, now)),
  commission: commissionRate(goods),
})

/** Goods that anchors can sell, and those that each of them has chosen. */
export const ownGoods: Handlers = {
  'userlive.goods_store'(fields, call) {
    const own = new Set(goodsChosenBy(call.requireUser().id).map(({ goodsId }) => goodsId))
    const order = readText(fields.order)
    const rank = Object.hasOwn(sortKeys, order) ? sortKeys[order]! : () => 0
    const goods = searchGoods(fields, call.now).sort((a, b) => rank(a, call.now) - rank(b, call.now))
    return pageOf(goods, fields, 15).map((one) => ({
      ...goodsFields(one, call),
      is_inner_my_goods: own.has(one.id) ? 1 : 0,
    }))
  },

  'userlive.goods'(fields, call) {
    const user = call.requireUser()
    const ready = goodsChosenBy(user.id).filter(({ isReady }) => isReady)
    const inRoom = new Set((openRoomOf(user)?.goods ?? ready).map(({ goodsId }) => goodsId))
    const wanted = new Set(searchGoods({ keyword: fields.keyword }, call.now))
    const inWindow = store.windowGoods.filter(({ userId }) => userId === user.id)
    const chosen = Number(fields.is_shopwindow) === 1 ? inWindow : goodsChosenBy(user.id)
    const rows = chosen.flatMap(({ goodsId }) => {
      const goods = store.goods.get(goodsId)
      return goods && wanted.has(goods) ? [goods] : []
    })
    return pageOf(rows, fields, 15).map((one) => {
      const windowEntry = inWindow.find(({ goodsId }) => goodsId === one.id)
      return {
        ...goodsFields(one, call),
        is_inner_room: inRoom.has(one.id) ? 1 : 0,
        is_shopwindow: windowEntry ? 1 : 0,
        shopwindow_status: windowEntry?.isShown ? 1 : 0,
      }
    })
  },

  'userlive.add_goods'(fields, call) {
    const { id: userId } = call.requireUser()
    const { id: goodsId } = findSellable(fields)
    const own = goodsChosenBy(userId)
    if (own.some((one) => one.goodsId === goodsId)) return
    if (own.length >= MAX_GOODS) refuse(`最多选择${MAX_GOODS}件商品`)
    store.anchorGoods.unshift({ userId, goodsId })
  },

  'userlive.del_goods'({ goods_id }, call) {
    const { id } = call.requireUser()
    const removedIds = [goods_id].flat().map(Number)
    store.anchorGoods = store.anchorGoods.filter(
      ({ userId, goodsId }) => userId !== id || !removedIds.includes(goodsId),
    )
  },
}
