import { expect, test } from 'vitest'
import type { ListedOrder } from '@/contract/order'
import { cardLines } from './card'

const card = (order_status: number, status: number) => {
  const presale = { model: 1, status, type: 1, pre_money: '100', expend: '150', pay_start_at: 0 }
  const order = { order_type: 4, order_status, order_amount: '680', presale } as ListedOrder
  return cardLines([order], 0).map(({ label, text }) => label + text)
}

test('shows the due amount of a presale, and its total after the payment', () => {
  expect(card(1, 0)).toEqual(['应付定金：100.00'])
  expect(card(1, 1)).toEqual(['待付尾款（含运费）：530.00', '支付时间：～'])
  expect(card(2, 1)).toEqual(['合计：630.00'])
  expect(card(7, 0)).toEqual(['合计：630.00'])
})
