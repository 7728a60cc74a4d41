import { randomBytes, randomInt, scrypt, timingSafeEqual } from 'node:crypto'
import { promisify } from 'node:util'
import { passwordWeakness } from '../../src/domain/login/password'
import { text } from '../buying/input'
import { refuse, type Call } from '../call'
import { store, type User } from '../store'

/** By what people prove who they are: a code sent to their phone, or a password. Both can be guessed, so tries are few. */

const MINUTE = 60
const DAY = 86400

/** So many wrong tries one sender has, and all together: a stranger cannot keep the owner out, nor can many guess on. */
const TRIES = 5
const ALL_TRIES = 50
const TRIES_PAUSE = 15 * MINUTE

/** Takes one of the tries that are left of each. False when there is none. */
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

/** All that is known of how often somebody was guessed at. */
export function forgetGuesses({ id, mobile }: Pick<User, 'id' | 'mobile'>) {
  const secrets = [`code ${mobile}`, `password ${id}`, `guardian ${id}`]
  for (const key of store.proofTries.keys())
    if (secrets.some((secret) => key === secret || key.startsWith(`${secret} `))) store.proofTries.delete(key)
}

/** Who asks, and when. */
type Asker = Pick<Call, 'now' | 'sender'>

const CODE_HOLDS = 5 * MINUTE
/** A little less than the app's countdown, after which one may ask again. */
const CODE_PAUSE = 55
/** Without one of them being used: each brings new tries. */
const CODES_A_DAY = 10
/** To whatever numbers, in the time of a pause: each costs the shop something, and wakes a stranger. */
const CODES_FROM_SENDER = 50

export function sendCode(mobile: string, { now, sender }: Asker) {
  // The oldest come first.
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

/** A code is good for one use. */
export function useCode(mobile: string, code: unknown, { now, sender }: Asker) {
  const sent = store.smsCodes.get(mobile)
  const isOpen = sent && now <= sent.until && takeTry(`code ${mobile}`, sender, now)
  if (!isOpen || sent.code !== text(code)) refuse('验证码错误或已过期')
  store.smsCodes.delete(mobile)
}

const digest = promisify(scrypt) as (password: string, salt: string, length: number) => Promise<Buffer>

/** A password as it is kept. */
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
  // Counted before the answer is known, for many may ask at once.
  if (!takeTry(secret, sender, now)) refuse('密码错误次数过多，请15分钟后再试')
  const isRight = timingSafeEqual(Buffer.from(await hash(text(given), salt)), Buffer.from(kept))
  if (!isRight) refuse(problem)
  forgetTries(secret, sender)
}

export const checkPassword = ({ id, password }: User, given: unknown, asker: Asker, problem: string) =>
  checkSecret(`password ${id}`, password, given, asker, problem)

/** With whatever numbers, in the time of a pause: each is work for the server. */
const LOGINS_FROM_SENDER = 50
/** What no password comes to. */
const NOBODYS = `${'0'.repeat(24)}:${'0'.repeat(64)}`

/**
 * Gives the user whose number and password these are. Who has no account, or no password, is refused with the same words
 * after the same work: neither they nor the time tell which numbers are known here.
 */
export async function checkLogin(mobile: string, given: unknown, asker: Asker) {
  const tries = { [`logins from ${asker.sender}`]: LOGINS_FROM_SENDER }
  if (!takeTries(tries, asker.now)) refuse('登录太频繁，请稍后再试')
  const user = store.users.find((one) => one.mobile === mobile)
  const secret = `password ${user?.id ?? mobile}`
  await checkSecret(secret, user?.password || NOBODYS, given, asker, '手机号或密码错误')
  return user!
}

/** Whoever has proved himself otherwise may forget the wrong ones. */
export const forgetPasswordTries = ({ id }: User, { sender }: Asker) => forgetTries(`password ${id}`, sender)

/** By the four digits that a guardian keeps to himself. Whoever guesses at them has to wait, wherever he does. */
export const checkGuardian = ({ id, youth }: User, given: unknown, { now }: Asker, problem: string) =>
  checkSecret(`guardian ${id}`, youth?.password ?? '', given, { now, sender: '' }, problem)

/** A new password, once it is fit to be one. */
export function readPassword(fields: { newpwd: unknown; repwd: unknown }) {
  const password = text(fields.newpwd)
  if (password !== text(fields.repwd)) refuse('两次输入的密码不一致')
  const weakness = passwordWeakness(password)
  if (weakness) refuse(weakness)
  return password
}
