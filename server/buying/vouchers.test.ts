import { beforeEach, expect, test } from 'vitest'
import { OrderStatus } from '../../src/contract/codes'
import { day } from '../time'
import { resetStore, store } from '../store'
import { orderOf, Shopper } from './fixture'
import { completePayment } from './payments'

beforeEach(resetStore)

const CLERK = 21
/** Ticket for an open day, at 30 yuan. */
const TICKET = 252701

async function buyTickets(nums: number) {
  const buyer = new Shopper()
  const number = await buyer.order(
    orderOf(TICKET, { nums, ship_method: 3, store_id: 3, verify_mobile: '13800000001' }),
  )
  completePayment((await buyer.pay(number)).id, buyer.now)
  const { data } = await buyer.request('order.details', { order_id: number })
  return {
    buyer,
    number,
    part: store.orders.at(-1)!.parts[0]!,
    code: { verify_type: '2', verify_code: String(data.verify!.id) },
  }
}

test('goods are collected in steps, a collection can be undone, and no piece is collected twice', async () => {
  const { code, part } = await buyTickets(3)
  const clerk = new Shopper(CLERK)
  const use = (num: number, tap_id: string, wait_nums: number) =>
    clerk.request('order.verify', { ...code, num, tap_id, wait_nums })
  await use(1, 'one', 3)
  // Repeated request: the first reply was lost.
  await use(1, 'one', 3)
  // The clerk's other phone still shows the old number of pieces.
  await expect(use(1, 'two', 3)).rejects.toThrow('剩余次数有变化')
  await use(1, 'two', 2)
  await expect(use(2, 'three', 1)).rejects.toThrow('剩余次数不足')
  const log = async () => (await clerk.request('order.clerkindex', { page: 1, limit: 10, filter: 1 })).data
  const { list = [] } = await log()
  expect(list).toMatchObject([
    { nums: 1, status: 1 },
    { nums: 1, status: 1 },
  ])
  for (const { id } of [...list, ...list]) await clerk.request('order.cancelverify', { verify_log_id: id })
  expect(part.status).toBe(OrderStatus.toCollect)
  await use(3, 'four', 3)
  await use(3, 'four', 3)
  await expect(use(3, 'five', 0)).rejects.toThrow('已用完')
  expect(await log()).toMatchObject({ count_today: 3, list: [{ status: 1 }, { status: 2 }, { status: 2 }] })
})

test('only clerks of the shop can read a code, and they cannot undo a collection that has a claim', async () => {
  const { buyer, code, number, part } = await buyTickets(2)
  const clerk = new Shopper(CLERK)
  await expect(new Shopper(2).request('order.clerkview', code)).rejects.toThrow('不是门店店员')
  // The buyer is a clerk, too, but of another shop.
  await expect(buyer.request('order.clerkview', code)).rejects.toThrow('不属于您的门店')
  await clerk.request('order.verify', { ...code, num: 2 })
  const { id } = part.goods!.store!.uses[0]!
  const item = {
    id: part.lines[0]!.id,
    product_status: 2,
    nums: 1,
    reason: '不想要了',
    refund: 0 as const,
    images: '',
  }
  await buyer.request('order.addaftersalesv2', {
    order_id: number,
    merchant_id: part.merchantId,
    type: 1,
    items: [{ ...item, verify_log_id: id }],
  })
  await expect(clerk.request('order.cancelverify', { verify_log_id: id })).rejects.toThrow('不能撤回')
})

test('claimed pieces can be collected after the claim was withdrawn', async () => {
  const { buyer, code, number, part } = await buyTickets(3)
  store.settings.shopAnswersIn = 600
  const clerk = new Shopper(CLERK)
  const item = {
    id: part.lines[0]!.id,
    product_status: 1,
    nums: 1,
    reason: '',
    refund: 0 as const,
    images: '',
  }
  const ofOrder = { order_id: number, merchant_id: part.merchantId }
  const { aftersales_id } = (
    await buyer.request('order.addaftersalesv2', {
      ...ofOrder,
      type: 1,
      items: [{ ...item, reason: '不想要了' }],
    })
  ).data
  const note = async () =>
    (await buyer.request('order.details', { order_id: number })).data.verify!.status_txt
  expect(await note()).toBe('')
  await clerk.request('order.verify', { ...code, num: 2 })
  expect(await note()).toBe('售后中')
  await buyer.request('order.cancelaftersales', { ...ofOrder, aftersales_id })
  expect(await note()).toBe('')
  await clerk.request('order.verify', { ...code, num: 1 })
  expect(part.status).toBe(OrderStatus.collected)
  expect(await note()).toBe('已核销')
})

test.each([
  [0, 60],
  [1, 30],
])(
  'a code that expires after %i of 2 collections refunds %s yuan, and cannot be used again',
  async (num, money) => {
    const { buyer, code, part } = await buyTickets(2)
    const clerk = new Shopper(CLERK)
    clerk.now = day(buyer.now, 91) - 60
    if (num) await clerk.request('order.verify', { ...code, num })
    clerk.now = buyer.now = day(buyer.now, 91)
    const { list } = (await buyer.request('order.verifyorderlist', { page: 1, limit: 1, verify_status: '2' }))
      .data
    expect(Object.values(list)[0]).toMatchObject({
      order_status: OrderStatus.refundedLate,
      verify: { wait_nums: 0 },
    })
    await expect(clerk.request('order.verify', { ...code, num: 1 })).rejects.toThrow('已失效')
    expect(store.claims.find(({ partId }) => partId === part.id)!.refund).toBe(money * 100)
  },
)
