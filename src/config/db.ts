import { isInHand, type Stored } from './stored'
import { ofWindow, readKey, removeKey, storedKeys, writeKey } from '@/kit/storage'

/** What this window has in hand, unless somebody else has signed in since. */
function inHand(key: string, value: unknown) {
  const own = ofWindow.read(key) as { owner: unknown; value: unknown } | null
  return own && own.owner === readKey('$owner') ? own.value : value
}

/** The app's persistent store. Nothing here throws; a key that is absent reads as the empty text. */
export const db = {
  get<Key extends keyof Stored>(key: Key): Stored[Key] | '' | false {
    try {
      const value = readKey(key) ?? ''
      return (value && isInHand(key) ? inHand(key, value) : value) as Stored[Key]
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
      if (isInHand(key)) ofWindow.write(key, { owner: readKey('$owner'), value })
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
      if (isInHand(key)) ofWindow.remove(key)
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
