import { expect, test } from 'vitest'
import { MarkType, OrderStatus, OrderType } from '../../src/contract/codes'
import { applyDueChanges } from '../buying/dueChanges'
import { orderOf, Shopper } from '../buying/fixture'
import { completePayment } from '../buying/payments'
import { setStatus } from '../buying/setStatus'
import { priceWithoutOffers } from '../prices'
import { store, type ChatMessage } from '../store'
import { dateOf } from '../time'
import { answerTo, findAnswer } from './answers'
import { balancePeriod } from './shopAnswers'

const DAY = 86400
const now = store.openedAt

const shopOf = (goodsId: number) => store.merchants.get(store.goods.get(goodsId)!.merchantId)!

/** Asks the shop of an item. With a card, the user has sent it an hour before. */
function ask(goodsId: number, question: string, card?: ['goods' | 'order', object], at = now) {
  const merchant = shopOf(goodsId)
  const line = { from: 'consumer', userId: 1, merchantId: merchant.id } as ChatMessage
  const cards: ChatMessage[] = card
    ? [{ ...line, at: at - 3600, kind: card[0], msg: JSON.stringify(card[1]) }]
    : []
  return answerTo(merchant, [...cards, { ...line, at, kind: 'text', msg: question }], at).msg
}

const [TEAPOT, CUP, PRESALE, COLD_TEA, COOKIES] = [1001, 1002, 1012, 1104, 1107]
const [LANTERN, CLASS, GIFT_CARD, PASTRY_CARD] = [1501, 1801, 1804, 1822]

test.each([
  [CUP, '尺寸多大？', /口径 8.6cm，高 4.2cm/],
  [CUP, '太贵了', /39.9 元.*不能用优惠券/],
  [CUP, '颜色和图片不一样', /申请售后/],
  [TEAPOT, '能放微波炉吗？', /查不到，请拨打客服热线/],
  [TEAPOT, '保修多久？', /查不到，请拨打客服热线/],
  [TEAPOT, '多久能到？', /路上约 2 天/],
  [TEAPOT, '有运费险吗', /质量问题.*运费由商家承担/],
  [TEAPOT, '寄回来要我付运费吗', /运费自付/],
  [COLD_TEA, '有优惠券吗', /49 元.*自动选上/],
  [COLD_TEA, '寄到上海多少钱', /满 99 元包邮/],
  [COLD_TEA, '券过期了怎么办', /没过期又能用的/],
  [COOKIES, '新疆能发吗？', /不能寄到西藏、新疆/],
  [PASTRY_CARD, '新疆能寄吗', /不能寄到西藏、新疆/],
  [LANTERN, '几天能发货？', /题字款五天/],
  [PRESALE, '定金可以退吗', /^定金不退/],
  [CLASS, '什么时候发货？', /凭订单里的核销码到店使用/],
  [CLASS, '做好的作品什么时候拿', /约二十天/],
  [CLASS, '要预约吗？', /提前一天.*021-64001803/s],
  [GIFT_CARD, '不喜欢可以退吗？', /不支持退换/],
  [GIFT_CARD, '怎么兑换', /我的-兑换码/],
])('about item %i, “%s” is answered with %s', (id, question, answer) => {
  expect(ask(id, question, ['goods', { id }])).toMatch(answer)
})

test.each([
  [COOKIES, '周日发货吗？', '周日休息'],
  [COOKIES, '运费怎么算？', '糕点不能寄'],
  [TEAPOT, '我的快递到哪了？', '发送订单'],
  [TEAPOT, '能送货上楼吗', '查不到'],
])('without a card, the shop of item %i answers “%s” with “%s”', (id, question, answer) => {
  expect(ask(id, question)).toContain(answer)
})

test('the agent names the balance and the dates of a presale order until it is shipped', async () => {
  const shopper = new Shopper()
  const order_sn = await shopper.order(orderOf(PRESALE * 100 + 1))
  completePayment((await shopper.pay(order_sn)).id, now)
  // The same item, offered again with later dates.
  const { presale } = store.goods.get(PRESALE)!
  store.goods.get(PRESALE)!.presale = {
    ...presale!,
    balanceFrom: now + 50 * DAY,
    balanceUntil: now + 60 * DAY,
  }
  const askAfter = (days: number, question: string) => {
    applyDueChanges(now + days * DAY)
    return ask(PRESALE, question, ['order', { order_sn }], now + days * DAY)
  }
  const balance = `尾款 530 元，${balancePeriod(presale!)}支付`
  expect(askAfter(0, '还要付多少钱？')).toContain(balance)
  expect(askAfter(1, '什么时候发货')).toContain(balance)
  setStatus(order_sn, OrderStatus.toShip, now)
  expect(askAfter(1, '什么时候发货')).toContain(`最迟${dateOf(presale!.shipsBy)}寄出`)
  expect(askAfter(1, '尾款付了吗')).toContain('已经付清')
  expect(askAfter(30, '什么时候发货')).toContain('包裹')
})

test('a question is about the item that the user has viewed last, and still about an order that contains it', async () => {
  const order_sn = await new Shopper().order(orderOf(TEAPOT * 100 + 1))
  const view = (targetId: number, at: number) =>
    store.footprint.push({ userId: 1, type: MarkType.goods, targetId, at })
  const askAt = (at: number, question: string) => ask(TEAPOT, question, ['order', { order_sn }], at)
  view(TEAPOT, now + 60)
  // Viewed after the question, which an agent who was away answers later.
  view(CUP, now + 120)
  expect(askAt(now + 90, '什么时候能到')).toContain('这笔订单还没有付款')
  expect(askAt(now + 150, '什么时候能到')).not.toContain('订单')
  expect(askAt(now + 150, '什么材质的？')).toContain('粉青釉')
})

test.each([
  ['a cheap item in a flash sale', 100201, OrderType.flashSale],
  ['a cheap item', 212301, OrderType.normal],
  ['an expensive item', 100101, OrderType.normal],
])('the checkout charges the freight that the agent explains, for %s', async (_item, skuId, order_type) => {
  await new Shopper().order(orderOf(skuId, {}, { order_type }))
  const { lines, freight } = store.orders.at(-1)!.parts[0]!
  const [, freeFrom, cost] = /满 (\d+) 元包邮，抢购和拼团的也包邮；其他的运费 (\d+) 元/.exec(
    ask(lines[0]!.goodsId, '运费多少？'),
  )!
  const isFree = order_type === OrderType.flashSale || lines[0]!.price >= Number(freeFrom) * 100
  expect(freight).toBe(isFree ? 0 : Number(cost) * 100)
})

test('in a live room, only questions are answered', () => {
  const goods = store.goods.get(CUP)!
  const context = { merchant: shopOf(CUP), userId: 0, goods, now, priceOf: priceWithoutOffers }
  for (const comment of ['拍了', '已下单了', '主播真好看'])
    expect(findAnswer(comment, context)).toBeUndefined()
  expect(findAnswer('多少钱', context)).toContain('59 元')
})
