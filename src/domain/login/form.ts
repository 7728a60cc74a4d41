/** The digits of a mobile number, however it was typed, pasted or filled in. */
export function mobileDigits(text: string) {
  return text.replace(/\D/g, '').replace(/^(?:00)?86(?=1\d{10}$)/, '')
}

/** 138 0000 0001 */
export function groupMobile(digits: string) {
  return [digits.slice(0, 3), digits.slice(3, 7), digits.slice(7)].filter(Boolean).join(' ')
}

/** New number ranges open every few years: whether a number exists is found out by the code sent to it. */
export function isMobile(digits: string) {
  return /^1\d{10}$/.test(digits)
}

export const WRONG_MOBILE = '手机号码有误，请重填'

interface LoginForm {
  /** Left out where nothing has to be agreed to. */
  isAgreed?: boolean
  mobile: string
  code?: string
  password?: string
}

/** What is to be told first about a form that cannot be sent yet, or the empty text. */
export function loginFault({ isAgreed = true, mobile, code, password }: LoginForm) {
  if (!isAgreed) return '请阅读用户协议'
  if (!isMobile(mobile)) return WRONG_MOBILE
  if (code !== undefined && code.length !== 6) return '请输入正确的验证码'
  if (password === '') return '请输入密码'
  return ''
}
