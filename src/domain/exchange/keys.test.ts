import { expect, test } from 'vitest'
import { problemOf } from './keys'

const PRINTED = { code: 12, pwd: 8 }

test.each([
  ['', '1', undefined, '请输入正确卡号'],
  ['1', '', undefined, '请输入正确密码'],
  ['1', '1', undefined, ''],
  ['LHK26000100', '10012026', PRINTED, '请输入正确卡号'],
  ['LHK260001001', '1001202', PRINTED, '请输入正确密码'],
  ['LHK260001001', '10012026', PRINTED, ''],
])('number %j with password %j: %j', (code, pwd, exact, problem) => {
  expect(problemOf({ code, pwd }, exact)).toBe(problem)
})
