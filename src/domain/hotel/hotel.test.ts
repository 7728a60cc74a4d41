import { expect, test } from 'vitest'
import type { BookedStay } from '@/contract/hotel'
import { OrderStatus } from '@/contract/codes'
import { feePerNight, feeTotal, stayFees } from './fees'
import { hotelServices, serviceEntries } from './info'
import { findGuestProblem, type Guest } from './booking'
import { bookingButtons } from './order'
import { guestName, stayMonth } from './review'
import { arrivalTimes, calendar, dayLabel, nightsOf, selectDay } from './stay'

test('shows whole weeks of six months, beginning with the current week', () => {
  const months = calendar('2025-09-18')
  expect(months.map(({ title }) => title)).toEqual([
    '2025年09月',
    '2025年10月',
    '2025年11月',
    '2025年12月',
    '2026年01月',
    '2026年02月',
  ])
  expect(months[0]!.days[0]!.day).toBe('2025-09-14')
  expect(months.every(({ days }) => days.length % 7 === 0)).toBe(true)
  expect(months[1]!.days.slice(0, 4).map(({ day }) => day)).toEqual(['', '', '', '2025-10-01'])
})

test('rounds the band of a stay at its ends and at the edges of weeks and months', () => {
  const days = calendar('2025-09-18', '2025-09-26', '2025-10-02').flatMap((month) => month.days)
  const band = ['27', '28', '29', '30'].map((date) => `2025-09-${date}`).concat('2025-10-01')
  const ends = band.map((day) => days.find((one) => one.day === day)!)
  expect(ends.map(({ begins, ends }) => [begins, ends])).toEqual([
    [false, true],
    [true, false],
    [false, false],
    [false, true],
    [true, true],
  ])
})

test.each([
  [
    { begin: '', end: '' },
    { begin: '2025-10-05', end: '' },
  ],
  [
    { begin: '2025-10-03', end: '' },
    { begin: '2025-10-03', end: '2025-10-05' },
  ],
  [
    { begin: '2025-10-05', end: '' },
    { begin: '2025-10-05', end: '' },
  ],
  [
    { begin: '2025-10-08', end: '' },
    { begin: '2025-10-05', end: '' },
  ],
  [
    { begin: '2025-10-01', end: '2025-10-03' },
    { begin: '2025-10-05', end: '' },
  ],
])('a tap on 5 October changes %o to %o', (before, after) => {
  expect(selectDay('2025-10-05', before)).toEqual(after)
})

test('counts nights correctly across a change to summer time', () => {
  expect(nightsOf('2026-03-28', '2026-03-30')).toBe(2)
  expect(nightsOf('2026-02-28', '2026-03-01')).toBe(1)
  expect([nightsOf('2026-03-30', '2026-03-28'), nightsOf('2026-03-30', '')]).toEqual([0, 0])
})

test('shows an arrival after midnight with the next day, also at the end of the year', () => {
  const late = arrivalTimes('2024-12-31', new Date(2024, 11, 31, 22, 5))
  expect(late.map(({ typeValue }) => typeValue)).toEqual(['23:00', '24:00', '00:00'])
  expect(late.at(-1)!.text1).toBe('（1月1日00:00后）')
  expect([dayLabel('2024-08-05'), dayLabel('2024-08-05', true), dayLabel('')]).toEqual([
    '8月5日',
    '08月05日',
    '请选择',
  ])
})

test('charges all rooms for each night', () => {
  const nights = [
    { BizDay: '2025-09-30 00:00:00', TotalPrice: '300' },
    { BizDay: '2025-10-01 00:00:00', TotalPrice: 320.1 },
  ]
  const fees = stayFees('听雨大床房', 2, nights)
  expect(fees.nights.map(({ cents }) => cents)).toEqual([60000, 64020])
  expect([feeTotal(fees), feePerNight(fees)]).toEqual([124020, 62010])
  expect(feePerNight({ ...fees, nights: [] })).toBe(0)
})

test.each<[string, number, 0 | 1, number, string[]]>([
  ['is not paid', OrderStatus.unpaid, 1, 0, ['cancel', 'pay']],
  ['can be cancelled free of charge for the last minute', OrderStatus.done, 1, 59, ['giveBack']],
  ['can no longer be cancelled free of charge', OrderStatus.done, 1, 60, ['evaluate']],
  ['can never be cancelled', OrderStatus.done, 0, 0, []],
])('shows the buttons of a booking that %s', (_state, order_status, can_cancel, later, commands) => {
  const stay: Pick<BookedStay, 'can_cancel' | 'cancel_before_ts'> = { can_cancel, cancel_before_ts: 60000 }
  const buttons = bookingButtons({ order_status, aftersales_count: 0 }, stay, 60000 + later)
  expect(buttons.map(({ cmd }) => cmd)).toEqual(commands)
})

test('reads services, also incomplete or malformed ones', () => {
  const text = JSON.stringify([{ value: 1, list: [{ name: '咖啡' }] }, { value: 99 }])
  expect(serviceEntries(text, hotelServices)).toMatchObject([
    { title: '餐饮服务', items: ['咖啡'] },
    { title: '', items: [] },
  ])
  expect(serviceEntries('{', hotelServices)).toEqual([])
})

test('masks the phone number of a guest', () => {
  const user = { avatar: '', mobile: '13800000001' }
  const names = ['南风', '', '13800000001'].map((nickname) => guestName({ ...user, nickname }))
  expect(names).toEqual(['南风', '138****0001', '138****0001'])
  expect([stayMonth('2023-05-14'), stayMonth('2023')]).toEqual(['2023年05月', '2023'])
})

test.each<[string, Partial<Guest>, string]>([
  ['complete data', {}, ''],
  ['a blank name', { user_name: ' ' }, '请输入入住人'],
  ['a phone number that is too short', { user_mobile: '1380000000' }, '请正确输入手机号'],
  ['no time of arrival', { pre_in_time: '' }, '请选择预计到店时间'],
])('checks a guest with %s', (_told, own, missing) => {
  const guest = { user_name: '沈知微', user_mobile: '13800000001', pre_in_time: '18:00' }
  expect(findGuestProblem({ ...guest, ...own })).toBe(missing)
})
