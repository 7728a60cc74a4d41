import { expect, test } from 'vitest'
import { isNight, mergeMinutes, watchedToday, addWatchTime } from './youth'

const at = (time: string) => new Date(`2026-05-17T${time}`).getTime()

test('treats the time from 22:00 to 6:00 as night', () => {
  const times = ['05:59:59', '06:00:00', '21:59:59', '22:00:00']
  expect(times.map((time) => isNight(at(time)))).toEqual([true, false, false, true])
})

test('counts a minute after 60 seconds, and starts a new day at zero', () => {
  let watched = watchedToday(undefined, at('12:00:00'))
  for (let n = 0; n < 21; n++) watched = addWatchTime(watched)
  expect(watched).toEqual({ distion: 1, second: 3, date: '2026/05/17' })
  expect(watchedToday(watched, at('20:00:00'))).toEqual(watched)
  expect(watchedToday(watched, at('20:00:00') + 86_400_000).distion).toBe(0)
})

test('includes the minutes of other phones', () => {
  expect([mergeMinutes(35, 41), mergeMinutes(35, 35), mergeMinutes(40, 12)]).toEqual([42, 35, 12])
})
