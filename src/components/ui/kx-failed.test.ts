// @vitest-environment jsdom
import { createApp, h } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import type { Page } from '@/kit/stack'
import { hideToast, keepHiddenRefusal, toastRequestError, uiState } from '@/kit/ui'
import { PAGE } from '@/kit/whileShown'
import KxFailed from './kx-failed.vue'

vi.mock('./kx-empty.vue', () => ({
  default: { props: ['text'], render: ({ text }: { text: string }) => h('p', text) },
}))

const tick = () => new Promise((done) => setTimeout(done))

/** No page is on top, so another one covers this page. */
function showOnCoveredPage() {
  const place = document.createElement('div')
  createApp(KxFailed)
    .provide(PAGE, {} as Page)
    .mount(place)
  return place.textContent
}

beforeEach(hideToast)

it.each([
  ['that was sent before', () => keepHiddenRefusal('店铺不存在')],
  ['that was sent after', () => toastRequestError('店铺不存在', true)],
])('a covered page shows the refusal of a request %s another page covered it', async (_, refuse) => {
  refuse()
  expect(showOnCoveredPage()).toContain('店铺不存在')
  await tick()
  expect(uiState.toast).toBeNull()
})

it('a covered page leaves an earlier error to the top page', async () => {
  toastRequestError('库存不足', true)
  await tick()
  expect(showOnCoveredPage()).not.toContain('库存不足')
  expect(uiState.toast?.text).toBe('库存不足')
})
