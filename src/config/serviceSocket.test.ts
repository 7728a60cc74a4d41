import { beforeEach, describe, expect, it, vi } from 'vitest'
import { LOGIN_GONE } from '@/contract/codes'
import type { openReconnectingSocket } from '@/kit/reconnectingSocket'
import { createServiceSocket } from './serviceSocket'

const BACK_AFTER = 10_000
let token = ''
let lines: {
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
      const line = { url, events, sent: [] as string[], isOpen: false, isClosed: false }
      lines.push(line)
      return {
        send: (text) => line.isOpen && line.sent.push(String(text)) > 0,
        renew() {},
        close: () => void (line.isClosed = true),
      }
    },
    token: () => token,
    receive,
    replaced,
    cutOff,
  })
  return { service, receive, replaced, cutOff }
}

/** The socket is connected, for the first time or again. */
function open(line = lines.at(-1)!) {
  line.isOpen = true
  line.events.open!()
  line.events.ready!()
}
function lose(line = lines.at(-1)!, code?: number) {
  line.isOpen = false
  line.events.lost!(code)
}

beforeEach(() => {
  vi.useFakeTimers()
  token = 'abc_1'
  lines = []
})

describe('the service socket', () => {
  it('needs a login, sends the first part of its token and opens only one socket', () => {
    token = ''
    const { service } = start()
    service.connect()
    expect(lines).toHaveLength(0)
    token = 'abc_1'
    service.connect()
    service.connect()
    expect(lines.map((one) => new URL(one.url).search)).toEqual(['?token=abc&role=consumer'])
  })

  it('sends messages that were written before it was connected, once and in order', () => {
    const { service } = start()
    service.send({ type: 'welcome' })
    service.send({ type: 'chat' })
    expect(lines[0]!.sent).toEqual([])
    open()
    service.send({ type: 'read' })
    expect(lines[0]!.sent).toEqual(['{"type":"welcome"}', '{"type":"chat"}', '{"type":"read"}'])
  })

  it('does not send messages of one account under another', () => {
    const { service } = start()
    service.send({ type: 'chat', msg: 'from the first account' })
    service.close()
    token = 'other_2'
    service.connect()
    open()
    expect(lines.at(-1)!.url).toContain('token=other')
    expect(lines.flatMap((one) => one.sent)).toEqual([])
  })

  it('reports a lost connection, and requests missed messages when it is connected again', () => {
    const { service, receive, cutOff } = start()
    service.connect()
    open()
    expect(receive).not.toHaveBeenCalled()
    lose()
    expect(cutOff).toHaveBeenLastCalledWith(true)
    open()
    expect(cutOff).toHaveBeenLastCalledWith(false)
    expect(receive.mock.calls).toEqual([[{ type: 'reconnection' }]])
  })

  it('reconnects after it was closed, but not after signing out', () => {
    const { service } = start()
    service.connect()
    service.close()
    expect(lines[0]!.isClosed).toBe(true)
    vi.advanceTimersByTime(BACK_AFTER)
    expect(lines).toHaveLength(2)
    token = ''
    lose()
    expect(lines[1]!.isClosed).toBe(true)
    vi.advanceTimersByTime(10 * BACK_AFTER)
    expect(lines).toHaveLength(2)
  })

  it('does not reconnect a login that another phone has taken over, but connects the next one', () => {
    const { service, replaced } = start()
    service.connect()
    open()
    lines[0]!.events.message('{"type":"err","msg":"relogin"}')
    lose()
    expect(replaced).toHaveBeenCalledOnce()
    expect(lines.map(({ isClosed }) => isClosed)).toEqual([true])

    token = 'new_3'
    service.connect()
    lose()
    expect(lines.map(({ isClosed }) => isClosed)).toEqual([true, false])
  })

  it('stops when the login has ended, and informs the open chat', () => {
    const { service, receive, cutOff } = start()
    service.connect()
    open()
    lose(lines[0], LOGIN_GONE)
    expect(lines[0]!.isClosed).toBe(true)
    expect(cutOff).toHaveBeenLastCalledWith(false)
    // The reconnected chat gets the same error, which is not reported again.
    service.connect()
    lose(lines[1], LOGIN_GONE)
    expect(lines.map(({ isClosed }) => isClosed)).toEqual([true, true])
    expect(receive.mock.calls).toEqual([[{ type: 'reconnection' }]])
  })

  it('passes on only messages for pages', () => {
    const { service, receive } = start()
    service.connect()
    for (const text of ['no json', '7', 'null', '{"type":"connect"}', '{"type":"err","msg":"busy"}'])
      lines[0]!.events.message(text)
    lines[0]!.events.message('{"type":"chat","msg":"您好"}')
    expect(receive.mock.calls).toEqual([[{ type: 'chat', msg: '您好' }]])
  })
})
