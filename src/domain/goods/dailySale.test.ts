import { expect, test } from 'vitest'
import type { Sku } from '@/contract/goods'
import type { UserSetting } from '@/contract/user'
import { currentBatch, nextSale, saleWindow } from './dailySale'
import { dailyFlashSale } from './flashSale'

const at = (text: string) => new Date(`2026-05-${text}`).getTime()
const hours = (from: number | string, to: number | string) =>
  ({ limit_buy_start_time: from, limit_buy_end_time: to }) as unknown as UserSetting

test.each([
  [10, 24, '17T10:00:00', '17T23:59:59'],
  ['20', '2', '17T20:00:00', '18T02:00:00'],
  [8, 8, '17T08:00:00', '18T08:00:00'],
])('a sale from %s to %s o’clock lasts from %s to %s', (from, to, start, end) => {
  expect(saleWindow('2026-05-17', hours(from, to))).toEqual({ start: at(start), end: at(end) })
})

test('skips sales that have ended', () => {
  const windows = ['2026-05-17', '2026-05-18'].map((date) => saleWindow(date, hours(10, 12)))
  const next = (text: string) => nextSale(windows, at(text))
  expect(next('17T09:00:00')).toEqual({ index: 0, isOpen: false, left: 3600000 })
  expect(next('17T11:59:00')).toEqual({ index: 0, isOpen: true, left: 60000 })
  expect(next('18T11:00:00')).toEqual({ index: 1, isOpen: true, left: 3600000 })
  expect(next('18T12:00:00')).toBeUndefined()
})

test.each([
  ['10:30:00', '10:00', 5399],
  ['12:00:30', '10:00', 0],
  ['12:01:00', '14:00', 0],
  ['14:00:00', '14:00', 7199],
  ['17:00:00', '14:00', 0],
])('shows at %s the batch of %s with %i seconds left', (time, start, left) => {
  const batches = [
    { start: '08:00', end: '11:00', skus: [] },
    { start: '10:00', end: '12:00', skus: [1] },
    { start: '14:00', end: '16:00', skus: [2] },
  ]
  expect(currentBatch(batches, at(`17T${time}`))).toEqual({
    batch: batches.find((one) => one.start === start),
    left: left * 1000,
  })
})

test('sells at the flash price in lists only during the daily hours', () => {
  const sku = {
    kill_status: 2,
    activity_start_date: '2026-05-17',
    activity_end_date: '2026-05-17',
    kill_price: 60,
  } as Sku
  const isOpen = (text: string, setting: UserSetting) => Boolean(dailyFlashSale(sku, at(text), setting))
  expect(isOpen('17T15:00:00', hours(10, 22))).toBe(true)
  expect(isOpen('17T23:00:00', hours(10, 22))).toBe(false)
  expect(isOpen('18T15:00:00', hours(10, 22))).toBe(false)
  expect(isOpen('17T15:00:00', {} as UserSetting)).toBe(false)
})
