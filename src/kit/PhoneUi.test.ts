// @vitest-environment jsdom
import { createApp, nextTick, shallowReactive } from 'vue'
import { expect, it, vi } from 'vitest'
import PhoneUi from './PhoneUi.vue'
import { topPage, type Page } from './stack'
import { loading, uiState } from './ui'

vi.mock('./stack', { spy: true })

it('hides the loading indicator when its page closes, but not that of the next page', async () => {
  createApp(PhoneUi).mount(document.createElement('div'))
  const [page, next] = [1, 2].map((id) => shallowReactive({ id, isClosed: false }) as Page)
  vi.mocked(topPage).mockReturnValue(page)
  loading()
  page!.isClosed = true
  await nextTick()
  expect(uiState.loading).toBeNull()

  vi.mocked(topPage).mockReturnValue(next)
  loading()
  await nextTick()
  expect(uiState.loading).not.toBeNull()
})
