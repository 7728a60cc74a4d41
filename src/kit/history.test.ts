// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { syncHistory, startHistory, type HistoryPage } from './history'

test('keeps a page that opens while the browser still goes back from a closed sheet', async () => {
  const handleBack = vi.fn(() => true)
  startHistory({ handleBack, handleForward: vi.fn(), open: vi.fn() })
  const goods: HistoryPage = { route: 'goods', query: {} }
  const order: HistoryPage = { route: 'order', query: {} }
  syncHistory([goods, { ...goods, isLayer: true }])

  const stepped = new Promise((done) => window.addEventListener('popstate', done, { once: true }))
  syncHistory([goods])
  syncHistory([goods, order])
  await stepped
  expect(handleBack).not.toHaveBeenCalled()
  expect(history.state).toEqual([goods, order])
})
