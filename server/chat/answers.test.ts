import { expect, test } from 'vitest'
import { MarkType, OrderStatus, OrderType } from '../../src/contract/codes'
import { applyDueChanges } from '../buying/dueChanges'
import { orderOf, Shopper } from '../buying/fixture'
import { setStatus } from '../buying/setStatus'
import { merchantIds, type MerchantName } from '../seed/merchants'
import { store, type ChatMessage, type Merchant } from '../store'
import { answerTo } from './answers'

const DAY = 86400

/** Asks a shop after the user has sent it a card, if there is one. */
function ask(merchant: Merchant, question: string, card?: ['goods' | 'order', object], now = store.openedAt) {
  const line = { from: 'consumer', userId: 1, merchantId: merchant.id, at: now } as ChatMessage
  const cards: ChatMessage[] = card ? [{ ...line, kind: card[0], msg: JSON.stringify(card[1]) }] : []
  return answerTo(merchant, [...cards, { ...line, kind: 'text', msg: question }], now).msg
}

const shopOf = (goodsId: number) => store.merchants.get(store.goods.get(goodsId)!.merchantId)!
const askAbout = (id: number, question: string) => ask(shopOf(id), question, ['goods', { id }])

test('the agent names the shipping date of a presale order until it is shipped', async () => {
  const shopper = new Shopper()
  const { now } = shopper
  const order_sn = await shopper.order(orderOf(101201))
  setStatus(order_sn, OrderStatus.toShip, now)
  const merchant = shopOf(1012)
  const answerAfter = (days: number, shop = merchant) => {
    applyDueChanges(now + days * DAY)
    return ask(shop, '什么时候发货', ['order', { order_sn }], now + days * DAY)
  }
  const otherShop = [...store.merchants.values()].find((one) => one !== merchant)!
  expect(answerAfter(0, otherShop)).toContain(otherShop.shipping)
  const shipsBy = new Date(store.orders.at(-1)!.presale!.shipsBy * 1000)
  expect(answerAfter(7)).toContain(`${shipsBy.getMonth() + 1}月${shipsBy.getDate()}日寄出`)
  expect(answerAfter(30)).toContain('包裹')
})

test.each<[MerchantName, question: string, answer: string]>([
  ['qiaoshou', '什么时候发货？', '七天内寄出'],
  ['xiaoji', '周日发货吗？', '周日休息'],
  ['jiaoshi', '怎么预约？', '提前一天预约，请拨打澜园手作教室 021-64001803'],
  ['jiaoshi', '周六几点开门？', '双休日 09:30–21:00'],
  ['tingshan', '周六几点开门？', '没有门店'],
  ['tingshan', '这个订单可以补开发票吗？', '不能补开'],
  ['tingshan', '我的快递到哪了？', '发送订单'],
  ['tingshan', '已经拍了，尽快发', '发送订单'],
  ['tingshan', '降价了能退差价吗', '查不到'],
  ['tingshan', '我再看看', '随时找我'],
])('%s, asked “%s”, answers “%s”', (shop, question, answer) => {
  expect(ask(store.merchants.get(merchantIds[shop])!, question)).toContain(answer)
})

const TEAPOT = 1001
const CUP = 1002
const LID_BOWL = 1003
const LANTERN = 1501
const COOKIES = 1107
const CLASS = 1801
const GIFT_CARD = 1804
const THERMOS = 2217
const PHONE = 3654

test.each([
  [CUP, '尺寸多大？', '口径 8.6cm，高 4.2cm'],
  [CUP, '什么材质的？', '瓷土，粉青釉'],
  [CUP, '可以刻字吗？', '查不到，请拨打客服热线'],
  [CUP, '太贵了', '抢购价 39.9 元'],
  [CUP, '容易碎吗？', '查不到'],
  [CUP, '怎么会碎的', '申请售后'],
  [CUP, '颜色和图片不一样', '申请售后'],
  [CUP, '重量多少？', '查不到'],
  [THERMOS, '保温多久？', '6小时'],
  [TEAPOT, '能放微波炉吗？', '查不到'],
  [PHONE, '质保多久？', '全国联保一年'],
  [LANTERN, '几天能发货？', '题字款五天'],
  [LANTERN, '光源是什么？', 'E27 LED'],
  [COOKIES, '保质期多久？', '60天'],
  [COOKIES, '新疆包邮吗？', '不能寄到西藏、新疆'],
  [COOKIES, '新疆能发吗？', '不能寄到西藏、新疆'],
  [CLASS, '什么时候发货？', '不用寄'],
  [CLASS, '发什么快递？', '不用寄'],
  [CLASS, '要多久？', '2小时'],
  [CLASS, '在哪上课？', '澜园路 22 号'],
  [CLASS, '有停车场吗？', '查不到，请拨打澜园手作教室 021-64001803'],
  [GIFT_CARD, '不喜欢可以退吗？', '不支持退换'],
  [GIFT_CARD, '退货运费谁出？', '不支持退换'],
])('about item %i, “%s” is answered “%s”', (id, question, answer) => {
  expect(askAbout(id, question)).toContain(answer)
})

test('after the card of a class, the agent does not offer what only parcels have', () => {
  const card = { from: 'consumer', kind: 'goods', msg: JSON.stringify({ id: CLASS }), at: 1 } as ChatMessage
  const { msg } = answerTo(shopOf(CLASS), [card], store.openedAt)
  expect(msg).toContain('营业时间')
  expect(msg).not.toMatch(/现货|规格|尺寸|发货|运费/)
})

test('without a new card, a question is about the item that the user has just viewed', () => {
  const now = store.openedAt
  const merchant = shopOf(CUP)
  const write = (kind: ChatMessage['kind'], msg: string, at: number) =>
    ({ from: 'consumer', userId: 1, merchantId: merchant.id, kind, msg, at }) as ChatMessage
  const card = write('goods', JSON.stringify({ id: CUP }), now)
  const answerAt = (at: number) =>
    answerTo(merchant, [card, write('text', '什么材质的？', at)], now + DAY).msg
  const view = (targetId: number, at: number) =>
    store.footprint.push({ userId: 1, type: MarkType.goods, targetId, at })

  view(TEAPOT, now + 60)
  // Viewed after the question, which an agent who was away answers later.
  view(LID_BOWL, now + 120)
  expect(answerAt(now)).toContain('粉青斗笠主人杯')
  expect(answerAt(now + 90)).toContain('听山青釉提梁壶')
  expect(answerAt(now + 2 * DAY)).toContain('哪一件')
})

test.each([
  ['a cheap item in a flash sale', 100201, OrderType.flashSale],
  ['a cheap item', 212301, OrderType.normal],
  ['an expensive item', 100101, OrderType.normal],
])('the agent names the freight that the checkout charges for %s', async (_item, skuId, order_type) => {
  const shopper = new Shopper()
  shopper.now = store.openedAt
  await shopper.order(orderOf(skuId, {}, { order_type }))
  const { lines, freight } = store.orders.at(-1)!.parts[0]!
  expect(lines[0]!.skuId).toBe(skuId)
  expect(askAbout(lines[0]!.goodsId, '运费多少？')).toMatch(
    freight ? `运费 ${freight / 100} 元` : /^[^，]+包邮。$/,
  )
})
