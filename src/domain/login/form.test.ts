import { expect, test } from 'vitest'
import { isMobile, findLoginProblem } from './form'

test('a mobile number has eleven digits and begins with 1', () => {
  const numbers = ['11000000000', '12800000001', '23800000001', '1380000000', '138000000011']
  expect(numbers.filter(isMobile)).toEqual(['11000000000', '12800000001'])
})

const mobile = '13800000001'
test.each([
  ['the agreement before anything else', { isAgreed: false, mobile: '', code: '' }, '请阅读用户协议'],
  ['the number before the code', { isAgreed: true, mobile: '138', code: '' }, '手机号码有误，请重填'],
  ['a code that is too short', { isAgreed: true, mobile, code: '12345' }, '请输入正确的验证码'],
  ['no password', { isAgreed: true, mobile, password: '' }, '请输入密码'],
  ['nothing, where no agreement is asked for', { mobile, code: '123456' }, ''],
])('tells of %s', (_, form, text) => expect(findLoginProblem(form)).toBe(text))
