import { expect, test } from 'vitest'
import { isForChannel } from './channel'

test.each([
  ['12', 'vmoo_huawei', false],
  ['1,12', 'vmoo_huawei', true],
  ['-1', 'unheard of', true],
  ['1,12', 'unheard of', false],
  ['1,12', 'douyin', true],
])('an offer for the channels %s is available in %s: %s', (codes, channel, isMeant) => {
  expect(isForChannel(codes, channel)).toBe(isMeant)
})
