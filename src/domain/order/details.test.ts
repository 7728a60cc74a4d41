/*
 * Passes sparse replies through `orderDetails` and checks that buttons, header and rows can still
 * be derived from the result.
 */
import { expect, test } from 'vitest'
import type { OrderReply } from '@/contract/order'
import { detailsButtons } from './actions'
import { orderDetails } from './details'
import { amountRows, factRows } from './rows'
import { factsOfDetails, headerOf } from './state'

/**
 * `part` goes into the single order, `more` beside `orders`.
 */
const reply = (part: object, more: object = {}) =>
  ({
    order_id: 'A1',
    orders: [{ order_type: 1, ship_method: 1, products: [], ...part }],
    ...more,
  }) as unknown as OrderReply

/** The server may leave out fields that do not concern the order. */
test.each([
  ['is not shipped yet', { order_status: 2 }, '取消订单', 'status'],
  [
    'is on its way',
    { order_status: 3, extend: 0, aftersales_list: null },
    '延长收货 查看物流 确认收货',
    'status',
  ],
])('fills in the missing fields of an order that %s', (_state, part, buttons, head) => {
  // Empty objects are truthy, so a mere check for presence would take this for a group purchase or
  // a presale.
  const details = orderDetails(reply(part, { group_buy: {}, presale: {}, invoice: null }))
  const facts = factsOfDetails(details, 0)
  expect(
    detailsButtons(facts)
      .bar.map(({ name }) => name)
      .join(' '),
  ).toBe(buttons)
  expect(headerOf(facts)).toBe(head)
  const rows = [...amountRows(details), ...factRows(details)].map(
    ({ label, text }) => `${label}${text ?? ''}`,
  )
  // Label and text are joined above, so this checks both: an order with `invoice: null` still gets
  // its invoice row.
  expect(rows).toContain('发票类型未开票')
})
