/**
 * Accepts all number ranges, because new ones open every few years. Only the code sent to a number shows whether it
 * exists.
 */
export function isMobile(digits: string) {
  return /^1\d{10}$/.test(digits)
}

export const WRONG_MOBILE = '手机号码有误，请重填'

interface LoginForm {
  /** True or missing if the form needs no agreement. */
  isAgreed?: boolean
  mobile: string
  code?: string
  password?: string
}

export function findLoginProblem({ isAgreed = true, mobile, code, password }: LoginForm) {
  if (!isAgreed) return '请阅读用户协议'
  if (!isMobile(mobile)) return WRONG_MOBILE
  if (code !== undefined && code.length !== 6) return '请输入正确的验证码'
  if (password === '') return '请输入密码'
  return ''
}
