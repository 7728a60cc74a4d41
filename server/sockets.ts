import type { FastifyInstance } from 'fastify'
import { WebSocketServer, type WebSocket } from 'ws'
import { olderChatSocket } from './chat/olderChat'
import { filmingSocket, watchingSocket } from './live/sockets'
import { liveSocket } from './sockets/live'
import { pushSocket } from './sockets/push'
import { serviceSocket } from './sockets/service'

const MAX_FRAME_SIZE = 64 * 1024
const MAX_FILM_FRAME_SIZE = 4 * 1024 * 1024
/**
 * Number of unsent bytes above which a client is disconnected at its next message. A client that sends requests and
 * reads no replies would fill the memory.
 */
const MAX_UNSENT = 8 * 1024 * 1024

/**
 * Time between two pings, in ms. A client that has not answered the last one is gone, although its connection was never
 * closed. Browsers answer by themselves.
 */
const PING_INTERVAL = 30_000

const sockets: Record<string, (socket: WebSocket, query: URLSearchParams) => void> = {
  '/ws/service': serviceSocket,
  '/ws/live': liveSocket,
  '/ws/chat': olderChatSocket,
  '/ws/push': pushSocket,
  '/ws/film': filmingSocket,
  '/ws/watch': watchingSocket,
}

function closeWhenSilent(socket: WebSocket) {
  let isAlive = true
  const pingTimer = setInterval(() => {
    if (!isAlive) return socket.terminate()
    isAlive = false
    socket.ping()
  }, PING_INTERVAL)
  socket.on('pong', () => (isAlive = true)).on('close', () => clearInterval(pingTimer))
}

/** With `isDev`, leaves the connections for hot reload to Vite. */
export function socketRoutes(server: FastifyInstance, isDev = false) {
  // Reads one message of a connection at a time, so that a client with thousands of them does not delay the others.
  const serverOptions = { noServer: true, allowSynchronousEvents: false }
  const textSockets = new WebSocketServer({ ...serverOptions, maxPayload: MAX_FRAME_SIZE })
  const filmSockets = new WebSocketServer({ ...serverOptions, maxPayload: MAX_FILM_FRAME_SIZE })

  server.server.on('upgrade', (request, stream, head) => {
    // Without this listener, a broken connection would stop the server.
    stream.on('error', () => stream.destroy())
    const [path = '', query] = request.url!.split('?')
    const openSocket = Object.hasOwn(sockets, path) ? sockets[path] : undefined
    if (openSocket) {
      const acceptor = path === '/ws/film' ? filmSockets : textSockets
      acceptor.handleUpgrade(request, stream, head, (socket) => {
        // `close` follows every error, and is handled elsewhere.
        socket.on('error', () => {})
        const check = () => socket.bufferedAmount > MAX_UNSENT && socket.terminate()
        socket.on('message', check).on('ping', check)
        closeWhenSilent(socket)
        openSocket(socket, new URLSearchParams(query))
      })
    } else if (!isDev || !request.headers['sec-websocket-protocol']?.startsWith('vite-')) stream.destroy()
  })

  // The server waits until all connections are closed, and these would stay open.
  server.addHook('preClose', async () => {
    for (const { clients } of [textSockets, filmSockets]) clients.forEach((socket) => socket.terminate())
  })
}
