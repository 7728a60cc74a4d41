import { expect, test } from 'vitest'
import { giftStatus, SENT_GIFTS, RECEIVED_GIFTS } from './gift'

const parcel = [{ logi_code: 'jd', logi_no: '1' }]
const row = { pay_status: 2, status: 1, ship_name: '', deli: [] as typeof parcel }

test.each([
  ['can still be given', SENT_GIFTS, {}, { text: '', canGive: true }],
  ['was accepted', SENT_GIFTS, { ship_name: '陆' }, { text: '已领取', isDone: true }],
  ['has expired', SENT_GIFTS, { status: 3 }, { text: '订单超时', isPast: true }],
  ['was refunded before it was accepted', SENT_GIFTS, { pay_status: 4 }, { text: '已退款', isPast: true }],
  ['is not sent yet', RECEIVED_GIFTS, {}, { text: '待发货' }],
  ['is on its way', RECEIVED_GIFTS, { deli: parcel }, { text: '', canTrack: true }],
  ['was received', RECEIVED_GIFTS, { status: 2, deli: parcel }, { text: '已收货', isDone: true }],
  [
    'was refunded on its way',
    RECEIVED_GIFTS,
    { pay_status: 4, deli: parcel },
    { text: '已退款', isPast: true },
  ],
])('shows the status of a gift that %s', (_what, box, fields, standing) => {
  expect(giftStatus({ ...row, ...fields }, box)).toEqual(standing)
})
