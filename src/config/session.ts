import type { UserInfo } from '@/contract/user'
import { db } from './db'
import { staysOnPhone } from './stored'

/** The login's token, or the empty text for a guest. */
export function storedToken(): string {
  const token: unknown = db.get('token')
  // Pages of the H5 site can write to the store too.
  return typeof token === 'string' ? token : ''
}

/** False when the phone will not know it at the next start. */
export function beginSession(token: string) {
  return db.set('token', token)
}

/** The user stays known: when the same one signs in again, what he was at is still there. */
export function endSession() {
  db.del('token')
  db.del('userInfo')
}

export function knownUser(): UserInfo | null {
  return db.get('userInfo') || null
}

/** The id of whoever is signed in, or was signed in last. */
export function ownerId() {
  return db.get('$owner') || null
}

/** When somebody else signs in on this phone, what the last user left is gone before anybody hears of it. */
export function keepUser(user: UserInfo) {
  const owner = ownerId()
  if (owner && owner !== user.id) db.keys().filter(isLeftBehind).forEach(db.del)
  db.set('$owner', user.id)
  db.set('userInfo', user)
}

function isLeftBehind(key: string) {
  return key !== 'token' && !staysOnPhone(key)
}
