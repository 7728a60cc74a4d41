import { text } from '../buying/input'
import { refuse, type Call, type Handlers } from '../call'
import { pageOf } from '../paging'
import { soldPrice, yuan } from '../prices'
import { findGoods } from '../shop/goodsSearch'
import { store, type Goods } from '../store'
import { openRoomOf } from './rooms'

const MOST = 200

/** Commission that each shop pays, in percent of the price. */
const RATES = [8, 10, 12, 15, 20]

export const commissionRate = ({ merchantId }: Pick<Goods, 'merchantId'>) => RATES[merchantId % RATES.length]!

const ownOf = (userId: number) => store.anchorGoods.filter((own) => own.userId === userId)

const found = (fields: { keyword?: unknown; cat_id?: unknown }, now: number) =>
  findGoods({ where: { search_name: text(fields.keyword), cat_id: Number(fields.cat_id) || 0 } }, now)

const orders: Record<string, (goods: Goods, now: number) => number> = {
  'g.price asc': soldPrice,
  'g.price desc': (goods, now) => -soldPrice(goods, now),
  'a.commission asc': commissionRate,
  'a.commission desc': (goods) => -commissionRate(goods),
}

function sellable({ goods_id }: { goods_id: unknown }) {
  const goods = store.goods.get(Number(goods_id))
  return goods?.onSale ? goods : refuse('商品已下架')
}

const shown = (goods: Goods, { now }: Call) => ({
  goods_id: goods.id,
  image: goods.image,
  name: goods.name,
  price: yuan(soldPrice(goods, now)),
  commission: commissionRate(goods),
})

/** Goods that anchors can sell, and those that each of them has chosen. */
export const ownGoods: Handlers = {
  'userlive.goods_store'(fields, call) {
    const own = new Set(ownOf(call.requireUser().id).map(({ goodsId }) => goodsId))
    const order = text(fields.order)
    const rank = Object.hasOwn(orders, order) ? orders[order]! : () => 0
    const goods = found(fields, call.now).sort((a, b) => rank(a, call.now) - rank(b, call.now))
    return pageOf(goods, fields, 15).map((one) => ({
      ...shown(one, call),
      is_inner_my_goods: own.has(one.id) ? 1 : 0,
    }))
  },

  'userlive.goods'(fields, call) {
    const user = call.requireUser()
    const ready = ownOf(user.id).filter(({ isReady }) => isReady)
    const inRoom = new Set((openRoomOf(user)?.goods ?? ready).map(({ goodsId }) => goodsId))
    const wanted = new Set(found({ keyword: fields.keyword }, call.now))
    const inWindow = store.windowGoods.filter(({ userId }) => userId === user.id)
    const chosen = Number(fields.is_shopwindow) === 1 ? inWindow : ownOf(user.id)
    const rows = chosen.flatMap(({ goodsId }) => {
      const goods = store.goods.get(goodsId)
      return goods && wanted.has(goods) ? [goods] : []
    })
    return pageOf(rows, fields, 15).map((one) => {
      const shownAs = inWindow.find(({ goodsId }) => goodsId === one.id)
      return {
        ...shown(one, call),
        is_inner_room: inRoom.has(one.id) ? 1 : 0,
        is_shopwindow: shownAs ? 1 : 0,
        shopwindow_status: shownAs?.isShown ? 1 : 0,
      }
    })
  },

  'userlive.add_goods'(fields, call) {
    const { id: userId } = call.requireUser()
    const { id: goodsId } = sellable(fields)
    const own = ownOf(userId)
    if (own.some((one) => one.goodsId === goodsId)) return null
    if (own.length >= MOST) refuse(`最多选择${MOST}件商品`)
    store.anchorGoods.unshift({ userId, goodsId })
    return null
  },

  'userlive.del_goods'({ goods_id }, call) {
    const { id } = call.requireUser()
    const gone = [goods_id].flat().map(Number)
    store.anchorGoods = store.anchorGoods.filter(
      ({ userId, goodsId }) => userId !== id || !gone.includes(goodsId),
    )
    return null
  },
}
