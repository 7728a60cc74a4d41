import type { RequestOf } from '../../../src/contract'
import { Delivery } from '../../../src/contract/delivery'
import type { FeedCartLine } from '../../../src/contract/foodsposition'
import { refuse, type Call, type Handlers } from '../../call'
import { addToCart } from '../../food/carts'
import { addOnPrice, cartContents, countedLines } from '../cart'
import { readIds, readPositiveInteger } from '../input'
import { checkAddOns } from '../markup'
import { isSameLine, type CartLine, type DeliveryMethod } from '../records'
import { oncePerTap } from '../oncePerTap'
import { goodsOf, isTeamOnly, deliveryMethodOf } from '../terms'
import { store, type Goods } from '../../store'

const ownLines = (call: Call) => {
  const { id } = call.requireUser()
  return store.cartLines.filter((line) => line.userId === id)
}

function readDelivery(
  goods: Goods,
  requested: unknown,
  storeId: unknown,
): { shipMethod: DeliveryMethod; storeId: number } {
  const shipMethod = deliveryMethodOf(goods, requested)
  if (shipMethod !== Delivery.store) return { shipMethod, storeId: 0 }
  const id = Number(storeId) || goods.storeIds[0]!
  return goods.storeIds.includes(id) ? { shipMethod, storeId: id } : refuse('请选择门店')
}

function newLine(goods: Omit<CartLine, 'id' | 'nums' | 'isSelected'>) {
  const line = { ...goods, id: ++store.lastId, nums: 0, isSelected: true }
  store.cartLines.push(line)
  return line
}

function addGoods(fields: RequestOf<'cart.add'>, call: Call) {
  const user = call.requireUser()
  const nums = readPositiveInteger(fields.nums, '请填写正确的购买数量')
  if (!store.skus.has(Number(fields.product_id))) refuse('商品已下架')
  const { sku, goods } = goodsOf(Number(fields.product_id))
  if (!goods.onSale) refuse('商品已下架')
  if (goods.presale || isTeamOnly(goods, call.now)) refuse('该商品请直接购买')
  const addOnOf = Number(fields.is_markup_sku) === 1 ? Number(fields.markup_id) || 0 : 0
  if (addOnOf && addOnPrice({ addOnOf, skuId: sku.id }) === undefined) refuse('换购活动已结束')
  const delivery = readDelivery(goods, fields.ship_method, fields.store_id)
  const choice = { userId: user.id, skuId: sku.id, addOnOf, ...delivery }
  const existing = store.cartLines.find((line) => isSameLine(line, choice))
  // An add-on is not added to its line again, for example if the first reply was lost.
  if (addOnOf && existing) return existing.id
  const inCart = existing?.nums ?? 0
  if (nums + inCart > sku.stock) refuse(inCart ? `库存仅${sku.stock}件，购物车已有${inCart}件` : '库存不足')
  if (addOnOf)
    checkAddOns([...countedLines(user.id, call.now), { sku, goods, nums, price: 0, isAddOn: true }])

  const line = existing ?? newLine({ ...choice, at: call.now })
  line.nums += nums
  line.isSelected = true
  return line.id
}

export const cart: Handlers = {
  'cart.getlistselectall': (_fields, call) => cartContents(call.requireUser().id, call.now),

  'cart.add': (fields, call) => {
    if (Number(fields.is_food) === 1) addToCart(fields as FeedCartLine, call)
    else {
      const isUndone = (lineId: number) => !store.cartLines.some(({ id }) => id === lineId)
      oncePerTap(fields.tap_id, call, () => addGoods(fields, call), isUndone)
    }
  },

  'cart.setnums': (fields, call) => {
    const line = ownLines(call).find(({ id }) => id === Number(fields.id)) ?? refuse('商品已不在购物车中')
    if (line.addOnOf) refuse('换购商品不支持修改')
    const nums = readPositiveInteger(fields.nums, '请填写正确的购买数量')
    // The number can be reduced even if the stock is still lower.
    if (nums > line.nums && nums > goodsOf(line.skuId).sku.stock) refuse('库存不足')
    line.nums = nums
  },

  'cart.setselect': (fields, call) => {
    const ids = readIds(fields.ids)
    for (const line of ownLines(call)) if (ids.includes(line.id)) line.isSelected = Number(fields.value) === 1
  },

  'cart.del': (fields, call) => {
    const { id: userId } = call.requireUser()
    const ids = readIds(fields.ids)
    store.cartLines = store.cartLines.filter((line) => line.userId !== userId || !ids.includes(line.id))
  },
}
