/*
 * Checks how the kind, the chosen dining option and the one from the link become request fields,
 * and which option a dish opens with.
 */
import { expect, test } from 'vitest'
import { storeFilter, diningOptionOfDish } from './storeList'

test.each<[string, Parameters<typeof storeFilter>, object]>([
  ['all restaurants', [0, undefined, ''], {}],
  ['drinks for takeaway', [2, 5, undefined], { foods_tag_drink: 1, foods_tag_pickup: 1 }],
  [
    'the dining option of the link instead of the chosen one',
    [1, 5, '9'],
    { foods_tag_rice: 1, foods_tag_take: 0, foods_tag_pickup: 0, foods_tag_waimai: 1 },
  ],
  ['the chosen dining option if that of the link is unknown', [0, 6, '7'], { foods_tag_take: 1 }],
])('requests %s', (_what, asked, filter) => {
  expect(storeFilter(...asked)).toEqual(filter)
})

test('opens the restaurant of a dish with the first available dining option', () => {
  // Dine-in (6) is tried first, then takeaway (5), then delivery (9).
  expect([12, 10, 9, 1].map(diningOptionOfDish)).toEqual([6, 5, 9, 6])
})
