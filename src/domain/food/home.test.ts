/*
 * Feeds one full reply and then an empty one through `readRestaurant`, so the second result shows
 * which fields survive from the first.
 */
import { expect, test } from 'vitest'
import type { FoodStore } from '@/contract/v2foods'
import { readRestaurant, unknownRestaurant } from './home'

const clock = { now: 0, now_str: '2026-08-05 12:00:00' }
const store = { id: 3, logo: 'own.jpg', waimai_open: 1, waimai_start_time: '10:00', waimai_end_time: '21:00' }

test('keeps the data that a reply leaves out, except for adverts and the table’s order', () => {
  const data = {
    store: store as FoodStore,
    tabs: { pickup: 1, take: 0, waimai: 1 } as const,
    merchant_advert: [{ id: 1, name: '', img_url: '', jump_type: 1, jump_target: '' }],
    food_table_order: { order_id: 'A1' },
  }
  // The unknown merchant's empty logo lets the store's `own.jpg` through. `take: 0` drops dine-in,
  // leaving 5 and 9.
  const known = readRestaurant(unknownRestaurant(), { data, ...clock })
  expect(known).toMatchObject({
    store: { logo: 'own.jpg' },
    isDelivering: true,
    tabs: [5, 9],
    openOrder: 'A1',
  })
  expect(readRestaurant(known, { data: {}, ...clock })).toEqual({ ...known, adverts: [], openOrder: '' })
})
