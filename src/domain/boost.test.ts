import { expect, test } from 'vitest'
import type { BoostDetail } from '@/contract/helpingactivities'
import { boostView } from './boost'

const NOW = new Date(2026, 4, 17, 12).getTime()

/** A boost that began an hour ago and lasts another day. One of three friends has helped. */
const boost = (own: Partial<BoostDetail>) =>
  ({
    status: 1,
    is_cancel: 0,
    is_help: false,
    user_id: 2,
    sponsors_user_id: 1,
    need_help_num: 3,
    new_user: 0,
    old_user: 1,
    helpers: [{ avatar: '', is_new: false }],
    create_time: '2026-05-17 11:00:00',
    timeout: 25,
    end_time: '2026-05-20',
    ...own,
  }) as BoostDetail
const own = { user_id: 1 }
const late = { create_time: '2026-05-16 11:00:00' }
const lastDay = { end_time: '2026-05-16' }

test.each<[string, Partial<BoostDetail>, string, string[]]>([
  ['a friend while it is running', {}, '当前活动进度', ['help', 'mine']],
  ['a friend after enough have helped', { status: 2 }, '人数已满', ['stroll', 'mine']],
  ['a friend after it has expired', late, 'TA的助力已结束', ['stroll', 'mine']],
  ['its sponsor while it is running', own, '还差#位', ['invite']],
  ['its sponsor after enough have helped', { ...own, status: 2 }, '已获得购买资格', ['pay']],
  ['its sponsor after the purchase', { ...own, status: 3 }, '已完成购买', ['stroll']],
  ['its sponsor after it has expired', { ...own, ...late }, '已超时', ['again']],
  ['its sponsor after the last day of the activity', { ...own, ...lastDay }, '已超时', ['again']],
  ['a user if its status is unknown', { status: 4 }, '', ['stroll']],
  ['its sponsor after it was cancelled', { ...own, status: -1, is_cancel: 1 }, '已取消', ['again']],
])('shows a boost to %s', (_who, standing, headline, ways) => {
  const view = boostView(boost(standing), NOW)
  expect(view.headline).toContain(headline)
  expect(view.actions.map(({ action }) => action)).toEqual(ways)
})

test('tells a friend that they have helped, and the sponsor how many helpers are missing', () => {
  expect(boostView(boost({ is_help: true }), NOW).actions[0]).toMatchObject({ text: '已助力', isDone: true })
  expect(boostView(boost(own), NOW)).toMatchObject({ count: 2, actions: [{ text: '继续邀请好友助力' }] })
})
