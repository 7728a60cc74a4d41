import { beforeEach, describe, expect, it, vi } from 'vitest'

const openPage = vi.hoisted(() => vi.fn())
const stack = vi.hoisted(() => ({ pages: [] as { route: string; query?: object }[] }))
const callHook = vi.hoisted(() => vi.fn())
vi.mock('@/kit/stack', () => ({ callHook, pages: () => stack.pages }))
vi.mock('../common/navigation', () => ({ openPage }))

const links = await import('./links')
const { globalData, get_channel_id } = await import('../shared')

describe('a launch link', () => {
  beforeEach(() => {
    vi.useFakeTimers()
    openPage.mockClear()
    stack.pages = []
  })

  it('opens its page once, after the start pages have closed', () => {
    links.jumpLaunchApp('vomo://extinfoNew/pages/shangpin/shangpin_details?id=5')
    vi.advanceTimersByTime(1000)
    stack.pages = [{ route: 'pages/guide/guideNo' }, { route: 'pages/login/login' }]
    vi.advanceTimersByTime(60_000)
    expect(openPage).not.toHaveBeenCalled()
    stack.pages = [{ route: 'pages/tab/tab' }]
    vi.advanceTimersByTime(5000)
    expect(openPage.mock.calls).toEqual([['/pages/shangpin/shangpin_details?id=5']])
  })

  it('is replaced by a later one, and ignored without its prefix', () => {
    stack.pages = [{ route: 'pages/tab/tab' }]
    links.jumpLaunchApp('vomo://extinfoNew/pages/a')
    links.jumpLaunchApp('vomo://extinfoNew/pages/tab/live_list')
    links.jumpLaunchApp('/pages/b')
    vi.advanceTimersByTime(5000)
    expect(openPage.mock.calls).toEqual([['/pages/tab/live_list']])
  })

  it('reloads its page instead of opening it a second time', () => {
    stack.pages = [{ route: 'pages/tab/tab' }, { route: 'pages/a', query: { id: '5' } }]
    links.jumpLaunchApp('vomo://extinfoNew/pages/a?id=5')
    vi.advanceTimersByTime(5000)
    expect(callHook.mock.calls).toEqual([[stack.pages[1], 'pageReturn']])
    links.jumpLaunchApp('vomo://extinfoNew/pages/a?id=6')
    vi.advanceTimersByTime(5000)
    expect(openPage.mock.calls).toEqual([['/pages/a?id=6']])
  })
})

it.each([
  ['?open_wx_mini=1&__p_name=fdh&s_id=12', '/pages/food/dish_home?s_id=12'],
  ['?open_wx_mini=1&__p_name=fsh&s_id=12&row_no=A3', '/pages/food/shop_home?s_id=12&row_no=A3'],
  ['?open_wx_mini=1&__p_name=fsh', ''],
  ['?open_wx_mini=1&__p_name=bmm&card=88', '/b2b/my_exchange/my_exchange?card=88'],
  ['?open_wx_mini=1&__p_name=food_set', '/pages/food/set?aid='],
  ['?open_wx_mini=1&__p_name=other', ''],
  ['?__p_name=fdh&s_id=12', ''],
])('the mini-program link %s opens %j', (query, path) => {
  expect(links.getMiniJumpPath(`https://h5.shop/${query}`)).toBe(path)
})

it.each([
  ['/pages/food/shop_home?s_id=3&row_no=8', ['/pages/food/dish_home?s_id=3&row_no=8', true]],
  ['/pages/food/set?aid=1', ['/pages/food/dish_set?aid=1', true]],
  ['/pages/food/dish_home?s_id=3', ['/pages/food/dish_home?s_id=3']],
])('the path %s leads to the current food page', (path, result) => {
  const done = vi.fn()
  links.change_path_to_dish2(path, done)
  expect(done.mock.calls).toEqual([result])
})

it('reads and removes single parameters of a link', () => {
  expect(links.getQueryString('y', 'a?x=1&y=2#z')).toBe('2')
  expect(links.getQueryString('y', 'a?xy=3')).toBe('')
  expect(links.delUrlParams('/p?scene=5&a=1', 'scene')).toBe('/p?&a=1')
  expect(links.delUrlParams('/p?a=1&t=5&b=2&t=5', 't')).toBe('/p?a=1&b=2')
})

it('a scanned link sets the channel until another one does', () => {
  expect(get_channel_id()).toBe('0')
  links.take_channel_and_scene('https://h5.shop/?channel_id=77&scene=')
  links.take_channel_and_scene('https://h5.shop/?x=1')
  expect([get_channel_id(), globalData.$scene]).toEqual(['77', ''])
})
