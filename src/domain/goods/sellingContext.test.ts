import { expect, test } from 'vitest'
import { contextFor } from './sellingContext'

test.each([
  ['shopwindow', 7, 'pusher'],
  ['shopwindow', 8, 'shopwindow'],
  ['pusher', 7, 'pusher'],
  ['pusher', 8, 'player'],
  ['sample', 7, 'sample'],
  ['sample', 8, 'player'],
  // These are the ids of a room and of a film, not of the user.
  ['player', 7, 'player'],
  ['video', 7, 'video'],
])('user 7 sees the type "%s" with the id %i as "%s"', (type, id, seen) => {
  expect(contextFor(type, String(id), { id: 7 })).toBe(seen)
})

test('treats a guest as a buyer', () => {
  expect(['pusher', 'sample', 'shopwindow'].map((type) => contextFor(type, '7', null))).toEqual([
    'player',
    'player',
    'shopwindow',
  ])
})
