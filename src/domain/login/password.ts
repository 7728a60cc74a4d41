import {
  containsLowerCaseLetter,
  containsNumber,
  containsSpecialCharacters,
  containsUpperCase,
} from '../text'

export const PASSWORD_RULE =
  '密码必须是8-20个英文大写字母、英文小写字母、数字或符号（除空格），且字母、数字和标点符号至少包含三种'

const kinds = [containsUpperCase, containsLowerCaseLetter, containsNumber, containsSpecialCharacters]

export function passwordWeakness(password: string) {
  if (password.includes(' ')) return '密码中不能包含空格'
  const isStrong = kinds.filter((has) => has(password)).length >= 3
  return password.length < 8 || password.length > 20 || !isStrong ? '密码设置不符合要求，请重新输入' : ''
}

/** The first problem of a form with a new password, which is entered twice. `proof`: problem of its other field. */
export function findPasswordProblem({ newpwd, repwd }: Record<'newpwd' | 'repwd', string>, proof = '') {
  if (repwd && repwd !== newpwd) return '两次密码输入不一致，请重新输入'
  if (!repwd) return '请输入密码'
  return proof || passwordWeakness(newpwd)
}
