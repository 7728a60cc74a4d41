import { expect, test } from 'vitest'
import { giftStatus, SENT, TAKEN } from './gift'

const parcel = [{ logi_code: 'jd', logi_no: '1' }]
const row = { pay_status: 2, status: 1, ship_name: '', deli: [] as typeof parcel }

test.each([
  ['can still be given', SENT, {}, { text: '', canGive: true }],
  ['was accepted', SENT, { ship_name: '陆' }, { text: '已领取', isDone: true }],
  ['has expired', SENT, { status: 3 }, { text: '订单超时', isPast: true }],
  ['was refunded before it was accepted', SENT, { pay_status: 4 }, { text: '已退款', isPast: true }],
  ['is not sent yet', TAKEN, {}, { text: '待发货' }],
  ['is on its way', TAKEN, { deli: parcel }, { text: '', canTrack: true }],
  ['was received', TAKEN, { status: 2, deli: parcel }, { text: '已收货', isDone: true }],
  ['was refunded on its way', TAKEN, { pay_status: 4, deli: parcel }, { text: '已退款', isPast: true }],
])('Shows the status of a gift that %s', (_what, box, fields, standing) => {
  expect(giftStatus({ ...row, ...fields }, box)).toEqual(standing)
})
