import { beforeEach, expect, test } from 'vitest'
import { Shopper } from '../buying/fixture'
import { resetStore, store } from '../store'

beforeEach(resetStore)

const author = new Shopper(31)
const fan = new Shopper(2)
const FILM = 310

const follow = (who: Shopper, target_id: number, type = 4) =>
  who.request('user.collection', { target_id, type })
const names = async (who: Shopper, method: 'user.fans' | 'user.concerned', uid: number) =>
  (await who.request(method, { uid, page: 1, limit: 20 })).data!.map((row) => [
    row.nickname,
    row.collection_status,
  ])

test('notifies an author of a like and a new follower until these are removed', async () => {
  const told = async (code: 'video_likes' | 'user_collection') =>
    (await author.request('user.message', { page: 1, limit: 20, code })).data.map(({ params }) =>
      JSON.parse(params as string),
    )
  const like = () => fan.request('video.like', { target_id: FILM, type: 1 })
  await like()
  await follow(fan, 31)
  await author.request('video.like', { target_id: FILM, type: 1 })
  expect(await told('video_likes')).toMatchObject([{ user_id: 2, video_id: FILM, content_type: 1 }])
  expect(await told('user_collection')).toMatchObject([{ nickname: '陆听禾', collection_status: 0 }])
  await follow(author, 2)
  expect(await told('user_collection')).toMatchObject([{ collection_status: 1 }])
  await like()
  await follow(fan, 31)
  expect([await told('video_likes'), await told('user_collection')]).toEqual([[], []])
})

test('lists of followers show which of them the viewer follows', async () => {
  await follow(fan, 31)
  await follow(fan, 101, 2)
  expect(await names(author, 'user.fans', 31)).toEqual([['陆听禾', 0]])
  await follow(author, 2)
  expect(await names(author, 'user.fans', 31)).toEqual([['陆听禾', 2]])
  expect(await names(new Shopper(null), 'user.concerned', 2)).toEqual([
    ['听山窑', 0],
    ['林见山', 0],
  ])
})

test('the follow feed distinguishes a followed user from a shop with the same id', async () => {
  store.contents.get(1)!.merchantId = 31
  const feed = async () =>
    (await fan.request('video.index', { page: 1, limit: 50, tab: 'collection' })).data.map(
      ({ user_type, merchant }) => `${user_type} ${merchant.id}`,
    )
  expect(await feed()).toEqual([])
  await follow(fan, 31)
  expect(new Set(await feed())).toEqual(new Set(['2 31']))
  await follow(fan, 101, 2)
  expect(new Set(await feed())).toEqual(new Set(['2 31', '1 101']))
})

test('finds films by text and author, and users by name', async () => {
  const found = async (key_word: string, tab: 1 | 2) =>
    (await fan.request('video.search', { page: 1, limit: 20, tab, key_word })).data.map(({ name }) => name)
  expect(new Set(await found('林见山', 1))).toEqual(new Set(['林见山']))
  expect(await found('今晚开窑', 1)).toEqual(['林见山'])
  expect(await found('林见山', 2)).toEqual(['林见山'])
  expect(await found('听山窑', 2)).toEqual(['听山窑'])
  store.contents.get(FILM)!.status = -1
  expect(await found('今晚开窑', 1)).not.toContain('林见山')
  expect(await found(' ', 1)).toEqual([])
})

test('a shop window shows the goods that its owner has added and not hidden', async () => {
  const shown = async () =>
    (await fan.request('shopwindow.index', { page: 1, limit: 15, user_id: 2 })).data.map(({ id }) => id)
  for (const goods_id of [1001, 1002, 1002]) await fan.request('shopwindow.add', { goods_id })
  expect(await shown()).toEqual([1002, 1001])
  await expect(author.request('shopwindow.status', { goods_id: 1101 })).rejects.toThrow('没有这件商品')
  // Sent again, because the first reply was lost.
  for (let time = 0; time < 2; time++)
    await fan.request('shopwindow.status', { goods_id: 1001, wanted: false })
  expect(await shown()).toEqual([1002])
  await author.request('shopwindow.del', { goods_id: [1002] })
  expect(await shown()).toEqual([1002])
  await fan.request('shopwindow.del', { goods_id: [1002] })
  expect(await shown()).toEqual([])
})
