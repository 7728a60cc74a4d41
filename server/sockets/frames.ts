import type { WebSocket } from 'ws'
import { isSafeInput } from '../safeInput'

export type Frame = Record<string, unknown> & { type: string }

export function send(socket: WebSocket, frame: Frame) {
  socket.send(JSON.stringify(frame))
}

/** Reads a message from a client; null if it is not valid. */
function parseFrame(text: string): Frame | null {
  try {
    const frame = JSON.parse(text) as Frame | null
    return typeof frame?.type === 'string' && isSafeInput(frame) ? frame : null
  } catch {
    return null
  }
}

/** Calls `handle` for each message except "ping", with null for an invalid one. Errors do not affect later messages. */
export function onFrame(socket: WebSocket, handle: (frame: Frame | null) => void) {
  socket.on('message', (data) => {
    const text = String(data)
    if (text === 'ping') return socket.send('pong')
    try {
      handle(parseFrame(text))
    } catch (error) {
      console.error(error)
    }
  })
}
