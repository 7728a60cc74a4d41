import { beforeEach, describe, expect, it } from 'vitest'
import type { ChatRow } from '@/contract/chat'
import { conversation } from './conversation'
import { timestampToDatetime } from '../time'
import type { ChatMessage } from './message'

const NOON = new Date(2024, 2, 5, 12).getTime()
const row = (id: string, second: number, more: Partial<ChatRow> = {}): ChatRow => ({
  msg: id,
  chat_type: 'text',
  role: 'service',
  from_id: 9,
  to_id: 1,
  merchant_id: 101,
  random_string: id,
  ctime: `2024-03-05 12:00:${String(second).padStart(2, '0')}`,
  ...more,
})
const message = (id: string, second: number, more: Partial<ChatMessage> = {}): ChatMessage => ({
  msg: id,
  chat_type: 'text',
  role: 'consumer',
  random_string: id,
  date: NOON + second * 1000,
  isRead: false,
  ...more,
})

let talk = conversation()
const ids = () => talk.msgData.map(({ random_string }) => random_string)
const read = () => talk.msgData.map(({ isRead }) => isRead)
beforeEach(() => void (talk = conversation()))

describe('a conversation', () => {
  it('contains each message once, and marks a withdrawn one', () => {
    talk.add(message('a', 1, { role: 'service' }))
    talk.add(message('a', 5, { role: 'service', is_cancel: 1 }))
    talk.merge([row('a', 1)])
    expect(talk.msgData).toMatchObject([{ random_string: 'a', is_cancel: 1 }])
  })

  it('distinguishes messages without an id', () => {
    talk.add(message('', 1, { role: 'reply', msg: '' }))
    talk.add(message('', 1, { msg: '什么时候发货？' }))
    talk.add(message('', 1, { msg: '什么时候发货？', role: 'service' }))
    talk.add(message('', 1, { msg: '什么时候发货？', role: 'service' }))
    expect(talk.msgData).toHaveLength(3)
  })

  it('keeps the order of the server, even if the phone’s clock is wrong', () => {
    // The phone is half a minute ahead, so the answer would seem to be older than the question.
    talk.add(message('question', 40, { $sendState: 1 }))
    talk.merge([row('answer', 12), row('question', 10, { role: 'consumer' }), row('old', 1)])
    expect(ids()).toEqual(['old', 'question', 'answer'])
    talk.add(message('next', 20))
    expect(ids().at(-1)).toBe('next')
  })

  it('inserts older messages above newer ones of the same second', () => {
    talk.merge([row('c', 10), row('d', 10)])
    talk.merge([row('a', 10), row('b', 10)])
    expect(ids()).toEqual(['a', 'b', 'c', 'd'])
  })

  it('marks messages from the server as read unless the server lists them as unread', () => {
    talk.markUnread([{ random_string: 'new' }], NOON)
    talk.merge([row('old', 1, { role: 'consumer' }), row('new', 2, { role: 'consumer' })])
    expect(read()).toEqual([true, false])
  })

  it('marks a restored message as sent if the server has it, otherwise as unsent', () => {
    talk.restore([message('arrived', 1, { $sendState: 0 }), message('lost', 2, { $sendState: 0 })])
    talk.merge([row('arrived', 1, { role: 'consumer' })])
    expect(talk.unconfirmedMessages()).toMatchObject([{ random_string: 'lost', $sendState: -1 }])
  })

  it('accepts a late receipt, and moves a message that is sent again to the end', () => {
    talk.add(message('a', 1, { $sendState: 0 }))
    expect([talk.markUnsent('a'), talk.markUnsent('a')]).toEqual([true, false])
    talk.add(message('b', 2, { $sendState: 1 }))
    talk.prepareResend(talk.msgData[0]!, NOON)
    talk.markReceived('a')
    expect(ids()).toEqual(['b', 'a'])
    expect(talk.unconfirmedMessages()).toEqual([])
  })

  it('marks messages as read back to the last read one, but never unsent messages', () => {
    for (const [at, isRead] of [true, false, true, false, false].entries())
      talk.add(message(String(at), at, { isRead }))
    talk.add(message('lost', 9, { $sendState: -1 }))
    talk.markRead()
    expect(read()).toEqual([true, false, true, true, true, false])
    talk.markUnread([], NOON + 60_000)
    expect(read()).toEqual([true, true, true, true, true, false])
    talk.markUnread([{ random_string: '4' }], NOON + 60_000)
    expect(read()).toEqual([true, true, true, true, false, false])
  })

  it('saves the unsent messages of another window together with its own', () => {
    talk.add(message('own', 2))
    const kept = [
      message('lost', 1, { $sendState: -1 }),
      message('arrived', 1, { $sendState: 1 }),
      message('own', 2, { $sendState: 0 }),
    ]
    expect(talk.messagesToSave(kept).map(({ random_string }) => random_string)).toEqual(['lost', 'own'])
  })

  it('shows an unreadable card as empty', () => {
    talk.merge([
      row('bad', 1, { chat_type: 'goods', msg: '{' }),
      row('good', 2, { chat_type: 'audio', msg: '{"duration":3}' }),
    ])
    expect(talk.msgData.map(({ msg }) => msg)).toEqual([{}, { duration: 3 }])
  })
})

it('shows the month of a message without a leading zero', () => {
  expect(timestampToDatetime(new Date(2024, 2, 5, 9, 7).getTime(), 'y年m月dd日 hh:mm')).toBe(
    '2024年3月05日 09:07',
  )
})
