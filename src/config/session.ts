import type { UserInfo } from '@/contract/user'
import { db } from './db'
import { isPhoneKey } from './stored'

/** Returns the login token; empty for a guest. */
export function storedToken(): string {
  const token: unknown = db.get('token')
  // Pages of the H5 site can write to the storage, too.
  return typeof token === 'string' ? token : ''
}

/** Returns false if the token could not be saved: the user is signed out at the next start. */
export function beginSession(token: string) {
  return db.set('token', token)
}

/** Clears the login and its user record. The user's other data stays, for the next login of the same user. */
export function endSession() {
  db.del('token')
  db.del('userInfo')
}

export function savedUser(): UserInfo | null {
  return db.get('userInfo') || null
}

/** Id of the user who is signed in, or was signed in last. */
export function ownerId() {
  return db.get('$owner') || null
}

/** Saves the user record. Clears the data of the previous user first, if that was another one. */
export function saveUser(user: UserInfo) {
  const owner = ownerId()
  if (owner && owner !== user.id) db.keys().filter(isUserKey).forEach(db.del)
  db.set('$owner', user.id)
  db.set('userInfo', user)
}

/** Changes the saved record of a user after the server has saved `fields`, if this user is still signed in. */
export function updateSavedUser(id: number | undefined, fields: Partial<UserInfo>) {
  const user = savedUser()
  if (user && user.id === id) db.set('userInfo', { ...user, ...fields })
}

function isUserKey(key: string) {
  return key !== 'token' && !isPhoneKey(key)
}
