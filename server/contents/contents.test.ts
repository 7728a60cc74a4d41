import { existsSync } from 'node:fs'
import { beforeEach, expect, test } from 'vitest'
import Fastify from 'fastify'
import { hasDetail } from '../../src/domain/notice'
import { timeToDate } from '../../src/domain/time'
import { Shopper } from '../buying/fixture'
import { draw } from '../pictures'
import { films } from '../seed/films'
import { resetStore, store } from '../store'
import { HOUR, day } from '../time'
import { drawnFilm, filmRoutes } from './drawnFilms'

beforeEach(resetStore)

const author = new Shopper(31)
const fan = new Shopper(2)
const FILM = 310

test('counts a like once, shows it to the user who gave it, and removes it again', async () => {
  const like = () => fan.request('video.like', { target_id: FILM, type: 1 })
  const record = async (who: Shopper) =>
    (await who.request('video.detail', { target_id: FILM, type: 1 })).data!
  const before = (await record(fan)).likes
  await like()
  expect(await record(fan)).toMatchObject({ likes: before + 1, is_like: true })
  expect(await record(author)).toMatchObject({ likes: before + 1, is_like: false })
  const liked = async (who: Shopper) =>
    (await who.request('video.likes_video', { uid: 2, page: 1, limit: 10 })).data
  expect(await liked(author)).toMatchObject([{ id: FILM, name: '林见山', is_like: false }])
  expect(await liked(fan)).toMatchObject([{ id: FILM, is_like: true }])
  await like()
  expect(await record(fan)).toMatchObject({ likes: before, is_like: false })
})

test('only the author can delete a content, which then disappears from all lists', async () => {
  await fan.request('user.collection', { target_id: FILM, type: 6 })
  await expect(fan.request('video.del_video', { id: FILM })).rejects.toThrow('只能删除自己的作品')
  await author.request('video.del_video', { id: FILM })
  // The first reply was lost.
  await author.request('video.del_video', { id: FILM })
  expect((await fan.request('video.detail', { target_id: FILM, type: 1 })).data).toBeNull()
  expect((await fan.request('user.collectionlist', { type: '6', page: 1 })).data.list).toEqual([])
})

test('only the author sees a refused content, with the reason, and no feed contains it', async () => {
  store.contents.get(FILM)!.status = -1
  const works = async (who: Shopper) =>
    (await who.request('video.videos', { merchant_id: 31, user_type: 2, page: 1, limit: 50 })).data.map(
      ({ id }) => id,
    )
  expect(await works(author)).toContain(FILM)
  expect(await works(fan)).not.toContain(FILM)
  const feed = (await author.request('discover.video', { page: 1, limit: 100 })).data
  expect(feed.map(({ id }) => id)).not.toContain(FILM)
  const { message } = (await author.request('video.detail', { target_id: FILM, type: 1 })).data!
  expect(hasDetail(message!)).toBe(true)
  const hidden = (await fan.request('video.detail', { target_id: FILM, type: 1 })).data
  expect(hidden).toMatchObject({ id: FILM, status: -1, title: '', content: '' })
  expect(hidden).not.toHaveProperty('video')
})

test('a finished live stream becomes a recording of its anchor, which can be liked', async () => {
  const [recording] = (await fan.request('video.records', { merchant_id: 31, page: 1, limit: 10 })).data
  const { id, url, livetv_id } = recording!
  expect([url, livetv_id]).toEqual([store.liveRooms.get(id)!.film, id])
  await fan.request('video.like', { target_id: id, type: 2 })
  expect((await fan.request('video.detail', { target_id: id, type: 2 })).data).toMatchObject({
    likes: 1,
    is_like: true,
  })
  store.liveRooms.get(id)!.isStopped = true
  expect((await fan.request('video.records', { merchant_id: 31, page: 1, limit: 10 })).data).toEqual([])
})

test('a shop announces its next live stream for the evening, also if the last one began at night', async () => {
  const SHOP = 108
  const last = [...store.liveRooms.values()].find(({ merchantId }) => merchantId === SHOP)!
  last.at = day(fan.now, -2) + 3.3 * HOUR
  const { live_room } = (await fan.request('video.merchant', { merchant_id: SHOP })).data
  expect(live_room!.forecast_time).toBe(`${timeToDate(day(fan.now, 5), true)} 20:00:00`)
})

const exists = (picture: string) =>
  picture.startsWith('/static') ? existsSync(`public${picture}`) : draw(picture.slice('/img/'.length))

test('every film has its pictures, and music of the same length that supports seeking', async () => {
  const server = Fastify()
  filmRoutes(server)
  for (const name of Object.keys(films) as (keyof typeof films)[]) {
    const { shots } = drawnFilm(name)
    expect(shots.filter(({ picture }) => !exists(picture))).toEqual([])
    const { rawPayload: sound } = await server.inject(`/films/${name}.wav`)
    const bytesPerSecond = sound.readUInt32LE(28)
    expect((sound.length - 44) / bytesPerSecond).toBeCloseTo(shots.at(-1)!.until, 1)
    const part = await server.inject({ url: `/films/${name}.wav`, headers: { range: 'bytes=44-' } })
    expect(part.statusCode).toBe(206)
    expect(part.rawPayload.equals(sound.subarray(44))).toBe(true)
  }
})
