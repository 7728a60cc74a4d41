import type { WebSocket } from 'ws'
import { store } from '../store'
import { parseFrame, send, type Frame } from './frames'

const LONGEST_LINE = 30
const LONGEST_NAME = 32

/** Everybody who is in a live room, and which. */
const rooms = new Map<WebSocket, number>()

function counts(room: number) {
  return {
    online: [...rooms.values()].filter((one) => one === room).length,
    likes: store.liveLikes.get(room) ?? 0,
  }
}

function tellRoom(room: number, frame: Frame, except?: WebSocket) {
  for (const [socket, one] of rooms)
    if (one === room && socket !== except) send(socket, { ...frame, ...counts(room) })
}

function text(value: unknown, longest: number) {
  return typeof value === 'string' ? value.trim().slice(0, longest) : ''
}

export function liveSocket(socket: WebSocket) {
  socket.on('close', () => rooms.delete(socket))
  socket.on('message', (data) => {
    const frame = parseFrame(data)
    // Some pages hold the room's id as text.
    const room = Number(frame?.liveId)
    if (!frame || !room) return send(socket, { type: 'error' })
    const username = text(frame.username, LONGEST_NAME) || '游客'
    if (frame.type === 'entry') {
      rooms.set(socket, room)
      tellRoom(room, { type: 'entry', username })
    } else if (frame.type === 'heartbeat') send(socket, { type: 'heartbeat', ...counts(room) })
    else if (frame.type === 'text') {
      const content = text(frame.content, LONGEST_LINE)
      // The app has shown its own line already.
      if (content) tellRoom(room, { type: 'text', username, content }, socket)
    }
  })
}
