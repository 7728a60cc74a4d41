// @vitest-environment jsdom
import { createApp, h } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import type { Page } from '@/kit/stack'
import { rememberTap } from '@/kit/tappedCard'
import { hideToast, reportRequestError, uiState } from '@/kit/ui'
import { PAGE } from '@/kit/whileShown'
import KxFailed from './kx-failed.vue'

vi.mock('./kx-empty.vue', () => ({
  default: { props: ['text'], render: ({ text }: { text: string }) => h('p', text) },
}))

const tick = () => new Promise((done) => setTimeout(done))

/** No page is on top, so any given page is covered. */
function show(page?: Page) {
  const place = document.createElement('div')
  const app = createApp(KxFailed)
  if (page) app.provide(PAGE, page)
  app.mount(place)
  return place.textContent
}

beforeEach(hideToast)

it('the error of a covered page does not hide that of a tap', async () => {
  const failTap = () => reportRequestError({ text: '网络错误,请重试' })
  const showOnCoveredPage = () => void show({} as Page)
  const failCoveredPage = () => {
    reportRequestError({ text: '网络错误,请重试', hasLeft: true })
    showOnCoveredPage()
  }
  for (const steps of [
    // Some requests do not report a lost network.
    [showOnCoveredPage, failTap],
    [failCoveredPage, failTap],
    [failTap, failCoveredPage],
    [failTap, tick, failCoveredPage],
  ]) {
    hideToast()
    for (const step of steps) await step()
    await tick()
    expect(uiState.toast).not.toBeNull()
  }
})

it('requests that fail together are not shown twice, but a later tap gets its own message', async () => {
  const fail = () => reportRequestError({ text: '网络错误,请重试' })
  fail()
  await tick()
  expect(uiState.toast).not.toBeNull()
  fail()
  show()
  fail()
  await tick()
  expect(uiState.toast).toBeNull()
  document.body.addEventListener('click', rememberTap, { once: true })
  document.body.click()
  fail()
  await tick()
  expect(uiState.toast).not.toBeNull()
})

it.each([false, true])(
  'shows a refusal instead of its toast (the user has left the page: %j)',
  async (hasLeft) => {
    reportRequestError({ text: '店铺不存在', isRefusal: true, hasLeft })
    expect(show()).toContain('店铺不存在')
    await tick()
    expect(uiState.toast).toBeNull()
  },
)

it('leaves an earlier error alone, which may be that of another page', async () => {
  reportRequestError({ text: '库存不足', isRefusal: true })
  await tick()
  expect(show()).not.toContain('库存不足')
  expect(uiState.toast?.text).toBe('库存不足')
})
