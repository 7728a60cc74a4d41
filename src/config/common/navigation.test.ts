import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { Page } from '@/kit/stack'

const stack = vi.hoisted(() => ({ push: vi.fn(() => true), replace: vi.fn(), switchTab: vi.fn() }))
const top = vi.hoisted(() => ({
  route: 'pages/login/login',
  style: {} as { isNative?: true },
  phase: 'open',
}))
vi.mock('@/kit/stack', () => ({ ...stack, topPage: () => top, pages: () => [] }))
vi.mock('../settings', () => ({ h5Api: 'https://h5.shop', isLiveClosed: false }))

vi.useFakeTimers()
const { navigateTo, replacePage, openPage, redirectTo } = await import('./navigation')
const { bannerRoute } = await import('./banner')
const { pageObserver } = await import('../pageObserver')
const { trail } = await import('../shared')
const { parseRoute } = await import('@/kit/route')

beforeEach(() => {
  vi.clearAllMocks()
  top.style = {}
  vi.advanceTimersByTime(1000)
})

describe('a tap', () => {
  it('is ignored within a second of another one on the same page, even if the clock is changed', () => {
    navigateTo('/a')
    vi.setSystemTime(0)
    vi.advanceTimersByTime(999)
    expect(navigateTo('/b')).toBe(false)
    expect(redirectTo('/b')).toBe(false)
    vi.advanceTimersByTime(1)
    navigateTo('/c')
    expect(stack.push.mock.calls).toEqual([['/a'], ['/c']])
    expect(stack.replace).not.toHaveBeenCalled()
  })

  it('is accepted as soon as another page is open', () => {
    navigateTo('/a')
    const page = { route: 'a', query: {}, vm: {} } as Page
    pageObserver.show!(page)
    top.phase = 'entering'
    expect(navigateTo('/b')).toBe(false)
    top.phase = 'open'
    navigateTo('/c')
    expect(stack.push.mock.calls).toEqual([['/a'], ['/c']])
  })

  it('is never ignored on a native page', () => {
    top.style = { isNative: true }
    navigateTo('/a')
    redirectTo('/b')
    expect(stack.replace).toHaveBeenCalledWith('/b')
  })
})

it('replaces a page right after a tap, and ends the first visit', () => {
  trail.isEntry = 1
  navigateTo('/a')
  replacePage('/result')
  expect(stack.replace).toHaveBeenCalledWith('/result')
  expect(trail.isEntry).toBe(0)
})

it.each([
  ['/food/chef?__force=h5&s_id=3', 'https://h5.shop/food/chef?__force=h5&s_id=3'],
  ['/food/chef?__force=h5&back=https://a.b', 'https://h5.shop/food/chef?__force=h5&back=https://a.b'],
  ['https://a.b/c?__force=h5', 'https://a.b/c?__force=h5'],
  ['@a.b/c?__force=h5', 'https://h5.shop/@a.b/c?__force=h5'],
  ['javascript:alert("https://")//__force=h5', 'https://h5.shop/javascript:alert("https://")//__force=h5'],
])('%s opens as a page of the H5 site', (text, url) => {
  navigateTo(text)
  const [address] = stack.push.mock.calls[0] as unknown as [string]
  const { route, query } = parseRoute(address)
  expect(route).toBe('pages/webview')
  expect(JSON.parse(query.url!)).toEqual({ url })
})

describe('a banner', () => {
  it.each([
    [{ type: 1, val: '/pages/kill/home?id=1' }, '/pages/kill/home?id=1'],
    [{ type: 8, val: 5 }, '/pages-live/zhibo/live_player?id=5'],
    [
      { type: 7, merchant_id: 2, module: { module: 'HOT', name: '热卖 & 新品' } },
      '/pages/shangpin/shangpin_dianpuxinpin?id=2&module=HOT&titleText=%E7%83%AD%E5%8D%96%20%26%20%E6%96%B0%E5%93%81',
    ],
    [{ type: 11, val: '' }, '/topic/lottery/slot_game?id=1&code=0'],
    [{ type: 11, val: '{"func_addon_id":4,"func_addon_code":"x"}' }, '/topic/lottery/slot_game?id=4&code=x'],
    [{ type: 11, val: '{"func_addon_id":0}' }, null],
    [{ type: 11, val: 'no JSON' }, null],
    [{ type: 3, val: 9 }, '/pages/shangpin/shangpin_details?id=9'],
  ])('%j opens %s', (item, route) => {
    expect(bannerRoute(item)).toBe(route)
  })

  it('opens a web address in the web-view page', () => {
    const { route, query } = parseRoute(bannerRoute({ type: 1, val: 'https://a.b/?c=1&d=2' })!)
    expect([route, JSON.parse(query.url!)]).toEqual([
      'topic/setting/url_webview',
      { url: 'https://a.b/?c=1&d=2' },
    ])
  })
})

it.each([
  '/pages/author_login?code=stranger',
  '/pages/author',
  '../author_login?code=stranger',
  './x/../bind_phone?id=7',
  '/pages/login/applebind_phone?third_id=7',
  'bind_wxphone',
])('a link does not open an inner step of the login: %s', (text) => {
  expect(openPage(text)).toBe(false)
  expect(stack.push).not.toHaveBeenCalled()
})
