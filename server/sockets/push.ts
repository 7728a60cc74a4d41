import type { WebSocket } from 'ws'

/** Every running app. The real push service reaches phones; here the backend reaches them itself. */
const apps = new Set<WebSocket>()

export function pushSocket(socket: WebSocket) {
  apps.add(socket)
  socket.on('close', () => apps.delete(socket))
}

/** Gives the number of apps that the message was sent to. */
export function pushToAll(payload: unknown, type: 'receive' | 'click' = 'receive') {
  const event = JSON.stringify({ type, data: { payload } })
  for (const app of apps) app.send(event)
  return apps.size
}
