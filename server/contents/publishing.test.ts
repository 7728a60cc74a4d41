import { createHmac } from 'node:crypto'
import Fastify, { type FastifyInstance } from 'fastify'
import { beforeEach, expect, test } from 'vitest'
import type { Published } from '../../src/contract/video'
import { Shopper } from '../buying/fixture'
import { fileRoutes } from '../files'
import { resetStore, store } from '../store'
import { setUploadFolder, uploadRoutes } from '../uploads'
import { mediaStoreRoutes } from './mediaStore'

let server: FastifyInstance

beforeEach(async () => {
  resetStore()
  setUploadFolder()
  server = Fastify()
  await fileRoutes(server)
  await uploadRoutes(server)
  await server.register(mediaStoreRoutes, { prefix: '/store' })
})

const author = new Shopper(31)
const fan = new Shopper(2)
const baseFields: Published = { title: '开窑', content: '', keyword: '', content_cat: [4], goods_id: [] }

async function sendFilm() {
  const asked = { isRefresh: 2, title: '', fileName: 'a.mp4' } as const
  const {
    VideoId = '',
    UploadAddress,
    UploadAuth = '',
  } = (await author.request('images.video_uploader', asked)).data
  const put = (authorization: string) =>
    server.inject({
      method: 'PUT',
      url: UploadAddress,
      headers: { authorization, 'content-type': 'video/mp4' },
      payload: Buffer.from('0123456789'),
    })
  expect((await put('guessed')).statusCode).toBe(403)
  const { object } = (await put(UploadAuth)).json<{ object: string }>()
  store.uploads.set('cover', { userId: 31, type: 'image/png', size: 1 })
  return {
    film: { ...baseFields, video: VideoId, obj: object, cover_img_id: 'cover' },
    sendAgain: () => put(UploadAuth),
  }
}

const newest = () => [...store.contents.values()].at(-1)!

test('only the sender of a film can publish it, once, and deleting it also deletes its file', async () => {
  const { film, sendAgain } = await sendFilm()
  expect((await sendAgain()).statusCode).toBe(200)
  await expect(fan.request('video.create', film)).rejects.toThrow('视频已失效')
  const before = store.contents.size
  await author.request('video.create', film)
  // Repeated request: the first reply was lost, and the author has changed the title meanwhile.
  await author.request('video.create', { ...film, title: '开窑了' })
  expect([store.contents.size, newest().title]).toEqual([before + 1, '开窑了'])
  // The film is published, so its file cannot be replaced.
  expect((await sendAgain()).statusCode).toBe(400)
  const part = await server.inject({ url: newest().film, headers: { range: 'bytes=2-4' } })
  expect([part.statusCode, part.body]).toEqual([206, '234'])
  newest().status = -2
  await author.request('video.create', { ...film, title: '又开窑了' })
  expect(newest().status).toBe(-2)
  await author.request('video.del_video', { id: newest().id })
  expect((await server.inject({ url: `/uploads/${film.video}` })).statusCode).toBe(404)
})

test.each([
  ['goods that the author has not bought', [{ id: 1501, type: 2 }]],
  ['goods that the author does not sell', [{ id: 1501, type: 1 }]],
  [
    'bought and sold goods together',
    [
      { id: 1001, type: 1 },
      { id: 1001, type: 2 },
    ],
  ],
] as [string, Published['goods_id']][])('refuses to link %s', async (_, goods_id) => {
  const { film } = await sendFilm()
  await expect(author.request('video.create', { ...film, goods_id })).rejects.toThrow('关联的商品已失效')
})

test('a banned user can neither upload nor publish until the ban ends', async () => {
  const { film } = await sendFilm()
  store.users.find(({ id }) => id === 31)!.ban = { at: author.now, days: 1, reason: '' }
  await expect(author.request('video.create', film)).rejects.toThrow('封禁')
  await expect(author.request('user.sts', {})).rejects.toThrow('封禁')
  const later = Object.assign(new Shopper(31), { now: author.now + 86_400 })
  await later.request('video.create', film)
})

test('the media store accepts only signed pictures', async () => {
  const key = (await author.request('user.sts', {})).data
  const policy = btoa(JSON.stringify({ expiration: key.Expiration, conditions: [] }))
  async function post(object: string, secret = key.AccessKeySecret, type = 'image/png') {
    const form = new FormData()
    form.append('key', object)
    form.append('policy', policy)
    form.append('OSSAccessKeyId', key.AccessKeyId)
    form.append('x-oss-security-token', key.SecurityToken)
    form.append('signature', createHmac('sha1', secret).update(policy).digest('base64'))
    form.append('file', new Blob(['0123456789'], { type }), 'file')
    const request = new Request('http://shop', { method: 'POST', body: form })
    const reply = await server.inject({
      method: 'POST',
      url: '/store/uploads',
      headers: { 'content-type': request.headers.get('content-type')! },
      payload: Buffer.from(await request.arrayBuffer()),
    })
    return reply.statusCode
  }
  const picture = 'uploads/0123456789abcdef.png'
  expect(await post(picture, 'guessed')).toBe(403)
  expect(await post('uploads/../store.png')).toBe(403)
  expect(await post('uploads/0123456789abcdea.png', undefined, 'text/html')).toBe(403)
  expect(await post(picture)).toBe(200)
  // An existing picture cannot be replaced.
  expect(await post(picture)).toBe(403)

  const story = {
    ...baseFields,
    content: '四十六件',
    cover_img_id: '',
    content_imgs: `http://shop/${picture}`,
  }
  await author.request('video.image_txt_create', story)
  expect(newest()).toMatchObject({ kind: 2, cover: `/${picture}`, pictures: [`/${picture}`] })
})
