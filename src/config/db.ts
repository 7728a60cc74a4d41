import { readKey, removeKey, storedKeys, writeKey } from '@/kit/storage'

/** The app's persistent store. Nothing here throws; a key that is absent reads as the empty text. */
export const db = {
  // The caller knows what it stored under a key; the store does not.
  get<T = unknown>(key: string): T | '' | false {
    try {
      return (readKey(key) ?? '') as T
    } catch {
      return false
    }
  },

  /**
   * False when the value could not be kept. The old value is gone then too: a page that hands something over
   * must not find what an earlier one left there.
   */
  set(key: string, value: unknown) {
    try {
      writeKey(key, value)
      return true
    } catch (error) {
      console.warn(`Could not store "${key}"`, error)
      db.del(key)
      return false
    }
  },

  del(key: string) {
    try {
      removeKey(key)
    } catch {
      return false
    }
  },

  /** Removes everything the app stored, the login included. */
  clear() {
    try {
      storedKeys().forEach(removeKey)
    } catch {
      return false
    }
  },

  keys: storedKeys,
}
