import { expect, it } from 'vitest'
import { judgePush } from './push'

const payload = { title: '到货了', content: '您等的茶壶到了', jump: '/pages/goods/index?id=1', task_id: 7 }
const text = JSON.stringify(payload)

it.each([
  ['a new message on Android', 'receive', { payload: text }, true, { isShown: true, isFollowed: true }],
  ['a new message on iOS', 'receive', { payload }, false, { isShown: true, isFollowed: false }],
  [
    'a message that iOS shows itself',
    'receive',
    { payload, aps: {} },
    false,
    { isShown: false, isFollowed: false },
  ],
  ['a tapped message', 'click', { payload: text, aps: {} }, false, { isShown: false, isFollowed: true }],
  [
    'a message without a page',
    'click',
    { payload: { title: '你好' } },
    true,
    { isShown: false, isFollowed: false },
  ],
  ['a malformed message', 'receive', { payload: '{' }, true, { isShown: false, isFollowed: false }],
  ['an empty message', 'receive', undefined, true, { isShown: false, isFollowed: false }],
])('Decides whether to show and to open %s', (_name, type, data, isAndroid, decision) => {
  expect(judgePush({ type, data }, isAndroid)).toMatchObject(decision)
})
