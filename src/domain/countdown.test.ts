import { expect, test } from 'vitest'
import { tenthsLeft, timeLeft } from './countdown'

const HOUR = 3600_000

test.each([
  [50 * HOUR + 61_000, { days: '02', hours: '02', allHours: '50', minutes: '01', seconds: '01' }],
  [100 * HOUR, { days: '04', hours: '04', allHours: '100', minutes: '00', seconds: '00' }],
  [59_001, { total: 60, minutes: '01', seconds: '00' }],
  [1, { total: 1, seconds: '01' }],
  [0, { total: 0, seconds: '00' }],
  [-5000, { total: 0, allHours: '00', seconds: '00' }],
])('splits %i ms into padded parts', (ms, parts) => expect(timeLeft(ms)).toMatchObject(parts))

test('shows tenths of a second', () => {
  expect(tenthsLeft(90_061_250)).toEqual(['25', '01', '01', '2'])
  expect(tenthsLeft(-1)).toEqual(['00', '00', '00', '0'])
})
