import { scryptSync } from 'node:crypto'
import { refuse } from '../call'
import { store } from '../store'

const CLOSED_FOR = 90 * 86400

/** Tells a number again, but never gives it away. Slow, as there are few enough numbers to try them all. */
const markOf = (mobile: string) => scryptSync(mobile, 'former number', 16).toString('hex')

export function noteFormer(mobile: string, now: number) {
  store.formerNumbers.set(markOf(mobile), now)
}

/** Whether the number had an account before. It gets no other so soon after. */
export function checkFormerNumber(mobile: string, now: number) {
  const endedAt = store.formerNumbers.size ? store.formerNumbers.get(markOf(mobile)) : undefined
  if (endedAt !== undefined && now < endedAt + CLOSED_FOR) refuse('该账号已注销，三个月内不可再次注册使用')
  return endedAt !== undefined
}
