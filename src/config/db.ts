import { isInHand, type Stored } from './stored'
import { ofWindow, readKey, removeKey, storedKeys, writeKey } from '@/kit/storage'

/** What this window has in hand, unless somebody else has signed in since. */
function inHand(key: string, value: unknown) {
  const own = ofWindow.read(key) as { owner: unknown; value: unknown } | null
  return own && own.owner === readKey('$owner') ? own.value : value
}

/** For what has to outlast this run, when `set` says that it does not. */
export const NO_ROOM = '手机空间不足，请及时清理'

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

  /** False when the phone has no room: the value is there as long as the app is open. */
  set<Key extends keyof Stored>(key: Key, value: Stored[Key]) {
    if (isInHand(key)) ofWindow.write(key, { owner: readKey('$owner'), value })
    return writeKey(key, value)
  },

  del(key: string) {
    removeKey(key)
    if (isInHand(key)) ofWindow.remove(key)
  },

  /** Removes everything the app stored, the login included. */
  clear() {
    storedKeys().forEach(removeKey)
  },

  keys: storedKeys as () => (keyof Stored)[],
}
