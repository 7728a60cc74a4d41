import { randomBytes } from 'node:crypto'
import { store, type User } from '../store'

/** Gives the token of a new login. The part before "_" is all that the service socket is told. */
export function signIn(user: User) {
  const token = `${randomBytes(16).toString('hex')}_${randomBytes(8).toString('hex')}`
  store.sessions.set(token, user.id)
  return token
}

/** Ends the user's logins on all phones, but for the one that asks. */
export function endLogins(userId: number, but = '') {
  for (const [token, owner] of store.sessions)
    if (owner === userId && token !== but) store.sessions.delete(token)
}
