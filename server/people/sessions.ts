import { randomBytes } from 'node:crypto'
import { store, type User } from '../store'

const DAY = 86400
/** A login that nobody uses for so long ends by itself. */
const IDLE = 90 * DAY

/** The part before "_" is all that the service socket is told. */
const newToken = () => `${randomBytes(16).toString('hex')}_${randomBytes(8).toString('hex')}`

/** Gives the token of a new login. */
export function signIn({ id }: User, now: number, token = newToken()) {
  store.sessions.set(token, { userId: id, usedAt: now })
  return token
}

/** Whoever signed in with this token, or null for a guest. */
export function signedIn(token: string, now: number): User | null {
  const session = store.sessions.get(token)
  if (!session) return null
  if (now > session.usedAt + IDLE) store.sessions.delete(token)
  else if (now > session.usedAt + DAY) session.usedAt = now
  return (store.sessions.has(token) && store.users.find(({ id }) => id === session.userId)) || null
}

/** Ends the user's logins on all phones, but for the one that asks. */
export function endLogins(userId: number, but: string) {
  for (const [token, session] of store.sessions)
    if (session.userId === userId && token !== but) store.sessions.delete(token)
}
