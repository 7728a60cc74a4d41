/*
 * Runs the hotel part of the server through the requests a `Shopper` sends: quote, booking,
 * payment, cancellation and review. Before each test the store is reset and the clock set to ten
 * in the morning, with the default stay starting 20 days later. The small helpers send one request
 * each, while `bookAndPay` chains booking, payment and its completion. Tests let time pass by
 * changing `shopper.now`, and let other guests take rooms by writing to `store.roomNights`, so the
 * order of these steps matters.
 */
import { beforeEach, expect, test } from 'vitest'
import type { StayRequest } from '../../src/contract/hotelorder'
import { OrderStatus } from '../../src/contract/codes'
import { orderEntries } from '../../src/domain/order/state'
import { dayAfter, dayNumber, todayOf } from '../../src/domain/hotel/stay'
import { sum, toCents } from '../../src/domain/money'
import { Shopper } from '../buying/fixture'
import { completePayment } from '../buying/payments'
import { stayRequest } from '../past/stays'
import { day } from '../time'
import { resetStore, store } from '../store'
import { nightIdOf } from './nights'

const HOTEL = 301
const RAIN = 30101
const DAY = 86400

let shopper: Shopper
let start: string

beforeEach(() => {
  resetStore()
  shopper = new Shopper()
  // At ten o'clock, so that a test can add some hours without reaching the next day.
  shopper.now = Math.floor(new Date(shopper.now * 1000).setHours(10, 0, 0, 0) / 1000)
  start = dayAfter(todayOf(new Date(shopper.now * 1000)), 20)
})

/**
 * Two calls with the same arguments give the same request, `init_ts` included. A test that wants a
 * second booking has to pass another `init_ts`, or it gets the first order back.
 */
const request = (stay: Partial<StayRequest> = {}, rooms = 1, init_ts = 1000) =>
  stayRequest({ rate_code: 'RAIN-2', start, end: dayAfter(start, 3), ...stay }, rooms, init_ts)

const book = (stay?: Partial<StayRequest>, rooms?: number, init_ts?: number) =>
  shopper.request('hotelorder.create', request(stay, rooms, init_ts)).then(({ data }) => data.order_id)
const fetchQuote = async (rooms?: number) =>
  (await shopper.request('hotelorder.pre', request({}, rooms))).data!.goods_info![0]!
const details = async (order_id: string) => (await shopper.request('order.details', { order_id })).data
/**
 * Key of a night in `store.roomNights`, counted from the first night of the default stay:
 * `night(1)` is the second one.
 */
const night = (n = 0) => nightIdOf(store.roomTypes.get(RAIN)!, dayNumber(start) + n)

async function bookAndPay() {
  const id = await book()
  // `shopper.pay` only starts the payment. The booking counts as paid once `completePayment` has
  // accepted it.
  completePayment((await shopper.pay(id)).id, shopper.now)
  return id
}

/**
 * A paid booking is given up by an after-sales claim, while an unpaid one goes through
 * `order.cancel`.
 */
const cancel = (order_id: string) =>
  shopper.request('order.addaftersalesv2', {
    order_id,
    merchant_id: HOTEL,
    type: 4,
    items: [{ id: 0, product_status: 1, nums: 0, reason: '行程有变', refund: 0, images: '' }],
  })

test('a stay costs the sum of its nights, times the number of rooms', async () => {
  const { rate_code_price } = await fetchQuote(2)
  const prices = rate_code_price!.data!.map(({ TotalPrice }) => toCents(TotalPrice))
  // Three different prices make sure that the comparisons below would notice a night that is
  // missing, repeated or out of order. Any three nights in a row differ by their weekday
  // surcharge, such as 4000, 12000 and 16000 from a Thursday on.
  expect(new Set(prices).size).toBe(3)
  const { orders, hotel_order } = await details(await book({}, 2))
  // The order amount covers both rooms, but the list of nights in the order keeps the prices of a
  // single room.
  expect(toCents(orders[0]!.order_amount)).toBe(sum(prices) * 2)
  expect(hotel_order!.room_desc_list.map(({ TotalPrice }) => toCents(TotalPrice))).toEqual(prices)
})

test('a booking reserves its rooms for every night, until it is cancelled', async () => {
  const free = async () => (await fetchQuote()).rate_code_price!.data!.map((one) => one.UseableResRoomCnt)
  const before = await free()
  const order_ids = await book({}, 2, 2000)
  expect(await free()).toEqual(before.map((rooms) => rooms - 2))
  await shopper.request('order.cancel', { reason: '', order_ids })
  expect(await free()).toEqual(before)
})

test('the reminder to pay opens the booking, not an order of goods', async () => {
  const id = await book()
  // With a limit of 1, this also needs the reminder to be the first message in the list.
  const [notice] = (await shopper.request('user.message', { page: 1, limit: 1 })).data
  expect(notice).toMatchObject({ code: 'remind_order_pay', jump_url: `/pages/hotel/order_details?id=${id}` })
})

test('refuses a stay if there is no free room in one of its nights', async () => {
  // One full night in the middle is enough to refuse the whole stay. An explicit `others` takes
  // the place of the simulated number in `roomsLeft`, so the result does not depend on the
  // weekday.
  store.roomNights.set(night(1), { held: 0, others: 9 })
  expect((await fetchQuote()).rate_code_check!.status).toBe(false)
  await expect(book()).rejects.toThrow('已订完')
})

// Each row changes a valid request just enough to break one rule. The last column is a part of the
// expected message, so a refusal for another reason fails the test.
test.each<[string, Partial<StayRequest>, string]>([
  ['a past day', { start: '2020-01-01', end: '2020-01-02' }, '入离日期'],
  ['no night', { end: '2020-01-01' }, '入离日期'],
  ['the rate plan of another room', { room_type_code: 'LAKE' }, '房型已下架'],
  ['a removed rate plan', { rate_code: 'RAIN-9' }, '价格已失效'],
  ['a guest without a name', { user_name: ' ' }, '入住人'],
  ['an invalid mobile number', { user_mobile: '1380000000a' }, '手机号'],
  ['an arrival time that was not offered', { pre_in_time: '03:00' }, '到店时间'],
])('refuses a booking for %s', async (_what, stay, why) => {
  await expect(book(stay)).rejects.toThrow(why)
})

test('a repeated request books no second room', async () => {
  // The second request is sent only after the first has returned its order id, and both carry the
  // `init_ts` 1000.
  expect(await book()).toBe(await book())
})

test('a booking cannot be paid if other guests have taken the room meanwhile', async () => {
  const ids = await book()
  // This replaces the whole record of the night, so `held: 1` has to repeat the room that the
  // booking itself has reserved.
  store.roomNights.set(night(), { held: 1, others: 9 })
  // Here the refusal is a code in a reply that resolves, not an error as for a booking that is
  // refused.
  const { code } = await shopper.request('user.pay', { ids, payment_code: 'alipay', payment_type: 1 })
  expect(code).toBe(10069)
})

test('a booking is cancelled without payment if its room is taken during the payment', async () => {
  const id = await book()
  const payment = await shopper.pay(id)
  store.roomNights.set(night(), { held: 1, others: 9 })
  expect(completePayment(payment.id, shopper.now)).toBe(false)
  expect((await details(id)).orders[0]!.order_status).toBe(OrderStatus.cancelled)
  // The cancelled booking has given back its own room: `held` goes from 1 to 0, whatever `others`
  // says.
  expect(store.roomNights.get(night())!.held).toBe(0)
})

test('a room booked before midnight can be paid afterwards, although its type is full by then', async () => {
  // One minute before midnight. The 120 seconds added further down lead to one minute after it, on
  // the next day.
  shopper.now = day(shopper.now, 1) - 60
  // A date here, which hides the helper `night` within this test.
  const night = dayAfter(todayOf(new Date(shopper.now * 1000)), 3)
  const moon = { rate_code: 'MOON-2', start: night, end: dayAfter(night, 1) }
  const id = await book(moon)
  const payment = await shopper.pay(id)
  shopper.now += 120
  // The other `init_ts` makes this a new booking. With 1000 it would repeat the first one and not
  // be refused.
  await expect(book(moon, 1, 2000)).rejects.toThrow('已订完')
  // On a full day `roomsBookedElsewhere` leaves out the rooms held here. With one room held, the
  // others are `rooms - 1`, so `roomsLeft` gives 0 and not -1, and the reserved room can still be
  // paid.
  expect(completePayment(payment.id, shopper.now)).toBe(true)
})

test('a booking can be cancelled until the end of its last minute, and cannot be evaluated before that', async () => {
  const id = await bookAndPay()
  const [deadline] = [(await details(id)).hotel_order!.cancel_before_ts]
  // `cancel_before_ts` is the start of the last minute in which cancelling is possible: 59 seconds
  // later it still works, 60 seconds later it does not. The late try comes first because a
  // successful one would end the booking.
  shopper.now = deadline + 60
  await expect(cancel(id)).rejects.toThrow()
  const judge = () =>
    shopper.request('user.orderevaluate', {
      order_id: id,
      merchant_id: HOTEL,
      comments: [
        {
          goods_id: RAIN,
          describe: 5,
          content: '好',
          images: '',
          addon: '',
          score_clean: 5,
          score_service: 4,
        },
      ],
    })
  // The clock goes back by one second, into the last minute.
  shopper.now = deadline + 59
  await expect(judge()).rejects.toThrow()
  await cancel(id)
  expect((await details(id)).orders[0]!.order_status).toBe(OrderStatus.inAfterSales)
  // No further request settles the claim. A day later, reading the order finds it closed and the
  // room free again.
  shopper.now += DAY
  expect((await details(id)).orders[0]!.order_status).toBe(OrderStatus.closed)
  expect(store.roomNights.get(night())!.held).toBe(0)
})

test('a stay that is over can be evaluated, and others see that with a masked mobile number', async () => {
  const id = await bookAndPay()
  const label = async () => (await details(id)).orders[0]!.order_status_label
  expect(await label()).toBe('预订成功')
  // The stay begins on day 20 and lasts three nights, so it is over by day 23.
  shopper.now += 30 * DAY
  expect(await label()).toBe('已离店')
  const { received } = OrderStatus
  const { data } = await shopper.request('order.getorderlist', { status: received, page: 1, limit: 50 })
  expect(
    orderEntries(data.list)
      .flat()
      .map((order) => order.order_id),
  ).toContain(id)
  // The expected score of 4.75 is the mean of these four: (5 + 4 + 5 + 5) / 4. If `describe`
  // counted as well, it would be 4.8.
  const scores = { score_clean: 5, score_service: 4, score_environment: 5, score_facilities: 5 }
  const said = { goods_id: RAIN, describe: 5, content: '溪声很好', images: '', addon: '', ...scores }
  await shopper.request('user.orderevaluate', { order_id: id, merchant_id: HOTEL, comments: [said] })
  const { list } = (await shopper.request('hotel.comments', { page: 1, limit: 10, merchant_id: HOTEL })).data
  expect(list[0]).toMatchObject({ content: '溪声很好', score: 4.75, goods: { name: '听雨大床房' } })
  expect(list[0]!.user.mobile).toContain('****')
  // In the list of their own reviews, guests see the single scores and the length of the stay.
  const own = (await shopper.request('goods.getgoodscomment', { page: 1, limit: 1 })).data.list[0]!
  expect(own).toMatchObject({ goods: { name: '听雨大床房' }, score_service: 4, hotel: { room_night: 3 } })
})
