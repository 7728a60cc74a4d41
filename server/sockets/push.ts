import type { WebSocket } from 'ws'
import { findUser, store } from '../store'
import { onFrame } from './frames'

/** Connected apps, and the ids of their phones. This server sends push messages itself, without a push service. */
const apps = new Map<WebSocket, string | null>()

export function pushSocket(socket: WebSocket, query: URLSearchParams) {
  apps.set(socket, query.get('clientid'))
  socket.on('close', () => apps.delete(socket))
  onFrame(socket, () => {})
}

/** Links the phone to this login for push messages, and to no other. */
export function bindPhone(token: string, phone: string) {
  for (const session of store.sessions.values()) if (session.phone === phone) delete session.phone
  const session = store.sessions.get(token)
  if (session) session.phone = phone
}

export function pushTo(userId: number, payload: unknown) {
  if (!findUser(userId)?.isPush) return
  const sessions = [...store.sessions.values()].filter((session) => session.userId === userId)
  const phones = new Set(sessions.map(({ phone }) => phone))
  const event = JSON.stringify({ type: 'receive', data: { payload } })
  for (const [app, phone] of apps) if (phone && phones.has(phone)) app.send(event)
}

/** Returns the number of apps to which the message was sent. */
export function pushToAll(payload: unknown, type: 'receive' | 'click' = 'receive') {
  const event = JSON.stringify({ type, data: { payload } })
  for (const app of apps.keys()) app.send(event)
  return apps.size
}
