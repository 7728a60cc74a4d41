import { openSocket, type Socket, type SocketEvents } from './socket'
import { onNetworkBack, onWake, uptime } from './system'

/** Milliseconds to wait for a reply to a ping. After that the connection counts as lost, even if it is still open. */
const PATIENCE = 5000
/** Milliseconds that the first connection may take, because the speed of the network is still unknown. */
const FIRST_PATIENCE = 20_000
/**
 * The connection timeout and the maximum delay between attempts are this share of the time offline: 7.5 s after a
 * minute.
 */
const SHARE = 1 / 8
const FIRST_PAUSE = 500

/**
 * Servers to which a socket is connecting. Other sockets wait: browsers open one connection to a server at a time, and
 * wait longer after each failure.
 */
const beingTried = new Set<string>()
const TURN = 100

interface LineEvents extends Pick<SocketEvents, 'message' | 'bytes'> {
  open?(): void
  /** Called after `open`, when the connection is known to work. */
  ready?(): void
  /**
   * Called when the connection is lost, and after each failed attempt to reconnect. To prevent further attempts, close
   * the socket.
   */
  lost?(code?: number): void
}

interface Ping {
  /** Milliseconds between two pings. 0: no pings, because the server replies to every message. */
  every?: number
  text?(): string
  answer?: RegExp
}

export interface ReconnectingSocket {
  /** Returns whether the data were sent. Without a connection, tries to connect at once. */
  send(data: string | Blob): boolean
  /** Replaces the connection with a new one. */
  renew(): void
  close(): void
}

/**
 * Opens a socket that reconnects by itself, also when it is open but the server is silent. A missing reply to a ping
 * counts only after the server has replied to one: some servers do not know pings.
 */
export function openReconnectingSocket(
  url: string,
  { open, message, bytes, ready, lost }: LineEvents,
  { every = 30_000, text = () => 'ping', answer = /^pong$/ }: Ping = {},
): ReconnectingSocket {
  let socket: Socket | undefined
  /** When the connection was opened; 0 without one. */
  let since = 0
  let isCertain = false
  /** When the connection last worked. */
  let goneAt = uptime()
  let isOver = false
  let owesAnswers = !every
  /** Since when it waits for a connection or a reply; 0 if it waits for neither. */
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

  /** Grows with the time offline, so that the connection succeeds in the end on a slower network. */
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
    // The random part prevents all phones from returning at the same moment after a server has failed. The minimum lets
    // another socket of this phone connect first.
    const pause = (Math.min(patience(), FIRST_PAUSE * 2 ** tries++) * (1 + Math.random())) / 2
    next = setTimeout(connect, Math.max(2 * TURN, pause - waited))
  }

  /** Does not restart an attempt that is running: on a slow network none would ever succeed. */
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
