import { beforeEach, expect, test } from 'vitest'
import { Shopper } from '../buying/fixture'
import { resetStore, store } from '../store'
import { thisSecond } from '../time'
import { startDraw } from './draws'

const ROOM = 705
const ANCHOR = 31
const follower = new Shopper(1)
const other = new Shopper(2)

beforeEach(() => {
  resetStore()
  follower.now = other.now = thisSecond()
})

const beginDraw = () =>
  startDraw(store.liveRooms.get(ROOM)!, { word: '开窑', minutes: 5, winners: 1 }, follower.now)
const follow = (shopper: Shopper) => shopper.request('user.collection', { target_id: ANCHOR, type: 4 })

test('a follower who joins a draw in time can win, and finds the prize in their list', async () => {
  const { id } = beginDraw()
  await expect(follower.request('live.draw_join', { id })).rejects.toThrow('关注')
  await follow(follower)
  await follower.request('live.draw_join', { id })
  await follower.request('live.draw_join', { id })
  expect((await follower.request('live.draw', { id })).data).toMatchObject({
    status: 1,
    publish_time: '0000-00-00 00:00:00',
    join: { user_id: 1 },
    join_numbers: 1,
    winnings: [],
  })
  follower.now = other.now += 301
  await follow(other)
  await expect(other.request('live.draw_join', { id })).rejects.toThrow('已结束')
  follower.now += 10
  expect((await follower.request('user.live_draw_exchange', { page: 1, limit: 15 })).data).toMatchObject([
    { draw_id: id, state: 0 },
  ])
  const [notice] = (await follower.request('user.message', { page: 1, limit: 1 })).data
  expect(notice).toMatchObject({ code: 'draw_won', jump_url: '/pages/my/exchange_list?type=2' })
  expect((await follower.request('live.draw', { id })).data).toMatchObject({
    join: { status: 1 },
    winnings: [{ mobile: '138****0001' }],
  })
})

test('a new draw closes the previous one, which then has no winners', async () => {
  await follow(follower)
  const { id } = beginDraw()
  await follower.request('live.draw_join', { id })
  const next = beginDraw()
  expect((await follower.request('live.draw_state', { live_id: ROOM })).data).toMatchObject({
    id: next.id,
    state: 1,
  })
  follower.now += 1000
  expect((await follower.request('live.draw', { id })).data).toMatchObject({ status: 2, winnings: [] })
  expect((await follower.request('live.draw_state', { live_id: ROOM })).data.state).toBe(0)
})

test('a winner can enter the address once, and the prize is sent there', async () => {
  await follow(follower)
  const { id } = beginDraw()
  await follower.request('live.draw_join', { id })
  follower.now += 310
  const prize = async () =>
    (await follower.request('user.live_draw_exchange', { page: 1, limit: 15 })).data[0]!
  const { id: prizeId } = await prize()
  const enterAddress = (address_id: number, shopper = follower) =>
    shopper.request('user.live_draw_operate', { id: prizeId, address_id })
  await expect(enterAddress(3)).rejects.toThrow('收货信息')
  await expect(enterAddress(3, other)).rejects.toThrow('不存在')
  await enterAddress(1)
  await enterAddress(1)
  await expect(enterAddress(2)).rejects.toThrow('无法修改')
  expect(await prize()).toMatchObject({
    address: '沈知微-13800000001-上海市 上海市 徐汇区-澜园路 36 弄 8 号 602 室',
    state: 0,
  })
  follower.now += 600
  expect(await prize()).toMatchObject({ state: 1, award: expect.stringMatching(/^\w{14}$/) })
})
