import { openSocket, type Socket, type SocketEvents } from './socket'
import { onNetworkBack, onWake, uptime } from './system'

/** Milliseconds to wait for a reply, and at least for a connection. */
const REPLY_TIMEOUT = 5000
/**
 * Milliseconds that an attempt may take until one has succeeded, because the speed of the network is still unknown.
 * Also the maximum of `connectTimeout`.
 */
const FIRST_TIMEOUT = 20_000
/**
 * Within limits, the connection timeout and the maximum delay between attempts are this share of the time offline:
 * 7.5 s after a minute.
 */
const OFFLINE_SHARE = 1 / 8
const FIRST_DELAY = 500

/**
 * Servers to which a socket is connecting. Other sockets wait: browsers open one connection to a server at a time, and
 * wait longer after each failure.
 */
const connectingServers = new Set<string>()
const TURN_DELAY = 100

interface ReconnectingSocketEvents extends Pick<SocketEvents, 'message' | 'bytes'> {
  open?(): void
  /** Called after `open`; if the server is known to reply, only after its first message. */
  ready?(): void
  /**
   * Called when the connection is lost or replaced, and after each failed attempt to connect. To prevent further
   * attempts, close the socket.
   */
  lost?(code?: number): void
}

interface Ping {
  /** Milliseconds between two pings. 0: no pings, because the server replies to every message. */
  interval?: number
  text?(): string
  replyPattern?: RegExp
}

export interface ReconnectingSocket {
  /** Returns false if there is no connection, and ends the delay before the next attempt to connect. */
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
  { open, message, bytes, ready, lost }: ReconnectingSocketEvents,
  { interval = 30_000, text = () => 'ping', replyPattern = /^pong$/ }: Ping = {},
): ReconnectingSocket {
  let socket: Socket | undefined
  /** When the connection was opened; 0 without one. */
  let openedAt = 0
  let isConfirmed = false
  /** When the socket was created, or last lost a connection that worked. */
  let lastWorkedAt = uptime()
  let isClosed = false
  let expectsReplies = !interval
  /** When the socket started to wait for a connection or a reply; 0 if it is not waiting. */
  let waitingSince = 0
  let minTimeout = FIRST_TIMEOUT
  let attempts = 0
  const server = url.split('/')[2]!
  let replyTimer: ReturnType<typeof setTimeout>
  let pingTimer: ReturnType<typeof setInterval>
  let retryTimer: ReturnType<typeof setTimeout>

  function connect() {
    disconnect()
    if (connectingServers.has(server)) return void (retryTimer = setTimeout(connect, TURN_DELAY))
    connectingServers.add(server)
    startTimeout(Math.max(minTimeout, connectTimeout()))
    socket = openSocket(url, {
      open() {
        openedAt = uptime()
        connectingServers.delete(server)
        minTimeout = Math.max(REPLY_TIMEOUT, 2 * (openedAt - waitingSince))
        stopTimeout()
        open?.()
        if (!expectsReplies) confirmConnection()
        ping()
        if (interval) pingTimer = setInterval(ping, interval)
      },
      message(received) {
        confirmConnection()
        expectsReplies ||= replyPattern.test(received)
        if (received !== 'pong') message(received)
      },
      bytes(data) {
        confirmConnection()
        bytes?.(data)
      },
      lost: handleLoss,
    })
  }

  /** Grows with the time offline, so that the socket also connects on a network that has become slow. */
  function connectTimeout() {
    return Math.min(FIRST_TIMEOUT, Math.max(REPLY_TIMEOUT, (uptime() - lastWorkedAt) * OFFLINE_SHARE))
  }
  function startTimeout(ms: number) {
    waitingSince = uptime()
    replyTimer = setTimeout(handleLoss, ms)
  }
  function stopTimeout() {
    clearTimeout(replyTimer)
    waitingSince = 0
  }
  function confirmConnection() {
    stopTimeout()
    if (isConfirmed) return
    isConfirmed = true
    ready?.()
  }
  function ping() {
    if (waitingSince) return
    if (interval) socket!.send(text())
    if (expectsReplies) startTimeout(REPLY_TIMEOUT)
  }

  function disconnect() {
    stopTimeout()
    clearInterval(pingTimer)
    clearTimeout(retryTimer)
    if (socket && !openedAt) connectingServers.delete(server)
    socket?.close()
    socket = undefined
    openedAt = 0
    isConfirmed = false
  }
  function handleLoss(code?: number) {
    const waited = waitingSince && uptime() - waitingSince
    if (isConfirmed) lastWorkedAt = uptime()
    if (openedAt && uptime() - openedAt > REPLY_TIMEOUT) attempts = 0
    disconnect()
    lost?.(code)
    if (isClosed) return
    // The random part prevents all phones from returning at the same moment after a server has failed. The minimum lets
    // another socket of this phone connect first.
    const delay = (Math.min(connectTimeout(), FIRST_DELAY * 2 ** attempts++) * (1 + Math.random())) / 2
    retryTimer = setTimeout(connect, Math.max(2 * TURN_DELAY, delay - waited))
  }

  /** Does not restart an attempt that is running: on a slow network none would ever succeed. */
  function checkNow() {
    if (openedAt) ping()
    else if (!socket) connect()
  }
  function reconnect() {
    if (openedAt) handleLoss()
  }

  const stopListening = [
    onWake(checkNow),
    onNetworkBack(() => {
      reconnect()
      checkNow()
    }),
  ]
  connect()

  return {
    send(data) {
      const isSent = openedAt > 0
      if (isSent) socket!.send(data)
      checkNow()
      return isSent
    },
    renew: reconnect,
    close() {
      isClosed = true
      disconnect()
      for (const stop of stopListening) stop()
    },
  }
}
