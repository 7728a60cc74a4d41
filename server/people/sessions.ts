import { createHash, randomBytes } from 'node:crypto'
import { findUser, store, type User } from '../store'
import { DAY } from '../time'
import { notify } from './notify'

/** A login that is not used for this long expires. */
const LOGIN_LIFETIME = 90 * DAY

/** Maximum number of logins of one user; the oldest is deleted. */
const MAX_LOGINS = 20

/** The service socket gets only the part before "_". */
const newToken = () => `${randomBytes(16).toString('hex')}_${randomBytes(8).toString('hex')}`

/** Creates a login, and returns its token. Restores the account if the user had closed it. */
export function signIn(user: User, now: number, token = newToken()) {
  if (user.givenUpAt) {
    delete user.givenUpAt
    notify(user.id, {
      code: 'account_kept',
      title: '账号已恢复使用',
      content: '您已重新登录，之前的注销申请已取消。',
      at: now,
      jump: '',
    })
  }
  store.sessions.set(token, { userId: user.id, usedAt: now })
  const own = [...store.sessions].filter(([, { userId }]) => userId === user.id)
  for (const [old] of own.slice(0, -MAX_LOGINS)) store.sessions.delete(old)
  return token
}

export function findSignedInUser(token: string, now: number): User | null {
  const session = store.sessions.get(token)
  if (!session) return null
  if (now > session.usedAt + LOGIN_LIFETIME) store.sessions.delete(token)
  else if (now > session.usedAt + DAY) session.usedAt = now
  return (store.sessions.has(token) && findUser(session.userId)) || null
}

/** Finds a login of the user by its hash. */
export function findToken(userId: number, digest: unknown) {
  for (const [token, session] of store.sessions)
    if (session.userId === userId && createHash('md5').update(token).digest('hex') === digest) return token
  return ''
}

export function endLogins(userId: number, exceptToken?: string) {
  for (const [token, session] of store.sessions)
    if (session.userId === userId && token !== exceptToken) store.sessions.delete(token)
}
