/*
 * Checks which cart lines a fixed point can deliver at a given moment, and how a menu reply is
 * read when it omits the restaurant's id.
 */
import { expect, test } from 'vitest'
import type { CartLine } from './order'
import { deliverableNow, readPointMenu } from './point'

/**
 * A Wednesday, the one weekday on which the rules from `from` apply.
 */
const noon = new Date(2026, 7, 5, 12).getTime() / 1000
const from = (startTime: string) => JSON.stringify([{ weeks: ['周三'], startTime, endTime: '22:00' }])
const line = (merchant_id: number, store = {}) =>
  ({ merchant_id, store: { work_info: from('10:00'), waimai_open: 1, ...store } }) as CartLine

test('sorts a cart for a fixed point by restaurant, without those that do not deliver there now', () => {
  const lines = [
    line(12),
    line(7, { work_info: undefined }),
    line(3, { work_info: from('17:00') }),
    line(4, { waimai_open: 0 }),
    line(5),
    line(12),
  ]
  const shops = [12, 7, 3, 4].map((id) => ({ id, name: '' }))
  // Restaurant 7 has no hours and so counts as open. 3 opens only at 17:00, 4 has delivery
  // switched off and 5 is not among the shops. Both lines of 12 stay, sorted after 7.
  expect(deliverableNow(lines, shops, noon).map(({ merchant_id }) => merchant_id)).toEqual([7, 12, 12])
})

const dish = {
  goods_id: 5,
  merchant_id: 7,
  name: 'A',
  image_resize: 'a.jpg',
  price: 3,
  stock: 1,
  marketable: 1,
}
const merchant_list = [
  { id: 12, name: '一碗甜' },
  { id: 7, store_name: '半山灶房', name: '' },
]

// The id in the reply comes first, then the requested one, then 0.
test.each([
  ['contains the id of its restaurant', { merchant_id: 7 }, undefined, 7],
  ['lacks the id that was requested', {}, 7, 7],
  ['lacks the id, which was not requested either', {}, undefined, 0],
])('reads the menu of a fixed point that %s', (_what, entry, asked, selected) => {
  const list = [{ ...entry, store_open: 1, waimai_open: 0, goods: [dish] }]
  const menu = readPointMenu({ data: { list }, merchant_list }, asked)
  expect(menu).toMatchObject({ selected, closed: '该店铺暂停配送', dishes: [{ id: 5, picture: 'a.jpg' }] })
  expect(menu.shops.map(({ name }) => name)).toEqual(['一碗甜', '半山灶房'])
})
