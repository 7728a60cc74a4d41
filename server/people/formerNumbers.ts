import { scryptSync } from 'node:crypto'
import { refuse } from '../call'
import { store } from '../store'
import { DAY } from '../time'

const REUSE_DELAY = 90 * DAY

/**
 * Hash of a mobile number, so that it can be recognised without being saved. The hash is slow on purpose: there are few
 * enough numbers to try all of them.
 */
const hashNumber = (mobile: string) => scryptSync(mobile, 'former number', 16).toString('hex')

export function saveFormerNumber(mobile: string, now: number) {
  store.formerNumbers.set(hashNumber(mobile), now)
}

/** Whether the number had an account before. Refuses it if that was deleted less than 90 days ago. */
export function checkFormerNumber(mobile: string, now: number) {
  const endedAt = store.formerNumbers.size ? store.formerNumbers.get(hashNumber(mobile)) : undefined
  if (endedAt !== undefined && now < endedAt + REUSE_DELAY) refuse('该账号已注销，三个月内不可再次注册使用')
  return endedAt !== undefined
}
