// @vitest-environment jsdom
import type { Component, ComponentPublicInstance } from 'vue'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { HistoryPage, HistoryHandlers } from './history'
import type { Query } from './route'

const syncHistory = vi.hoisted(() => vi.fn<(pages: HistoryPage[]) => void>())
let user: HistoryHandlers
vi.mock('./history', () => ({
  syncHistory,
  startHistory(moves: HistoryHandlers) {
    user = moves
    return { address: '/tab', pages: null }
  },
}))

let stack: typeof import('./stack')
let calls: string[]
let load: (route: string) => Promise<Component>
let pagesKeptOpen: string[]

/** Replaces the frame: creates the component of every rendered page. */
async function draw() {
  await new Promise((done) => setTimeout(done))
  for (const page of [...stack.renderedPages]) {
    if (!page.component || page.vm) continue
    const told = (name: string) => () => void calls.push(`${page.route} ${name}`)
    const $options = {
      pageLoad(query: Query) {
        told('load')()
        delete query.once
      },
      pageShow: told('show'),
      pageReturn: told('return'),
      pageHide: told('hide'),
      pageUnload: told('unload'),
      pageBack: () => pagesKeptOpen.includes(page.route),
    }
    stack.pageCreated(page, { $options } as unknown as ComponentPublicInstance)
    stack.pageMounted(page)
  }
}

async function after(move: () => unknown) {
  calls = []
  move()
  await draw()
  return calls
}

const open = () => stack.pages().map((page) => page.route)

beforeEach(async () => {
  vi.resetModules()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  stack = await import('./stack')
  load = async () => ({})
  pagesKeptOpen = []
  calls = []
  stack.startPages({
    entry: 'entry',
    styleOf: (route) =>
      ({ tab: { isTabBar: true as const }, other: { isTabBar: true as const }, a: {}, b: {}, c: {} })[route],
    load: (route) => load(route),
  })
  await draw()
})

describe('the page stack', () => {
  it('calls the hooks of pages in order', async () => {
    expect(calls).toEqual(['tab load', 'tab show'])
    expect(await after(() => stack.push('/a'))).toEqual(['tab hide', 'a load', 'a show'])
    expect(await after(() => stack.replace('/b'))).toEqual(['a hide', 'a unload', 'b load', 'b show'])
    expect(await after(() => stack.back())).toEqual(['b hide', 'b unload', 'tab show', 'tab return'])
  })

  it('does not open an address that is not a page', async () => {
    for (const text of ['/nowhere', '/A', 'javascript:alert(1)', 'https://a.b/a', ''])
      expect(stack.push(text), text).toBe(false)
    expect(stack.push('/tab')).toBe(false)
    expect(stack.back()).toBe(false)
    expect(open()).toEqual(['tab'])
  })

  it('keeps the address of a page that changes its query', async () => {
    await after(() => stack.push('/a?id=1&once=1'))
    expect(stack.topPage()!.query).toEqual({ id: '1', once: '1' })
  })

  it('closes all pages except the tab pages when a tab is chosen', async () => {
    await after(() => stack.push('/a'))
    expect(await after(() => stack.switchTab('/other?x=1'))).toEqual([
      'a hide',
      'a unload',
      'other load',
      'other show',
    ])
    expect(await after(() => stack.switchTab('/tab'))).toEqual(['other hide', 'tab show', 'tab return'])
    expect(await after(() => stack.relaunch('/c'))).toEqual([
      'tab hide',
      'tab unload',
      'other unload',
      'c load',
      'c show',
    ])
  })

  it('replaces a covered page without affecting the top one', async () => {
    await after(() => stack.push('/a'))
    const [, lower] = stack.pages()
    await after(() => stack.push('/b'))
    expect(await after(() => stack.replace('/c', lower))).toEqual(['a unload'])
    expect(open()).toEqual(['tab', 'c', 'b'])
    expect(stack.replace('/c', lower)).toBe(false)
    expect(await after(() => stack.back())).toEqual(['b hide', 'b unload', 'c load', 'c show'])
  })

  it('opens a page at once if its code was loaded in advance', async () => {
    await stack.preloadPages('a', 'b')
    stack.push('/b')
    expect(stack.topPage()).toMatchObject({ route: 'b', phase: 'entering' })
  })

  it('does not start a page that was closed while its code was loading', async () => {
    let arrive = (_code: Component) => {}
    load = () => new Promise((done) => (arrive = done))
    await after(() => stack.push('/a'))
    await after(() => stack.back())
    expect(await after(() => arrive({}))).toEqual([])
  })

  it('closes a page whose code cannot be loaded, but keeps one that replaced another', async () => {
    load = () => Promise.reject(new Error('offline'))
    await after(() => stack.push('/a'))
    expect(open()).toEqual(['tab'])
    await after(() => stack.switchTab('/other'))
    expect(open()).toEqual(['tab'])
    await after(() => stack.relaunch('/a'))
    expect(stack.topPage()).toMatchObject({ route: 'a', isBroken: true })
    load = async () => ({})
    expect(await after(() => stack.loadPageCode(stack.topPage()!))).toEqual(['a load', 'a show'])
    expect(await after(() => stack.switchTab('/other'))).toEqual([
      'a hide',
      'a unload',
      'other load',
      'other show',
    ])
  })

  it('lets a sheet, then the page, handle the back button', async () => {
    await after(() => stack.push('/a'))
    const closeSheet = vi.fn()
    const gone = stack.closeOnBack(closeSheet)
    expect(user.handleBack(1, false)).toBe(false)
    expect(closeSheet).toHaveBeenCalledOnce()
    gone()
    pagesKeptOpen = ['a']
    expect(user.handleBack(1, false)).toBe(false)
    expect(stack.goBack()).toBe(false)
    expect(open()).toEqual(['tab', 'a'])
    pagesKeptOpen = []
    expect(user.handleBack(1, false)).toBe(true)
    expect(open()).toEqual(['tab'])
  })

  it('opens all pages again for another user', async () => {
    await after(() => stack.switchTab('/other'))
    await after(() => stack.push('/a'))
    const told = await after(() => stack.reopenPages())
    expect(told).toEqual(['a hide', 'tab unload', 'other unload', 'a unload', 'a load', 'a show'])
    expect(await after(() => stack.back())).toEqual(['a hide', 'a unload', 'other load', 'other show'])
  })

  it('closes the sheet over the first page with the back button, and not the app', async () => {
    await draw()
    const gone = stack.closeOnBack(() => gone())
    expect(syncHistory.mock.lastCall![0]).toHaveLength(2)
    expect(user.handleBack(1, false)).toBe(false)
    expect(syncHistory.mock.lastCall![0]).toHaveLength(1)
    expect(open()).toEqual(['tab'])
  })
  it('closes a dialog with the back button, also if another page has opened below it', async () => {
    await after(() => stack.push('/a'))
    const closeDialog = vi.fn()
    stack.closeOnBack(closeDialog, 'app')
    await after(() => stack.push('/b'))
    expect(user.handleBack(1, false)).toBe(false)
    expect(closeDialog).toHaveBeenCalledOnce()
  })

  it('stays on the page if the user goes back while code for a tap is loading', async () => {
    await after(() => stack.push('/a'))
    const { loadForTap, uiState } = await import('./ui')
    const code = loadForTap(() => new Promise(() => {}))
    expect(user.handleBack(1, false)).toBe(false)
    expect(await code).toBeNull()
    expect([uiState.opening, uiState.toast]).toEqual([0, null])
    expect(user.handleBack(1, false)).toBe(true)
  })

  it('stays on the first page, or returns to the last tab, if the user goes back during a load', async () => {
    const { loadForTap } = await import('./ui')
    const code = loadForTap(() => new Promise(() => {}))
    await draw()
    expect(syncHistory.mock.lastCall![0], 'going back does not leave the app').toHaveLength(2)
    expect(user.handleBack(1, false)).toBe(false)
    expect(await code).toBeNull()
    await draw()
    expect(syncHistory.mock.lastCall![0]).toHaveLength(1)

    load = () => new Promise(() => {})
    await after(() => stack.switchTab('/other'))
    expect(await after(() => user.handleBack(1, false))).toEqual(['tab show', 'tab return'])
    expect(open()).toEqual(['tab'])
  })

  it('does not keep a closed page on the screen while a tab page loads slowly', async () => {
    await after(() => stack.relaunch('/a'))
    load = () => new Promise(() => {})
    await after(() => stack.switchTab('/other'))
    await vi.waitFor(() => expect(stack.renderedPages.map(({ route }) => route)).toEqual(['other']))
  })

  it('shows a page only when the user returns to the app', async () => {
    await after(() => stack.push('/a'))
    const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
    document.dispatchEvent(new Event('visibilitychange'))
    await after(() => stack.back())
    expect(stack.topPage()).toMatchObject({ route: 'tab', isShown: false, returns: 0 })
    hidden.mockReturnValue(false)
    document.dispatchEvent(new Event('visibilitychange'))
    expect(stack.topPage()).toMatchObject({ isShown: true, returns: 1 })
  })
})
