import { expect, test } from 'vitest'
import { groupBuy, makeGoods, NOON, presale, seckill } from './fixture'
import { currentOffer } from './currentOffer'
import { addToCart, buyNow, startGroupBuy } from './purchase'
import { quantityBounds, readQuantity } from './quantity'

type Goods = ReturnType<typeof makeGoods>
const buy = (goods: Goods, nums = 1, options = {}) =>
  buyNow(goods, currentOffer(goods, NOON, 'buy'), nums, options)

test.each([
  ['normal goods', makeGoods(), 5, '暂无更多库存'],
  ['a presale with a limit', makeGoods({ presale: presale(0), quota: 2 }), 2, '已达购买上限'],
  ['a presale with little stock', makeGoods({ presale: presale(0), quota: 9 }), 3, '暂无更多库存'],
  ['a group buy', makeGoods(groupBuy), 2, '已达购买上限'],
  ['a flash sale', makeGoods({}, { seckill: seckill() }), 2, '已达购买上限'],
  [
    'a flash sale with little stock',
    makeGoods({}, { seckill: seckill({ kill_limit: 5 }) }),
    3,
    '暂无更多库存',
  ],
])('limits the quantity of %s', (_name, goods, max, more) => {
  expect(quantityBounds(currentOffer(goods, NOON))).toEqual({ min: 1, max, tooManyText: more })
})

test('accepts only whole numbers as a quantity', () => {
  expect(['3', '2.9', '-1', '', 'x', 4].map(readQuantity)).toEqual([3, 2, 0, 0, 0, 4])
})

test.each([
  ['a hidden SKU', makeGoods({}, { is_show: 2 }), 1, '商品已下架'],
  ['an item that is off sale', makeGoods({ marketable: 0 }), 1, '商品已下架'],
  ['a purchase without a quantity', makeGoods(), 0, '请输入数量'],
  ['a quantity above the stock', makeGoods(), 6, '库存不足'],
  ['a sold-out SKU', makeGoods({}, { stock: 0 }), 0, '库存不足'],
  ['a sold-out presale', makeGoods({ presale: { ...presale(0), has_sale: 10 } }), 1, '库存不足'],
  ['a quantity above the limit', makeGoods({}, { seckill: seckill() }), 3, '已达购买上限'],
  ['goods to collect without a store', makeGoods({ ship_method: 3, store_lists: [] }), 1, '请选择门店'],
])('refuses %s', (_name, goods, nums, problem) => {
  expect(buy(goods, nums)).toEqual({ problem })
  expect(addToCart(goods, currentOffer(goods, NOON, 'cart'), nums)).toEqual({ problem })
})

const soldOutFlash = makeGoods({}, { seckill: seckill({ kill_stock: 0 }), origin_stock: 4 })

test.each([
  ['normal goods', makeGoods(), {}, '100.00', { isBuy: 0 }],
  ['a flash sale', makeGoods({}, { seckill: seckill() }), {}, '60.00', { isBuy: 1 }],
  ['a sold-out flash sale at the normal price', soldOutFlash, {}, '100.00', { is_original: 1 }],
  ['a presale with a deposit', makeGoods({ presale: presale(20) }), {}, '100.00', { presale: 2 }],
  ['a presale as a gift', makeGoods({ presale: presale(0) }), { isGift: true }, '100.00', { is_gift: true }],
  [
    'an item from a live room',
    makeGoods(),
    { target_type: 'live', target_id: 4 },
    '100.00',
    { isBuy: 0, target_type: 'live', target_id: 4 },
  ],
])('passes %s to the checkout', (_name, goods, options, price, query) => {
  expect(buy(goods, 1, options)).toMatchObject({ orderList: [{ id: 1, nums: 1, product: { price } }], query })
})

test('sends the delivery method to the cart only if there is a choice', () => {
  const fields = (goods: Goods) => addToCart(goods, currentOffer(goods, NOON, 'cart'), 2)
  expect(fields(makeGoods())).toEqual({
    fields: { product_id: 11, nums: 2, is_markup_sku: 0 },
  })
  const store = { id: 6, store_name: '', address: '', coordinate: '', work_info: '{broken' }
  const either = makeGoods({ ship_method: 4, store_lists: [store] })
  expect(fields(either)).toMatchObject({ fields: { ship_method: 1 } })
  expect(fields({ ...either, g_ship_method: 3 })).toMatchObject({ fields: { ship_method: 3, store_id: 6 } })
})

test('refuses a team without a size', () => {
  const goods = makeGoods({ ...groupBuy, group_buy: { ...groupBuy.group_buy, ladder: '[]' } })
  expect(startGroupBuy(goods, currentOffer(goods, NOON, 'buy'), 1)).toEqual({ problem: '请选择规格' })
})
