/*
 * Checks how the origin from a launch link and that of the app package are merged.
 */
import { expect, test } from 'vitest'
import { linkOrigin, packageOrigin } from './origin'

test('prefers the origin in the link to that of the package, except for empty values', () => {
  expect({ ...packageOrigin('douyin'), ...linkOrigin({ channel_id: '7', scene: '', id: '1' }) }).toEqual({
    platform: 4,
    channel_id: '7',
    scene: '抖音-茗岚茶棒',
  })
})

// The code 0 must survive, so a channel's code is compared with undefined, not tested for truth.
test('adds the code of a known app store only', () => {
  expect(packageOrigin('vmoo_test')).toEqual({ platform: 4, vendor: 0 })
  expect(packageOrigin('elsewhere')).toEqual({ platform: 4 })
})
