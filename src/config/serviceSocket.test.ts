import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { SocketEvents } from '@/kit/socket'
import { createServiceSocket } from './serviceSocket'

const RETRY = 10_000
let token = ''
let connections: { url: string; events: SocketEvents; sent: string[]; isClosed: boolean }[] = []

function start() {
  const receive = vi.fn()
  const replaced = vi.fn()
  const service = createServiceSocket({
    open(url, events) {
      const connection = { url, events, sent: [] as string[], isClosed: false }
      connections.push(connection)
      return {
        send: (text) => void connection.sent.push(text),
        close: () => void (connection.isClosed = true),
      }
    },
    token: () => token,
    receive,
    replaced,
  })
  return { service, receive, replaced }
}

beforeEach(() => {
  vi.useFakeTimers()
  token = 'abc_1'
  connections = []
})

describe('the service socket', () => {
  it('needs a login, names it by its first part and opens one connection only', () => {
    token = ''
    const { service } = start()
    service.connect()
    expect(connections).toHaveLength(0)
    token = 'abc_1'
    service.connect()
    service.connect()
    expect(connections.map((one) => new URL(one.url).search)).toEqual(['?token=abc&role=consumer'])
  })

  it('sends what was written while it connects, once and in order, then pings', () => {
    const { service } = start()
    service.send({ type: 'welcome' })
    service.send({ type: 'chat' })
    expect(connections[0]!.sent).toEqual([])
    connections[0]!.events.open()
    service.send({ type: 'read' })
    vi.advanceTimersByTime(30_000)
    expect(connections[0]!.sent).toEqual(['{"type":"welcome"}', '{"type":"chat"}', '{"type":"read"}', 'ping'])
  })

  it('never sends under another account what one account wrote', () => {
    const { service } = start()
    service.send({ type: 'chat', msg: 'from the first account' })
    service.close()
    token = 'other_2'
    service.connect()
    connections.at(-1)!.events.open()
    expect(connections.at(-1)!.url).toContain('token=other')
    expect(connections.flatMap((one) => one.sent)).toEqual([])
  })

  it('tries again every 10 s for as long as the backend is away', () => {
    const { service } = start()
    service.connect()
    for (let lost = 1; lost <= 8; lost++) {
      connections.at(-1)!.events.lost()
      vi.advanceTimersByTime(RETRY)
      expect(connections).toHaveLength(lost + 1)
    }
    connections.at(-1)!.events.open()
    vi.advanceTimersByTime(10 * RETRY)
    expect(connections).toHaveLength(9)
  })

  it('comes back by itself after a close while the login is still stored, and stays away after a logout', () => {
    const { service } = start()
    service.connect()
    service.close()
    expect(connections[0]!.isClosed).toBe(true)
    vi.advanceTimersByTime(RETRY)
    expect(connections).toHaveLength(2)
    service.close()
    token = ''
    vi.advanceTimersByTime(10 * RETRY)
    expect(connections).toHaveLength(2)
  })

  it('does not fight another device for the account, but serves the next login as before', () => {
    const { service, replaced } = start()
    service.connect()
    connections[0]!.events.open()
    connections[0]!.events.message('{"type":"err","msg":"relogin"}')
    connections[0]!.events.lost()
    vi.advanceTimersByTime(10 * RETRY)
    expect(replaced).toHaveBeenCalledOnce()
    expect(connections).toHaveLength(1)

    token = 'new_3'
    service.connect()
    connections[1]!.events.lost()
    vi.advanceTimersByTime(RETRY)
    expect(connections).toHaveLength(3)
  })

  it('hands on chat records only', () => {
    const { service, receive } = start()
    service.connect()
    for (const text of ['pong', 'no json', '7', 'null', '{"type":"connect"}', '{"type":"err","msg":"busy"}'])
      connections[0]!.events.message(text)
    connections[0]!.events.message('{"type":"chat","msg":"您好"}')
    expect(receive.mock.calls).toEqual([[{ type: 'chat', msg: '您好' }]])
  })
})
