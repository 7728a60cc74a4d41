/*
 * Checks how `openedRoom` combines an id with the details of a room and fills in absent stream
 * addresses.
 */
import { expect, it } from 'vitest'
import type { LiveRoomNow } from '@/contract/live'
import { openedRoom } from './room'

const now: LiveRoomNow = {
  merchant_name: '听山窑',
  title: '第十二窑，开窑',
  logo: '/logo',
  image: '/cover',
  share_image: '/card',
  user_type: 1,
  merchant_id: 101,
  views: 7,
  is_collection: false,
  live_status: 1,
  is_stop: false,
}

it('adds the requested id to a room, and shows a stopped room as offline', () => {
  expect(openedRoom('701', { ...now, tlive: '/film' })).toMatchObject({
    id: 701,
    name: '听山窑',
    tlive: '/film',
    record_url: '',
    live_status: 1,
  })
  // `is_stop` overrides the `live_status` of 1 in the same record, and the missing `tlive` becomes
  // an empty text.
  expect(openedRoom(701, { ...now, is_stop: true })).toMatchObject({ tlive: '', live_status: -2 })
})
