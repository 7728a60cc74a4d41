import { beforeEach, expect, test } from 'vitest'
import { OrderType } from '../../src/contract/codes'
import { toCents } from '../../src/domain/money'
import { eventsOf } from '../../src/domain/order/parcel'
import { timeToDate } from '../../src/domain/time'
import { orderOf, Shopper } from '../buying/fixture'
import { completePayment } from '../buying/payments'
import { resetStore, store } from '../store'
import { dueAt } from './subscriptions'

const GOODS = { code: 'LH2509180326', pwd: '26031809' }
const COUPON = { code: 'LHQ260101001', pwd: '20260101' }
const PACKET = { code: 'LHB260101001', pwd: '88882026' }
const OF_BANK = { code: 'LHK260001001', pwd: '10012026' }
const MONTHLY = { code: 'DY26010101', pwd: '26010101' }
const TEA_CARD = 182101
const DAY = 86400
const LIST = { page: 1, limit: 15 }

let shopper: Shopper
let friend: Shopper
beforeEach(() => {
  resetStore()
  shopper = new Shopper()
  friend = new Shopper(2)
})

test('a code can be redeemed once, by one user', async () => {
  const [user] = store.users
  const before = user!.redPacket
  expect((await shopper.request('exchange.index', PACKET)).data).toMatchObject({
    award_type: 3,
    amt: '66.00',
  })
  await shopper.request('exchange.index', PACKET)
  expect(user!.redPacket, 'a double tap').toBe(before + 6600)
  await expect(friend.request('exchange.index', PACKET)).rejects.toThrow('该卡已被使用')
  shopper.now += 3600
  await expect(shopper.request('exchange.index', PACKET)).rejects.toThrow('您已兑换过该卡')

  const { data } = await shopper.request('exchange.index', COUPON)
  expect(data).toMatchObject({ award_type: 1, name: '雅集茶器礼券', merchant_id: 101 })
  const records = (await shopper.request('exchange.my_exchange', LIST)).data
  expect(records.map(({ award_type }) => award_type)).toEqual([1, 3])
})

test('gift cards cannot be bought with a coupon, and are worth their price', async () => {
  const coupon = store.heldCoupons.find(({ couponId }) => couponId === 41)!
  const cards = { nums: 2, ship_method: 2 }
  const withCoupon = orderOf(180401, cards, { coupon_ids: String(coupon.id) })
  expect(await shopper.order(withCoupon)).toMatch('优惠券不可用')
  const payment = await shopper.pay(await shopper.order(orderOf(180401, cards)))
  completePayment(payment.id, shopper.now)
  const before = store.users[0]!.redPacket
  for (const { code, pwd } of store.orders.at(-1)!.parts[0]!.goods!.cards)
    await shopper.request('exchange.index', { code, pwd })
  expect(store.users[0]!.redPacket - before).toBe(toCents(payment.total_amount))
})

test('goods from a card are sent to the first user who enters an address, which cannot be changed', async () => {
  const { data: seen } = await friend.request('exchange.index', GOODS)
  const { data: won } = await shopper.request('exchange.index', GOODS)
  await shopper.request('exchange.index', PACKET)
  shopper.now += DAY
  // A user who has left the page gets the same goods by entering the code again.
  expect((await shopper.request('exchange.index', GOODS)).data).toEqual(won)
  const sign = 'sign' in won ? won.sign : ''
  const confirm = (address_id: number, by = shopper, proof = sign) =>
    by.request('exchange.confirm', { code: GOODS.code, sign: proof, address_id, remark: '' })
  await expect(confirm(3), 'the address of somebody else').rejects.toThrow('请添加地址')
  await expect(confirm(3, friend)).rejects.toThrow('兑换信息已失效')
  await expect(confirm(1, shopper, '')).rejects.toThrow('兑换信息已失效')
  await confirm(1)
  await expect(confirm(1), 'a reply was lost').resolves.toBeTruthy()
  await expect(confirm(2)).rejects.toThrow('无法修改')
  // The user has corrected the text of the address since.
  store.addresses.find(({ id }) => id === 1)!.address += '2楼'
  await expect(confirm(1)).rejects.toThrow('无法修改')
  await expect(confirm(3, friend, 'sign' in seen ? seen.sign : '')).rejects.toThrow('该卡已被使用')

  shopper.now += 3600
  // The goods come first: they were redeemed after the red packet, although their code was entered before.
  const [record] = (await shopper.request('exchange.my_exchange', LIST)).data
  const { logi_code, logi_no } = (record as { logistics: { logi_code: string; logi_no: string } }).logistics
  const { data } = await shopper.request('order.logisticbyapi', { code: logi_code, no: logi_no })
  expect(eventsOf(data)).not.toEqual([])
})

test('cards of the bank have a page and records of their own', async () => {
  await expect(shopper.request('physicalcard.exchange', COUPON)).rejects.toThrow('卡号或密码错误')
  await shopper.request('physicalcard.exchange', OF_BANK)
  const [record] = (await shopper.request('telvarin.my_exchange', LIST)).data
  expect(record!.coupon_info).toMatchObject({
    merchant_id: 0,
    is_used: 1,
    result_params: [{ code: 'ORDER_REDUCE', param: { money: '100.00' } }],
  })
})

test('refuses further passwords for a card after ten wrong ones', async () => {
  const guess = (pwd: string) => shopper.request('card.index', { ...MONTHLY, pwd })
  for (let time = 0; time < 10; time++) await expect(guess('0')).rejects.toThrow('卡号或密码错误')
  await expect(guess(MONTHLY.pwd)).rejects.toThrow('次数过多')
  shopper.now += 900
  await expect(guess(MONTHLY.pwd)).resolves.toBeTruthy()
})

test('a subscription is delivered once a month on the chosen day, until its last delivery', async () => {
  const { data: opened } = await shopper.request('card.index', MONTHLY)
  const firstDay = timeToDate(shopper.now + 3 * DAY, true)
  const activation = {
    code: MONTHLY.code,
    sign: opened.sign,
    first_day: firstDay,
    round_day: 28,
    uship_id: 1,
  }
  const activate = (more = {}, by = shopper) => by.request('card.confirm', { ...activation, ...more })
  await expect(activate({ sign: '' })).rejects.toThrow('已失效')
  await expect(activate({ first_day: timeToDate(shopper.now - DAY, true) })).rejects.toThrow('不能早于今天')
  await expect(activate({ first_day: '2027-02-30' })).rejects.toThrow('请选择首次配送日期')
  await expect(activate({ round_day: 29 })).rejects.toThrow('每月固定配送日期')
  await expect(activate({ uship_id: 3 })).rejects.toThrow('请添加地址')
  await Promise.all([activate(), activate()])
  for (const changed of [{ uship_id: 2 }, { round_day: 1 }])
    await expect(activate(changed)).rejects.toThrow('无法修改')
  await expect(activate({ uship_id: 3 }, friend)).rejects.toThrow('已被激活')

  const list = async () => (await shopper.request('card.my_exchange', LIST)).data.list
  expect(await list()).toMatchObject([{ round: 6, round_done: 0, round_status: 4 }])
  shopper.now += 4 * DAY
  const [card] = await list()
  const detail = async () => (await shopper.request('card.detail', { id: card!.id })).data
  const [first, second] = (await detail()).user_card_round
  expect(first).toMatchObject({ round_time: firstDay, status_txt: '配送中' })
  expect(second).toMatchObject({ status_txt: '待配送', order_id: '' })
  expect(second!.round_time).toMatch(/-28$/)

  const { order_id = '', merchant_id } = first!
  const order = (await shopper.request('order.details', { order_id, merchant_id })).data.orders[0]!
  expect(order).toMatchObject({ order_type: OrderType.bound, order_amount: '0.00', pay_status: 2 })
  expect(order.products).toHaveLength(2)

  shopper.now += 200 * DAY
  expect(await list()).toMatchObject([{ round_done: 6, round_status: 2 }])
  const rounds = (await detail()).user_card_round
  expect(new Set(rounds.map(({ round_time }) => round_time!.slice(0, 7))).size, 'one in each month').toBe(6)
})

test.each([
  ['2026-03-05', 8, '2026-03-05 2026-04-08 2026-05-08'],
  ['2026-12-29', 1, '2026-12-29 2027-02-01 2027-03-01'],
  ['2027-01-31', 28, '2027-01-31 2027-02-28 2027-03-28'],
])('delivers first on %s, then on day %i of each month', (firstDay, roundDay, days) => {
  const due = [0, 1, 2].map((n) => timeToDate(dueAt({ firstDay, roundDay }, n), true))
  expect(due.join(' ')).toBe(days)
})

test('a subscription card can be bought, and used by another user', async () => {
  const order_id = await shopper.order(orderOf(TEA_CARD, { nums: 2, ship_method: 2 }))
  const { id } = await shopper.pay(order_id)
  completePayment(id, shopper.now)
  const cards = async () =>
    (await shopper.request('order.details', { order_id, merchant_id: 102 })).data.orders[0]!.vcard!
  const [card, other] = await cards()
  const remove = () => shopper.request('order.del', { order_ids: order_id, merchant_id: 102 })
  await expect(remove(), 'with cards that nobody has used').rejects.toThrow('暂不可删除')
  const { data } = await friend.request('card.index', { code: card!.card, pwd: card!.pwd })
  const first_day = timeToDate(friend.now, true)
  await friend.request('card.confirm', {
    code: card!.card,
    sign: data.sign,
    first_day,
    round_day: 1,
    uship_id: 3,
  })
  expect(await cards()).toMatchObject([{ exchange_status: 2 }, { card: other!.card, exchange_status: 1 }])
  // Deliveries of a subscription cannot be ordered.
  expect(await shopper.order(orderOf(110101, {}, { order_type: OrderType.bound }))).toBe('该订单类型暂未开放')
})

test('neither an unused card nor a paused subscription keeps an account open', async () => {
  const order_id = await friend.order(orderOf(TEA_CARD, { ship_method: 2 }, { uship_id: 3 }))
  completePayment((await friend.pay(order_id)).id, friend.now)
  const { sign } = (await friend.request('card.index', MONTHLY)).data
  const first_day = timeToDate(friend.now + 3 * DAY, true)
  await friend.request('card.confirm', { code: MONTHLY.code, sign, first_day, round_day: 1, uship_id: 3 })
  await expect(friend.request('user.cancellation', {})).rejects.toThrow('订阅卡')
  store.subscriptions.at(-1)!.isPaused = true
  await friend.request('user.cancellation', {})
})
