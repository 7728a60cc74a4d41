import type { FastifyInstance } from 'fastify'
import { WebSocketServer, type WebSocket } from 'ws'
import { olderChatSocket } from './chat/older'
import { filmingSocket, watchingSocket } from './live/sockets'
import { liveSocket } from './sockets/live'
import { pushSocket } from './sockets/push'
import { serviceSocket } from './sockets/service'

const LONGEST_FRAME = 64 * 1024
const LONGEST_PIECE = 4 * 1024 * 1024
/**
 * Maximum number of bytes that wait for one client. A client that sends requests and reads no replies would fill the
 * memory.
 */
const MOST_UNREAD = 8 * 1024 * 1024

/**
 * Time between two pings, in ms. A client that has not answered the last one is gone, although its connection was never
 * closed. Browsers answer by themselves.
 */
const SILENCE = 30_000

const sockets: Record<string, (socket: WebSocket, query: URLSearchParams) => void> = {
  '/ws/service': serviceSocket,
  '/ws/live': liveSocket,
  '/ws/chat': olderChatSocket,
  '/ws/push': pushSocket,
  '/ws/film': filmingSocket,
  '/ws/watch': watchingSocket,
}

function endWhenSilent(socket: WebSocket) {
  let isThere = true
  const looking = setInterval(() => {
    if (!isThere) return socket.terminate()
    isThere = false
    socket.ping()
  }, SILENCE)
  socket.on('pong', () => (isThere = true)).on('close', () => clearInterval(looking))
}

/** With `isDev`, leaves the connections for hot reload to Vite. */
export function socketRoutes(server: FastifyInstance, isDev = false) {
  // Reads one message of a connection at a time, so that a client with thousands of them does not delay the others.
  const fair = { noServer: true, allowSynchronousEvents: false }
  const talk = new WebSocketServer({ ...fair, maxPayload: LONGEST_FRAME })
  const films = new WebSocketServer({ ...fair, maxPayload: LONGEST_PIECE })

  server.server.on('upgrade', (request, stream, head) => {
    // Without this listener, a broken connection would stop the server.
    stream.on('error', () => stream.destroy())
    const [path = '', query] = request.url!.split('?')
    const serve = Object.hasOwn(sockets, path) ? sockets[path] : undefined
    if (serve) {
      const acceptor = path === '/ws/film' ? films : talk
      acceptor.handleUpgrade(request, stream, head, (socket) => {
        // `close` follows every error, and is handled elsewhere.
        socket.on('error', () => {})
        const check = () => socket.bufferedAmount > MOST_UNREAD && socket.terminate()
        socket.on('message', check).on('ping', check)
        endWhenSilent(socket)
        serve(socket, new URLSearchParams(query))
      })
    } else if (!isDev || !request.headers['sec-websocket-protocol']?.startsWith('vite-')) stream.destroy()
  })

  // The server waits until all connections are closed, and these would stay open.
  server.addHook('preClose', async () => {
    for (const { clients } of [talk, films]) clients.forEach((socket) => socket.terminate())
  })
}
