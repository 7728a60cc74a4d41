import type { CardKeys } from '@/contract/card'

/** Subscription cards are recognised by the length of their number. */
export const isSubscription = ({ code }: CardKeys) => code.length === 10

/**
 * Converts a typed number or password to the form on the card: without spaces or full-width characters, and the number
 * in capital letters.
 */
export function toPrinted(key: keyof CardKeys, typed: string) {
  const text = typed.normalize('NFKC').replace(/\s/g, '')
  return key === 'code' ? text.toUpperCase() : text
}

/** Problem of the typed number and password as a text, empty if there is none. `exact`: their required lengths. */
export function findKeyProblem({ code, pwd }: CardKeys, exact?: { code: number; pwd: number }) {
  const isRight = (text: string, length?: number) => (length ? text.length === length : text !== '')
  if (!isRight(code, exact?.code)) return '请输入正确卡号'
  return isRight(pwd, exact?.pwd) ? '' : '请输入正确密码'
}
