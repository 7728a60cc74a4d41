import { NETWORK_TIMEOUT } from './http'

export interface SocketEvents {
  open(): void
  message(text: string): void
  /** The connection failed or was lost. Told once, and not when the app itself closed it. */
  lost(): void
}

export interface Socket {
  send(text: string): void
  close(): void
}

export function openSocket(url: string, events: SocketEvents): Socket {
  const socket = new WebSocket(url)
  const tooLate = setTimeout(end, NETWORK_TIMEOUT, true)
  let isOver = false

  function end(isLost: boolean) {
    if (isOver) return
    isOver = true
    clearTimeout(tooLate)
    socket.close()
    if (isLost) events.lost()
  }

  socket.onopen = () => {
    clearTimeout(tooLate)
    if (!isOver) events.open()
  }
  socket.onmessage = ({ data }) => {
    if (!isOver) events.message(String(data))
  }
  socket.onclose = () => end(true)
  return {
    send(text) {
      // A line that is closing takes nothing more; `lost` is told a moment later.
      if (socket.readyState === WebSocket.OPEN) socket.send(text)
    },
    close: () => end(false),
  }
}
