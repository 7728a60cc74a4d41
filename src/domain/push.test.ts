import { expect, it } from 'vitest'
import { decidePush } from './push'

const payload = { title: '到货了', content: '您等的茶壶到了', jump: '/pages/goods/index?id=1', task_id: 7 }
const text = JSON.stringify(payload)

it.each([
  ['a new message on Android', 'receive', { payload: text }, true, { isShown: true, opensPage: true }],
  ['a new message on iOS', 'receive', { payload }, false, { isShown: true, opensPage: false }],
  [
    'a message that iOS shows itself',
    'receive',
    { payload, aps: {} },
    false,
    { isShown: false, opensPage: false },
  ],
  ['a tapped message', 'click', { payload: text, aps: {} }, false, { isShown: false, opensPage: true }],
  [
    'a message without a page',
    'click',
    { payload: { title: '你好' } },
    true,
    { isShown: false, opensPage: false },
  ],
  ['a malformed message', 'receive', { payload: '{' }, true, { isShown: false, opensPage: false }],
  ['an empty message', 'receive', undefined, true, { isShown: false, opensPage: false }],
])('decides whether to show and to open %s', (_name, type, data, isAndroid, decision) => {
  expect(decidePush({ type, data }, isAndroid)).toMatchObject(decision)
})
