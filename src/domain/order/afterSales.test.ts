import { expect, test } from 'vitest'
import type { OrderLine } from '@/contract/order'
import type { SubOrder } from './details'
import { codeChoices, goodsChoices } from './afterSales'

const offered = (choices: { text: string; isDisabled: boolean }[]) =>
  choices.filter(({ isDisabled }) => !isDisabled).map(({ text }) => text)

test('does not offer a second exchange', () => {
  const order = (refer_order_id: string) => ({ refer_order_id }) as SubOrder
  expect(offered(goodsChoices(order('')))).toEqual(['仅退款', '退货退款', '换货'])
  expect(offered(goodsChoices(order('202612')))).toEqual(['仅退款', '退货退款'])
})

test.each([
  { codes: 'unused', total: 3, waiting: 3, claimed: 0, claimedWaiting: 0, expected: ['待核销'] },
  {
    codes: 'partly used',
    total: 3,
    waiting: 1,
    claimed: 0,
    claimedWaiting: 0,
    expected: ['待核销', '已核销'],
  },
  {
    codes: 'unused ones claimed',
    total: 3,
    waiting: 1,
    claimed: 1,
    claimedWaiting: 1,
    expected: ['已核销'],
  },
  { codes: 'all claimed', total: 3, waiting: 1, claimed: 3, claimedWaiting: 1, expected: [] },
])('offers claims for $expected (codes: $codes)', ({ total, waiting, claimed, claimedWaiting, expected }) => {
  const line = {
    total_verify: total,
    wait_verify: waiting,
    aftersales_total_verify: claimed,
    aftersales_wait_verify: claimedWaiting,
  } as OrderLine
  expect(offered(codeChoices([line]))).toEqual(expected)
  // One line without open codes does not disable the choice for the others.
  const open = {
    ...line,
    total_verify: 1,
    wait_verify: 1,
    aftersales_total_verify: 0,
    aftersales_wait_verify: 0,
  }
  expect(offered(codeChoices([line, open]))).toContain('待核销')
})
