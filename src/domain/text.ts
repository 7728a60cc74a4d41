const DIGITS = '零一二三四五六七八九'
const UNITS = ['', '十', '百', '千', '万']

/** Chinese numeral. Numbers from 100000 on are returned unchanged. */
export function numberToChinese(value: number): string | number {
  if (value >= 100000) return value
  if (value === 0) return DIGITS[0]!
  let text = ''
  for (let rest = value, place = 0; rest > 0; rest = Math.floor(rest / 10), place++) {
    const digit = rest % 10
    if (digit) text = DIGITS[digit]! + UNITS[place] + text
    else if (text && !text.startsWith(DIGITS[0]!)) text = DIGITS[0] + text
  }
  return text
}

/** Whether the text is a mobile number of mainland China. */
export function isPhoneNumber(text: string) {
  return /^1[3-9]\d{9}$/.test(text)
}

/** Digits of a text that was typed, pasted or filled in, also of full-width ones. */
export const digitsOf = (text: string) => text.normalize('NFKC').replace(/\D/g, '')

/** Digits of a mobile number without +86. */
export const mobileDigits = (text: string) => digitsOf(text).replace(/^(?:00)?86(?=1\d{10}$)/, '')

/** 138 0000 0001 */
export function groupMobile(digits: string) {
  return [digits.slice(0, 3), digits.slice(3, 7), digits.slice(7)].filter(Boolean).join(' ')
}

/** Changes only numbers of at least eight digits. */
export const maskNumber = (digits: string) => digits.replace(/^(\d{3})\d+(\d{4})$/, '$1****$2')

/** A name as others see it: phone numbers in it are masked. */
export const publicName = (name: string) =>
  name.replace(/\d+/g, (digits) => (isPhoneNumber(digits) ? maskNumber(digits) : digits))

export const containsLowerCaseLetter = (text: string) => /[a-z]/.test(text)
export const containsUpperCase = (text: string) => /[A-Z]/.test(text)
export const containsNumber = (text: string) => /\d/.test(text)
export const containsSpecialCharacters = (text: string) => /[^A-Za-z0-9]/.test(text)

export function getRandomColor() {
  return `#${Math.floor(Math.random() * 0x1000000)
    .toString(16)
    .padStart(6, '0')}`
}
