import { expect, test } from 'vitest'
import { contentTap, linkTap, moreTap } from './taps'

test('a tap reports the tapped item and the page that it opens', () => {
  const item = { id: 5, template_id: 2 }
  const place = { style: 17 as const, tab_id: 4, page_name: '首页' }
  expect(linkTap(place, item, '/pages/kill/home')).toEqual({
    event_name: 'index_click_style17_T4_C2_L5',
    name: '话题板块',
    page_name: '首页',
    target: '/pages/kill/home',
  })
  expect(linkTap(place, item, '')).toBeNull()
  expect(moreTap(place, item, '/a')?.event_name).toBe('index_click_style17_T4_C2')
  expect(contentTap(place, 2, 3, 8)).toMatchObject({
    event_name: 'index_click_style17_T4_C2_G8',
    target: '/pages/shangpin/shangpin_details?id=8',
  })
  expect(contentTap(place, 2, 1, 8).event_name).toBe('index_click_style17_T4_C2_V8')
})
