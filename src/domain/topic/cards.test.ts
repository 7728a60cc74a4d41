import { expect, test } from 'vitest'
import type { GoodsRow } from '@/contract/goods'
import { dateLabel, listCards } from './cards'

const row = (prices: Partial<GoodsRow>) =>
  ({ id: 1, name: '', image_url: '', price: 90, mktprice: 120, ...prices }) as GoodsRow

test.each([
  ['no offer', {}, [90, 120], [90, 120]],
  ['no market price', { mktprice: '0.00' }, [90, null], [90, null]],
  ['a flash-sale price of 0', { kill_price: '0.00' }, [90, 120], [90, 120]],
  ['a flash sale', { kill_price: 60 }, [60, 90], [60, 90]],
  ['a team price', { is_group_buy: 1, group_buy_price: 50, kill_price: 60 }, [60, 90], [50, 90]],
] as const)(
  'with %s, a one-day campaign ignores the team price and other lists show the best price',
  (_what, prices, own, best) => {
    const [alone, art] = [listCards.alone(row(prices)), listCards.best(row(prices))]
    expect([alone.price, alone.was]).toEqual(own)
    expect([art.price, art.was]).toEqual(best)
  },
)

test('shows a date as month and day', () => {
  expect(dateLabel('2021-12-12')).toBe('12月12日')
})
