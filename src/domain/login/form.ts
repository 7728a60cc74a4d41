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
export function findLoginProblem({ isAgreed = true, mobile, code, password }: LoginForm) {
  if (!isAgreed) return '请阅读用户协议'
  if (!isMobile(mobile)) return WRONG_MOBILE
  if (code !== undefined && code.length !== 6) return '请输入正确的验证码'
  if (password === '') return '请输入密码'
  return ''
}
