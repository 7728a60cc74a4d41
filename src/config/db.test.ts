import { expect, it, vi } from 'vitest'
import { db } from './db'

it('keeps a value until the app is closed if the storage is full, and removes the older value', () => {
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
