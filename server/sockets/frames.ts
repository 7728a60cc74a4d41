import type { WebSocket } from 'ws'
import { isSafeInput } from '../safeInput'

export type Frame = Record<string, unknown> & { type: string }

export function send(socket: WebSocket, frame: Frame) {
  socket.send(JSON.stringify(frame))
}

/** What somebody outside sent, or null when it is no frame. */
function parseFrame(text: string): Frame | null {
  try {
    const frame = JSON.parse(text) as Frame | null
    return typeof frame?.type === 'string' && isSafeInput(frame) ? frame : null
  } catch {
    return null
  }
}

/** Hands over each frame, or null for what is none. A fault in one of them ends nothing but its own handling. */
export function onFrame(socket: WebSocket, take: (frame: Frame | null) => void) {
  socket.on('message', (data) => {
    const text = String(data)
    if (text === 'ping') return socket.send('pong')
    try {
      take(parseFrame(text))
    } catch (error) {
      console.error(error)
    }
  })
}
