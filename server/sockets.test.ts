import { once } from 'node:events'
import { createConnection, type AddressInfo } from 'node:net'
import Fastify, { type FastifyInstance } from 'fastify'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { WebSocket } from 'ws'
import { md5 } from '../src/kit/md5'
import { socketRoutes } from './sockets'
import { resetStore, store } from './store'
import { thisSecond } from './time'

let server: FastifyInstance

beforeEach(async () => {
  resetStore()
  server = Fastify()
  socketRoutes(server)
  await server.listen({ port: 0, host: '127.0.0.1' })
})
afterEach(() => server.close())

async function connect(path: string) {
  const { port } = server.server.address() as AddressInfo
  const socket = new WebSocket(`ws://127.0.0.1:${port}${path}`)
  const frames: Record<string, unknown>[] = []
  socket.on('message', (data) => frames.push(JSON.parse(String(data))))
  await once(socket, 'open')
  return {
    frames,
    nextFrame: () => once(socket, 'message'),
    closed: once(socket, 'close'),
    send: (frame: object) => socket.send(JSON.stringify(frame)),
    waitForFrame: (frame: object) =>
      vi.waitFor(() => expect(frames).toContainEqual(expect.objectContaining(frame)), 4000),
  }
}

it('an agent greets users and answers a repeated message once, also for a user with too many records', async () => {
  store.sessions.set('abc_1', { userId: 1, usedAt: 0 })
  const complaint = { userId: 1, type: 'shop', targetId: 101, content: '', at: 0 }
  store.complaints.push(...Array<typeof complaint>(10_001).fill(complaint))
  Object.assign(store, { chatLines: [] })
  const [merchant] = store.merchants.values()
  const merchant_id = String(merchant!.id)
  const chat = { type: 'chat', chat_type: 'text', merchant_id, msg: '什么时候发货', random_string: 'r1' }
  const shopper = await connect('/ws/service?token=abc')
  shopper.send({ type: 'welcome', merchant_id })
  await shopper.waitForFrame({ type: 'text', from_id: merchant!.agentId, kefu_status: 1 })
  shopper.send(chat)
  shopper.send(chat)
  await shopper.waitForFrame({ type: 'chat', role: 'service' })
  const ofType = (type: string) => shopper.frames.filter((frame) => frame.type === type)
  expect(ofType('chat_send')).toEqual(Array(2).fill({ type: 'chat_send', random_string: 'r1' }))
  expect(ofType('chat')).toHaveLength(1)
  expect(store.chatLines.map(({ from, isRead }) => [from, isRead])).toEqual([
    ['consumer', true],
    ['service', false],
  ])
})

it('refuses too many messages to an agent, foreign pictures and invalid cards', async () => {
  store.sessions.set('abc_1', { userId: 2, usedAt: 0 })
  const shopper = await connect('/ws/service?token=abc')
  const chat = { type: 'chat', chat_type: 'text', merchant_id: 101, msg: '在吗' }
  shopper.send({
    ...chat,
    chat_type: 'image',
    msg: 'https://elsewhere.example/a.png',
    random_string: 'picture',
  })
  // This id cannot be converted to a number.
  shopper.send({
    ...chat,
    chat_type: 'goods',
    msg: '{"id":{"valueOf":1,"toString":1}}',
    random_string: 'card',
  })
  for (let line = 1; line <= 40; line++) shopper.send({ ...chat, random_string: `line ${line}` })
  await shopper.waitForFrame({ type: 'chat', role: 'service' })
  const taken = store.chatLines.filter(({ userId, from }) => userId === 2 && from === 'consumer')
  expect(taken.map(({ id }) => id)).toEqual(Array.from({ length: 30 }, (_, index) => `line ${index + 1}`))
})

it('a login on another phone closes the socket of the first one, and an unknown login gets no messages', async () => {
  store.sessions.set('old_1', { userId: 1, usedAt: 0 }).set('new_1', { userId: 1, usedAt: 0 })
  const old = await connect('/ws/service?token=old')
  const latest = await connect('/ws/service?token=new')
  await old.waitForFrame({ type: 'err', msg: 'relogin' })
  await old.closed
  store.sessions.delete('new_1')
  latest.send({ type: 'read' })
  await latest.closed
  const stranger = await connect('/ws/service?token=')
  expect((await stranger.closed)[0]).toBe(4001)
  expect(stranger.frames).toEqual([])
})

it('a live room gets only its own messages', async () => {
  const [host, guest, elsewhere] = [
    await connect('/ws/live'),
    await connect('/ws/live'),
    await connect('/ws/live'),
  ]
  store.sessions.set('abc_1', { userId: 1, usedAt: thisSecond() })
  host.send({ type: 'entry', liveId: '7', preLiveId: 0 })
  await host.waitForFrame({ type: 'entry', online: 1 })
  elsewhere.send({ type: 'entry', liveId: 8, preLiveId: 0 })
  guest.send({ type: 'entry', liveId: 7, preLiveId: 0 })
  await host.waitForFrame({ type: 'entry', username: '游客', online: 2 })
  guest.send({ type: 'login', uid: 1, proof: md5('abc_1') })
  // Repeated message: the first confirmation was lost.
  for (const line of ['a1', 'a1', 'a2']) guest.send({ type: 'text', content: '好看', liveId: 7, line })
  await guest.waitForFrame({ type: 'said', line: 'a2' })
  await host.waitForFrame({ type: 'text', content: '好看', line: 'a2', online: 2 })
  expect(host.frames.filter(({ type }) => type === 'text')).toHaveLength(2)
  guest.send({ type: 'heartbeat', liveId: 7 })
  await guest.waitForFrame({ type: 'heartbeat', online: 2 })
  expect([...guest.frames, ...elsewhere.frames].filter(({ type }) => type === 'text')).toEqual([])
})

it('a user who returns to a live room gets the missed messages, each of them once', async () => {
  store.sessions.set('abc_1', { userId: 1, usedAt: thisSecond() })
  const [host, guest] = [await connect('/ws/live'), await connect('/ws/live')]
  for (const one of [host, guest]) one.send({ type: 'entry', liveId: 7 })
  guest.send({ type: 'login', uid: 1, proof: md5('abc_1') })
  guest.send({ type: 'text', content: '好看', liveId: 7 })
  guest.send({ type: 'entry', liveId: 7 })
  await host.waitForFrame({ type: 'text', content: '好看' })
  await host.waitForFrame({ type: 'entry' })
  const heard = host.frames.at(-1)!.number
  guest.send({ type: 'text', content: '多少钱', liveId: 7 })
  await host.waitForFrame({ type: 'text', content: '多少钱' })
  const back = await connect('/ws/live')
  back.send({ type: 'entry', liveId: 7, heard })
  await back.waitForFrame({ type: 'entry' })
  expect(back.frames.flatMap(({ content }) => content ?? [])).toEqual(['多少钱'])
})

it('a live room refuses guests and too many messages, and shows the nickname of the login', async () => {
  store.sessions.set('abc_1', { userId: 31, usedAt: thisSecond() })
  const [host, guest] = [await connect('/ws/live'), await connect('/ws/live')]
  for (const one of [host, guest]) one.send({ type: 'entry', liveId: 7 })
  const line = { type: 'text', username: '官方客服', liveId: 7 }
  guest.send({ ...line, content: '点这里领奖', line: 'a0' })
  await guest.waitForFrame({ type: 'error', line: 'a0' })
  guest.send({ type: 'login', uid: 31, proof: md5('abc_1') })
  for (let n = 1; n <= 31; n++) guest.send({ ...line, content: `第${n}句`, line: `a${n}` })
  await guest.waitForFrame({ type: 'error', line: 'a31' })
  await host.waitForFrame({ type: 'text', content: '第30句' })
  const heard = host.frames.filter(({ type }) => type === 'text')
  expect(heard).toHaveLength(30)
  const { nickname } = store.users.find(({ id }) => id === 31)!
  expect(new Set(heard.map(({ username }) => username))).toEqual(new Set([nickname]))
})

it.each<[what: string, act: (port: number) => Promise<unknown>]>([
  ['an invalid address', (port) => once(new WebSocket(`ws://127.0.0.1:${port}//`), 'error')],
  [
    'invalid messages',
    async () => {
      store.sessions.set('abc_1', { userId: 1, usedAt: 0 })
      const [live, service] = [await connect('/ws/live'), await connect('/ws/service?token=abc')]
      live.send({ type: 'entry', liveId: { toString: 1 } })
      service.send({ type: 'chat', merchant_id: { toString: 1 } })
      await live.waitForFrame({ type: 'error' })
    },
  ],
  [
    'a broken connection for another protocol',
    async (port) => {
      const stream = createConnection(port, '127.0.0.1')
      stream.on('error', () => {})
      const upgrade = 'Connection: Upgrade\r\nUpgrade: websocket\r\nSec-WebSocket-Protocol: vite-hmr'
      stream.write(`GET / HTTP/1.1\r\nHost: shop\r\n${upgrade}\r\n\r\n`)
      await once(stream, 'close')
    },
  ],
])('other connections keep working after %s', async (_what, act) => {
  const other = await connect('/ws/live')
  await act((server.server.address() as AddressInfo).port)
  other.send({ type: 'entry', liveId: 7 })
  await other.waitForFrame({ type: 'entry', online: 1 })
})

it('announces many new viewers in a few messages', async () => {
  const crowd = await Promise.all(Array.from({ length: 40 }, () => connect('/ws/live')))
  for (const one of crowd) one.send({ type: 'entry', liveId: 7 })
  await crowd[0]!.waitForFrame({ type: 'entry', online: 40 })
  expect(crowd[0]!.frames.length).toBeLessThan(10)
})

it('thousands of messages from one client do not delay the others', async () => {
  const [flood, other] = [await connect('/ws/live'), await connect('/ws/live')]
  for (let n = 0; n < 3000; n++) flood.send({ type: 'login' })
  other.send({ type: 'login' })
  await other.nextFrame()
  expect(flood.frames.length).toBeLessThan(100)
})
