/*
 * Checks the chat of a live room against a fake socket that the tests open and lose by hand.
 * Frames that the chat sends are parsed and collected in `socket.sent`, while `hear` passes server
 * frames to the handlers that `connect` registered. Fake timers drive the delayed likes, which go
 * to the mocked `api.live_likes` and not through the socket. A test calls `enter` before it
 * touches the socket, since that call registers the handlers of its own chat.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { openReconnectingSocket } from '@/kit/reconnectingSocket'
import { liveChat } from './liveChat'

const socket = {
  events: {} as Parameters<typeof openReconnectingSocket>[1],
  isOpen: false,
  isClosed: false,
  sent: [] as Record<string, unknown>[],
  open() {
    this.isOpen = true
    this.events.open!()
  },
  lose() {
    this.isOpen = false
    this.events.lost!()
  },
}
vi.mock('@/kit/reconnectingSocket', () => ({
  openReconnectingSocket(_url: string, events: typeof socket.events) {
    socket.events = events
    return {
      // A frame sent while closed is not recorded and gives false. `push` returns the new length,
      // so a recorded frame gives true.
      send: (text: string) => socket.isOpen && socket.sent.push(JSON.parse(text)) > 0,
      close: () => void (socket.isClosed = true),
    }
  },
}))
/**
 * Hoisted, because `vi.mock` factories run before the module's other statements and this one
 * returns the object itself. `token` and `user` are read only inside functions that are called
 * later.
 */
const build = vi.hoisted(() => ({ isOwnLiveSocket: false, liveSocketPath: '' }))
vi.mock('@/config/settings', () => build)
let token = ''
let user: { id: number } | null = null
vi.mock('@/config/session', () => ({ storedToken: () => token, savedUser: () => user }))
const liked = vi.hoisted(() => vi.fn())
vi.mock('@/config/api', () => ({ api: { live_likes: liked } }))
vi.mock('@/config/db', () => ({ db: { get: () => '', set: () => true } }))

const hear = (frame: object) => socket.events.message(JSON.stringify(frame))
const types = () => socket.sent.map(({ type }) => type)

beforeEach(() => {
  vi.useFakeTimers()
  // Changes the object in place, because the fake refers to it. `token`, `user` and `build` carry
  // over from test to test.
  Object.assign(socket, { isOpen: false, isClosed: false, sent: [] })
  liked.mockReset().mockResolvedValue({ status: true })
})

it('uses one socket for all rooms and ignores late messages of the previous room', () => {
  const talk = liveChat()
  talk.enter(5)
  socket.open()
  hear({ type: 'text', username: '云间十三先生您好', content: '好看', liveId: 5, likes: 70, online: 3 })
  // The room id may come as text. The lower total does not count: max(70, 60 + 0) stays 70. The
  // name has nine characters, one more than is shown in full.
  hear({ type: 'text', username: '云间十三先生您好呀', content: '好看', liveId: '5', likes: 60, online: 3 })
  expect(talk.likes).toBe(70)
  expect(talk.lines.map(({ username }) => username)).toEqual(['云间十三先生您好', '云间十三先生您好...'])
  talk.enter(8)
  hear({ type: 'text', username: '小满', content: '还有吗', liveId: 5, likes: 71, online: 3 })
  expect(socket.sent).toMatchObject([
    { type: 'entry', username: '游客', preLiveId: 0, liveId: 5 },
    { type: 'entry', preLiveId: 5, liveId: 8 },
  ])
  // `JSON.stringify` leaves out the undefined `uid` of a visitor.
  expect(socket.sent[0]).not.toHaveProperty('uid')
  expect([talk.lines, talk.likes]).toEqual([[], 0])
  talk.leave()
})

it('sends a message once, after entering the room, if it was written without a connection', () => {
  const talk = liveChat()
  talk.enter(5)
  talk.say('在吗')
  socket.lose()
  // `say` itself leaves the message unmarked; the `lost` handler marks what is still unconfirmed.
  expect(talk.lines[0]!.isUnsent).toBe(true)
  socket.open()
  expect(types()).toEqual(['entry', 'text'])
  expect(talk.lines[0]!.isUnsent).toBe(false)
  for (let tap = 0; tap < 3; tap++) talk.like()
  // The server's total does not include the three unsent taps yet: 10 + 3 = 13.
  hear({ type: 'heartbeat', likes: 10, online: 1 })
  expect(talk.likes).toBe(13)
  // This server does not confirm messages, so a message counts as sent once the socket has taken it.
  socket.lose()
  socket.open()
  expect(types()).toEqual(['entry', 'text', 'entry'])
  expect(talk.lines[0]!.isUnsent).toBe(false)
  talk.leave()
  expect(vi.getTimerCount()).toBe(0)
  expect(socket.isClosed).toBe(true)
})

it('repeats a message with the same id until the server confirms it, and shows it once', () => {
  const talk = liveChat()
  talk.enter(5)
  socket.open()
  // This frame turns confirmations on: texts now carry a `line` and stay unconfirmed even after
  // the socket has taken them.
  hear({ type: 'login' })
  talk.say('在吗')
  const said = socket.sent.at(-1)!
  socket.lose()
  expect(talk.lines[0]!.isUnsent).toBe(true)
  socket.open()
  expect(socket.sent.at(-1)).toEqual(said)
  // The first copy arrived after all, and the server sends it to the room.
  hear({ type: 'text', username: '游客', content: '在吗', line: said.line, likes: 0, online: 1 })
  hear({ type: 'said', line: said.line, likes: 0, online: 1 })
  // A single element shows that the echo was recognised by its `line` and not added as a second
  // message.
  expect(talk.lines.map(({ isUnsent }) => isUnsent)).toEqual([false])
  socket.open()
  expect(types().slice(-2)).toEqual(['text', 'entry'])
  // A refused message is sent again only when the user asks for it.
  hear({ type: 'error', line: said.line })
  expect(talk.lines[0]!.isUnsent).toBe(true)
  talk.sendAgain(talk.lines[0]!)
  expect(socket.sent.at(-1)).toEqual(said)
  expect(talk.lines[0]!.isUnsent).toBe(false)
  talk.leave()
})

it.each([
  ['tells our own server', true, ['entry', 'login', 'text']],
  ['does not tell another server', false, ['entry', 'text']],
])('%s who the user is, once the user data have loaded', (_, isOwn, frames) => {
  build.isOwnLiveSocket = isOwn
  token = 'abc_1'
  const talk = liveChat()
  talk.enter(5)
  socket.open()
  // The entry went out while a token was stored but no user, so the login had to wait for the next
  // frame.
  user = { id: 1 }
  talk.say('在吗')
  expect(types()).toEqual(frames)
  talk.leave()
})

it('sends likes again after a lost connection', async () => {
  token = 'abc_1'
  liked.mockResolvedValueOnce(false)
  const talk = liveChat()
  talk.enter(5)
  for (let tap = 0; tap < 3; tap++) talk.like()
  // The async variant also lets the failed request finish, which puts the 3 likes back before
  // `ready` sends them.
  await vi.advanceTimersByTimeAsync(5000)
  socket.events.ready!()
  expect(liked.mock.calls.flat()).toEqual(Array(2).fill({ live_id: 5, likes: 3 }))
  talk.leave()
})

it('sends likes together, for the room in which they were given', () => {
  const talk = liveChat()
  talk.like()
  talk.enter(5)
  vi.advanceTimersByTime(4000)
  // Restarts the wait of 5 s: nothing is sent 8 s after entering, and both likes go at 9 s.
  talk.like()
  vi.advanceTimersByTime(4000)
  expect(liked).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1000)
  talk.like()
  talk.enter(8)
  // The 100th tap sends at once; the 101st waits for its timer until `leave` sends it.
  for (let n = 0; n < 101; n++) talk.like()
  talk.leave()
  vi.advanceTimersByTime(10_000)
  expect(liked.mock.calls.flat()).toEqual([
    { live_id: 5, likes: 2 },
    { live_id: 5, likes: 1 },
    { live_id: 8, likes: 100 },
    { live_id: 8, likes: 1 },
  ])
})

it('does not repeat likes after the login has expired, which would open the login page again', async () => {
  token = 'abc_1'
  liked.mockImplementation(async () => {
    token = ''
    return false
  })
  const talk = liveChat()
  talk.enter(5)
  socket.open()
  talk.like()
  await vi.advanceTimersByTimeAsync(5000)
  socket.events.ready!()
  expect(liked).toHaveBeenCalledOnce()
})
