// @vitest-environment jsdom
import { createApp, nextTick, shallowReactive } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import type { Page } from './stack'
import { PAGE, poll } from './whileShown'

beforeEach(() => void vi.useFakeTimers())

test('a poll goes on after an error, and ends while the user does not see the page', async () => {
  const page = shallowReactive({ isShown: true }) as Page
  const request = vi.fn<() => Promise<string | false>>().mockResolvedValue('reply')
  const handle = vi.fn()
  createApp({ created: () => poll(1000, request, handle), render: () => null })
    .provide(PAGE, page)
    .mount(document.createElement('div'))
  request.mockResolvedValueOnce(false)
  await vi.advanceTimersByTimeAsync(1000)
  expect(handle).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1000)
  expect(handle).toHaveBeenCalledTimes(1)

  let reply = (_text: string) => {}
  request.mockReturnValueOnce(new Promise((done) => (reply = done)))
  await vi.advanceTimersByTimeAsync(1000)
  page.isShown = false
  await nextTick()
  reply('late')
  await vi.advanceTimersByTimeAsync(5000)
  expect([request.mock.calls.length, handle.mock.calls.length]).toEqual([3, 1])

  page.isShown = true
  await vi.advanceTimersByTimeAsync(1000)
  expect(handle).toHaveBeenCalledTimes(2)
})
