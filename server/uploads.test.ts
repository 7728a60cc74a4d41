import { mkdtempSync, readdirSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import Fastify, { type FastifyInstance } from 'fastify'
import sharp from 'sharp'
import { beforeEach, expect, it, vi } from 'vitest'
import { LOGIN_EXPIRED } from '../src/contract/codes'
import { sizeInName } from '../src/domain/picture'
import { apiRoutes } from './api'
import { wouldFillDisk } from './disk'
import { fileRoutes } from './files'
import { resetStore, store } from './store'
import { thisSecond } from './time'
import { setUploadFolder, makePrivate, privateAddress, uploadRoutes } from './uploads'

vi.mock(import('./disk'), () => ({ wouldFillDisk: vi.fn(() => false) }))

let server: FastifyInstance
let folder: string

beforeEach(async () => {
  resetStore()
  store.sessions.set('abc', { userId: 1, usedAt: Date.now() / 1000 })
  folder = mkdtempSync(join(tmpdir(), 'uploads-'))
  setUploadFolder(folder)
  server = Fastify()
  await fileRoutes(server)
  await uploadRoutes(server)
  apiRoutes(server)
})

async function upload(token = '', type = 'video/mp4', content: BlobPart = '0123456789') {
  const body = new FormData()
  body.append('file', new Blob([content], { type }), 'film')
  const request = new Request('http://shop', { method: 'POST', body })
  const reply = await server.inject({
    method: 'POST',
    url: `/api?method=images.upload&token=${token}`,
    headers: { 'content-type': request.headers.get('content-type')! },
    payload: Buffer.from(await request.arrayBuffer()),
  })
  return reply.json<{ msg: string; data: { url: string; image_id: string } | null }>()
}

const filled = (userId: number, type = 'image/png', megabytes = 500) =>
  store.uploads.set('old', { userId, type, size: megabytes * 2 ** 20 })

it('serves an upload with its own type, also in parts', async () => {
  const { data } = await upload('abc')
  const reply = await server.inject({ url: new URL(data!.url).pathname, headers: { range: 'bytes=2-4' } })
  expect([reply.statusCode, reply.body, reply.headers['content-type']]).toEqual([206, '234', 'video/mp4'])
})

it('the address of a picture contains its visible size, also if a phone has rotated it', async () => {
  const picture = sharp({ create: { width: 4, height: 3, channels: 3, background: '#fff' } })
  const turned = await picture.withMetadata({ orientation: 6 }).jpeg().toBuffer()
  const { data } = await upload('abc', 'image/jpeg', new Uint8Array(turned))
  expect(sizeInName(data!.url)).toEqual({ width: 3, height: 4 })
  expect((await server.inject(new URL(data!.url).pathname)).statusCode).toBe(200)
})

it('saves no file beyond the limit, of a type that could run scripts, or with an expired login', async () => {
  expect(await upload('ended')).toMatchObject({ data: LOGIN_EXPIRED, msg: '请重新登录' })
  for (const type of ['image/svg+xml', 'audio/x,text/html', 'video/svg+xml'])
    expect(await upload('abc', type)).toMatchObject({ data: null, msg: '不支持的文件类型' })
  filled(1)
  expect(await upload('abc', 'image/png')).toMatchObject({
    data: null,
    msg: '上传空间已满，请先删除不需要的作品',
  })
  filled(1, 'video/mp4', 5000)
  expect(await upload('abc')).toMatchObject({ data: null, msg: '上传空间已满，请先删除不需要的作品' })
  expect(readdirSync(folder)).toEqual([])
})

it('many uploads at the same time do not fill the disk', async () => {
  vi.mocked(wouldFillDisk).mockReturnValueOnce(false).mockReturnValueOnce(true)
  expect(await upload()).toMatchObject({ data: null, msg: '服务器空间不足，请稍后再试' })
  expect(readdirSync(folder)).toEqual([])
})

it('deletes the oldest uploads of guests when their space is full', async () => {
  filled(0)
  const { data } = await upload()
  expect([...store.uploads.keys()]).toEqual([data!.image_id])
})

it('the address of a private picture expires after some minutes', async () => {
  const { data } = await upload('abc', 'image/png')
  const path = new URL(data!.url).pathname
  makePrivate(path)
  const now = thisSecond()
  const status = async (url: string) => (await server.inject({ url })).statusCode
  expect(await status(path)).toBe(404)
  expect(await status(privateAddress(path, now))).toBe(200)
  expect(await status(privateAddress(path, now - 601))).toBe(404)
  expect(await status(privateAddress(path, now).replace(/until=\d+/, `until=${now + 9999}`))).toBe(404)
})
