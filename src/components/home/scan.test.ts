import { expect, test } from 'vitest'
import { h5Api } from '@/config/settings'
import { scannedRoute } from './scan'

test.each([
  [`${h5Api}/pages/shangpin/shangpin_details?id=7`, '/pages/shangpin/shangpin_details?id=7'],
  [`${h5Api}/?open_wx_mini=1&__p_name=fdh&s_id=3`, '/pages/food/dish_home?s_id=3'],
  [`${h5Api}/?channel_id=2&invitecode=HE8K2M`, '/pages/tab/tab?channel_id=2&invitecode=HE8K2M'],
  // Other sites whose addresses contain ours.
  [`https://other.example/?__force=h5&x=${h5Api}/a`, ''],
  [`${h5Api}.other.example/a`, ''],
  ['6901234567892', ''],
])('scanning %s opens "%s"', (text, page) => {
  expect(scannedRoute(text)).toBe(page)
})
