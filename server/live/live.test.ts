import { EventEmitter } from 'node:events'
import { copyFileSync, readFileSync, utimesSync } from 'node:fs'
import { beforeEach, expect, test } from 'vitest'
import type { WebSocket } from 'ws'
import { Shopper } from '../buying/fixture'
import { deleteClosedAccounts } from '../people/accountClosure'
import { resetStore, store } from '../store'
import { thisSecond } from '../time'
import { createRecordingFile, setUploadFolder } from '../uploads'
import { banAnchor } from './anchoring'
import { liveStreamOf, recoverRooms } from './rooms'

beforeEach(() => {
  resetStore()
  setUploadFolder()
  store.uploads.set('cover', { userId: 1, type: 'image/png', size: 1 })
})

const open = (anchor: Shopper) =>
  anchor.request('userlive.create', { title: '灯下看茶器', image_id: 'cover' })

test('an anchor has one open room at a time, and its viewers see which of the goods is presented', async () => {
  const anchor = new Shopper(1)
  const viewer = new Shopper(2)
  await expect(open(viewer)).rejects.toThrow('实名认证')
  const first = (await open(anchor)).data
  await anchor.request('userlive.add_live_room_goods', { goods_id: [1001, 1005, 1001] })
  await anchor.request('userlive.explain', { goods_id: 1001 })
  await anchor.request('userlive.explain', { goods_id: 1005 })
  const seen = async (live_id: number) =>
    (await viewer.request('live.goods', { live_id })).data.map(({ id, is_explain }) => [id, is_explain])
  expect(await seen(first.id)).toEqual([
    [1001, 0],
    [1005, 1],
  ])
  await anchor.request('userlive.shelf', { goods_id: 1005 })
  expect(await seen(first.id)).toEqual([[1001, 0]])
  await expect(viewer.request('userlive.close', { id: first.id })).rejects.toThrow('不存在')

  const second = (await open(anchor)).data
  expect(liveStreamOf(first)).toBeUndefined()
  expect(await seen(second.id)).toEqual([[1001, 0]])
  expect((await viewer.request('live.alive', { live_id: first.id })).data).toMatchObject({
    live_status: -1,
    tlive: '',
  })
})

test('a repeated request does not undo the first one', async () => {
  const anchor = new Shopper(1)
  const { id } = (await open(anchor)).data
  await anchor.request('userlive.add_live_room_goods', { goods_id: [1001, 1005] })
  const shown = async () => (await anchor.request('live.goods', { live_id: id })).data
  for (let time = 0; time < 2; time++) {
    await anchor.request('userlive.shelf', { goods_id: 1005, wanted: false })
    await anchor.request('userlive.explain', { goods_id: 1001, wanted: true })
    expect(await shown()).toMatchObject([{ id: 1001, is_explain: 1 }])
  }
})

test('viewers keep the last recording of a shop until its next live stream starts', async () => {
  const viewer = new Shopper(2)
  const room = store.liveRooms.get(store.users[0]!.liveRoomId!)!
  const { id } = room
  room.film = '/films/last.wav'
  await viewer.request('video.like', { target_id: id, type: 2 })
  await new Shopper(1).request('live.start', {})
  const seen = async (live_id: number) => (await viewer.request('live.alive', { live_id })).data
  expect(await seen(id)).toMatchObject({ record_url: '/films/last.wav', live_status: 2 })

  const camera = Object.assign(new EventEmitter(), { send() {}, close() {} })
  liveStreamOf(room)!.receive(camera as unknown as WebSocket)
  camera.emit('message', '{"take":"first","mime":"video/mp4"}', false)
  camera.emit('message', readFileSync('server/broadcast/take.mp4'), true)
  expect(await seen(id)).toMatchObject({ record_url: '', live_status: 1 })
  const [liked] = (await viewer.request('video.likes_video', { uid: 2, page: 1, limit: 10 })).data
  expect(await seen(liked!.id)).toMatchObject({ record_url: '/films/last.wav' })
})

test('a live stream that the server has cut off ended with its film, not with the next start', async () => {
  const room = store.liveRooms.get((await open(new Shopper(1))).data.id)!
  const { path } = createRecordingFile(1, room.growing)
  const at = thisSecond() - 7 * 86400
  copyFileSync('server/broadcast/take.mp4', path)
  utimesSync(path, at + 1800, at + 1800)
  Object.assign(room, { at, isPrepared: false })
  recoverRooms()
  expect(room.endedAt - at).toBe(1800)
})

test('the recording of a shop stays when the account of its anchor is deleted', () => {
  const [anchor] = store.users
  store.uploads.set('film', { userId: anchor!.id, type: 'video/mp4', size: 1 })
  store.liveRooms.get(anchor!.liveRoomId!)!.film = '/uploads/film'
  anchor!.givenUpAt = 1
  deleteClosedAccounts(thisSecond())
  expect([...store.uploads.keys()]).toEqual(['film'])
})

test('an anchor adds, finds and removes goods to sell', async () => {
  const anchor = new Shopper(2)
  const other = new Shopper(15)
  for (const goods_id of [1001, 1101, 1101]) await anchor.request('userlive.add_goods', { goods_id })
  await expect(anchor.request('userlive.add_goods', { goods_id: 1 })).rejects.toThrow('下架')
  const own = async (shopper: Shopper, keyword?: string) =>
    (await shopper.request('userlive.goods', { page: 1, limit: 15, keyword })).data.map((row) => row.goods_id)
  expect(await own(anchor)).toEqual([1101, 1001])
  expect(await own(anchor, store.goods.get(1001)!.name)).toEqual([1001])
  await other.request('userlive.del_goods', { goods_id: [1001] })
  await anchor.request('userlive.del_goods', { goods_id: [1101] })
  expect(await own(anchor)).toEqual([1001])
})

test('the next room has the selected goods, then those of the last room; a ban closes it and prevents another one', async () => {
  const anchor = new Shopper(1)
  await expect(anchor.request('userlive.add_live_room_goods', { goods_id: 2305 })).rejects.toThrow('我的商品')
  await anchor.request('userlive.add_live_room_goods', { goods_id: 1005 })
  const { id } = (await open(anchor)).data
  const sold = async () =>
    (await anchor.request('userlive.live_room_goods', {})).data.map((row) => row.goods_id)
  expect(await sold()).toEqual([1005])
  await anchor.request('userlive.add_live_room_goods', { goods_id: 1101 })
  await anchor.request('userlive.del_live_room_goods', { goods_id: [1005] })

  banAnchor(store.users[0]!, 86400, '站外交易', anchor.now)
  expect((await anchor.request('userlive.warnning', { id })).data.is_ban).toBe(1)
  await expect(open(anchor)).rejects.toThrow('封禁')
  const until = anchor.now + 86400
  expect((await anchor.request('userlive.center', {})).data!.end_lock_at).toBe(until)
  expect((await anchor.request('userlive.illegal', { page: 1, limit: 15 })).data).toMatchObject([
    { end_lock_at: until, reason: '站外交易' },
  ])
  anchor.now = until
  await open(anchor)
  expect(await sold()).toEqual([1101])
})
