import { expect, it } from 'vitest'
import { judgePush } from './push'

const payload = { title: '到货了', content: '您等的茶壶到了', jump: '/pages/goods/index?id=1', task_id: 7 }
const text = JSON.stringify(payload)

it.each([
  ['a new message on Android', 'receive', { payload: text }, true, { isShown: true, isFollowed: true }],
  ['a new message on iOS', 'receive', { payload }, false, { isShown: true, isFollowed: false }],
  [
    'one that iOS shows itself',
    'receive',
    { payload, aps: {} },
    false,
    { isShown: false, isFollowed: false },
  ],
  ['a tapped message', 'click', { payload: text, aps: {} }, false, { isShown: false, isFollowed: true }],
  [
    'one without a page',
    'click',
    { payload: { title: '你好' } },
    true,
    { isShown: false, isFollowed: false },
  ],
  ['one that is no JSON', 'receive', { payload: '{' }, true, { isShown: false, isFollowed: false }],
  ['an empty one', 'receive', undefined, true, { isShown: false, isFollowed: false }],
])('decides what becomes of %s', (_name, type, data, isAndroid, decision) => {
  expect(judgePush({ type, data }, isAndroid)).toMatchObject(decision)
})
