import { expect, it } from 'vitest'
import type { ChatKind } from '@/contract/chat'
import { inboxRow, lastMessageText, withMessage } from './inbox'

const row = (merchant_id: number, time: string) =>
  inboxRow({
    avatar: '',
    kefu_status: 1,
    kefu_nickname: '',
    un_read_count: 0,
    last_msg: {
      msg: '您好',
      chat_type: 'text',
      role: 'service',
      from_id: 9,
      to_id: 1,
      merchant_id,
      name: '听山窑',
      ctime: `2024-03-05 ${time}`,
    },
  })
const rows = [row(102, '10:00:00'), row(101, '09:00:00')]
const now = new Date(2024, 2, 5, 11).getTime()

it('moves or adds the conversation of a new message to the top, and counts the message as unread unless it was seen', () => {
  const told = withMessage(rows, { merchant_id: '101', msg: '发货了' }, now)
  expect(told.map(({ last_msg, un_read_count }) => [last_msg.merchant_id, un_read_count])).toEqual([
    [101, 1],
    [102, 0],
  ])
  const own = withMessage(told, { merchant_id: 101, msg: '好的', isRead: true }, now + 1)
  expect(own[0]).toMatchObject({ un_read_count: 1, last_msg: { msg: '好的', name: '听山窑' } })
  const first = withMessage(own, { merchant_id: 103, msg: '在吗', merchant_name: '渡口纸坊' }, now + 2)
  expect(first[0]).toMatchObject({ un_read_count: 1, last_msg: { merchant_id: 103, name: '渡口纸坊' } })
  expect(first).toHaveLength(3)
})

it.each<[kind: ChatKind, is_cancel: number, words: string]>([
  ['text', 0, '您好'],
  ['goods', 0, '[商品]'],
  ['audio', 0, '[语音]'],
  ['image', 1, '[该消息已被撤回]'],
])('shows the last message (%s, withdrawn: %s) as %s', (chat_type, is_cancel, words) => {
  const [one] = rows
  expect(lastMessageText({ ...one!, last_msg: { ...one!.last_msg, chat_type, is_cancel } })).toBe(words)
})
