import { expect, test } from 'vitest'
import { readCentre } from './centre'

const whole = readCentre(
  {
    user_info: { point: 120, conti_sign: 3, is_sign_alert: 1 },
    conti_sign_in: true,
    is_sign: { data: { is_sign: true } },
    sign_info: {
      data: { config: { point1: 5, point7: 50 }, asi: { '2026-01-05': true, '2026-01-06': false } },
    },
    tasks: { data: [] },
    range_list: [{ range: 1, name: '500以下' }],
    expired: [{ total: 30, day: '2026-02-01' }],
    alert_message: { data: { last_alert_message: { id: 7, title: '', content: '到账' } } },
    list: [],
  },
  null,
)

test('keeps the data that a reply leaves out, but resets the consecutive days', () => {
  expect(whole).toMatchObject({ point: 120, days: 3, isAlertOn: true, signedDays: ['2026-01-05'] })
  expect(whole.rewards).toEqual([5, 0, 0, 0, 0, 0, 50])
  expect(readCentre({ list: [] }, whole)).toEqual({ ...whole, days: 0 })
  expect(readCentre({ list: [] }, null)).toMatchObject({ point: 0, tasks: [], ranges: [] })
})
