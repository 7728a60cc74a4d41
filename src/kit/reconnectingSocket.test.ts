import { beforeEach, expect, test, vi } from 'vitest'
import { openReconnectingSocket } from './reconnectingSocket'
import type { SocketEvents } from './socket'

const connections: { events: SocketEvents; sent: unknown[]; isClosed: boolean }[] = []
vi.mock('./socket', () => ({
  openSocket(_url: string, events: SocketEvents) {
    const connection = { events, sent: [] as unknown[], isClosed: false }
    connections.push(connection)
    return {
      send: (data: unknown) => void connection.sent.push(data),
      close: () => void (connection.isClosed = true),
    }
  },
}))
const phone = vi.hoisted(() => ({ wakes() {}, findsNetwork() {} }))
function listen(event: keyof typeof phone, listener: () => void) {
  phone[event] = listener
  return () => {}
}
vi.mock('./system', () => ({
  uptime: () => Date.now(),
  onWake: (listener: () => void) => listen('wakes', listener),
  onNetworkBack: (listener: () => void) => listen('findsNetwork', listener),
}))

const last = () => connections.at(-1)!
const received = vi.fn()

/** Opens a socket and connects it to a server, which may not know pings. */
function connect(answers = true) {
  const line = openReconnectingSocket('', {
    message: received,
    ready: () => received('stands'),
    lost: () => received('lost'),
  })
  last().events.open()
  if (answers) last().events.message('pong')
  return line
}

beforeEach(() => {
  vi.useFakeTimers()
  connections.length = 0
  received.mockClear()
})

test('reconnects every few seconds while the server does not reply to a message', () => {
  const line = connect()
  line.send('在吗')
  expect(last().sent).toEqual(['ping', '在吗', 'ping'])
  vi.advanceTimersByTime(6000)
  expect(connections.map(({ isClosed }) => isClosed)).toEqual([true, false])
  for (let n = 0; n < 6; n++) {
    last().events.open()
    vi.advanceTimersByTime(8000)
  }
  expect(connections).toHaveLength(8)
  expect(received.mock.calls.flat()).toEqual(['stands', ...Array<string>(7).fill('lost')])
  last().events.open()
  last().events.message('您好')
  vi.advanceTimersByTime(5000)
  expect(received.mock.calls.flat().slice(-2)).toEqual(['stands', '您好'])
  expect(connections).toHaveLength(8)
  line.close()
  expect(vi.getTimerCount()).toBe(0)
})

test('keeps the connection if the server has never replied to a ping', () => {
  const line = connect(false)
  expect(received).toHaveBeenCalledWith('stands')
  last().events.message('您好')
  vi.advanceTimersByTime(300_000)
  expect(connections).toHaveLength(1)
  line.close()
})

test('increases the delay between attempts to a few seconds while the server refuses', () => {
  const line = openReconnectingSocket('', { message: received })
  const pauses = Array.from({ length: 7 }, () => {
    const [before, since] = [connections.length, Date.now()]
    last().events.lost()
    while (connections.length === before) vi.advanceTimersByTime(10)
    return Date.now() - since
  })
  expect(pauses[0]).toBeLessThanOrEqual(510)
  expect(pauses[6]).toBeGreaterThanOrEqual(2500)
  expect(Math.max(...pauses)).toBeLessThanOrEqual(5010)
  line.close()
})

test('waits longer for each connection until it succeeds on a slow network', () => {
  const line = connect()
  last().events.lost()
  const connectsIn = (ms: number) => {
    const tried = last()
    vi.advanceTimersByTime(ms)
    return !tried.isClosed
  }
  vi.advanceTimersByTime(1000)
  expect(connectsIn(9000)).toBe(false)
  let tries = 0
  while (!connectsIn(9000)) expect(++tries).toBeLessThan(20)
  line.close()
})

test('connects at once when the phone wakes up, but does not interrupt an attempt that is running', () => {
  const line = openReconnectingSocket('', { message: received })
  for (let tap = 0; tap < 11; tap++) {
    expect(line.send('在吗')).toBe(false)
    phone.wakes()
    phone.findsNetwork()
    vi.advanceTimersByTime(400)
  }
  expect(connections).toHaveLength(1)
  last().events.lost()
  phone.wakes()
  expect(connections).toHaveLength(2)
  last().events.open()
  phone.findsNetwork()
  expect(connections).toHaveLength(3)
  line.close()
})
