import { expect, test } from 'vitest'
import type { Presale } from '@/contract/order'
import type { OrderDetails, SubOrder } from './details'
import { toYuan } from '../money'
import { amountRows, factRows, hasRows } from './rows'

const amounts = {
  order_amount: '95.10',
  goods_amount: 100,
  cost_freight: '10',
  platform_coupon_pmt: '5.5',
  coupon_pmt: 8,
  red_packet_pmt: '1.4',
}

function order(fields: Partial<SubOrder>, more: Partial<OrderDetails> = {}): OrderDetails {
  const sub = { order_type: 1, order_status: 3, ship_method: 1, delivery: [], ...amounts, ...fields }
  return {
    order_id: 'A1',
    orders: [sub as unknown as SubOrder],
    presale: null,
    group_buy: null,
    invoice: { type: 0, title: '' },
    ...more,
  } as OrderDetails
}

const presale = (status: number) =>
  ({ model: 1, status, type: 1, pre_money: '20', expend: '30' }) as unknown as Presale

const text = (details: OrderDetails) =>
  amountRows(details)
    .map(({ label, cents, off, text }) => label + (text ?? (off ? `-${toYuan(off)}` : toYuan(cents!))))
    .join(' ')

test.each<[string, OrderDetails, string]>([
  [
    'normal goods',
    order({}),
    '商品金额100.00 运费10.00 平台优惠-5.50 店铺优惠-8.00 红包抵扣-1.40 实付金额95.10',
  ],
  ['a coupon pack', order({ order_type: 16 }), '商品金额100.00 实付金额95.10'],
  [
    'an exchange of points',
    order({ order_type: 14, use_point: 300 }),
    '商品金额100.00 运费10.00 澜禾汇积分抵扣-300积分 实付金额95.10',
  ],
  [
    'a presale with its balance due',
    order({ order_type: 4, order_status: 1 }, { presale: presale(1) }),
    '商品金额100.00 运费10.00 定金20.00 定金膨胀抵扣-30.00',
  ],
  [
    'a paid presale',
    order({ order_type: 4, order_status: 2 }, { presale: presale(1) }),
    '商品金额100.00 运费10.00 定金20.00 定金膨胀抵扣-30.00 尾款65.10',
  ],
])('shows the amounts of %s', (_what, details, rows) => expect(text(details)).toBe(rows))

test('adds up the amounts of several shops exactly', () => {
  const two = order({})
  two.orders.push({ ...two.orders[0]!, order_amount: 0.2, red_packet_pmt: '2' })
  expect(text(two)).toContain('红包抵扣-3.40 实付金额95.30')
})

test('shows no rows while a deposit is due', () => {
  expect(hasRows(order({ order_type: 4 }, { presale: presale(0) }))).toBe(false)
  expect(hasRows(order({ order_type: 4 }, { presale: presale(1) }))).toBe(true)
})

test('shows times and methods as soon as they are known', () => {
  const labels = (details: OrderDetails) => factRows(details).map((row) => row.label)
  const first = ['订单编号', '下单时间', '发票类型']
  expect(labels(order({ order_status: 1, payment_time: 0 }))).toEqual(first)
  expect(labels(order({ order_status: 6, payment_time: 9, refer_order_id: 'B' }))).toEqual([
    ...first,
    '付款时间',
    '支付方式',
    '发货时间',
    '完成时间',
    '换货原单号',
  ])
})
