import { expect, it, vi } from 'vitest'
import { db } from './db'

const createStorage = (kept = new Map<string, string>()) => ({
  getItem: (key: string) => kept.get(key) ?? null,
  setItem: vi.fn((key: string, text: string) => void kept.set(key, text)),
  removeItem: (key: string) => kept.delete(key),
})

it('keeps a value until the app is closed if the storage is full, and removes the older value', () => {
  const kept = new Map<string, string>()
  const storage = createStorage(kept)
  vi.stubGlobal('localStorage', storage)
  vi.stubGlobal('sessionStorage', undefined)
  expect(db.set('orderList', [{ id: 1, nums: 1 }])).toBe(true)
  storage.setItem.mockImplementation(() => {
    throw new Error('quota')
  })
  expect(db.set('orderList', [{ id: 2, nums: 1 }])).toBe(false)
  expect(db.get('orderList')).toEqual([{ id: 2, nums: 1 }])
  expect(kept).toEqual(new Map())
  expect(db.keys()).toEqual(['orderList'])
})

it('keeps the value of this window when another window deletes its own', () => {
  const shared = createStorage()
  vi.stubGlobal('localStorage', shared)
  vi.stubGlobal('sessionStorage', createStorage())
  db.set('recordImgs', ['a.jpg'])
  shared.removeItem('app.recordImgs')
  expect(db.get('recordImgs')).toEqual(['a.jpg'])
  db.del('recordImgs')
  expect(db.get('recordImgs')).toBe('')
})
