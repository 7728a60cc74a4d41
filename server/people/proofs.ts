import { randomBytes, randomInt, scrypt, timingSafeEqual } from 'node:crypto'
import { promisify } from 'node:util'
import { passwordWeakness } from '../../src/domain/login/password'
import { text } from '../buying/input'
import { refuse, type Call } from '../call'
import { store, type User } from '../store'

/** Checks codes and passwords. Both can be guessed, so the number of attempts is limited. */

const MINUTE = 60
const DAY = 86400

/**
 * Maximum number of wrong attempts for one sender, and for all of them together. So a stranger cannot lock the owner
 * out, and many senders cannot guess for ever.
 */
const TRIES = 5
const ALL_TRIES = 50
const TRIES_PAUSE = 15 * MINUTE

/** Uses one attempt of each counter. Returns false if one of them has none left. */
function takeTries(most: Record<string, number>, now: number) {
  for (const [key, { until }] of store.proofTries) if (now >= until) store.proofTries.delete(key)
  const tries = Object.entries(most).map(([key, left]) => ({
    key,
    ...(store.proofTries.get(key) ?? { left, until: now + TRIES_PAUSE }),
  }))
  if (tries.some(({ left }) => !left)) return false
  for (const { key, left, until } of tries) store.proofTries.set(key, { left: left - 1, until })
  return true
}

const takeTry = (secret: string, sender: string, now: number) =>
  takeTries({ [`${secret} ${sender}`]: TRIES, [secret]: ALL_TRIES }, now)

const forgetTries = (secret: string, sender: string) => store.proofTries.delete(`${secret} ${sender}`)

export function forgetGuesses({ id, mobile }: Pick<User, 'id' | 'mobile'>) {
  const secrets = [`code ${mobile}`, `password ${id}`, `guardian ${id}`]
  for (const key of store.proofTries.keys())
    if (secrets.some((secret) => key === secret || key.startsWith(`${secret} `))) store.proofTries.delete(key)
}

type Asker = Pick<Call, 'now' | 'sender'>

const CODE_HOLDS = 5 * MINUTE
/** Seconds before the next code can be sent: a little less than the countdown in the app. */
const CODE_PAUSE = 55
/** Maximum number of codes that are sent and not used, because each one allows new attempts. */
const CODES_A_DAY = 10
/**
 * Maximum number of codes for one sender within `ATTEMPT_PERIOD`, whatever the number: each costs money and may disturb
 * a stranger.
 */
const CODES_FROM_SENDER = 50

export function sendCode(mobile: string, { now, sender }: Asker) {
  // The oldest codes come first.
  for (const [number, { at }] of store.smsCodes) {
    if (now < at + DAY) break
    store.smsCodes.delete(number)
  }
  const last = store.smsCodes.get(mobile)
  if (last && now < last.at + CODE_PAUSE) refuse('验证码已发送，请稍后再试')
  const sent = (last?.sent ?? 0) + 1
  if (sent > CODES_A_DAY) refuse('今天发送的验证码太多了，请明天再试')
  if (!takeTries({ [`codes from ${sender}`]: CODES_FROM_SENDER }, now)) refuse('验证码发送太频繁，请稍后再试')
  const code = String(randomInt(100000, 1000000))
  store.smsCodes.delete(mobile)
  store.smsCodes.set(mobile, { code, at: now, until: now + CODE_HOLDS, sent })
  forgetTries(`code ${mobile}`, sender)
  console.info(`短信验证码 ${mobile}：${code}`)
}

/** Checks a code. It can be used only once. */
export function useCode(mobile: string, code: unknown, { now, sender }: Asker) {
  const sent = store.smsCodes.get(mobile)
  const isOpen = sent && now <= sent.until && takeTry(`code ${mobile}`, sender, now)
  if (!isOpen || sent.code !== text(code)) refuse('验证码错误或已过期')
  store.smsCodes.delete(mobile)
}

const digest = promisify(scrypt) as (password: string, salt: string, length: number) => Promise<Buffer>

export async function hash(password: string, salt = randomBytes(12).toString('hex')) {
  return `${salt}:${(await digest(password, salt, 32)).toString('hex')}`
}

async function checkSecret(
  secret: string,
  kept: string,
  given: unknown,
  { now, sender }: Asker,
  problem: string,
) {
  const [salt] = kept.split(':')
  if (!salt) refuse(problem)
  // Counted before the check, because many requests can arrive at once.
  if (!takeTry(secret, sender, now)) refuse('密码错误次数过多，请15分钟后再试')
  const isRight = timingSafeEqual(Buffer.from(await hash(text(given), salt)), Buffer.from(kept))
  if (!isRight) refuse(problem)
  forgetTries(secret, sender)
}

export const checkPassword = ({ id, password }: User, given: unknown, asker: Asker, problem: string) =>
  checkSecret(`password ${id}`, password, given, asker, problem)

/**
 * Maximum number of logins for one sender within `ATTEMPT_PERIOD`, whatever the number: each takes much computing time.
 */
const LOGINS_FROM_SENDER = 50
/**
 * A hash that no password has. Logins with an unknown number are checked against it, so that they take as long as
 * others.
 */
const NOBODYS = `${'0'.repeat(24)}:${'0'.repeat(64)}`

/**
 * Returns the user with this number and password. If the number has no account or no password, the refusal and the time
 * it takes are the same as for a wrong password, so that nobody can find out which numbers have accounts.
 */
export async function checkLogin(mobile: string, given: unknown, asker: Asker) {
  const tries = { [`logins from ${asker.sender}`]: LOGINS_FROM_SENDER }
  if (!takeTries(tries, asker.now)) refuse('登录太频繁，请稍后再试')
  const user = store.users.find((one) => one.mobile === mobile)
  const secret = `password ${user?.id ?? mobile}`
  await checkSecret(secret, user?.password || NOBODYS, given, asker, '手机号或密码错误')
  return user!
}

/** Resets the wrong attempts of a user who has signed in by code. */
export const forgetPasswordTries = ({ id }: User, { sender }: Asker) => forgetTries(`password ${id}`, sender)

/** Checks the four digits of a guardian. Wrong attempts on all phones are counted together. */
export const checkGuardian = ({ id, youth }: User, given: unknown, { now }: Asker, problem: string) =>
  checkSecret(`guardian ${id}`, youth?.password ?? '', given, { now, sender: '' }, problem)

export function readPassword(fields: { newpwd: unknown; repwd: unknown }) {
  const password = text(fields.newpwd)
  if (password !== text(fields.repwd)) refuse('两次输入的密码不一致')
  const weakness = passwordWeakness(password)
  if (weakness) refuse(weakness)
  return password
}
