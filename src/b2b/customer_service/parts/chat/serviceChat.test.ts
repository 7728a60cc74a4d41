import { expect, test, vi } from 'vitest'
import { events } from '@/config/events'
import { serviceChat } from './serviceChat'

const { reply } = vi.hoisted(() => ({
  reply: (data: unknown) => () => Promise.resolve({ status: true, msg: '', now: Date.now() / 1000, data }),
}))
const history = vi.hoisted(() => ({ rows: [] as object[], asked: [] as number[], isFailing: false }))
vi.mock('@/config/api', () => ({
  api: {
    merchant_getdetail: reply({ kefu_id: 9 }),
    chat_replay: reply([]),
    chat_history_message({ page }: { page: number }) {
      history.asked.push(page)
      return history.isFailing ? Promise.resolve(false) : reply(history.rows)()
    },
    chat_history: reply([]),
  },
}))
vi.mock('@/config/common/tracking', () => ({ report() {} }))
vi.mock('@/config/db', () => ({ db: { get: () => undefined, set() {}, del() {}, keys: () => [] } }))

const say = (msg: string, more = {}) =>
  events.emit('msgReceiveChat', {
    type: 'text',
    chat_type: 'text',
    merchant_id: 101,
    from_id: 9,
    msg,
    ...more,
  })

test('shows only one greeting, but every other message, even if the agent is busy', async () => {
  const chat = serviceChat()
  chat.open('101')
  say('您好', { kefu_status: 1, type: 'chat' })
  await vi.waitFor(() => expect(chat.talk.msgData).toHaveLength(2))
  say('第一句', { kefu_status: 2, random_string: 'a' })
  say('第二句', { kefu_status: 2, random_string: 'b' })
  expect(chat.talk.msgData.map(({ msg }) => msg)).toEqual(['您好', '', '第一句', '第二句'])
  expect(chat.kefu_status).toBe(2)
  chat.close()
})

test.each([
  ['', '客服不在线'],
  ['九点以后回复', '九点以后回复'],
])('shows that no agent is available until one greets the user: "%s"', async (msg, told) => {
  vi.useFakeTimers()
  const chat = serviceChat()
  chat.open('101')
  if (msg) events.emit('msgReceiveChat', { type: 'absence', merchant_id: 101, msg })
  vi.advanceTimersByTime(20_000)
  vi.useRealTimers()
  expect(chat).toMatchObject({ isUnanswered: true, absenceText: told, kefu_status: 0 })
  say('您好', { kefu_status: 1, type: 'chat' })
  await vi.waitFor(() => expect(chat.talk.msgData).toHaveLength(2))
  expect(chat.kefu_status).toBe(1)
  chat.close()
})

test('loads each page of older messages only once, even if the user keeps scrolling', async () => {
  const row = { msg: '您好', chat_type: 'text', role: 'service', ctime: '2024-03-05 12:00:00' }
  history.rows = Array.from({ length: 100 }, (_, n) => ({ ...row, random_string: `${n}` }))
  const chat = serviceChat()
  chat.open('101')
  say('您好', { kefu_status: 1, type: 'chat' })
  await vi.waitFor(() => expect(chat.isHttp).toBe(true))
  history.asked = []
  await Promise.all([chat.loadOlder(), chat.loadOlder(), chat.loadOlder()])
  await chat.loadOlder()
  expect(history.asked).toEqual([2, 3])
  chat.close()
})

test('messages that could not be loaded stay unread until the next attempt', async () => {
  history.rows = [
    { msg: '已发货', chat_type: 'text', role: 'service', ctime: '2024-03-05 12:00:00', random_string: 'a' },
  ]
  history.isFailing = true
  const read = vi.fn()
  const stop = events.on('app', (command) => {
    if (command.type === 'sendMsg' && command.data.type === 'read') read()
  })
  const chat = serviceChat()
  chat.open('101')
  say('您好', { kefu_status: 1, type: 'chat' })
  await vi.waitFor(() => expect(chat.isHttp).toBe(true))
  expect(read).not.toHaveBeenCalled()
  history.isFailing = false
  say('还在吗', { kefu_status: 1, random_string: 'b' })
  await vi.waitFor(() => expect(read).toHaveBeenCalledOnce())
  expect(chat.talk.msgData.map(({ msg }) => msg)).toContain('已发货')
  chat.close()
  stop()
})
