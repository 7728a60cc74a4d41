import { beforeEach, expect, it, vi } from 'vitest'
import type { Page } from '@/kit/stack'

const stack = vi.hoisted(() => ({ pages: [] as Page[] }))
vi.mock('@/kit/stack', () => ({ pages: () => stack.pages }))
vi.useFakeTimers()

const { pageObserver: observer } = await import('./pageObserver')
const { events } = await import('./events')
const { trail } = await import('./shared')

type Tab = (tab: number) => void
let chooseTab: Tab = () => {}

function page(route: string, query = {}) {
  const vm = { app_checked: 1, $watch: (_: string, changed: Tab) => (chooseTab = changed) }
  return { route, query, vm } as unknown as Page
}

const stays: [string, number][] = []
events.on('index_stopover_time', ({ path, stay_time }) => stays.push([path, stay_time]))

beforeEach(() => {
  stays.length = 0
})

it('counts the time on the main tab page per tab, and not while the page is hidden', () => {
  const tab = page('pages/tab/tab')
  stack.pages = [tab]
  observer.load!(tab)
  observer.show!(tab)
  vi.advanceTimersByTime(5999)
  chooseTab(3)
  vi.advanceTimersByTime(2000)
  observer.hide!(tab)
  vi.advanceTimersByTime(60_000)
  observer.hide!(tab)
  expect(stays).toEqual([
    ['pages/tab/tab?active=1', 5],
    ['pages/tab/tab?active=3', 2],
  ])
})

it('remembers the previous page, but not the guide', () => {
  for (const one of [page('a', { id: '1' }), page('pages/guide/guide'), page('b')]) {
    stack.pages = [one]
    observer.show!(one)
  }
  expect(trail).toMatchObject({ referrer: 'a?id=1', newReferrer: 'b' })
})

it('ignores a back press that was meant for the previous page', () => {
  observer.show!(page('a'))
  vi.advanceTimersByTime(599)
  expect(observer.isBackIgnored!(page('a'))).toBe(true)
  vi.advanceTimersByTime(1)
  expect(observer.isBackIgnored!(page('a'))).toBe(false)
})
