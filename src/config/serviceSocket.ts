import { SOCKET_LOGIN_ENDED } from '@/contract/codes'
import { readNumbers } from '@/contract/numbers'
import { parseJson } from '@/kit/http'
import { openReconnectingSocket, type ReconnectingSocket } from '@/kit/reconnectingSocket'
import { topPage } from '@/kit/stack'
import { onNetworkBack } from '@/kit/system'
import { modal } from '@/kit/ui'
import { storedToken } from './session'
import { events, type SocketRecord } from './events'
import { serviceSocketPath } from './settings'
import { shared } from './shared'

/** Milliseconds after which `close()` calls `connect`. */
const RECONNECT_DELAY = 10_000
const CHAT_PAGE = 'b2b/customer_service/customer_service_chat'

interface SocketDependencies {
  open: typeof openReconnectingSocket
  token(): string
  receive(record: SocketRecord): void
  /** Another phone has connected with the same account. */
  onReplaced(): void
  setOffline(isOffline: boolean): void
}

/**
 * Socket to customer service. It belongs to one login at a time: unsent messages are never sent under another account.
 */
export function createServiceSocket({ open, token, receive, onReplaced, setOffline }: SocketDependencies) {
  let socket: ReconnectingSocket | undefined
  /** Messages may have been missed since the connection was lost. */
  let hasGap = false
  /** The login that `socket` and `unsent` belong to. */
  let login = ''
  /** A login that has ended, or that another phone has taken over. The socket closes when its connection is lost. */
  let lostLogin = ''
  let unsent: string[] = []

  function connect() {
    const current = token()
    if (current !== login) {
      disconnect()
      unsent = []
      hasGap = false
      login = current
    }
    if (!login) return
    socket ??= open(`${serviceSocketPath}?token=${encodeURIComponent(login.split('_')[0]!)}&role=consumer`, {
      open() {
        unsent.forEach((text) => socket!.send(text))
        unsent = []
      },
      message: handleMessage,
      ready() {
        setOffline(false)
        if (hasGap) receive({ type: 'reconnection' })
        hasGap = false
      },
      lost(code) {
        hasGap = true
        setOffline(true)
        const hasEnded = code === SOCKET_LOGIN_ENDED && login !== lostLogin
        if (hasEnded) lostLogin = login
        if (login === lostLogin) disconnect()
        // The user may have signed out meanwhile.
        else connect()
        // An open chat reloads its messages, and so opens the login page.
        if (hasEnded) receive({ type: 'reconnection', hasEnded })
      },
    })
  }

  function handleMessage(text: string) {
    const record = parseJson(readNumbers(text)) as SocketRecord | null | undefined
    if (!record?.type || record.type === 'connect') return
    if (record.type !== 'err') return receive(record)
    if (record.msg !== 'relogin') return
    // This phone has another login by now, or none.
    if (token() !== login) return connect()
    lostLogin = login
    onReplaced()
  }

  function disconnect() {
    socket?.close()
    socket = undefined
    setOffline(false)
  }

  return {
    connect,
    send(record: SocketRecord) {
      connect()
      const text = JSON.stringify(record)
      // A message that is tapped again while it waits is sent only once.
      if (socket && !socket.send(text) && !unsent.includes(text)) unsent.push(text)
    },
    /** Closes the socket for now. It reconnects by itself if the user is still signed in. */
    close() {
      disconnect()
      setTimeout(connect, RECONNECT_DELAY)
    },
  }
}

/** Passes a record to the open chat, or else to the message centre. */
function deliver(record: SocketRecord) {
  const isInChat = topPage()?.route === CHAT_PAGE
  events.emit(isInChat ? 'msgReceiveChat' : 'msgReceiveList', record)
  // After a lost connection, there may be messages that this phone has missed. If the login has ended, counting
  // them would open the login page over any page.
  const hasNews = ['chat', 'reconnection'].includes(record.type) && !record.hasEnded
  if (!isInChat && hasNews) events.emit('kx-red-point', {})
}

const service = createServiceSocket({
  open: openReconnectingSocket,
  token: storedToken,
  receive: deliver,
  onReplaced: () => void modal({ title: '提示', content: '账号在别处登录！', showCancel: false }),
  setOffline: (isOffline) => (shared.isServiceOffline = isOffline),
})

/** Starts to handle socket commands, and connects if the user is signed in. */
export function startServiceSocket() {
  events.on('app', (command) => {
    if (command.type === 'sendMsg') service.send(command.data)
    else if (command.type === 'websocket') service.connect()
    else if (command.type === 'colseWs') service.close()
  })
  service.connect()
  // Also connects for a login that another phone had taken over.
  onNetworkBack(service.connect)
}
