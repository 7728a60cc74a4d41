import { beforeEach, expect, test, vi } from 'vitest'
import { sendOnce } from './sendOnce'

const MINUTE = 60_000

beforeEach(() => void vi.useFakeTimers())

/** Sends the action and returns its id. */
async function send(action: unknown, reply: unknown) {
  let id = ''
  await sendOnce(action, async (tap_id) => {
    id = tap_id
    return reply
  })
  return id
}

test('an action keeps its id until a reply arrives, but not for long', async () => {
  const lost = await send(['cart', 1], false)
  expect(await send(['cart', 2], false)).not.toBe(lost)
  vi.advanceTimersByTime(4 * MINUTE)
  expect(await send(['cart', 1], false)).toBe(lost)
  vi.advanceTimersByTime(4 * MINUTE)
  expect(await send(['cart', 1], true)).toBe(lost)
  const next = await send(['cart', 1], false)
  expect(next).not.toBe(lost)
  vi.advanceTimersByTime(6 * MINUTE)
  expect(await send(['cart', 1], true)).not.toBe(next)
})
