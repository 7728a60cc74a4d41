import { beforeEach, expect, it, vi } from 'vitest'
import type { UserInfo } from '@/contract/user'

const storage = vi.hoisted(() => new Map<string, unknown>())
vi.mock('@/kit/storage', () => ({
  readKey: (key: string) => storage.get(key),
  writeKey: (key: string, value: unknown) => void storage.set(key, value),
  removeKey: (key: string) => void storage.delete(key),
  storedKeys: () => [...storage.keys()],
}))
const { beginSession, endSession, saveUser, storedToken } = await import('./session')

const signIn = (id: number) => {
  beginSession(`login of ${id}`)
  saveUser({ id } as UserInfo)
}

beforeEach(() => storage.clear())

it('keeps the data for the next login of the same user, and clears it for another user', () => {
  signIn(1)
  storage
    .set('orderInvoice', { name: '沈知微' })
    .set('key of a page to come', 1)
    .set('agree', true)
    .set('food_pop_2024-3-7', 1)
  endSession()
  signIn(1)
  expect(storage.get('orderInvoice')).toEqual({ name: '沈知微' })
  endSession()
  signIn(2)
  expect(Object.fromEntries(storage)).toEqual({
    token: 'login of 2',
    userInfo: { id: 2 },
    $owner: 2,
    agree: true,
    'food_pop_2024-3-7': 1,
  })
})

it.each([5, { a: 1 }, [1]])('ignores a stored token that is not a string (%j)', (value) => {
  storage.set('token', value)
  expect(storedToken()).toBe('')
})
