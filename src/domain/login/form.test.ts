/*
 * Checks the mobile number pattern and the order in which `findLoginProblem` reports problems.
 */
import { expect, test } from 'vitest'
import { isMobile, findLoginProblem } from './form'

test('accepts mobile numbers with eleven digits that begin with 1', () => {
  // The last three fail by their first digit, by having ten digits and by having twelve.
  const numbers = ['11000000000', '12800000001', '23800000001', '1380000000', '138000000011']
  expect(numbers.filter(isMobile)).toEqual(['11000000000', '12800000001'])
})

const mobile = '13800000001'
// An absent `code` or `password` is not checked, while an empty one is a problem. That lets one
// function serve both kinds of login.
test.each([
  ['a missing agreement first', { isAgreed: false, mobile: '', code: '' }, '请阅读用户协议'],
  ['a wrong number before the code', { isAgreed: true, mobile: '138', code: '' }, '手机号码有误，请重填'],
  ['a code that is too short', { isAgreed: true, mobile, code: '12345' }, '请输入正确的验证码'],
  ['a missing password', { isAgreed: true, mobile, password: '' }, '请输入密码'],
  ['no problem in a form without an agreement', { mobile, code: '123456' }, ''],
])('reports %s', (_, form, text) => expect(findLoginProblem(form)).toBe(text))
