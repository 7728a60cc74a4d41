import { isPerWindow, type Stored } from './stored'
import { windowStorage, readKey, removeKey, storedKeys, writeKey } from '@/kit/storage'

/** Returns the value that this window has saved. If it has none, or `$owner` has changed since, returns `value`. */
function windowValue(key: string, value: unknown) {
  const own = windowStorage.read(key) as { owner: unknown; value: unknown } | null
  return own && own.owner === readKey('$owner') ? own.value : value
}

/** Message for the user if a login or a purchase could not be saved. */
export const STORAGE_FULL = '手机空间不足，请及时清理'

/** The storage of the phone. `get` returns an empty string for a missing key, and false for a value that is not JSON. */
export const db = {
  get<Key extends keyof Stored>(key: Key): Stored[Key] | '' | false {
    try {
      const value = readKey(key) ?? ''
      return (isPerWindow(key) ? windowValue(key, value) : value) as Stored[Key]
    } catch {
      return false
    }
  },

  /** Returns false if the value could not be saved: it is lost at the next start. */
  set<Key extends keyof Stored>(key: Key, value: Stored[Key]) {
    if (isPerWindow(key)) windowStorage.write(key, { owner: readKey('$owner'), value })
    return writeKey(key, value)
  },

  del(key: string) {
    removeKey(key)
    if (isPerWindow(key)) windowStorage.remove(key)
  },

  clear() {
    storedKeys().forEach(removeKey)
  },

  keys: storedKeys as () => (keyof Stored)[],
}
