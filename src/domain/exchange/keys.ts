import type { CardKeys } from '@/contract/card'

/** A subscription card is told by the length of its number; all others bring something at once. */
export const isSubscription = ({ code }: CardKeys) => code.length === 10

/** A key as the card has it, though it was typed in groups, in wide signs or, if it is the number, in small letters. */
export function printed(key: keyof CardKeys, typed: string) {
  const text = typed.normalize('NFKC').replace(/\s/g, '')
  return key === 'code' ? text.toUpperCase() : text
}

/** What is wrong with what was typed. Printed cards have numbers and passwords of a certain length. */
export function problemOf({ code, pwd }: CardKeys, exact?: { code: number; pwd: number }) {
  const isRight = (text: string, length?: number) => (length ? text.length === length : text !== '')
  if (!isRight(code, exact?.code)) return '请输入正确卡号'
  return isRight(pwd, exact?.pwd) ? '' : '请输入正确密码'
}
