/*
 * Checks the talk of a live room with only the lowest layer, `openSocket`, replaced, so the real
 * reconnecting socket runs in between. Each socket it opens is added to `connections` with its
 * handlers and the frames sent on it. Tests report `open` and `lost` on an entry and advance the
 * fake timers until a new one appears. `hear` speaks through the latest connection, so a test has
 * to enter a room first.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { SocketEvents } from '@/kit/socket'
import { liveTalk } from './liveTalk'

const connections: { events: SocketEvents; sent: Record<string, unknown>[]; isClosed: boolean }[] = []
vi.mock('@/kit/socket', () => ({
  openSocket(_url: string, events: SocketEvents) {
    const connection = { events, sent: [] as Record<string, unknown>[], isClosed: false }
    connections.push(connection)
    return {
      // Takes frames in any state and returns nothing, so whether a line counts as sent is decided
      // in the layer above.
      send: (text: string) => void connection.sent.push(JSON.parse(text)),
      close: () => void (connection.isClosed = true),
    }
  },
}))
const build = vi.hoisted(() => ({ isOwnLiveSocket: false, liveSocketPath: '' }))
vi.mock('@/config/settings', () => build)
let token = ''
let user: { id: number } | null = null
vi.mock('@/config/session', () => ({ storedToken: () => token, knownUser: () => user }))
/**
 * Hoisted, because the mock factory for the api reads it before the module's other statements have
 * run.
 */
const liked = vi.hoisted(() => vi.fn())
vi.mock('@/config/api', () => ({ api: { live_likes: liked } }))
vi.mock('@/config/db', () => ({ db: { get: () => '', set: () => true } }))
vi.mock('@/kit/system', () => ({ onNetworkBack: () => () => {} }))

const hear = (frame: object) => connections.at(-1)!.events.message(JSON.stringify(frame))

beforeEach(() => {
  vi.useFakeTimers()
  // Empties the array in place, because the mocked `openSocket` pushes to this same one.
  connections.length = 0
  liked.mockClear()
})

it('one connection goes from room to room, and news of the last one change nothing in the next', () => {
  const talk = liveTalk()
  talk.enter(5)
  connections[0]!.events.open()
  hear({ type: 'text', username: '云间十三先生您好', content: '好看', liveId: 5, likes: 70, online: 3 })
  hear({ type: 'text', username: '云间十三先生您好呀', content: '好看', liveId: '5', likes: 60, online: 3 })
  expect(talk.likes).toBe(70)
  expect(talk.lines.map(({ username }) => username)).toEqual(['云间十三先生您好', '云间十三先生您好...'])
  talk.enter(8)
  hear({ type: 'text', username: '小满', content: '还有吗', liveId: 5, likes: 71, online: 3 })
  expect(connections[0]!.sent).toMatchObject([
    { type: 'entry', username: '游客', preLiveId: 0, liveId: 5 },
    { type: 'entry', preLiveId: 5, liveId: 8 },
  ])
  // Without a known user `uid` is undefined, and JSON drops it.
  expect(connections[0]!.sent[0]).not.toHaveProperty('uid')
  expect([talk.lines, talk.likes]).toEqual([[], 0])
  talk.leave()
})

it('what is said without a connection goes out after the entry, once', () => {
  const talk = liveTalk()
  talk.enter(5)
  connections[0]!.events.lost()
  talk.say('在吗')
  // Time for the reconnecting layer to open another socket; the line said meanwhile is still in
  // `waiting`.
  vi.advanceTimersByTime(9000)
  connections.at(-1)!.events.open()
  expect(connections.at(-1)!.sent.map(({ type }) => type)).toEqual(['entry', 'text'])
  for (let tap = 0; tap < 3; tap++) talk.like()
  // max(3, 10 + 3) gives 13: the three taps have not been sent and are added to the server's
  // total.
  hear({ type: 'heartbeat', likes: 10, online: 1 })
  expect(talk.likes).toBe(13)
  // A server that answers no line has got it all the same.
  vi.advanceTimersByTime(60_000)
  expect(talk.lines[0]!.isUnsent).toBe(false)
  connections.at(-1)!.events.lost()
  vi.advanceTimersByTime(1000)
  connections.at(-1)!.events.open()
  // The line was settled when the previous connection took it, so only the entry is repeated.
  expect(connections.at(-1)!.sent.map(({ type }) => type)).toEqual(['entry'])
  talk.say('有人吗')
  connections.at(-1)!.events.lost()
  talk.say('喂')
  vi.advanceTimersByTime(10_000)
  // The first two lines were taken by a connection. The third was said after the loss and has to
  // show as unsent.
  expect(talk.lines.map(({ isUnsent }) => isUnsent)).toEqual([false, false, true])
  talk.leave()
  // Includes the timers of the reconnecting layer, so `leave` must stop its attempts as well as
  // the timers for likes and banner.
  expect(vi.getTimerCount()).toBe(0)
  expect(connections.at(-1)!.isClosed).toBe(true)
})

it('a server that confirms lines gets them again by their name until it has, and they are read once', () => {
  const talk = liveTalk()
  talk.enter(5)
  connections[0]!.events.open()
  hear({ type: 'login' })
  talk.say('在吗')
  const { line } = connections[0]!.sent.at(-1)!
  connections[0]!.events.lost()
  vi.advanceTimersByTime(1000)
  connections.at(-1)!.events.open()
  // The same `line` on a new connection lets the server recognise the repetition.
  expect(connections.at(-1)!.sent.at(-1)).toMatchObject({ type: 'text', content: '在吗', line })
  // The first has arrived after all, and the room hears it.
  hear({ type: 'text', username: '游客', content: '在吗', line, likes: 0, online: 1 })
  hear({ type: 'said', line, likes: 0, online: 1 })
  vi.advanceTimersByTime(60_000)
  expect(talk.lines.map(({ isUnsent }) => isUnsent)).toEqual([false])
  // Nobody hears him any more, though the connection has not noticed.
  const before = connections.length
  talk.say('还在吗')
  // No confirmation comes and the test reports no loss, yet within this time the line must be
  // marked and exactly one new connection opened.
  vi.advanceTimersByTime(10_000)
  expect(talk.lines.at(-1)!.isUnsent).toBe(true)
  expect(connections).toHaveLength(before + 1)
  talk.leave()
})

it.each([
  ['our own backend hears', true, ['entry', 'login', 'text']],
  ['another server does not hear', false, ['entry', 'text']],
])('%s who speaks, once the phone knows it', (_, isOwn, frames) => {
  build.isOwnLiveSocket = isOwn
  token = 'abc_1'
  const talk = liveTalk()
  talk.enter(5)
  connections[0]!.events.open()
  // The user becomes known only after the entry, so `introduce` sends the login just before the
  // next text.
  user = { id: 1 }
  talk.say('在吗')
  expect(connections[0]!.sent.map(({ type }) => type)).toEqual(frames)
  talk.leave()
})

it('taps on the heart are told together, for the room in which they fell', () => {
  const talk = liveTalk()
  talk.like()
  // The tap given before any room is kept, since `sendLikes` returns early for room 0, and then
  // counts for room 5.
  talk.enter(5)
  vi.advanceTimersByTime(4000)
  talk.like()
  vi.advanceTimersByTime(4000)
  expect(liked).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1000)
  talk.like()
  // `enter` sends the remaining like before it changes `room`, so it still goes to room 5.
  talk.enter(8)
  for (let n = 0; n < 101; n++) talk.like()
  talk.leave()
  vi.advanceTimersByTime(10_000)
  // `liked` returns undefined, which counts as a failure, but the code after its `await` runs only
  // once this synchronous test has ended. No likes are therefore put back between these calls.
  expect(liked.mock.calls.flat()).toEqual([
    { live_id: 5, likes: 2 },
    { live_id: 5, likes: 1 },
    { live_id: 8, likes: 100 },
    { live_id: 8, likes: 1 },
  ])
})
