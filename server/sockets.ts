import type { FastifyInstance } from 'fastify'
import { WebSocketServer, type WebSocket } from 'ws'
import { olderChatSocket } from './chat/older'
import { filmingSocket, watchingSocket } from './live/sockets'
import { liveSocket } from './sockets/live'
import { pushSocket } from './sockets/push'
import { serviceSocket } from './sockets/service'

const LONGEST_FRAME = 64 * 1024
/** Pieces of film are larger. */
const LONGEST_PIECE = 4 * 1024 * 1024
/** Whoever asks and asks, and takes none of the answers, would fill the memory with them. */
const MOST_UNREAD = 8 * 1024 * 1024

/** Who does not answer for so long is gone, though his connection was never closed. Browsers answer by themselves. */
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

/** `isDev`: the tool that serves the sources takes connections of this server too. */
export function socketRoutes(server: FastifyInstance, isDev = false) {
  // Each connection has one frame heard at a time: whoever sends thousands at once keeps nobody else waiting.
  const fair = { noServer: true, allowSynchronousEvents: false }
  const talk = new WebSocketServer({ ...fair, maxPayload: LONGEST_FRAME })
  const films = new WebSocketServer({ ...fair, maxPayload: LONGEST_PIECE })

  server.server.on('upgrade', (request, stream, head) => {
    // Without a listener a connection that breaks would end the backend.
    stream.on('error', () => stream.destroy())
    const [path = '', query] = request.url!.split('?')
    const serve = Object.hasOwn(sockets, path) ? sockets[path] : undefined
    if (serve) {
      const acceptor = path === '/ws/film' ? films : talk
      acceptor.handleUpgrade(request, stream, head, (socket) => {
        // A broken connection also ends in a close, which is all that anybody here looks at.
        socket.on('error', () => {})
        const check = () => socket.bufferedAmount > MOST_UNREAD && socket.terminate()
        socket.on('message', check).on('ping', check)
        endWhenSilent(socket)
        serve(socket, new URLSearchParams(query))
      })
    } else if (!isDev || !request.headers['sec-websocket-protocol']?.startsWith('vite-')) stream.destroy()
  })

  // The server waits for its connections before it closes, and these would stay for ever.
  server.addHook('preClose', async () => {
    for (const { clients } of [talk, films]) clients.forEach((socket) => socket.terminate())
  })
}
