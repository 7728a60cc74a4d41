import { expect, it } from 'vitest'
import { linkRoute } from './links'

it.each([
  [{ href_type: 0, target: 7 }, ''],
  [{ href_type: 1, target: '', target_id: 7 }, '/pages/shangpin/shangpin_details?id=7'],
  [
    { href_type: 2, target_id: 7, target_info: { name: '杯&碗' } },
    '/topic/shangpin/shop_cats_goods?shop_id=101&id=7&title=%E6%9D%AF%26%E7%A2%97',
  ],
  [{ href_type: 3, target: 8, target_id: 7 }, '/topic/shangpin/themepage?shop_id=101&id=8'],
  [{ href_type: 4, link: '' }, ''],
  [{ href_type: 4, link: '/pages/tab/tab?from=http' }, '/pages/tab/tab?from=http'],
  [
    { href_type: 4, link: 'https://a.cn/?b=1' },
    `/topic/setting/url_webview?url=${encodeURIComponent('{"url":"https://a.cn/?b=1"}')}`,
  ],
])('a picture with the link %o opens "%s"', (link, address) => {
  expect(linkRoute(101, { img: '', ...link })).toBe(address)
})
