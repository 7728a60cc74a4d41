import { beforeEach, expect, it, vi } from 'vitest'
import type { UserInfo } from '@/contract/user'

const kept = vi.hoisted(() => new Map<string, unknown>())
vi.mock('@/kit/storage', () => ({
  readKey: (key: string) => kept.get(key),
  writeKey: (key: string, value: unknown) => void kept.set(key, value),
  removeKey: (key: string) => void kept.delete(key),
  storedKeys: () => [...kept.keys()],
}))
const { beginSession, endSession, keepUser, storedToken } = await import('./session')

const signIn = (id: number) => {
  beginSession(`login of ${id}`)
  keepUser({ id } as UserInfo)
}

beforeEach(() => kept.clear())

it('keeps the data for the next login of the same user, and clears it for another user', () => {
  signIn(1)
  kept
    .set('orderInvoice', { name: '沈知微' })
    .set('key of a page to come', 1)
    .set('agree', true)
    .set('food_pop_2024-3-7', 1)
  endSession()
  signIn(1)
  expect(kept.get('orderInvoice')).toEqual({ name: '沈知微' })
  endSession()
  signIn(2)
  expect(Object.fromEntries(kept)).toEqual({
    token: 'login of 2',
    userInfo: { id: 2 },
    $owner: 2,
    agree: true,
    'food_pop_2024-3-7': 1,
  })
})

it.each([5, { a: 1 }, [1]])('ignores a stored token that is not a string (%j)', (value) => {
  kept.set('token', value)
  expect(storedToken()).toBe('')
})
