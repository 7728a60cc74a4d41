import { expect, test } from 'vitest'
import { groupMobile, isMobile, loginFault, mobileDigits } from './form'

test.each([
  ['138 0000 0001', '13800000001'],
  ['+86 138-0000-0001', '13800000001'],
  ['008613800000001', '13800000001'],
  ['8613', '8613'],
])('the digits of %j', (text, digits) => expect(mobileDigits(text)).toBe(digits))

test.each([
  ['138', '138'],
  ['1380', '138 0'],
  ['13800000001', '138 0000 0001'],
])('%s is shown in groups', (digits, text) => expect(groupMobile(digits)).toBe(text))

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
])('tells of %s', (_, form, text) => expect(loginFault(form)).toBe(text))
