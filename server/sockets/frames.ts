import type { WebSocket } from 'ws'

export type Frame = Record<string, unknown> & { type: string }

export function send(socket: WebSocket, frame: Frame) {
  socket.send(JSON.stringify(frame))
}

/** What somebody outside sent, or null when it is no frame. */
export function parseFrame(data: unknown): Frame | null {
  try {
    const frame = JSON.parse(String(data)) as Frame | null
    return typeof frame?.type === 'string' ? frame : null
  } catch {
    return null
  }
}
