import { beforeEach, describe, expect, it, vi } from 'vitest'
import { SOCKET_LOGIN_ENDED } from '@/contract/codes'
import type { openReconnectingSocket } from '@/kit/reconnectingSocket'
import { createServiceSocket } from './serviceSocket'

const RECONNECT_DELAY = 10_000
let token = ''
let sockets: {
  url: string
  events: Parameters<typeof openReconnectingSocket>[1]
  sent: string[]
  isOpen: boolean
  isClosed: boolean
}[] = []

function start() {
  const receive = vi.fn()
  const replaced = vi.fn()
  const cutOff = vi.fn()
  const service = createServiceSocket({
    open(url, events) {
      const socket = { url, events, sent: [] as string[], isOpen: false, isClosed: false }
      sockets.push(socket)
      return {
        send: (text) => socket.isOpen && socket.sent.push(String(text)) > 0,
        renew() {},
        close: () => void (socket.isClosed = true),
      }
    },
    token: () => token,
    receive,
    onReplaced: replaced,
    setOffline: cutOff,
  })
  return { service, receive, replaced, cutOff }
}

function connect(socket = sockets.at(-1)!) {
  socket.isOpen = true
  socket.events.open!()
  socket.events.ready!()
}
function disconnect(socket = sockets.at(-1)!, code?: number) {
  socket.isOpen = false
  socket.events.lost!(code)
}

beforeEach(() => {
  vi.useFakeTimers()
  token = 'abc_1'
  sockets = []
})

describe('the service socket', () => {
  it('needs a login, sends the first part of its token and opens only one socket', () => {
    token = ''
    const { service } = start()
    service.connect()
    expect(sockets).toHaveLength(0)
    token = 'abc_1'
    service.connect()
    service.connect()
    expect(sockets.map((one) => new URL(one.url).search)).toEqual(['?token=abc&role=consumer'])
  })

  it('sends messages that were written before it was connected, once and in order', () => {
    const { service } = start()
    service.send({ type: 'welcome' })
    service.send({ type: 'chat' })
    expect(sockets[0]!.sent).toEqual([])
    connect()
    service.send({ type: 'read' })
    expect(sockets[0]!.sent).toEqual(['{"type":"welcome"}', '{"type":"chat"}', '{"type":"read"}'])
  })

  it('does not send messages of one account under another', () => {
    const { service } = start()
    service.send({ type: 'chat', msg: 'from the first account' })
    service.close()
    token = 'other_2'
    service.connect()
    connect()
    expect(sockets.at(-1)!.url).toContain('token=other')
    expect(sockets.flatMap((one) => one.sent)).toEqual([])
  })

  it('reports a lost connection, and requests missed messages when it is connected again', () => {
    const { service, receive, cutOff } = start()
    service.connect()
    connect()
    expect(receive).not.toHaveBeenCalled()
    disconnect()
    expect(cutOff).toHaveBeenLastCalledWith(true)
    connect()
    expect(cutOff).toHaveBeenLastCalledWith(false)
    expect(receive.mock.calls).toEqual([[{ type: 'reconnection' }]])
  })

  it('reconnects after it was closed, but not after signing out', () => {
    const { service } = start()
    service.connect()
    service.close()
    expect(sockets[0]!.isClosed).toBe(true)
    vi.advanceTimersByTime(RECONNECT_DELAY)
    expect(sockets).toHaveLength(2)
    token = ''
    disconnect()
    expect(sockets[1]!.isClosed).toBe(true)
    vi.advanceTimersByTime(10 * RECONNECT_DELAY)
    expect(sockets).toHaveLength(2)
  })

  it('does not reconnect a login that another phone has taken over, but connects the next one', () => {
    const { service, replaced } = start()
    service.connect()
    connect()
    sockets[0]!.events.message('{"type":"err","msg":"relogin"}')
    disconnect()
    expect(replaced).toHaveBeenCalledOnce()
    expect(sockets.map(({ isClosed }) => isClosed)).toEqual([true])

    token = 'new_3'
    service.connect()
    disconnect()
    expect(sockets.map(({ isClosed }) => isClosed)).toEqual([true, false])
  })

  it('uses the new login after the user has signed in again in another window', () => {
    const { service, replaced } = start()
    service.connect()
    connect()
    token = 'new_3'
    sockets[0]!.events.message('{"type":"err","msg":"relogin"}')
    expect(replaced).not.toHaveBeenCalled()
    expect(sockets.map(({ isClosed }) => isClosed)).toEqual([true, false])
  })

  it('stops when the login has ended, and informs the open chat', () => {
    const { service, receive, cutOff } = start()
    service.connect()
    connect()
    disconnect(sockets[0], SOCKET_LOGIN_ENDED)
    expect(sockets[0]!.isClosed).toBe(true)
    expect(cutOff).toHaveBeenLastCalledWith(false)
    // The next connection is closed with the same code, which is not reported again.
    service.connect()
    disconnect(sockets[1], SOCKET_LOGIN_ENDED)
    expect(sockets.map(({ isClosed }) => isClosed)).toEqual([true, true])
    expect(receive.mock.calls).toEqual([[{ type: 'reconnection', hasEnded: true }]])
  })

  it('passes on only the messages that are for pages', () => {
    const { service, receive } = start()
    service.connect()
    for (const text of ['no json', '7', 'null', '{"type":"connect"}', '{"type":"err","msg":"busy"}'])
      sockets[0]!.events.message(text)
    sockets[0]!.events.message('{"type":"chat","msg":"您好"}')
    expect(receive.mock.calls).toEqual([[{ type: 'chat', msg: '您好' }]])
  })
})
