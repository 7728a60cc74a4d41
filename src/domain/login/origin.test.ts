import { expect, test } from 'vitest'
import { linkOrigin, packageOrigin } from './origin'

test('a link replaces what the package says, as far as it says anything', () => {
  expect({ ...packageOrigin('douyin'), ...linkOrigin({ channel_id: '7', scene: '', id: '1' }) }).toEqual({
    platform: 4,
    channel_id: '7',
    scene: '抖音-茗岚茶棒',
  })
})

test('an app market has a code, an unknown one has none', () => {
  expect(packageOrigin('vmoo_test')).toEqual({ platform: 4, vendor: 0 })
  expect(packageOrigin('elsewhere')).toEqual({ platform: 4 })
})
