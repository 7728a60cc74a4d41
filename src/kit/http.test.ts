import { beforeEach, expect, test, vi } from 'vitest'
import { http } from './http'

const fetch = vi.fn<typeof globalThis.fetch>()

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', fetch.mockReset())
})

test.each([
  ['repeats a request without a reply once', { repeats: true }, 2],
  ['does not repeat a request that may have changed something', {}, 1],
])('%s', async (_, request, times) => {
  fetch.mockRejectedValue(new TypeError('offline'))
  const reply = http('/api', request)
  await vi.runAllTimersAsync()
  expect(await reply).toBeNull()
  expect(fetch).toHaveBeenCalledTimes(times)
})

test('does not repeat a request after its timeout', async () => {
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(AbortSignal.abort())
  fetch.mockRejectedValue(new DOMException('late', 'TimeoutError'))
  const reply = http('/api', { repeats: true })
  await vi.runAllTimersAsync()
  expect(await reply).toBeNull()
  expect(fetch).toHaveBeenCalledTimes(1)
})
