import { randomBytes, randomInt, scrypt, timingSafeEqual } from 'node:crypto'
import { promisify } from 'node:util'
import { passwordWeakness } from '../../src/domain/login/password'
import { readText } from '../buying/input'
import { refuse, type Call } from '../call'
import { store, type User } from '../store'
import { DAY, MINUTE } from '../time'

/** Checks codes and passwords. Both can be guessed, so the number of attempts is limited. */

/**
 * Maximum number of attempts for one sender, and for all senders together: a password can be guessed from many phones.
 */
const MAX_ATTEMPTS = 5
const MAX_TOTAL_ATTEMPTS = 50
const ATTEMPT_PERIOD = 15 * MINUTE

/** Uses one attempt of each counter. If one of them has none left, uses none and returns false. */
function useAttempts(most: Record<string, number>, now: number) {
  for (const [key, { until }] of store.proofTries) if (now >= until) store.proofTries.delete(key)
  const tries = Object.entries(most).map(([key, left]) => ({
    key,
    ...(store.proofTries.get(key) ?? { left, until: now + ATTEMPT_PERIOD }),
  }))
  if (tries.some(({ left }) => !left)) return false
  for (const { key, left, until } of tries) store.proofTries.set(key, { left: left - 1, until })
  return true
}

const useAttempt = (secret: string, sender: string, now: number) =>
  useAttempts({ [`${secret} ${sender}`]: MAX_ATTEMPTS, [secret]: MAX_TOTAL_ATTEMPTS }, now)

const resetAttempts = (secret: string, sender: string) => store.proofTries.delete(`${secret} ${sender}`)

export function clearAttemptsOf({ id, mobile }: Pick<User, 'id' | 'mobile'>) {
  const secrets = [`code ${mobile}`, `password ${id}`, `guardian ${id}`]
  for (const key of store.proofTries.keys())
    if (secrets.some((secret) => key === secret || key.startsWith(`${secret} `))) store.proofTries.delete(key)
}

type Client = Pick<Call, 'now' | 'sender'>

const CODE_LIFETIME = 5 * MINUTE
/** Seconds before the next code can be sent: a little less than the countdown in the app. */
const CODE_DELAY = 55
/**
 * Maximum number of codes for one mobile number, because each code allows new attempts. The count starts again after a
 * code was used, and a day after the last one.
 */
const MAX_UNUSED_CODES = 10
/**
 * Maximum number of codes for one sender within `ATTEMPT_PERIOD`, whatever the number: each costs money and may disturb
 * a stranger.
 */
const MAX_CODES_PER_SENDER = 50

export function sendCode(mobile: string, { now, sender }: Client) {
  // The oldest codes come first.
  for (const [number, { at }] of store.smsCodes) {
    if (now < at + DAY) break
    store.smsCodes.delete(number)
  }
  const last = store.smsCodes.get(mobile)
  if (last && now < last.at + CODE_DELAY) refuse('验证码已发送，请稍后再试')
  const sent = (last?.sent ?? 0) + 1
  if (sent > MAX_UNUSED_CODES) refuse('发送的验证码太多了，请24小时后再试')
  if (!useAttempts({ [`codes from ${sender}`]: MAX_CODES_PER_SENDER }, now))
    refuse('验证码发送太频繁，请稍后再试')
  const code = String(randomInt(100000, 1000000))
  store.smsCodes.delete(mobile)
  store.smsCodes.set(mobile, { code, at: now, until: now + CODE_LIFETIME, sent })
  resetAttempts(`code ${mobile}`, sender)
  console.info(`短信验证码 ${mobile}：${code}`)
}

/** A code can be used only once. */
export function useCode(mobile: string, code: unknown, { now, sender }: Client) {
  const sent = store.smsCodes.get(mobile)
  const isOpen = sent && now <= sent.until && useAttempt(`code ${mobile}`, sender, now)
  if (!isOpen || sent.code !== readText(code)) refuse('验证码错误或已过期')
  store.smsCodes.delete(mobile)
}

const digest = promisify(scrypt) as (password: string, salt: string, length: number) => Promise<Buffer>

export async function hashPassword(password: string, salt = randomBytes(12).toString('hex')) {
  return `${salt}:${(await digest(password, salt, 32)).toString('hex')}`
}

async function checkSecret(
  secret: string,
  kept: string,
  given: unknown[],
  { now, sender }: Client,
  problem: string,
) {
  const [salt] = kept.split(':')
  if (!salt) refuse(problem)
  // Counted before the check, because many requests can arrive at once.
  if (!useAttempt(secret, sender, now)) refuse('密码错误次数过多，请15分钟后再试')
  const hashes = await Promise.all(given.map((text) => hashPassword(readText(text), salt)))
  if (!hashes.some((hash) => timingSafeEqual(Buffer.from(hash), Buffer.from(kept)))) refuse(problem)
  resetAttempts(secret, sender)
}

/** Refuses if none of the given passwords is right. Together they count as one attempt. */
export const checkPassword = ({ id, password }: User, given: unknown[], client: Client, problem: string) =>
  checkSecret(`password ${id}`, password, given, client, problem)

/**
 * Maximum number of attempts to sign in with a password, for one sender within `ATTEMPT_PERIOD`, whatever the number:
 * each takes much computing time.
 */
const MAX_LOGINS_PER_SENDER = 50
/**
 * A hash that no password has. Logins with a number that has no account or no password are checked against it, so that
 * they take as long as others.
 */
const UNKNOWN_HASH = `${'0'.repeat(24)}:${'0'.repeat(64)}`

/**
 * Returns the user with this number and password. If the number has no account or no password, the refusal and the time
 * it takes are the same as for a wrong password, so that nobody can find out which numbers have accounts.
 */
export async function checkLogin(mobile: string, given: unknown, client: Client) {
  const tries = { [`logins from ${client.sender}`]: MAX_LOGINS_PER_SENDER }
  if (!useAttempts(tries, client.now)) refuse('登录太频繁，请稍后再试')
  const user = store.users.find((one) => one.mobile === mobile)
  const secret = `password ${user?.id ?? mobile}`
  await checkSecret(secret, user?.password || UNKNOWN_HASH, [given], client, '手机号或密码错误')
  return user!
}

export const resetPasswordAttempts = ({ id }: User, { sender }: Client) =>
  resetAttempts(`password ${id}`, sender)

/** Checks the four digits of a guardian. Wrong attempts on all phones are counted together. */
export const checkGuardian = ({ id, youth }: User, given: unknown, { now }: Client) =>
  checkSecret(`guardian ${id}`, youth?.password ?? '', [given], { now, sender: '' }, '监护密码错误')

export function readNewPassword(fields: { newpwd: unknown; repwd: unknown }) {
  const password = readText(fields.newpwd)
  if (password !== readText(fields.repwd)) refuse('两次输入的密码不一致')
  const weakness = passwordWeakness(password)
  if (weakness) refuse(weakness)
  return password
}
