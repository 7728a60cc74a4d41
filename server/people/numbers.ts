import { scryptSync } from 'node:crypto'
import { refuse } from '../call'
import { store } from '../store'

const CLOSED_FOR = 90 * 86400

/**
 * Recognises a mobile number without saving it. The hash is slow, because there are few enough numbers to try all of
 * them.
 */
const markOf = (mobile: string) => scryptSync(mobile, 'former number', 16).toString('hex')

export function noteFormer(mobile: string, now: number) {
  store.formerNumbers.set(markOf(mobile), now)
}

/** Whether the number had an account before. Refuses it if that was closed less than 90 days ago. */
export function checkFormerNumber(mobile: string, now: number) {
  const endedAt = store.formerNumbers.size ? store.formerNumbers.get(markOf(mobile)) : undefined
  if (endedAt !== undefined && now < endedAt + CLOSED_FOR) refuse('该账号已注销，三个月内不可再次注册使用')
  return endedAt !== undefined
}
