/*
 * Checks which problem `findPasswordProblem` reports first when several apply.
 */
import { expect, it } from 'vitest'
import { findPasswordProblem } from './password'

const MISMATCH = '两次密码输入不一致，请重新输入'
const WEAK = '密码设置不符合要求，请重新输入'

// The weak ones have 7 characters, 24 characters and just two kinds of character. In the last row
// 青瓷 has to supply the third kind, besides small letters and digits.
it.each([
  ['', '', '请输入密码'],
  ['Celadon1', '', '请输入密码'],
  ['Celadon1', 'Celadon2', MISMATCH],
  ['Cela don1', 'Cela don1', '密码中不能包含空格'],
  ['Celado1', 'Celado1', WEAK],
  ['Celadon1'.repeat(3), 'Celadon1'.repeat(3), WEAK],
  ['celadon123456', 'celadon123456', WEAK],
  ['Celadon1', 'Celadon1', ''],
  ['青瓷celadon1', '青瓷celadon1', ''],
])('checks the new password %j, repeated as %j, with the result "%s"', (newpwd, repwd, fault) => {
  expect(findPasswordProblem({ newpwd, repwd })).toBe(fault)
})

it('reports a missing old password before a weak new one', () => {
  const weak = { newpwd: 'a', repwd: 'a' }
  expect(findPasswordProblem(weak, '请输入原始密码')).toBe('请输入原始密码')
  // A mismatch comes even before the problem of the old password.
  expect(findPasswordProblem({ ...weak, repwd: 'b' }, '请输入原始密码')).toBe(MISMATCH)
})
