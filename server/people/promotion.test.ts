import { beforeEach, expect, test, vi } from 'vitest'
import { OrderStatus } from '../../src/contract/codes'
import { Delivery } from '../../src/contract/delivery'
import { dayAfter, todayOf } from '../../src/domain/hotel/stay'
import { timeToDate } from '../../src/domain/time'
import { orderOf, Shopper } from '../buying/fixture'
import { completePayment } from '../buying/payments'
import { setStatus } from '../buying/setStatus'
import { stayRequest } from '../past/stays'
import { resetStore, store } from '../store'
import { countVisit } from './promotion'

beforeEach(() => {
  resetStore()
  vi.spyOn(console, 'info').mockReturnValue()
})

const DAY = 86400
const MOBILE = '13700000007'

async function register(invitecode: string) {
  const guest = new Shopper(null)
  await guest.request('user.sms', { mobile: MOBILE, code: 'login' })
  const { code } = store.smsCodes.get(MOBILE)!
  await guest.request('user.smslogin', { mobile: MOBILE, code, invitecode })
  return new Shopper(store.users.at(-1)!.id)
}

const saveAddress = async (friend: Shopper) => {
  const area = { area_id: 310104, detail_info: '澜园路 1 号', is_def: 1 }
  const address = { id: 0, ...area, user_name: '阿青', tel_number: MOBILE }
  return (await friend.request('user.saveusership', address)).data
}

test('a purchase of an invited user earns commission when it can no longer be returned', async () => {
  const promoter = new Shopper(2)
  const friend = await register('he3t7q')
  const uship_id = await saveAddress(friend)
  const order = await friend.order(orderOf(100101, {}, { uship_id }))
  const payment = await friend.pay(order)
  completePayment(payment.id, friend.now)
  expect((await promoter.request('user.commission', {})).data).toMatchObject({
    total_invite: 1,
    total_order: 0,
  })

  promoter.now += 60 * DAY
  const paid = Number(payment.total_amount)
  const month = { page: 1, limit: 15, s_date: '2000-01', e_date: '9999-12' }
  const { data } = await promoter.request('user.commission_detail', month)
  expect(data).toMatchObject({ orders: 1, total: paid.toFixed(2), commission: (paid * 0.05).toFixed(2) })
  expect(data.list).toMatchObject([{ user_mobile: '137****0007', order_detail: [{ nums: 1 }] }])
  // The commission stays when the buyer closes the account.
  friend.now = promoter.now
  await friend.request('user.cancellation', {})
  promoter.now += 15 * DAY
  const after = (await promoter.request('user.commission_detail', month)).data
  expect(after).toEqual({ ...data, list: [{ ...data.list![0], user_mobile: '已注销用户' }] })
  const before = { ...month, e_date: '2000-02' }
  expect((await promoter.request('user.commission_detail', before)).data).toMatchObject({
    orders: 0,
    list: [],
  })
})

test('commission counts in the month in which it was earned, for the pieces that were not returned', async () => {
  const promoter = new Shopper(2)
  const friend = await register('he3t7q')
  const [year, month] = [new Date().getFullYear(), new Date().getMonth()]
  // Three weeks later, in the next month, the goods can no longer be returned.
  friend.now = new Date(year, month + 2, 1).getTime() / 1000 - 5 * DAY
  const order_id = await friend.order(orderOf(100301, { nums: 2 }, { uship_id: await saveAddress(friend) }))
  for (const status of [OrderStatus.toShip, OrderStatus.received]) setStatus(order_id, status, friend.now)
  const { merchant_id, products } = (await friend.request('order.details', { order_id })).data.orders[0]!
  const item = { id: products[0]!.id, product_status: 2, nums: 1, reason: '商品有瑕疵', images: '' }
  const items = [{ ...item, refund: 0 as const }]
  await friend.request('order.addaftersalesv2', { type: 1, order_id, merchant_id, items })

  promoter.now = friend.now + 21 * DAY
  expect((await promoter.request('user.commission', {})).data).toMatchObject({ month_order: 1 })
  const earnedIn = async (at: number) => {
    const date = timeToDate(at, true).slice(0, 7)
    const fields = { page: 1, limit: 15, s_date: date, e_date: date }
    return (await promoter.request('user.commission_detail', fields)).data.list
  }
  expect(await earnedIn(friend.now)).toEqual([])
  expect(await earnedIn(promoter.now)).toMatchObject([
    { goods_amount: '168.00', order_detail: [{ nums: 1 }] },
  ])
})

test('a red packet that comes back from an unpaid order does not count as received', async () => {
  const friend = await register('he3t7q')
  const uship_id = await saveAddress(friend)
  const promoter = new Shopper(2)
  const receivers = async () =>
    (await promoter.request('user.invite_data', {})).data.map((row) => row.当日领取红包人数)
  await friend.order(orderOf(100301, {}, { uship_id, is_use_red_pck: true }))
  promoter.now += DAY
  expect(await receivers()).toEqual([0, 1])
})

const bookings: [what: string, order: (friend: Shopper) => Promise<string>][] = [
  [
    'meal',
    async (friend) => {
      const { data: dish } = await friend.request('v2foods.getdetial', { id: 2010002 })
      const food = { store_id: dish.store_lists![0]!.id, table_no: '' }
      const plain = { is_markup_sku: 0, spec_ids: '', cook_ids: '' } as const
      const products = { 0: { ...plain, product_id: dish.product.id, nums: 1, ship_method: 5 } }
      const goodsinfo = { 0: { merchant_id: dish.merchant_id, memo: '', coupon_ids: '', food, products } }
      const meal = { order_type: 15, ship_method: 5, is_use_red_pck: 0, platform_coupon_ids: '' } as const
      return (await friend.request('foodsorder.create', { ...meal, goodsinfo })).data.order_id
    },
  ],
  [
    'stay',
    async (friend) => {
      const start = dayAfter(todayOf(new Date(friend.now * 1000)), 20)
      const stay = stayRequest({ rate_code: 'RAIN-2', start, end: dayAfter(start, 1) }, 1, 1000)
      return (await friend.request('hotelorder.create', stay)).data.order_id
    },
  ],
]

test.each(bookings)(
  'commission for a %s counts in the month in which it can no longer be returned',
  async (_what, order) => {
    const promoter = new Shopper(2)
    const friend = await register('he3t7q')
    const [year, month] = [new Date().getFullYear(), new Date().getMonth()]
    friend.now = new Date(year, month + 2, 1, 12).getTime() / 1000 - 5 * DAY
    const order_id = await order(friend)
    const [part] = store.orders.find(({ id }) => id === order_id)!.parts
    if (part!.meal) part!.way = Delivery.courier
    completePayment((await friend.pay(order_id)).id, friend.now)
    promoter.now = friend.now + 21 * DAY
    expect((await promoter.request('user.commission', {})).data).toMatchObject({
      total_order: 1,
      month_order: 1,
    })
  },
)

test.each(bookings)('a %s that has earned commission keeps it after its evaluation', async (_what, order) => {
  const promoter = new Shopper(2)
  const friend = await register('he3t7q')
  const order_id = await order(friend)
  completePayment((await friend.pay(order_id)).id, friend.now)
  promoter.now = friend.now += 30 * DAY
  const earned = (await promoter.request('user.commission', {})).data
  expect(earned.total_order).toBe(1)

  const { merchant_id, products } = (await friend.request('order.details', { order_id })).data.orders[0]!
  const scores = { score_clean: 5, score_service: 5, score_environment: 5, score_facilities: 5 }
  const said = {
    goods_id: products[0]!.goods_id,
    describe: 5,
    content: '很好',
    images: '',
    addon: '',
    ...scores,
  }
  await friend.request('user.orderevaluate', { order_id, merchant_id, comments: [said] })
  expect((await promoter.request('user.commission', {})).data).toEqual(earned)
})

test('a stay earns no commission while it can be cancelled', async () => {
  const promoter = new Shopper(2)
  const friend = await register('he3t7q')
  const start = dayAfter(todayOf(new Date(friend.now * 1000)), 20)
  const stay = stayRequest({ rate_code: 'RAIN-2', start, end: dayAfter(start, 1) }, 1, 1000)
  const { order_id } = (await friend.request('hotelorder.create', stay)).data
  completePayment((await friend.pay(order_id)).id, friend.now)
  const earned = async () => (await promoter.request('user.commission', {})).data.total_order
  expect(await earned()).toBe(0)
  promoter.now += 21 * DAY
  expect(await earned()).toBe(1)
})

test('a new user is asked for an invite code until they have entered one', async () => {
  const user = await register('')
  const codes = async () =>
    (await user.request('user.message', { page: 1, limit: 50 })).data.map(({ code }) => code)
  expect(await codes()).toContain('invitation')
  await user.request('user.activationinvite', { code: 'HE3T7Q' })
  expect(await codes()).not.toContain('invitation')
})

test('a user can enter one invite code, which must be that of another user', async () => {
  const [one, two] = [new Shopper(1), new Shopper(2)]
  const name = (user: Shopper, code: string) => user.request('user.activationinvite', { code })
  await expect(name(one, 'NOBODY')).rejects.toThrow('不存在')
  await expect(name(one, 'HE8K2M')).rejects.toThrow('自己')
  await name(one, 'HE3T7Q')
  await expect(name(one, 'HE3T7Q')).rejects.toThrow('已绑定')
  await expect(name(two, 'HE8K2M')).rejects.toThrow('您邀请的用户')
})

test('counts a repeated visitor once, and does not save the name of the browser', () => {
  const browser = 'Mozilla '.repeat(1000)
  for (let n = 0; n < 2; n++) countVisit('HE3T7Q', browser, 1e9)
  const [visits] = [...store.inviteVisits.values()].filter(({ day }) => day === timeToDate(1e9, true))
  expect(visits).toMatchObject({ count: 2, visitors: { length: 1 } })
  expect(visits!.visitors.join().length).toBeLessThan(50)
})
