import { openSocket, type Socket, type SocketEvents } from './socket'
import { onNetworkBack, onWake, uptime } from './system'

/** A server that has to answer and says nothing for so long counts as gone, even if the connection is still open. */
const PATIENCE = 5000
/** So long the first connection may take: nothing tells yet how fast the network is. */
const FIRST_PATIENCE = 20_000
/** So much of the time without a line connecting may take, and tries be apart: a minute is made up for in seconds. */
const SHARE = 1 / 8
const FIRST_PAUSE = 500

/**
 * Servers that a line is just connecting to. The others wait: browsers connect once at a time, and the slower the more
 * has failed.
 */
const beingTried = new Set<string>()
const TURN = 100

interface LineEvents extends Pick<SocketEvents, 'message' | 'bytes'> {
  open?(): void
  /** After `open`, once it is certain that somebody is there. */
  ready?(): void
  /** Nothing gets through, or a try to mend that has failed. Whoever wants no further try closes the line. */
  lost?(code?: number): void
}

interface Ping {
  /** In milliseconds. 0: there are none, as whatever is sent has an answer of its own. */
  every?: number
  text?(): string
  answer?: RegExp
}

export interface ReconnectingSocket {
  /** Whether it went out. Without a connection one is tried for at once. */
  send(data: string | Blob): boolean
  /** Gives up the connection for a new one. */
  renew(): void
  close(): void
}

/**
 * A connection that mends itself, also when it has only fallen silent, as it does in a tunnel. A server that has never
 * answered a ping owes no answers: it may not know them.
 */
export function openReconnectingSocket(
  url: string,
  { open, message, bytes, ready, lost }: LineEvents,
  { every = 30_000, text = () => 'ping', answer = /^pong$/ }: Ping = {},
): ReconnectingSocket {
  let socket: Socket | undefined
  /** When it opened; 0 before that. */
  let since = 0
  let isCertain = false
  /** When it last stood. */
  let goneAt = uptime()
  let isOver = false
  let owesAnswers = !every
  /** When the question was put that nobody has answered yet; 0 without one. */
  let asked = 0
  let connecting = FIRST_PATIENCE
  let tries = 0
  const server = url.split('/')[2]!
  let waiting: ReturnType<typeof setTimeout>
  let pings: ReturnType<typeof setInterval>
  let next: ReturnType<typeof setTimeout>

  function connect() {
    drop()
    if (beingTried.has(server)) return void (next = setTimeout(connect, TURN))
    beingTried.add(server)
    waitFor(Math.max(connecting, patience()))
    socket = openSocket(url, {
      open() {
        since = uptime()
        beingTried.delete(server)
        connecting = Math.max(PATIENCE, 2 * (since - asked))
        answered()
        open?.()
        if (!owesAnswers) heard()
        ask()
        if (every) pings = setInterval(ask, every)
      },
      message(said) {
        heard()
        owesAnswers ||= answer.test(said)
        if (said !== 'pong') message(said)
      },
      bytes(data) {
        heard()
        bytes?.(data)
      },
      lost: lose,
    })
  }

  /** It grows: whoever has come to a slower network gets there in the end. */
  function patience() {
    return Math.min(FIRST_PATIENCE, Math.max(PATIENCE, (uptime() - goneAt) * SHARE))
  }
  function waitFor(ms: number) {
    asked = uptime()
    waiting = setTimeout(lose, ms)
  }
  function answered() {
    clearTimeout(waiting)
    asked = 0
  }
  function heard() {
    answered()
    if (isCertain) return
    isCertain = true
    ready?.()
  }
  function ask() {
    if (asked) return
    if (every) socket!.send(text())
    if (owesAnswers) waitFor(PATIENCE)
  }

  function drop() {
    answered()
    clearInterval(pings)
    clearTimeout(next)
    if (socket && !since) beingTried.delete(server)
    socket?.close()
    socket = undefined
    since = 0
    isCertain = false
  }
  function lose(code?: number) {
    const waited = asked && uptime() - asked
    if (isCertain) goneAt = uptime()
    if (since && uptime() - since > PATIENCE) tries = 0
    drop()
    lost?.(code)
    if (isOver) return
    // When a server falls, its phones do not come back all at the same moment. Here, it is another line's turn.
    const pause = (Math.min(patience(), FIRST_PAUSE * 2 ** tries++) * (1 + Math.random())) / 2
    next = setTimeout(connect, Math.max(2 * TURN, pause - waited))
  }

  /** What is just opening is left alone: on a slow network it would never get there. */
  function tryNow() {
    if (since) ask()
    else if (!socket) connect()
  }
  function renew() {
    if (since) lose()
  }

  const listening = [
    onWake(tryNow),
    onNetworkBack(() => {
      renew()
      tryNow()
    }),
  ]
  connect()

  return {
    send(data) {
      const isSent = since > 0
      if (isSent) socket!.send(data)
      tryNow()
      return isSent
    },
    renew,
    close() {
      isOver = true
      drop()
      for (const stop of listening) stop()
    },
  }
}
