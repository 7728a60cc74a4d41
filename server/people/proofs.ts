import { randomBytes, randomInt, scrypt, timingSafeEqual } from 'node:crypto'
import { promisify } from 'node:util'
import { passwordWeakness } from '../../src/domain/login/password'
import { text } from '../buying/input'
import { refuse } from '../call'
import { store, type User } from '../store'

/** By what people prove who they are: a code sent to their phone, or a password. Both can be guessed, so tries are few. */

const MINUTE = 60
const DAY = 86400
const TRIES = 5

const CODE_HOLDS = 5 * MINUTE
/** A little less than the app's countdown, after which one may ask again. */
const CODE_PAUSE = 55
/** Without one of them being used: each brings new tries. */
const CODES_A_DAY = 10

export function sendCode(mobile: string, now: number) {
  // The oldest come first.
  for (const [number, { at }] of store.smsCodes) {
    if (now < at + DAY) break
    store.smsCodes.delete(number)
  }
  const last = store.smsCodes.get(mobile)
  if (last && now < last.at + CODE_PAUSE) refuse('验证码已发送，请稍后再试')
  const sent = (last?.sent ?? 0) + 1
  if (sent > CODES_A_DAY) refuse('今天发送的验证码太多了，请明天再试')
  const code = String(randomInt(100000, 1000000))
  store.smsCodes.delete(mobile)
  store.smsCodes.set(mobile, { code, at: now, until: now + CODE_HOLDS, triesLeft: TRIES, sent })
  console.info(`短信验证码 ${mobile}：${code}`)
}

/** A code is good for one use. */
export function useCode(mobile: string, code: unknown, now: number) {
  const sent = store.smsCodes.get(mobile)
  const isGood = sent && now <= sent.until && sent.triesLeft > 0 && sent.code === text(code)
  if (sent && !isGood) sent.triesLeft--
  if (!isGood) refuse('验证码错误或已过期')
  store.smsCodes.delete(mobile)
}

const PASSWORD_PAUSE = 15 * MINUTE

const digest = promisify(scrypt) as (password: string, salt: string, length: number) => Promise<Buffer>

/** A password as it is kept. */
export async function hash(password: string, salt = randomBytes(12).toString('hex')) {
  return `${salt}:${(await digest(password, salt, 32)).toString('hex')}`
}

type Tries = typeof store.passwordTries

async function checkSecret(
  kept: string,
  tried: Tries,
  id: number,
  given: unknown,
  now: number,
  problem: string,
) {
  const [salt] = kept.split(':')
  if (!salt) refuse(problem)
  const known = tried.get(id)
  const tries = known && now < known.until ? known : { left: TRIES, until: now + PASSWORD_PAUSE }
  if (!tries.left) refuse('密码错误次数过多，请15分钟后再试')
  // Counted before the answer is known, for many may ask at once.
  tries.left--
  tried.set(id, tries)
  const isRight = timingSafeEqual(Buffer.from(await hash(text(given), salt)), Buffer.from(kept))
  if (!isRight) refuse(problem)
  tried.delete(id)
}

export const checkPassword = ({ id, password }: User, given: unknown, now: number, problem: string) =>
  checkSecret(password, store.passwordTries, id, given, now, problem)

/** By the four digits that a guardian keeps to himself. Whoever guesses at them has to wait. */
export const checkGuardian = ({ id, youth }: User, given: unknown, now: number, problem: string) =>
  checkSecret(youth?.password ?? '', store.guardianTries, id, given, now, problem)

/** A new password, once it is fit to be one. */
export function readPassword(fields: { newpwd: unknown; repwd: unknown }) {
  const password = text(fields.newpwd)
  if (password !== text(fields.repwd)) refuse('两次输入的密码不一致')
  const weakness = passwordWeakness(password)
  if (weakness) refuse(weakness)
  return password
}
