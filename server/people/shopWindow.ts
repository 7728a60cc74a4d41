import { refuse, type Handlers } from '../call'
import { pageOf } from '../paging'
import { priceWithoutOffers, yuan } from '../prices'
import { store } from '../store'

const MAX_GOODS = 200

const findRow = (userId: number, goodsId: unknown) =>
  store.windowGoods.find((row) => row.userId === userId && row.goodsId === Number(goodsId))

export const shopWindow: Handlers = {
  'shopwindow.index'(fields, { now }) {
    const goods = store.windowGoods.flatMap(({ userId, goodsId, isShown }) => {
      const found = userId === Number(fields.user_id) && isShown && store.goods.get(goodsId)
      return found && found.onSale ? found : []
    })
    return pageOf(goods, fields, 15).map((one) => {
      const { id, image, name } = one
      return { id, image, name, price: yuan(priceWithoutOffers(one, now)) }
    })
  },

  'shopwindow.add'({ goods_id }, call) {
    const { id: userId } = call.requireUser()
    const goods = store.goods.get(Number(goods_id))
    if (!goods?.onSale) refuse('商品已下架')
    if (findRow(userId, goods.id)) return
    if (store.windowGoods.filter((row) => row.userId === userId).length >= MAX_GOODS)
      refuse(`橱窗最多展示${MAX_GOODS}件商品`)
    store.windowGoods.unshift({ userId, goodsId: goods.id, isShown: true })
  },

  'shopwindow.status'({ goods_id, wanted }, call) {
    const row = findRow(call.requireUser().id, goods_id) ?? refuse('橱窗里没有这件商品')
    row.isShown = wanted ?? !row.isShown
  },

  'shopwindow.del'({ goods_id }, call) {
    const { id } = call.requireUser()
    const removedIds = [goods_id].flat().map(Number)
    store.windowGoods = store.windowGoods.filter(
      ({ userId, goodsId }) => userId !== id || !removedIds.includes(goodsId),
    )
  },
}
