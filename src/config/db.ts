import { isPerWindow, type Stored } from './stored'
import { windowStorage, readKey, removeKey, storedKeys, writeKey } from '@/kit/storage'

/** What this window has in hand, unless somebody else has signed in since. */
function inHand(key: string, value: unknown) {
  const own = windowStorage.read(key) as { owner: unknown; value: unknown } | null
  return own && own.owner === readKey('$owner') ? own.value : value
}

/** For what has to outlast this run, when `set` says that it does not. */
export const NO_ROOM = '手机空间不足，请及时清理'

/** The app's persistent store. Nothing here throws; a key that is absent reads as the empty text. */
export const db = {
  get<Key extends keyof Stored>(key: Key): Stored[Key] | '' | false {
    try {
      const value = readKey(key) ?? ''
      return (value && isPerWindow(key) ? inHand(key, value) : value) as Stored[Key]
    } catch {
      return false
    }
  },

  /** False when the phone has no room: the value is there as long as the app is open. */
  set<Key extends keyof Stored>(key: Key, value: Stored[Key]) {
    if (isPerWindow(key)) windowStorage.write(key, { owner: readKey('$owner'), value })
    return writeKey(key, value)
  },

  del(key: string) {
    removeKey(key)
    if (isPerWindow(key)) windowStorage.remove(key)
  },

  /** Removes everything the app stored, the login included. */
  clear() {
    storedKeys().forEach(removeKey)
  },

  keys: storedKeys as () => (keyof Stored)[],
}
