import { createHash, randomBytes } from 'node:crypto'
import { NoticeGroup } from '../../src/contract/codes'
import { store, type User } from '../store'
import { notify } from './notify'

const DAY = 86400
/** A login that nobody uses for so long ends by itself. */
const IDLE = 90 * DAY

/** So many phones stay signed in; the oldest login gives way. */
const MOST_LOGINS = 20

/** The part before "_" is all that the service socket is told. */
const newToken = () => `${randomBytes(16).toString('hex')}_${randomBytes(8).toString('hex')}`

/** Gives the token of a new login. Who comes back to an account that he gave up keeps it. */
export function signIn(user: User, now: number, token = newToken()) {
  if (user.givenUpAt) {
    delete user.givenUpAt
    notify(user.id, {
      group: NoticeGroup.system,
      code: 'account_kept',
      title: '账号已恢复使用',
      content: '您已重新登录，之前的注销申请已取消。',
      at: now,
      jump: '',
    })
  }
  store.sessions.set(token, { userId: user.id, usedAt: now })
  const own = [...store.sessions].filter(([, { userId }]) => userId === user.id)
  for (const [old] of own.slice(0, -MOST_LOGINS)) store.sessions.delete(old)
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

/** The login of a user of which somebody has no more than the digest. */
export function tokenOf(userId: number, digest: unknown) {
  for (const [token, session] of store.sessions)
    if (session.userId === userId && createHash('md5').update(token).digest('hex') === digest) return token
  return ''
}

/** Ends the user's logins on all phones, but for the one with this token. */
export function endLogins(userId: number, but?: string) {
  for (const [token, session] of store.sessions)
    if (session.userId === userId && token !== but) store.sessions.delete(token)
}
