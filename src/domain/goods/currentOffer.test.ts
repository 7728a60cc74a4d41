import { expect, test } from 'vitest'
import type { Sku } from '@/contract/goods'
import { groupBuy, makeGoods, NOON, presale, seckill } from './fixture'
import { currentOffer, offerChangeTimes, type BuyType } from './currentOffer'
import { specChoices } from './record'

const DAY = 24 * 60 * 60 * 1000

type Case = [name: string, goods: ReturnType<typeof makeGoods>, kind: string, price: number, bar: string]

test.each<Case>([
  ['Sells at the normal price', makeGoods(), 'normal', 10000, '加入购物车 立即购买'],
  ['Offers no cart if the item cannot be added', makeGoods({ can_add_cart: 2 }), 'normal', 10000, '立即购买'],
  ['Disables the button if everything is sold out', makeGoods({ stock: 0 }), 'normal', 10000, '已售罄-'],
  [
    'Disables the buttons of an item that is off sale',
    makeGoods({ marketable: 2 }),
    'normal',
    10000,
    '加入购物车- 立即购买-',
  ],
  ['Sells a presale without a deposit', makeGoods({ presale: presale(0) }), 'presale', 10000, '支付预售款'],
  ['Sells a presale with a deposit', makeGoods({ presale: presale(20) }), 'presale', 2000, '支付定金'],
  ['Sells a group buy', makeGoods(groupBuy), 'groupBuy', 9000, '单独购买 发起拼团'],
  ['Sells a flash sale', makeGoods({}, { seckill: seckill() }), 'seckill', 6000, '立即购买'],
  [
    'Shows a flash sale as sold out',
    makeGoods({}, { seckill: seckill({ kill_stock: 0 }) }),
    'seckill',
    6000,
    '已售罄',
  ],
  [
    'Sells at the normal price after a flash sale is sold out',
    makeGoods({}, { seckill: seckill({ kill_stock: 0 }), origin_stock: 4 }),
    'normal',
    10000,
    '加入购物车 立即购买',
  ],
  [
    'Sells at the normal price before a flash sale',
    makeGoods({}, { seckill: seckill({ status: 0 }) }),
    'normal',
    10000,
    '加入购物车 立即购买',
  ],
  ['Sells a boost', makeGoods({ helping_activity_id: 5 }), 'boost', 10000, '立即购买'],
  [
    'Continues a running boost',
    makeGoods({ helping_activity_id: 5, sponsor_id: 8 }),
    'boost',
    10000,
    '继续助力>>',
  ],
  [
    'Prefers a presale to a group buy',
    makeGoods({ ...groupBuy, presale: presale(0) }),
    'presale',
    10000,
    '支付预售款',
  ],
  [
    'Prefers a group buy to a flash sale',
    makeGoods(groupBuy, { seckill: seckill() }),
    'groupBuy',
    9000,
    '单独购买 发起拼团',
  ],
])('%s', (_name, goods, kind, price, bar) => {
  const offer = currentOffer(goods, NOON)
  const texts = offer.bar.map(({ text, action }) => (action ? text : `${text}-`))
  expect([offer.kind, offer.price, texts.join(' ')]).toEqual([kind, price, bar])
})

test.each<[string, ReturnType<typeof makeGoods>, BuyType, string]>([
  ['choosing normal goods', makeGoods(), 'choose', '加入购物车:cart 立即购买:buy'],
  ['adding normal goods to the cart', makeGoods(), 'cart', '确定:cart'],
  ['choosing a voucher', makeGoods({ is_nomal_virtual: 3 }), 'choose', '确定:buy'],
  ['choosing in a flash sale', makeGoods({}, { seckill: seckill() }), 'choose', '立即购买:buy'],
  ['buying in a flash sale', makeGoods({}, { seckill: seckill() }), 'buy', '确定:buy'],
  ['adding a presale to the cart', makeGoods({ presale: presale(0) }), 'cart', '预售商品请直接购买:null'],
  ['buying in a team', makeGoods(groupBuy), 'buy', '确定:groupBuy'],
  ['buying without a team', makeGoods(groupBuy), 'choose', '确定:buy'],
  ['choosing a boost', makeGoods({ helping_activity_id: 5, is_original: 0 }), 'choose', '助力购:boost'],
  [
    'choosing a boost item at its normal price',
    makeGoods({ helping_activity_id: 5, is_original: 1 }),
    'choose',
    '加入购物车:cart 立即购买:buy',
  ],
])('shows the buttons of the sheet for %s', (_name, goods, buyType, buttons) => {
  const { sheet } = currentOffer(goods, NOON, buyType)
  expect(sheet.map(({ text, action }) => `${text}:${action}`).join(' ')).toBe(buttons)
})

test('starts and ends sales at their times', () => {
  const goods = makeGoods(groupBuy, { seckill: seckill({ start_ts: '2026-05-18', end_ts: '2026-05-18' }) })
  const kinds = [NOON, NOON + DAY, NOON + 2 * DAY].map((now) => currentOffer(goods, now).kind)
  expect(kinds).toEqual(['groupBuy', 'seckill', 'normal'])
})

test('opens a flash sale of the platform at the time of its session', () => {
  const pici_desc = JSON.stringify([{ pici: 2, start: '20:00' }])
  const sale = seckill({ seckill_merchant: 0, online_pici: 0, pici: 2, pici_desc })
  const goods = makeGoods({}, { seckill: sale })
  const begins = '5月16日 20:00开始 '
  expect(currentOffer(goods, NOON).flash).toMatchObject({ phase: 'announced', startText: begins })
  const start = NOON + DAY / 3
  expect(offerChangeTimes(goods, NOON)).toContain(start)
  expect(currentOffer(goods, start + 1).flash).toMatchObject({ phase: 'open' })
})

test.each([1, 2, 3])('recognises an open flash sale of the platform by its session %i', (online_pici) => {
  const sale = seckill({ seckill_merchant: 0, online_pici, pici: online_pici, pici_desc: '[]' })
  expect(currentOffer(makeGoods({}, { seckill: sale }), NOON)).toMatchObject({ kind: 'seckill', price: 6000 })
})

test('uses the activity price only between the first and the last second of the activity', () => {
  const goods = makeGoods({ astatus: 2, astart_time: '2026-05-17', aend_time: '2026-05-17' })
  const at = (hour: number, minute = 0, second = 0) => new Date(2026, 4, 17, hour, minute, second).getTime()
  const prices = [at(0), at(0, 0, 1), at(23, 59, 58), at(23, 59, 59)].map(
    (now) => currentOffer(goods, now).price,
  )
  expect(prices).toEqual([10000, 8000, 8000, 10000])
  expect(currentOffer(goods, NOON).reference).toBe(10000)
})

test('shows a value as sold out if neither the flash sale, the shop nor a presale has it', () => {
  const fenlei = [21, 22].map((product_id) => ({ name: '', product_id, stock: 0, is_default: false }))
  const own = { default_spes_desc: [{ items: '颜色', fenlei }] }
  const skus = [{ id: 21, origin_stock: 4, seckill: seckill({ kill_stock: 0 }) } as Sku]
  const soldOut = (goods: ReturnType<typeof makeGoods>) =>
    specChoices(goods, skus)[0]!.values.map((value) => value.isSoldOut)
  expect(soldOut(makeGoods({}, own))).toEqual([false, true])
  expect(soldOut(makeGoods({ presale: presale(0) }, own))).toEqual([false, false])
})
