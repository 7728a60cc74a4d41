import { expect, test } from 'vitest'
import type { UserInfo } from '@/contract/user'
import { publishingBan } from './ban'
import { colourTable, filters, TABLE_SIDE } from './filters'
import { lookSettings } from './look'

test.each(filters)('the filter $name keeps light greys lighter than dark ones', (filter) => {
  const table = colourTable(filter)
  const greys = Array.from({ length: TABLE_SIDE }, (_, step) => {
    const at = 4 * step * (1 + TABLE_SIDE + TABLE_SIDE ** 2)
    return table[at]! + table[at + 1]! + table[at + 2]!
  })
  expect(greys).toEqual([...greys].sort((a, b) => a - b))
  expect(greys.at(-1)! - greys[0]!).toBeGreaterThan(400)
})

test('starts a filter at half strength, but keeps the strength after a removal', () => {
  const own = lookSettings()
  own.chooseFilter('rixi')
  own.setStrength(80)
  own.removeFilter()
  expect(own.look().strength).toBe(0)
  own.chooseFilter('ziran')
  expect(own.look()).toMatchObject({ filter: 'ziran', strength: 0.8 })
  own.chooseFilter('rixi')
  expect(own.look().strength).toBe(0.5)
})

test.each([
  [{ beautyStyle: 39 }, { smooth: 0 }],
  [{ beautyStyle: 40 }, { smooth: 0.5 }],
  [
    { beautyStyle: 100, beautyLevel: 100 },
    { smooth: 1, shape: 0.6 },
  ],
  [
    { whitenessLevel: 59, ruddyLevel: 9 },
    { white: 0.5, ruddy: 0 },
  ],
])('converts the beauty settings %o to the effects %o', (beauty, look) => {
  expect(lookSettings(beauty).look()).toMatchObject(look)
})

test.each([
  ['missing', {}, false],
  ['permanent', { video_ban_status: 1, video_unban_time: '0000-00-00 00:00:00' }, true],
  ['over', { video_ban_status: 1, video_unban_time: '2026-03-01 12:00:00' }, false],
  ['not over yet', { video_ban_status: 0, video_unban_time: '2026-03-01 12:00:02' }, true],
])('checks a publishing ban that is %s', (_case, fields, isBanned) => {
  const now = new Date(2026, 2, 1, 12, 0, 1).getTime()
  expect(Boolean(publishingBan(fields as UserInfo, now))).toBe(isBanned)
})
