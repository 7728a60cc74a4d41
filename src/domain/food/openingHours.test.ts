/*
 * Builds rules as JSON, as a store carries them, and passes them to `openingOf` with a chosen
 * moment to check merging, open state, next opening and weekly text.
 */
import { expect, test } from 'vitest'
import { openingOf } from './openingHours'

const ALL = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']
/**
 * Months count from zero, so this is 4 March 2026, a Wednesday.
 */
const WEDNESDAY = new Date(2026, 2, 4)
/**
 * Local time in Unix seconds, matching the local `getHours` and `getDay` in `openingOf`; `day`
 * counts days from Wednesday.
 */
const at = (time: string, day = 0) => {
  const [hours, minutes] = time.split(':').map(Number)
  return new Date(2026, 2, WEDNESDAY.getDate() + day, hours, minutes).getTime() / 1000
}
const hours = (...rules: [weeks: string[], startTime: string, endTime: string][]) => ({
  work_info: JSON.stringify(rules.map(([weeks, startTime, endTime]) => ({ weeks, startTime, endTime }))),
})

// Spans that touch merge, but a gap of one minute keeps them apart: 12:00 is minute 720 and 12:01
// is 721.
test.each([
  ['10:00-12:00 12:00-14:00', '10:00-14:00'],
  ['10:00-14:00 11:00-12:00', '10:00-14:00'],
  ['10:00-15:00 10:00-12:00', '10:00-15:00'],
  ['12:01-14:00 10:00-12:00', '10:00-12:00 12:01-14:00'],
])('merges the opening hours %s to %s', (told, open) => {
  const rules = told.split(' ').map((span) => [ALL, ...span.split('-')] as [string[], string, string])
  const { list } = openingOf(hours(...rules), at('09:00'))!.todayObj
  expect(list.map(({ startTime, endTime }) => `${startTime}-${endTime}`).join(' ')).toBe(open)
})

test.each<[string, string, 0 | 1, string | undefined]>([
  ['before it opens', '08:59', 0, '周三 9:00'],
  ['in its first minute', '09:00', 1, '周三 17:00'],
  ['at half past ten, with opening hours that begin with one digit', '10:30', 1, '周三 17:00'],
  ['in its last minute', '14:00', 1, '周三 17:00'],
  ['a minute after it closes', '14:01', 0, '周三 17:00'],
  ['after the last hour of the day', '22:00', 0, '周五 9:00'],
])('finds the state and the next opening of a restaurant %s', (_when, time, state, next) => {
  // At 22:00 on Wednesday no span is left, so the next opening falls on Friday.
  const days = ['周三', '周五']
  const opening = openingOf(hours([days, '9:00', '14:00'], [days, '17:00', '21:00']), at(time))!
  const [span] = opening.nextTradeObj.list
  expect([opening.todayObj.state, span && `${span.week} ${span.startTime}`]).toEqual([state, next])
})

test('shows the hours of a week, without a malformed rule', () => {
  const told = hours(
    [['周三', '周一'], '09:00', '18:00'],
    [['周日', '周六'], '10:00', '24:00'],
    [ALL, '?', ''],
  )
  expect(openingOf(told, at('12:00'))!._weeksStr).toBe('周一、周三  09:00-18:00\n双休日  10:00-24:00')
  // Three days on is Saturday, whose hours last until 24:00.
  expect(openingOf(told, at('23:59', 3))!.todayObj.state).toBe(1)
  expect(openingOf({ work_info: '{' }, at('12:00'))).toBeNull()
})
