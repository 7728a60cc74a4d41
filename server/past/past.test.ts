import { expect, test } from 'vitest'
import { Shopper } from '../buying/fixture'
import { seedPast } from '.'

test('seeds gifts in every status between two friends, and prizes', async () => {
  const her = new Shopper(15)
  seedPast(her.now)
  const box = async (type: number) =>
    (await her.request('gift.index', { type })).data.map(({ pay_status, status, ship_name, deli }) =>
      [pay_status, status, ship_name && 'taken', deli.length && 'sent'].filter(Boolean).join(' '),
    )
  expect(await box(1)).toEqual(['2 1', '2 1 taken sent', '4 3', '4 3'])
  expect(await box(2)).toEqual(['2 1 taken', '2 1 taken sent', '2 2 taken sent'])
  expect((await her.request('user.winnings', { page: 1, limit: 15 })).data).toHaveLength(3)
})
