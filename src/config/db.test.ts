import { expect, it, vi } from 'vitest'
import { db } from './db'

it('holds what the phone has no room for as long as the app is open, and leaves no earlier value behind', () => {
  const kept = new Map<string, string>()
  const setItem = vi.fn((key: string, text: string) => void kept.set(key, text))
  const storage = {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem,
    removeItem: (key: string) => kept.delete(key),
  }
  vi.stubGlobal('localStorage', storage)
  vi.stubGlobal('sessionStorage', undefined)
  expect(db.set('orderList', [{ id: 1, nums: 1 }])).toBe(true)
  setItem.mockImplementation(() => {
    throw new Error('quota')
  })
  expect(db.set('orderList', [{ id: 2, nums: 1 }])).toBe(false)
  expect(db.get('orderList')).toEqual([{ id: 2, nums: 1 }])
  expect(kept).toEqual(new Map())
  expect(db.keys()).toEqual(['orderList'])
})
