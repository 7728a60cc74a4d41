import { expect, test } from 'vitest'
import { toPrinted, findKeyProblem } from './keys'

const PRINTED = { code: 12, pwd: 8 }

test.each([
  ['', '1', undefined, '请输入正确卡号'],
  ['1', '', undefined, '请输入正确密码'],
  ['1', '1', undefined, ''],
  ['LHK26000100', '10012026', PRINTED, '请输入正确卡号'],
  ['LHK260001001', '1001202', PRINTED, '请输入正确密码'],
  ['LHK260001001', '10012026', PRINTED, ''],
])('checks the number %j and password %j for the lengths %j', (code, pwd, exact, problem) => {
  expect(findKeyProblem({ code, pwd }, exact)).toBe(problem)
})

test.each([
  ['code', ' lhk2 6000 1001', 'LHK260001001'],
  ['code', 'ＬＨＫ２６０００１００１', 'LHK260001001'],
  ['pwd', '1001 2026', '10012026'],
  ['pwd', 'aB1', 'aB1'],
] as const)('reads the %s typed as %j as %j', (key, typed, text) => {
  expect(toPrinted(key, typed)).toBe(text)
})
