import { NETWORK_TIMEOUT } from './http'

export interface SocketEvents {
  open(): void
  message(text: string): void
  bytes?(data: ArrayBuffer): void
  /**
   * The connection failed or was lost. Called once, and not if the app closed the socket. `code` is that of the
   * browser's close event; there is none after a timeout.
   */
  lost(code?: number): void
}

export interface Socket {
  send(data: string | Blob): void
  close(): void
}

export function openSocket(url: string, events: SocketEvents): Socket {
  const socket = new WebSocket(url)
  socket.binaryType = 'arraybuffer'
  const timer = setTimeout(handleLoss, NETWORK_TIMEOUT)
  let isClosed = false

  function close() {
    isClosed = true
    clearTimeout(timer)
    socket.close()
  }
  function handleLoss(code?: number) {
    if (isClosed) return
    close()
    events.lost(code)
  }

  socket.onopen = () => {
    clearTimeout(timer)
    if (!isClosed) events.open()
  }
  socket.onmessage = ({ data }: MessageEvent<string | ArrayBuffer>) => {
    if (isClosed) return
    if (typeof data === 'string') events.message(data)
    else events.bytes?.(data)
  }
  socket.onclose = ({ code }) => handleLoss(code)
  return {
    send(data) {
      // A socket that is closing accepts no data. `lost` is called a moment later.
      if (socket.readyState === WebSocket.OPEN) socket.send(data)
    },
    close,
  }
}
