import { expect, test } from 'vitest'
import { storeFilter, wayOfDish } from './storeList'

test.each<[string, Parameters<typeof storeFilter>, object]>([
  ['everything', [0, undefined, ''], {}],
  ['drinks to take along', [2, 5, undefined], { foods_tag_drink: 1, foods_tag_pickup: 1 }],
  [
    'the way of the link goes first',
    [1, 5, '9'],
    { foods_tag_rice: 1, foods_tag_take: 0, foods_tag_pickup: 0, foods_tag_waimai: 1 },
  ],
  ['a link that names no way', [0, 6, '7'], { foods_tag_take: 1 }],
])('the list asks for %s', (_what, asked, filter) => {
  expect(storeFilter(...asked)).toEqual(filter)
})

test('a dish opens its restaurant in the first way in which it can be had', () => {
  expect([12, 10, 9, 1].map(wayOfDish)).toEqual([6, 5, 9, 6])
})
