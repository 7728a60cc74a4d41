import type { Stored } from './stored'
import { readKey, removeKey, storedKeys, writeKey } from '@/kit/storage'

/** The app's persistent store. Nothing here throws; a key that is absent reads as the empty text. */
export const db = {
  get<Key extends keyof Stored>(key: Key): Stored[Key] | '' | false {
    try {
      return (readKey(key) ?? '') as Stored[Key]
    } catch {
      return false
    }
  },

  /**
   * False when the value could not be kept. The old value is gone then too: a page that hands something over
   * must not find what an earlier one left there.
   */
  set<Key extends keyof Stored>(key: Key, value: Stored[Key]) {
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

  keys: storedKeys as () => (keyof Stored)[],
}
