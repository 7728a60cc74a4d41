import { expect, it, vi } from 'vitest'
import { db } from './db'

it('does not leave an earlier hand-off in place of one that could not be kept', () => {
  const kept = new Map<string, string>()
  const setItem = vi.fn((key: string, text: string) => void kept.set(key, text))
  const storage = {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem,
    removeItem: (key: string) => kept.delete(key),
  }
  vi.stubGlobal('localStorage', storage)
  vi.stubGlobal('sessionStorage', { ...storage, getItem: () => null, setItem: () => {} })
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  expect(db.set('orderList', [{ id: 1, nums: 1 }])).toBe(true)
  expect(db.get('orderList')).toEqual([{ id: 1, nums: 1 }])
  setItem.mockImplementation(() => {
    throw new Error('quota')
  })
  expect(db.set('orderList', [{ id: 2, nums: 1 }])).toBe(false)
  expect(db.get('orderList')).toBe('')
})
