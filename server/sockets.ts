import type { FastifyInstance } from 'fastify'
import { WebSocketServer, type WebSocket } from 'ws'
import { liveSocket } from './sockets/live'
import { pushSocket } from './sockets/push'
import { serviceSocket } from './sockets/service'

const LONGEST_FRAME = 64 * 1024

const sockets: Record<string, (socket: WebSocket, query: URLSearchParams) => void> = {
  '/ws/service': serviceSocket,
  '/ws/live': liveSocket,
  '/ws/push': pushSocket,
}

export function socketRoutes(server: FastifyInstance) {
  const acceptor = new WebSocketServer({ noServer: true, maxPayload: LONGEST_FRAME })

  server.server.on('upgrade', (request, stream, head) => {
    const { pathname, searchParams } = new URL(request.url ?? '/', 'http://localhost')
    const serve = Object.hasOwn(sockets, pathname) ? sockets[pathname] : undefined
    if (serve) {
      acceptor.handleUpgrade(request, stream, head, (socket) => {
        // A broken connection also ends in a close, which is all that anybody here looks at.
        socket.on('error', () => {})
        serve(socket, searchParams)
      })
    } else if (!request.headers['sec-websocket-protocol']?.startsWith('vite-')) stream.destroy()
  })

  // The server waits for its connections before it closes, and these would stay for ever.
  server.addHook('preClose', async () => acceptor.clients.forEach((socket) => socket.terminate()))
}
