import { expect, test } from 'vitest'
import { timeToDateObj } from './duration'
import { dateStrToTimestamp, timestampToDatetime, timeToDate } from './time'

const moment = new Date(2024, 2, 5, 9, 7, 2).getTime()

test('formats dates in all formats', () => {
  expect(timestampToDatetime(moment, 'yyyy-mm-dd')).toBe('2024-03-05')
  expect(timestampToDatetime(moment, 'm月d日 hh:mm')).toBe('3月5日 09:07')
  expect(timestampToDatetime(moment, 'y年m月d日')).toBe('2024年3月5日')
  expect(timestampToDatetime(moment)).toBe('2024-03-05 09:07:02')
  expect(timeToDate(moment / 1000)).toBe('2024-03-05 09:07:02')
  expect(timeToDate(moment / 1000, true, '/')).toBe('2024/03/05')
})

test('parses a date as local time, with or without a time of day', () => {
  const midnight = new Date(2024, 2, 5).getTime()
  expect(dateStrToTimestamp('2024-03-05')).toBe(midnight)
  expect(dateStrToTimestamp('2024-03-05 00:00:00')).toBe(midnight)
  expect(dateStrToTimestamp('2024-03-05 09:07:02')).toBe(moment)
})

test('splits a duration into padded parts', () => {
  expect(timeToDateObj(90061.7)).toEqual({ day: '01', hour: '01', minute: '01', second: '01' })
  expect(timeToDateObj(123456, true)).toEqual({
    day: '00',
    hour: '00',
    minute: '02',
    second: '03',
    msecond: 4,
  })
})
