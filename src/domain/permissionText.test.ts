import { expect, it } from 'vitest'
import { splitPermissionText } from './permissionText'

it.each([
  ['拍照时使用您的相机', ['拍照时使用', '您的相机']],
  ['打开APP使用', ['打开APP', '使用']],
  ['请在扫码APP里', ['请在扫码', 'APP里']],
  ['第一行\n第二行\\n第三行', ['第一行|', '第二行|', '第三行']],
  ['ABCDEFGH', ['ABCDEF', 'GH']],
])('splits %j into lines of five characters', (text, lines) => {
  const pieces = splitPermissionText(text, 5 * 14)
  expect(pieces.map(({ type, content }) => content + (type === 'break' ? '|' : ''))).toEqual(lines)
})
