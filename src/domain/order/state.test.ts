import { describe, expect, test } from 'vitest'
import type { ListedOrder, OrderLine, Presale, Team } from '@/contract/order'
import type { OrderDetails, SubOrder } from './details'
import { timeLeft } from '../countdown'
import { cardButtons, detailsButtons } from './actions'
import { cardLines } from './card'
import {
  factsOfDetails,
  factsOfEntry,
  headerOf,
  isBalanceOpen,
  isUnclaimedGift,
  orderAmounts,
  statusLine,
  statusText,
  teamAvatars,
  teamStatus,
} from './state'

const presale = (fields: Partial<Presale>) =>
  ({
    model: 1,
    status: 0,
    type: 0,
    pre_money: '50.00',
    expend: 80,
    pay_start_at: 100,
    pay_end_at: 200,
    ...fields,
  }) as Presale
const team = (fields: Partial<Team>) =>
  ({ id: 1, status: 1, start_time: '2024-05-01 10:00:00', group_buy_expired: 60, ...fields }) as Team
const during = new Date(2024, 4, 1, 10, 0, 59).getTime()

type Sub = Partial<SubOrder>

function details(order_status: number, fields: Sub = {}, more: Partial<OrderDetails> = {}) {
  const sub = { order_type: 1, ship_method: 1, order_status, aftersales_list: [], products: [], ...fields }
  const order = { orders: [sub as unknown as SubOrder], presale: null, group_buy: null, ...more }
  return factsOfDetails(order as OrderDetails, during)
}
const listed = (order_status: number, fields: Partial<ListedOrder> = {}) =>
  ({
    order_type: 1,
    ship_method: 1,
    order_status,
    order_status_label: '服务器状态',
    ...fields,
  }) as ListedOrder

const openLines = [1, 2].map((id) => ({ id, can_add_aftersales: 1 }) as OrderLine)
const refundAsked = [{ type: 4, status: 1 }]

test.each<[string, ReturnType<typeof details>, string]>([
  ['unpaid', details(1), '取消订单 立即支付'],
  ['created in a store', details(1, { order_type: 20 }), ''],
  ['with a deposit due', details(1, { order_type: 4 }, { presale: presale({}) }), '取消订单 付定金'],
  ['with a balance due', details(1, { order_type: 4 }, { presale: presale({ status: 1 }) }), '付尾款'],
  ['paid', details(2, { products: openLines }), '取消订单'],
  ['with a request to cancel it', details(2, { aftersales_list: refundAsked }), '撤销申请'],
  ['on its way', details(3, { extend: 0 }), '延长收货 查看物流 确认收货'],
  [
    'for a coupon pack, on its way',
    details(3, { order_type: 16, ship_method: 8, extend: 0 }),
    '延长收货 查看物流 确认收货',
  ],
  ['for a subscription, on its way', details(3, { order_type: 19, extend: 0 }), ''],
  [
    'on its way, with an after-sales claim',
    details(3, { extend: 0, aftersales_count: 1, products: openLines }),
    '售后记录 查看物流 确认收货 | 延长收货 批量售后',
  ],
  ['to be collected', details(13, { ship_method: 3 }), '使用记录 联系门店'],
  ['received', details(4), '评价 查看物流'],
  ['cancelled', details(7), '删除订单'],
  ['evaluated', details(5), '删除订单 查看物流'],
  ['evaluated, with an open claim', details(5, { aftersales_list: [{ type: 1, status: 1 }] }), '查看物流'],
])('shows the buttons on the page of an order (%s)', (_state, order, buttons) => {
  const { bar, more = [] } = detailsButtons(order)
  const names = (list: { name: string }[]) => list.map((button) => button.name).join(' ')
  expect(names(bar) + (more.length ? ` | ${names(more)}` : '')).toBe(buttons)
})

test.each<[string, ListedOrder, string]>([
  ['unpaid', listed(1), '取消订单 去支付'],
  ['with a deposit due', listed(1, { order_type: 4, presale: presale({}) }), '取消订单 付定金'],
  ['with a balance due', listed(1, { order_type: 4, presale: presale({ status: 1 }) }), '支付尾款'],
  ['on its way', listed(3), '查看物流 联系客服 确认收货'],
  ['to be collected', listed(13, { ship_method: 3 }), '联系客服 核销码'],
  ['received', listed(4), '查看物流 联系客服 删除订单'],
  ['for a gift', listed(2, { order_type: 7, ship_area_id: '' }), '联系客服 去送礼'],
  ['of an incomplete team', listed(2, { order_type: 6, group_buy_info: team({}) }), '联系客服 邀请拼团'],
  [
    'of a restaurant',
    listed(2, {
      order_type: 15,
      ship_method: 5,
      food: { id: 1, status: 2, food_no_txt: 'A12', user_qrcode: '' } as ListedOrder['food'],
    }),
    '取餐码 商家电话',
  ],
])('shows the buttons on the card of an order (%s)', (_state, order, buttons) => {
  expect(
    cardButtons(factsOfEntry([order], during))
      .map((button) => button.name)
      .join(' '),
  ).toBe(buttons)
})

describe('a presale', () => {
  const order = [{ order_amount: 300 }]

  test('is paid in two parts', () => {
    expect(orderAmounts(order, presale({}))).toEqual({
      allPrice: '300.00',
      cost: '300.00',
      pre_price: '50.00',
      counted: '50.00',
      end_price: '250.00',
    })
    expect(orderAmounts(order, presale({ type: 1 }))).toMatchObject({
      cost: '270.00',
      counted: '80.00',
      end_price: '220.00',
    })
    expect(orderAmounts([...order, { order_amount: '0.10' }])).toMatchObject({ allPrice: '300.10' })
  })

  test('accepts its balance only during the payment period', () => {
    const facts = details(1, { order_type: 4 }, { presale: presale({ status: 1 }) })
    expect([100, 101, 199, 200].map((now) => isBalanceOpen(facts, now))).toEqual([false, true, true, false])
  })
})

test('shows an order as failed after its team has expired', () => {
  expect(teamStatus(team({ status: 2 }), during + 9000)).toBe(2)
  const order = listed(2, {
    order_type: 6,
    order_amount: 10,
    group_buy_info: team({ number: 5, join_number: 3 }),
  })
  const card = (now: number) => {
    const facts = factsOfEntry([order], now)
    const lines = cardLines([order], now).map(({ label, text }) => label + text)
    return [statusText(facts), ...lines, ...cardButtons(facts).map((button) => button.name)].join(' ')
  }
  expect(card(during)).toBe('服务器状态 拼团进度：还差2人成团 剩余时间：00:00:01 联系客服 邀请拼团')
  expect(card(during + 1000)).toBe('拼团失败 合计：10.00 联系客服')
  Object.assign(order, { order_status: 10, group_buy_info: team({ status: -1 }) })
  expect(card(during + 2000), 'closed by the server').toBe('服务器状态 合计：10.00 联系客服 删除订单')
})

test.each<[string, Partial<Team>, string]>([
  ['a small team', { number: 3, join_number: 1, join_users: [{ avatar: 'a' }] }, 'a ? ?'],
  [
    'a large team',
    { number: 10, join_number: 3, join_users: ['a', 'b', 'c'].map((avatar) => ({ avatar })) },
    'a b c ? ? …',
  ],
])('shows the avatars of %s', (_size, fields, faces) => {
  expect(teamAvatars(team(fields)).join(' ')).toBe(faces)
})

test.each<[string, ListedOrder, string]>([
  ['the total', listed(2), '合计：300.00'],
  ['the deposit', listed(1, { order_type: 4, presale: presale({}) }), '应付定金：50.00'],
  [
    'the total of a presale without a deposit',
    listed(1, { order_type: 4, presale: presale({ model: 0 }) }),
    '合计：300.00',
  ],
  [
    'the validity of a gift',
    listed(2, { order_type: 7, expired_time: '2024-05-02' }),
    '合计：300.00 送礼状态：有效期至2024-05-02',
  ],
])('a card shows %s', (_what, order, text) => {
  const lines = cardLines([{ ...order, order_amount: 300 }], during)
  expect(lines.map((line) => line.label + line.text).join(' ')).toBe(text)
})

test('shows the time left with days or all hours', () => {
  const left = timeLeft((25 * 3600 + 61) * 1000)
  expect(statusLine(details(1), left)).toBe('订单还剩 25:01:01 自动关闭')
  expect(statusLine(details(3), left)).toBe('订单还剩 01天01:01:01 自动收货')
  expect(statusLine(details(3), timeLeft(61_000))).toBe('订单还剩 00:01:01 自动收货')
  expect(statusLine(details(3), timeLeft(0))).toBe('')
  expect(statusLine(details(2, { aftersales_list: refundAsked }), left)).toContain('取消申请已提交')
})

test('does not show a gift as being packed before it is accepted', () => {
  const [unclaimed, claimed] = ['' as const, 310104].map((ship_area_id) =>
    details(2, { order_type: 7, ship_area_id }),
  )
  expect([statusText(unclaimed!), statusLine(unclaimed!, timeLeft(0))]).toEqual(['待领取', ''])
  expect(statusLine(claimed!, timeLeft(0))).toBe('您的宝贝正在打包中~')
  expect(isUnclaimedGift({ ...unclaimed!, order_status_label: '取消中' })).toBe(false)
})

test.each<[string, ReturnType<typeof details>]>([
  ['presale', details(2, { order_type: 4 }, { presale: presale({}), group_buy: team({}) })],
  ['team', details(13, { ship_method: 3 }, { group_buy: team({}) })],
  ['verification', details(13, { ship_method: 3 }, { group_buy: team({ status: 2 }) })],
  ['status', details(2, { ship_method: 3 })],
  ['status', details(10, {}, { group_buy: team({ status: 2 }) })],
  ['status', details(2, {}, { group_buy: team({ status: 2 }) })],
])('the page has the header "%s"', (head, order) => expect(headerOf(order)).toBe(head))
