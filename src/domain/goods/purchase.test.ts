import { expect, test } from 'vitest'
import { groupBuy, makeGoods, NOON, presale, seckill } from './fixture'
import { priceKind } from './priceKind'
import { addToCart, buyNow, startGroupBuy } from './purchase'
import { quantityBounds, readQuantity } from './quantity'

type Goods = ReturnType<typeof makeGoods>
const buy = (goods: Goods, nums = 1, options = {}) =>
  buyNow(goods, priceKind(goods, NOON, 'buy'), nums, options)

test.each([
  ['normal', makeGoods(), 5, '暂无更多库存'],
  ['presale with a quota', makeGoods({ presale: presale(0), quota: 2 }), 2, '已达购买上限'],
  ['presale nearly sold out', makeGoods({ presale: presale(0), quota: 9 }), 3, '暂无更多库存'],
  ['group buy', makeGoods(groupBuy), 2, '已达购买上限'],
  ['seckill', makeGoods({}, { seckill: seckill() }), 2, '已达购买上限'],
  ['seckill nearly sold out', makeGoods({}, { seckill: seckill({ kill_limit: 5 }) }), 3, '暂无更多库存'],
])('the most one can take: %s', (_name, goods, max, more) => {
  expect(quantityBounds(priceKind(goods, NOON))).toEqual({ min: 1, max, more })
})

test('only whole numbers count as a quantity', () => {
  expect(['3', '2.9', '-1', '', 'x', 4].map(readQuantity)).toEqual([3, 2, 0, 0, 0, 4])
})

test.each([
  ['hidden SKU', makeGoods({}, { is_show: 2 }), 1, '商品已下架'],
  ['off the shelf', makeGoods({ marketable: 0 }), 1, '商品已下架'],
  ['no quantity', makeGoods(), 0, '请输入数量'],
  ['too many', makeGoods(), 6, '库存不足'],
  ['sold-out SKU', makeGoods({}, { stock: 0 }), 0, '库存不足'],
  ['sold-out presale', makeGoods({ presale: { ...presale(0), has_sale: 10 } }), 1, '库存不足'],
  ['over the limit', makeGoods({}, { seckill: seckill() }), 3, '已达购买上限'],
  ['no store to collect it', makeGoods({ ship_method: 3, store_lists: [] }), 1, '请选择门店'],
])('is refused: %s', (_name, goods, nums, problem) => {
  expect(buy(goods, nums)).toEqual({ problem })
  expect(addToCart(goods, priceKind(goods, NOON, 'cart'), nums)).toEqual({ problem })
})

const soldOutFlash = makeGoods({}, { seckill: seckill({ kill_stock: 0 }), origin_stock: 4 })

test.each([
  ['normal', makeGoods(), {}, '100.00', { isBuy: 0 }],
  ['seckill', makeGoods({}, { seckill: seckill() }), {}, '60.00', { isBuy: 1 }],
  ['seckill at the normal price', soldOutFlash, {}, '100.00', { is_original: 1 }],
  ['deposit', makeGoods({ presale: presale(20) }), {}, '100.00', { presale: 2 }],
  ['presale as a gift', makeGoods({ presale: presale(0) }), { isGift: true }, '100.00', { is_gift: true }],
  [
    'from a live room',
    makeGoods(),
    { target_type: 'live', target_id: 4 },
    '100.00',
    { isBuy: 0, target_type: 'live', target_id: 4 },
  ],
])('order confirmation is told: %s', (_name, goods, options, price, query) => {
  expect(buy(goods, 1, options)).toMatchObject({ orderList: [{ id: 1, nums: 1, product: { price } }], query })
})

test('the cart is told the delivery method only where there is a choice', () => {
  const fields = (goods: Goods) => addToCart(goods, priceKind(goods, NOON, 'cart'), 2)
  expect(fields(makeGoods())).toEqual({
    fields: { product_id: 11, nums: 2, is_markup_sku: 0 },
  })
  const store = { id: 6, store_name: '', address: '', coordinate: '', work_info: '{broken' }
  const either = makeGoods({ ship_method: 4, store_lists: [store] })
  expect(fields(either)).toMatchObject({ fields: { ship_method: 1 } })
  expect(fields({ ...either, g_ship_method: 3 })).toMatchObject({ fields: { ship_method: 3, store_id: 6 } })
})

test('a team needs a size', () => {
  const goods = makeGoods({ ...groupBuy, group_buy: { ...groupBuy.group_buy, ladder: '[]' } })
  expect(startGroupBuy(goods, priceKind(goods, NOON, 'buy'), 1)).toEqual({ problem: '请选择规格' })
})
