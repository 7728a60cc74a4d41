import { readNumbers } from '@/contract/numbers'
import { parseJson } from '@/kit/http'
import { openSocket, type Socket } from '@/kit/socket'
import { topPage } from '@/kit/stack'
import { modal } from '@/kit/ui'
import { storedToken } from './session'
import { events, type SocketRecord } from './events'
import { serviceSocketPath } from './settings'

const PING_EVERY = 30_000
const RETRY_EVERY = 10_000
const RETRIES = 6
const CHAT_PAGE = 'b2b/customer_service/customer_service_chat'

interface Surroundings {
  open: typeof openSocket
  token(): string
  receive(record: SocketRecord): void
  /** The account has logged in elsewhere. */
  replaced(): void
}

/**
 * The one connection to customer service. It belongs to a login: what waits to be sent under one account never
 * goes out under another.
 */
export function createServiceSocket({ open, token, receive, replaced }: Surroundings) {
  let socket: Socket | null = null
  let isOpen = false
  /** Messages may have been missed since the last connection. */
  let hasGap = false
  /** The login that `socket` and `waiting` belong to. */
  let login = ''
  /** A login that another device has taken over. It does not fight back by reconnecting. */
  let replacedLogin = ''
  let waiting: string[] = []
  let ping: ReturnType<typeof setInterval>
  let retry: ReturnType<typeof setInterval>

  function connect() {
    const current = token()
    if (current !== login) {
      drop()
      waiting = []
      hasGap = false
      login = current
    }
    if (!login || socket) return
    socket = open(`${serviceSocketPath}?token=${encodeURIComponent(login.split('_')[0]!)}&role=consumer`, {
      open: opened,
      message: received,
      lost() {
        hasGap = true
        drop()
        reconnect()
      },
    })
  }

  function opened() {
    isOpen = true
    ping = setInterval(() => socket?.send('ping'), PING_EVERY)
    waiting.forEach((text) => socket?.send(text))
    waiting = []
    if (hasGap) receive({ type: 'reconnection' })
    hasGap = false
  }

  function received(text: string) {
    if (text === 'pong') return
    const record = parseJson(readNumbers(text)) as SocketRecord | null | undefined
    if (!record?.type || record.type === 'connect') return
    if (record.type !== 'err') return receive(record)
    if (record.msg !== 'relogin') return
    replacedLogin = login
    replaced()
  }

  function drop() {
    clearInterval(ping)
    socket?.close()
    socket = null
    isOpen = false
  }

  function reconnect() {
    clearInterval(retry)
    if (login === replacedLogin) return
    let tries = 0
    retry = setInterval(() => {
      connect()
      if (isOpen || ++tries === RETRIES) clearInterval(retry)
    }, RETRY_EVERY)
  }

  return {
    connect,
    /** The old connection may be dead without knowing it. */
    renew() {
      hasGap = Boolean(login)
      drop()
      connect()
    },
    send(record: SocketRecord) {
      connect()
      const text = JSON.stringify(record)
      if (isOpen) socket!.send(text)
      else if (login) waiting.push(text)
    },
    /** Lets go for now. As long as the login is stored, the connection comes back by itself. */
    close() {
      if (!socket) return
      drop()
      reconnect()
    },
  }
}

/** Brings a record to the page it concerns. An open chat passes on itself what the message centre shows of it. */
function deliver(record: SocketRecord) {
  const isInChat = topPage()?.route === CHAT_PAGE
  events.emit(isInChat ? 'msgReceiveChat' : 'msgReceiveList', record)
  if (!isInChat && record.type === 'chat') events.emit('kx-red-point', {})
}

const service = createServiceSocket({
  open: openSocket,
  token: storedToken,
  receive: deliver,
  replaced: () => void modal({ title: '提示', content: '账号在别处登录！', showCancel: false }),
})

/** Takes the pages' commands from now on, and connects when there is a login. */
export function startServiceSocket() {
  events.on('app', (command) => {
    if (command.type === 'sendMsg') service.send(command.data)
    else if (command.type === 'websocket') service.connect()
    else if (command.type === 'colseWs') service.close()
  })
  service.connect()
}

/** What was missed without a network is loaded as soon as the connection stands. */
export const renewLine = service.renew
